/*
 * Serves the team side of a mock volunteering service from in-memory data: finding teams, joining
 * them, and managing their members and applications. A volunteer's request to join is stored as
 * pending, and the volunteer enters the team's member set only when a manager approves it. The
 * handlers share `teams`, `teamMembers` (sets of volunteer ids, keyed by team id) and
 * `teamApplications`, so a change made by one request shows in the next. Invalid or unauthorised
 * requests get a `Rejection`, while `failure` reports that the current data rules out an otherwise
 * valid request.
 */
import { hashId, matchesKeywords, minutesAgo } from '../../data/common.ts'
import {
  APPROVED,
  getApprovedActivities,
  PENDING,
  REJECTED,
} from '../../data/practice/activities.ts'
import {
  isMemberOrApplicant,
  teamApplications,
  teamMembers,
} from '../../data/practice/applications.ts'
import { isInArea, publicPageUrl } from '../../data/practice/areas.ts'
import {
  canActAs,
  canManage,
  countFollowers,
  identities,
  isFollowing,
  teams,
  volunteers,
} from '../../data/practice/people.ts'
import {
  failure,
  handleList,
  requirePracticeFields,
  success,
  withSuccess,
} from '../../data/practice/responses.ts'
import { userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/** Lists the teams of an organisation. If the request names no organisation, lists the teams of an area. */
const listTeams = handleList('userId', (request) => {
  // `orgId` takes precedence: if it's given, `cLesseeId` has no effect. An absent or empty
  // `groupType` matches all types.
  const { cLesseeId, groupType, orgId, keyword } = request.query
  return teams
    .filter((team) => (orgId ? team.orgId === orgId : isInArea(cLesseeId, team.lesseeId)))
    .filter((team) => !groupType || team.groupType === groupType)
    .filter(({ name }) => matchesKeywords(name, keyword))
    .map((team) => ({ ...team, follow: isFollowing(userIdOf(request), team.id) ? 1 : 0 }))
})

/**
 * Several figures are computed from the team's position in `teams`, so they stay the same between
 * requests while the order does. The team at index 3, for example, gets `bookNum` 9, `appointNum`
 * 21 and an empty `shareUrl`, and the one at index 9 has no `follow` field.
 */
function showTeam(request: MockRequest) {
  // For an unknown id the index is -1, so `team` is undefined and the reply is a plain success
  // without team data.
  const index = teams.findIndex(({ id }) => id === request.query.vtGroupId)
  const team = teams[index]
  if (!team) return success
  const { id } = team
  const volunteerId = identities[userIdOf(request)]?.vt?.id
  return withSuccess({
    ...team,
    // For some teams the platform doesn't say whether the user follows them.
    ...(index % 10 !== 9 && { follow: isFollowing(userIdOf(request), id) ? 1 : 0 }),
    fansNum: Number(team.fansNum) + countFollowers(id),
    inGroup: isMemberOrApplicant(id, volunteerId) ? 1 : 0,
    bookNum: (index * 3) % 50,
    appointNum: (index * 7) % 30,
    activityNum: getApprovedActivities().filter(({ teamId }) => teamId === id).length,
    shareUrl: index % 4 === 3 ? '' : publicPageUrl('volunteer-group-detail', `id=${id}`),
  })
}

function applyToTeam(request: MockRequest) {
  const { vtGroupId, vtId, vtName } = request.query
  const teamId = String(vtGroupId)
  // The keys of `teamMembers` serve as the list of existing teams. The approval of an application
  // relies on this entry being there.
  if (!teamMembers.has(teamId)) return new Rejection('服务队不存在')
  if (!canActAs(request, vtId)) return new Rejection('志愿者与当前用户不符')
  if (isMemberOrApplicant(teamId, String(vtId))) return failure('请勿重复申请')
  // New applications go to the front, so managers see the latest first.
  teamApplications.unshift({
    id: hashId(`${teamId}/${String(vtId)}/${Date.now()}`),
    teamId,
    vtId: String(vtId),
    userName: String(vtName),
    state: PENDING,
    reason: '',
    applyTime: minutesAgo(0),
    examineTime: '',
  })
  return { ...success, msg: '申请成功，请等待审核' }
}

const listMembers = handleList('vtGroupId userId', ({ query }) =>
  [...(teamMembers.get(String(query.vtGroupId)) ?? [])].map((memberId) => {
    // Each member id must belong to an entry of `volunteers`; otherwise this destructuring throws
    // and the whole list fails. Only these three fields leave the server.
    const { id, userName, headImg } = volunteers.find((volunteer) => volunteer.id === memberId)!
    return { id, userName, headImg }
  }),
)

/** Removes members from a team. At least one must be left. */
function removeMembers(request: MockRequest) {
  const { vtIds, groupId } = request.query
  const memberIds = teamMembers.get(String(groupId))
  const removedIds = String(vtIds).split(',')
  if (!memberIds?.size || !canManage(request, groupId)) return new Rejection('无权移除')
  // All ids are checked before the first deletion, so a refused request leaves the team unchanged.
  if (!removedIds.every((id) => memberIds.has(id))) return failure('所选成员已不在队内')
  // Since every id is a member by now, a shorter list than the member set leaves somebody: of 3
  // members, 2 can be removed, but not 3.
  if (removedIds.length >= memberIds.size) return failure('机构内最少存在一个志愿者')
  for (const id of removedIds) memberIds.delete(id)
  return { ...success, msg: '移除成功' }
}

const listTeamApplications = handleList('vtGroupId status userId', ({ form }) =>
  teamApplications.filter(({ teamId, state }) => {
    // Form values are text, so the status is converted before the strict comparison with the
    // numeric state.
    return teamId === form.vtGroupId && state === Number(form.status)
  }),
)

function reviewTeamApplication(request: MockRequest) {
  const { applyId, pass, reason = '' } = request.form
  // Any value other than '1' counts as a refusal, which then needs a reason.
  const isApproved = pass === '1'
  const application = teamApplications.find(({ id }) => id === applyId)
  if (!application) return new Rejection('申请不存在')
  if (!canManage(request, application.teamId)) return new Rejection('无权审核')
  if (!isApproved && !reason) return new Rejection('缺少审核意见')
  // An application is decided once. Without this check, a second manager could overwrite the first
  // decision.
  if (application.state !== PENDING) return failure('该申请已被其他人审核')
  application.state = isApproved ? APPROVED : REJECTED
  application.reason = String(reason)
  application.examineTime = minutesAgo(0)
  if (isApproved) teamMembers.get(application.teamId)!.add(application.vtId)
  return success
}

/** Teams of volunteers, their members and the applications to join them. */
export default {
  'GET practice/cpcapi/vt/getVolunteerGroupList': listTeams,
  'GET practice/cpcapi/vt/getVtGroupDetail': requirePracticeFields('vtGroupId userId', showTeam),
  'GET practice/cpcapi/vt/getMyJoinVtGroup': requirePracticeFields('vtId userId', ({ query }) => ({
    ...success,
    list: teams.filter(({ id }) => teamMembers.get(id)!.has(String(query.vtId))),
  })),
  'GET practice/cpcapi/vt/joinVtGroup': requirePracticeFields(
    'vtGroupId vtId vtName userId',
    applyToTeam,
  ),
  'GET practice/cpcapi/vt/getMyVtGroupMemberList': listMembers,
  'GET practice/cpcapi/vt/vtGroup/remove': requirePracticeFields(
    'userPhone vtIds groupId',
    removeMembers,
  ),
  'POST practice/cpcapi/vt/getVtGroupApplyList': (request) =>
    canManage(request, request.form.vtGroupId)
      ? listTeamApplications(request)
      : new Rejection('无权查看'),
  'POST practice/cpcapi/vt/vtGroupApply/audit': requirePracticeFields(
    'applyId pass userName userId',
    reviewTeamApplication,
  ),
} satisfies Routes
