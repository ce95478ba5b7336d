import { idOf, minutesAgo } from '../../data/common.ts'
import { approved, APPROVED, REJECTED, WAITING } from '../../data/practice/activities.ts'
import { done, paged, practised, recordOf, sorry } from '../../data/practice/answers.ts'
import { isIn as isMember, joinings, members } from '../../data/practice/applications.ts'
import { isIn, publicPage } from '../../data/practice/areas.ts'
import {
  countFollowers,
  decidesFor,
  identities,
  isFollowing,
  isNamed,
  speaksFor,
  teams,
  volunteers,
} from '../../data/practice/people.ts'
import { readerOf } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

const listTeams = paged('userId', (call) => {
  const { cLesseeId, groupType, orgId, keyword } = call.query
  return teams
    .filter((team) => (orgId ? team.orgId === orgId : isIn(cLesseeId, team.lesseeId)))
    .filter((team) => !groupType || team.groupType === groupType)
    .filter(({ name }) => isNamed(name, keyword))
    .map((team) => ({ ...team, follow: isFollowing(readerOf(call), team.id) ? 1 : 0 }))
})

function showTeam(call: Call) {
  const at = teams.findIndex(({ id }) => id === call.query.vtGroupId)
  const team = teams[at]
  if (!team) return done
  const { id } = team
  return recordOf({
    ...team,
    // The platform doesn't know of everybody who follows them.
    ...(at % 10 !== 9 && { follow: isFollowing(readerOf(call), id) ? 1 : 0 }),
    fansNum: Number(team.fansNum) + countFollowers(id),
    inGroup: isMember(id, identities[readerOf(call)]?.vt?.id),
    bookNum: (at * 3) % 50,
    appointNum: (at * 7) % 30,
    activityNum: approved().filter(({ teamId }) => teamId === id).length,
    shareUrl: at % 4 === 3 ? '' : publicPage('volunteer-group-detail', `id=${id}`),
  })
}

function join(call: Call) {
  const { vtGroupId, vtId, vtName } = call.query
  const teamId = String(vtGroupId)
  if (!members.has(teamId)) return new Refusal('服务队不存在')
  if (!speaksFor(call, vtId)) return new Refusal('志愿者与当前用户不符')
  if (isMember(teamId, String(vtId))) return sorry('请勿重复申请')
  joinings.unshift({
    id: idOf(`${teamId}/${String(vtId)}/${Date.now()}`),
    teamId,
    vtId: String(vtId),
    userName: String(vtName),
    state: WAITING,
    reason: '',
    applyTime: minutesAgo(0),
    examineTime: '',
  })
  return { ...done, msg: '申请成功，请等待审核' }
}

const listMembers = paged('vtGroupId userId', ({ query }) =>
  [...(members.get(String(query.vtGroupId)) ?? [])].map((id) => {
    const { userName, headImg } = volunteers.find((one) => one.id === id)!
    return { id, userName, headImg }
  }),
)

/** Somebody has to stay. */
function remove(call: Call) {
  const { vtIds, groupId } = call.query
  const team = members.get(String(groupId))
  const leaving = String(vtIds).split(',')
  if (!team?.size || !decidesFor(call, groupId)) return new Refusal('无权移除')
  if (!leaving.every((id) => team.has(id))) return sorry('所选成员已不在队内')
  if (leaving.length >= team.size) return sorry('机构内最少存在一个志愿者')
  for (const id of leaving) team.delete(id)
  return { ...done, msg: '移除成功' }
}

const listJoinings = paged('vtGroupId status userId', ({ form }) =>
  joinings.filter(({ teamId, state }) => {
    return teamId === form.vtGroupId && state === Number(form.status)
  }),
)

function audit(call: Call) {
  const { applyId, pass, reason = '' } = call.form
  const joining = joinings.find(({ id }) => id === applyId)
  if (!joining) return new Refusal('申请不存在')
  if (!decidesFor(call, joining.teamId)) return new Refusal('无权审核')
  if (pass !== '1' && !reason) return new Refusal('缺少审核意见')
  if (joining.state !== WAITING) return sorry('该申请已被其他人审核')
  const state = pass === '1' ? APPROVED : REJECTED
  Object.assign(joining, { state, reason: String(reason), examineTime: minutesAgo(0) })
  if (state === APPROVED) members.get(joining.teamId)!.add(joining.vtId)
  return done
}

/** The civilisation practice's teams of volunteers. */
export default {
  'GET practice/cpcapi/vt/getVolunteerGroupList': listTeams,
  'GET practice/cpcapi/vt/getVtGroupDetail': practised('vtGroupId userId', showTeam),
  'GET practice/cpcapi/vt/getMyJoinVtGroup': practised('vtId userId', ({ query }) => ({
    ...done,
    list: teams.filter(({ id }) => members.get(id)!.has(String(query.vtId))),
  })),
  'GET practice/cpcapi/vt/joinVtGroup': practised('vtGroupId vtId vtName userId', join),
  'GET practice/cpcapi/vt/getMyVtGroupMemberList': listMembers,
  'GET practice/cpcapi/vt/vtGroup/remove': practised('userPhone vtIds groupId', remove),
  'POST practice/cpcapi/vt/getVtGroupApplyList': (call) =>
    decidesFor(call, call.form.vtGroupId) ? listJoinings(call) : new Refusal('无权查看'),
  'POST practice/cpcapi/vt/vtGroupApply/audit': practised('applyId pass userName userId', audit),
} satisfies Family
