import { idOf, minutesAgo, picture } from '../../data/common.ts'
import { APPROVED, enrolments, REJECTED, WAITING } from '../../data/practice/activities.ts'
import { done, paged, practised, recordOf, sorry, textsOf } from '../../data/practice/answers.ts'
import {
  admit,
  applications,
  personaliaOf,
  type Application,
} from '../../data/practice/applications.ts'
import { isIn, publicPage } from '../../data/practice/areas.ts'
import { ordersFor } from '../../data/practice/orders.ts'
import {
  countFollowers,
  decidesFor,
  follow,
  followedBy,
  identities,
  isFollowing,
  isNamed,
  personFor,
  teams,
  volunteers,
} from '../../data/practice/people.ts'
import { stations } from '../../data/practice/stations.ts'
import { wishes } from '../../data/practice/wishes.ts'
import { readerOf } from '../../requestFields.ts'
import { Refusal, Reply, type Call, type Family } from '../../server.ts'

const listVolunteers = paged('userId', (call) => {
  const { cLesseeId, volunteerType, orgId, keyword } = call.query
  return volunteers
    .filter(({ lesseeId, ...volunteer }) =>
      orgId ? volunteer.orgId === orgId : isIn(cLesseeId, lesseeId),
    )
    .filter((volunteer) => !volunteerType || volunteer.volunteerType === volunteerType)
    .filter(({ userName }) => isNamed(userName, keyword))
    .map((volunteer) => personFor(readerOf(call), volunteer))
})

/** A volunteer's page; their papers are for themselves alone. */
function showVolunteer(call: Call) {
  const at = volunteers.findIndex(({ id }) => id === call.query.vtId)
  const volunteer = volunteers[at]
  if (!volunteer) return done
  const { id: vtId, userId } = volunteer
  const application = applications.find((one) => one.userId === userId)
  const { idCard, phone, ...personalia } = { ...personaliaOf(volunteer), ...application }
  const isOwn = identities[readerOf(call)]?.vt?.id === vtId
  const count = (all: { volunteerId: string }[]) =>
    all.filter(({ volunteerId }) => volunteerId === vtId).length
  return recordOf({
    ...volunteer,
    ...personalia,
    ...(isOwn && { idCard, phone }),
    id: vtId,
    vtId,
    volunteerTypeName: '热心居民',
    score: volunteer.serviceDuration * 2,
    logo: at % 3 === 2 ? '' : picture('landscape/lake', `logo${at}`, 750, 420),
    // The platform doesn't know of everybody who follows them.
    ...(at % 10 !== 9 && { follow: isFollowing(readerOf(call), vtId) ? 1 : 0 }),
    fansNum: (at % 7) * 31 + countFollowers(vtId),
    wishNum: count(wishes),
    acceptNum: ordersFor(vtId).length,
    joinNum: count(enrolments),
    shareUrl: at % 4 === 3 ? '' : publicPage('volunteer-detail', `id=${vtId}`),
  })
}

/** Follows one of those, or no longer; the sixth volunteer wants nobody to. */
const following = (name: 'vtId' | 'vtGroupId') =>
  practised(`userId ${name} follow`, (call) => {
    const id = String(call.form[name])
    const known = name === 'vtId' ? volunteers : teams
    if (!readerOf(call)) return new Refusal('请先登录')
    if (!known.some((one) => one.id === id)) return new Refusal('对象不存在')
    if (id === volunteers[5]!.id) return sorry('对方已关闭关注')
    follow(readerOf(call), id, call.form.follow === '1')
    return done
  })

/** Volunteers are of type 1, teams of type 2. */
const listFollowed = paged('userId', (call) =>
  followedBy(readerOf(call)).map((id) => {
    const volunteer = volunteers.find((one) => one.id === id)
    if (volunteer) return { id, type: 1, name: volunteer.userName, coverImg: volunteer.headImg }
    const { name, coverImg } = teams.find((one) => one.id === id)!
    return { id, type: 2, name, coverImg }
  }),
)

const findApplication = (call: Call) => applications.find((one) => one.userId === readerOf(call))

const NEEDED =
  'userId applyType gender idCard orgId orgName userName birth politicalAffiliation topDegree volunteerType skill regionFirst regionFirstCode'

const TEXTS = [
  ...(['userName', 'idCard', 'phone', 'birth', 'politicalAffiliation', 'topDegree'] as const),
  ...([
    'volunteerType',
    'skill',
    'department',
    'address',
    'briefIntr',
    'orgId',
    'orgName',
  ] as const),
]

/** A corrected application takes the place of the rejected one. */
function apply(call: Call) {
  const { form } = call
  const userId = readerOf(call)
  const earlier = findApplication(call)
  if (!userId) return new Refusal('请先登录')
  if (!/^\d{17}[\dXx]$/.test(String(form.idCard))) return new Refusal('身份证号格式错误')
  if (!stations.some(({ id }) => id === form.orgId)) return new Refusal('机构不存在')
  if (identities[userId]?.vt) return sorry('您已经是志愿者')
  if (earlier?.auditStatus === WAITING) return sorry('您的申请正在审核中，请勿重复提交')
  if (earlier) applications.splice(applications.indexOf(earlier), 1)
  const application: Application = {
    ...textsOf(call, ...TEXTS),
    id: idOf(`${userId}/${Date.now()}`),
    userId,
    vtId: '',
    gender: Number(form.gender),
    applyType: 1,
    auditStatus: WAITING,
    rejectReason: '',
    applyTime: minutesAgo(0),
    examineTime: '',
  }
  applications.unshift(application)
  return { ...done, msg: '提交成功，请等待审核' }
}

/** The list says less than the application itself. */
const listApplications = paged('userId status orgId', ({ form }) =>
  applications
    .filter(({ orgId, auditStatus }) => {
      return orgId === form.orgId && auditStatus === Number(form.status)
    })
    .map(({ id, vtId, userName, applyType, applyTime, examineTime, rejectReason: reason }) => ({
      id,
      vtId,
      userName,
      applyType,
      applyTime,
      examineTime,
      reason,
    })),
)

function audit(call: Call) {
  const { applyId, pass, reason = '' } = call.form
  const application = applications.find(({ id }) => id === applyId)
  if (!application) return new Refusal('申请不存在')
  if (!decidesFor(call, application.orgId)) return new Refusal('无权审核')
  if (pass !== '1' && !reason) return new Refusal('缺少审核意见')
  if (application.auditStatus !== WAITING) return sorry('该申请已被其他人审核')
  application.auditStatus = pass === '1' ? APPROVED : REJECTED
  Object.assign(application, { examineTime: minutesAgo(0), rejectReason: String(reason) })
  if (pass === '1') admit(application)
  return done
}

/** The civilisation practice's volunteers, and who wants to be one. */
export default {
  'GET practice/cpcapi/vt/getVolunteerList': listVolunteers,
  'GET practice/cpcapi/vt/getVtDetail': practised('vtId userId', showVolunteer),
  'POST practice/cpcapi/vt/followVt': following('vtId'),
  'POST practice/cpcapi/vt/followVtGroup': following('vtGroupId'),
  'GET practice/cpcapi/vt/getMyFollow': listFollowed,

  // Who never applied gets an answer without anything in it.
  'GET practice/cpcapi/vt/getVtApplyDetail': practised('userId', (call) => {
    const application = findApplication(call)
    return application ? recordOf(application) : new Reply('', 'application/json')
  }),
  // For whoever knows its id: pages don't rely on a platform that refuses.
  'GET practice/cpcapi/vt/getVtApplyInfoById': practised('applyId', (call) => {
    const application = applications.find(({ id }) => id === call.query.applyId)
    return application ? recordOf(application) : sorry('申请不存在')
  }),
  'POST practice/cpcapi/vt/vtApplyV2': practised(NEEDED, apply),
  'POST practice/cpcapi/vt/getVtApplyList': (call) =>
    decidesFor(call, call.form.orgId) ? listApplications(call) : new Refusal('无权查看'),
  'POST practice/cpcapi/vt/vtApply/audit': practised('applyId pass userName userId', audit),
} satisfies Family
