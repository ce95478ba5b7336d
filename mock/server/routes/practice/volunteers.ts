/*
 * Serves volunteer profiles, following, and the applications by which a user becomes a volunteer.
 * An application is saved as pending, listed for the managers of its organisation, and then
 * approved or refused; approval passes it to `createVolunteer`. The handlers work on shared
 * in-memory records, so their effects last across requests. Two kinds of id occur: `userId` names
 * an account and `vtId` a volunteer, and `identities` leads from the first to the second.
 */
import { hashId, imageUrl, matchesKeywords, minutesAgo } from '../../data/common.ts'
import { APPROVED, enrolments, PENDING, REJECTED } from '../../data/practice/activities.ts'
import {
  applications,
  createPersonalDetails,
  createVolunteer,
  type Application,
} from '../../data/practice/applications.ts'
import { isInArea, publicPageUrl } from '../../data/practice/areas.ts'
import { ordersAssignedTo } from '../../data/practice/orders.ts'
import {
  canManage,
  countFollowers,
  followedIds,
  identities,
  isFollowing,
  setFollowing,
  teams,
  toVolunteerRow,
  volunteers,
} from '../../data/practice/people.ts'
import {
  failure,
  handleList,
  pickTexts,
  requirePracticeFields,
  success,
  withSuccess,
} from '../../data/practice/responses.ts'
import { stations } from '../../data/practice/stations.ts'
import { wishes } from '../../data/practice/wishes.ts'
import { userIdOf } from '../../requestFields.ts'
import { RawResponse, Rejection, type MockRequest, type Routes } from '../../server.ts'

/**
 * Lists the volunteers of an organisation. If the request names no organisation, lists the volunteers of an
 * area.
 */
const listVolunteers = handleList('userId', (request) => {
  // A given `orgId` replaces the filter by area instead of narrowing it. An absent or empty
  // `volunteerType` lets all types through.
  const { cLesseeId, volunteerType, orgId, keyword } = request.query
  return volunteers
    .filter((volunteer) =>
      orgId ? volunteer.orgId === orgId : isInArea(cLesseeId, volunteer.lesseeId),
    )
    .filter((volunteer) => !volunteerType || volunteer.volunteerType === volunteerType)
    .filter(({ userName }) => matchesKeywords(userName, keyword))
    .map((volunteer) => toVolunteerRow(userIdOf(request), volunteer))
})

/** Returns the profile of a volunteer. Other users don't get the volunteer's id card and phone numbers. */
function showVolunteer(request: MockRequest) {
  // The index drives the made-up parts of the profile. At index 11, for example, the logo is empty
  // (11 % 3 is 2), the share link is empty (11 % 4 is 3), and the follower count starts at 4 * 31
  // = 124.
  const index = volunteers.findIndex(({ id }) => id === request.query.vtId)
  const volunteer = volunteers[index]
  if (!volunteer) return success
  const { id: vtId, userId } = volunteer
  const application = applications.find((candidate) => candidate.userId === userId)
  // What the user entered in an application overrides the generated details, because it's spread
  // last. Taking `idCard` and `phone` out here keeps them out of `publicDetails`; they are added
  // again below only for the volunteer's own request.
  const { idCard, phone, ...publicDetails } = {
    ...createPersonalDetails(volunteer),
    ...application,
  }
  // A user without a volunteer identity yields undefined here, which never equals an id, so such a
  // user gets the public view.
  const isOwn = identities[userIdOf(request)]?.vt?.id === vtId
  const countOwn = (records: { volunteerId: string }[]) =>
    records.filter(({ volunteerId }) => volunteerId === vtId).length
  // The order of the spreads matters. An application carries its own `id` and a `vtId` that starts
  // out empty, so both must be set after `publicDetails`, or the profile would show the
  // application's id.
  return withSuccess({
    ...volunteer,
    ...publicDetails,
    ...(isOwn && { idCard, phone }),
    id: vtId,
    vtId,
    volunteerTypeName: '热心居民',
    score: volunteer.serviceDuration * 2,
    logo: index % 3 === 2 ? '' : imageUrl('landscape/lake', `logo${index}`, 750, 420),
    // For some volunteers the platform doesn't say whether the user follows them.
    ...(index % 10 !== 9 && { follow: isFollowing(userIdOf(request), vtId) ? 1 : 0 }),
    fansNum: (index % 7) * 31 + countFollowers(vtId),
    wishNum: countOwn(wishes),
    acceptNum: ordersAssignedTo(vtId).length,
    joinNum: countOwn(enrolments),
    shareUrl: index % 4 === 3 ? '' : publicPageUrl('volunteer-detail', `id=${vtId}`),
  })
}

/** Creates a handler that follows or unfollows a volunteer or team. The sixth volunteer can't be followed. */
const changeFollowing = (idField: 'vtId' | 'vtGroupId') =>
  requirePracticeFields(`userId ${idField} follow`, (request) => {
    const id = String(request.form[idField])
    // Volunteers and teams differ only in the list that proves the id exists. This check also
    // protects `listFollowed`, which can't handle an id that is in neither list.
    const records: { id: string }[] = idField === 'vtId' ? volunteers : teams
    if (!userIdOf(request)) return new Rejection('请先登录')
    if (!records.some((record) => record.id === id)) return new Rejection('对象不存在')
    // The index counts from zero. The refusal comes before `follow` is read, so it applies to
    // unfollowing as well.
    if (id === volunteers[5]!.id) return failure('对方已关闭关注')
    // Only '1' follows; any other value unfollows.
    setFollowing(userIdOf(request), id, request.form.follow === '1')
    return success
  })

/** Lists the volunteers (type 1) and teams (type 2) that the user follows. */
const listFollowed = handleList('userId', (request) =>
  followedIds(userIdOf(request)).map((id) => {
    // Followed ids are stored without their type. An id that isn't found among the volunteers is
    // therefore taken to be a team, and the `!` below relies on that.
    const volunteer = volunteers.find((candidate) => candidate.id === id)
    if (volunteer) return { id, type: 1, name: volunteer.userName, coverImg: volunteer.headImg }
    const { name, coverImg } = teams.find((team) => team.id === id)!
    return { id, type: 2, name, coverImg }
  }),
)

/**
 * Expects at most one application per user and returns the first match. `applyAsVolunteer` keeps
 * to this by removing the old application before it adds another.
 */
const findOwnApplication = (request: MockRequest) =>
  applications.find(({ userId }) => userId === userIdOf(request))

/**
 * Phone, department, address and introduction are saved too but may be missing. The two region
 * fields are required, yet they aren't copied into the application.
 */
const REQUIRED_FIELDS =
  'userId applyType gender idCard orgId orgName userName birth politicalAffiliation topDegree volunteerType skill regionFirst regionFirstCode'

/** Saves an application to become a volunteer. It replaces an earlier one, unless that is still pending. */
function applyAsVolunteer(request: MockRequest) {
  const { form } = request
  const userId = userIdOf(request)
  const oldApplication = findOwnApplication(request)
  if (!userId) return new Rejection('请先登录')
  // Checks only the form: 17 digits, then a digit or an X in either case. The check digit itself
  // isn't verified.
  if (!/^\d{17}[\dXx]$/.test(String(form.idCard))) return new Rejection('身份证号格式错误')
  if (!stations.some(({ id }) => id === form.orgId)) return new Rejection('机构不存在')
  if (identities[userId]?.vt) return failure('您已经是志愿者')
  if (oldApplication?.auditStatus === PENDING) {
    return failure('您的申请正在审核中，请勿重复提交')
  }
  // Happens after all checks, so a refused request doesn't cost the user the earlier application.
  if (oldApplication) applications.splice(applications.indexOf(oldApplication), 1)
  // The fields after `pickTexts` are set by the server, whatever the request says. `applyType`,
  // for instance, is 1 even if another value was sent.
  const application: Application = {
    ...pickTexts(
      request,
      'userName',
      'idCard',
      'phone',
      'birth',
      'politicalAffiliation',
      'topDegree',
      'volunteerType',
      'skill',
      'department',
      'address',
      'briefIntr',
      'orgId',
      'orgName',
    ),
    id: hashId(`${userId}/${Date.now()}`),
    userId,
    vtId: '',
    gender: Number(form.gender),
    applyType: 1,
    auditStatus: PENDING,
    rejectReason: '',
    applyTime: minutesAgo(0),
    examineTime: '',
  }
  applications.unshift(application)
  return { ...success, msg: '提交成功，请等待审核' }
}

/**
 * Lists the applications of users who want to volunteer for an organisation. Each row contains only a few
 * fields.
 */
const listApplications = handleList('userId status orgId', ({ form }) =>
  applications
    .filter(({ orgId, auditStatus }) => {
      // `auditStatus` is a number and the form value is text, hence the conversion. Who may see
      // the list is decided in the route, before this handler runs.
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

function reviewApplication(request: MockRequest) {
  const { applyId, pass, reason = '' } = request.form
  const isApproved = pass === '1'
  const application = applications.find(({ id }) => id === applyId)
  if (!application) return new Rejection('申请不存在')
  // The organisation comes from the stored application, not from the request, so a manager can't
  // gain access by naming an organisation of their own.
  if (!canManage(request, application.orgId)) return new Rejection('无权审核')
  if (!isApproved && !reason) return new Rejection('缺少审核意见')
  // Only pending applications can be decided, so `createVolunteer` runs at most once for each
  // approval.
  if (application.auditStatus !== PENDING) return failure('该申请已被其他人审核')
  application.auditStatus = isApproved ? APPROVED : REJECTED
  application.examineTime = minutesAgo(0)
  application.rejectReason = String(reason)
  // Runs last, so that it receives the application with its final status and review time.
  if (isApproved) createVolunteer(application)
  return success
}

/** Volunteers, followers, and applications to become a volunteer. */
export default {
  'GET practice/cpcapi/vt/getVolunteerList': listVolunteers,
  'GET practice/cpcapi/vt/getVtDetail': requirePracticeFields('vtId userId', showVolunteer),
  'POST practice/cpcapi/vt/followVt': changeFollowing('vtId'),
  'POST practice/cpcapi/vt/followVtGroup': changeFollowing('vtGroupId'),
  'GET practice/cpcapi/vt/getMyFollow': listFollowed,

  // The response is empty if the user has never applied.
  'GET practice/cpcapi/vt/getVtApplyDetail': requirePracticeFields('userId', (request) => {
    const application = findOwnApplication(request)
    return application ? withSuccess(application) : new RawResponse('', 'application/json')
  }),
  // Returns an application without checking who the user is. The pages must decide who may see it.
  'GET practice/cpcapi/vt/getVtApplyInfoById': requirePracticeFields('applyId', (request) => {
    const application = applications.find(({ id }) => id === request.query.applyId)
    return application ? withSuccess(application) : failure('申请不存在')
  }),
  'POST practice/cpcapi/vt/vtApplyV2': requirePracticeFields(REQUIRED_FIELDS, applyAsVolunteer),
  'POST practice/cpcapi/vt/getVtApplyList': (request) =>
    canManage(request, request.form.orgId) ? listApplications(request) : new Rejection('无权查看'),
  'POST practice/cpcapi/vt/vtApply/audit': requirePracticeFields(
    'applyId pass userName userId',
    reviewApplication,
  ),
} satisfies Routes
