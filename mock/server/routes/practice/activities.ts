/*
 * Serves volunteer activities from lists in memory: browsing, publishing and editing by managers,
 * signing up by volunteers, and the managers' decisions on enrolments. Handlers change the shared
 * `activities` and `enrolments` in place, so a later request sees what an earlier one did. An
 * activity starts as a draft and becomes pending when submitted, and sign-up needs an approved one
 * that is recruiting. Checks run before any change, and a failed check returns a `Rejection` or a
 * `failure` and leaves the data as it was.
 */
import { settings } from '../../../settings.ts'
import { hashId, matchesKeywords, minutesAgo } from '../../data/common.ts'
import {
  activities,
  activityUrl,
  APPROVED,
  categories,
  countParticipants,
  DRAFT,
  enrolments,
  enrolVolunteer,
  findActivity,
  findEnrolment,
  getApprovedActivities,
  PENDING,
  RECRUITING,
  REJECTED,
  RUNNING,
  UPCOMING,
  withEnrolmentCounts,
  type Activity,
} from '../../data/practice/activities.ts'
import { isInArea, publicPageUrl } from '../../data/practice/areas.ts'
import {
  canActAs,
  identities,
  isFollowing,
  toVolunteerRow,
  volunteers,
} from '../../data/practice/people.ts'
import {
  failure,
  handleList,
  handleListWithHasNext,
  handleListWithoutTotals,
  pickTexts,
  requirePracticeFields,
  success,
  withSuccess,
} from '../../data/practice/responses.ts'
import { services } from '../../data/practice/services.ts'
import { userIdOf } from '../../requestFields.ts'
import { Rejection, type Handler, type MockRequest, type Routes } from '../../server.ts'

/**
 * A missing or empty `categoryId` keeps all categories. The counts are added last, so they are
 * computed only for rows that pass the filters. The handler for today's activities narrows this
 * result further by `stage`.
 */
const findActivities = ({ query }: MockRequest) =>
  getApprovedActivities()
    .filter(({ lesseeId }) => isInArea(query.lesseeId, lesseeId))
    .filter(({ categoryId }) => !query.categoryId || categoryId === query.categoryId)
    .filter(({ title }) => matchesKeywords(title, query.keyword))
    .map(withEnrolmentCounts)

/**
 * Returns the approved activities for which a volunteer has signed up, without those that were taken offline.
 */
const findJoinedActivities = (volunteerId: unknown) =>
  getApprovedActivities()
    .filter(({ id }) => findEnrolment(id, volunteerId))
    .map(withEnrolmentCounts)

/** Whether the request has the user id that the mini-app sends for all guests. */
const isFromGuest = (request: MockRequest) => userIdOf(request) === settings.VITE_PRACTICE_READER

/**
 * The row is built for the user who asks, not only for the volunteer shown. `volunteerId` must
 * belong to an entry of `volunteers`, because the result of `find` is used without a check.
 */
const volunteerRowFor = (request: MockRequest, volunteerId: string) =>
  toVolunteerRow(
    userIdOf(request),
    volunteers.find(({ id }) => id === volunteerId)!,
  )

/**
 * Combines the activity with the user's own enrolment state and rows for the approved volunteers.
 * The sign-in link is filled only for an approved activity that recruits, and is an empty string
 * otherwise.
 */
function showActivity(request: MockRequest) {
  const activity = findActivity(request.query.id)
  // An unknown id isn't an error here: the reply is a plain success without any fields of an
  // activity.
  if (!activity) return success
  const { id, isRecruit, state } = activity
  // The user's enrolment is found through the volunteer id in `identities`, not through the user
  // id. If there is no enrolment, `enterState` becomes 0.
  const ownEnrolment = findEnrolment(id, identities[userIdOf(request)]?.vt?.id)
  return withSuccess({
    ...withEnrolmentCounts(activity),
    // All guests share one user id, and the platform says that this user takes part in every activity. Pages
    // must ignore that.
    enterState: isFromGuest(request) ? APPROVED : (ownEnrolment?.state ?? 0),
    enters: enrolments
      .filter((enrolment) => enrolment.activityId === id && enrolment.state === APPROVED)
      .map(({ volunteerId }) => volunteerRowFor(request, volunteerId)),
    signUrl:
      isRecruit && state === APPROVED ? publicPageUrl('activity-sign-in', `activityId=${id}`) : '',
  })
}

/**
 * Lists enrolments. In each row, `id` is the id of the enrolment, and `vId` and `vtId` are the id of the
 * volunteer.
 */
const listEnrolments = handleList('activityId state userId', (request) =>
  enrolments
    .filter(({ activityId, state }) => {
      const { query } = request
      // Query values are texts while states are numbers, hence the conversion. Text that isn't a
      // number becomes `NaN`, which equals no state, so the list is then empty.
      return activityId === query.activityId && state === Number(query.state)
    })
    .map(({ volunteerId, activityId: _activityId, state: _state, ...enrolment }) => ({
      ...volunteerRowFor(request, volunteerId),
      vId: volunteerId,
      ...enrolment,
    })),
)

/**
 * Fields that are taken as texts under their own names. Times and numbers are left out because
 * `readForm` renames or converts them.
 */
const TEXT_FIELDS =
  'title contacts contactNumber address target introduce post placeName cover type managerId managerName orgId orgName latitude longitude'.split(
    ' ',
  )

/** Converts the form of a new or edited activity to the fields of an activity. */
function readForm(request: MockRequest): Partial<Activity> {
  const { form } = request
  // The form sends times with the suffix `Str`, so `startTimeStr` is stored as `startTime`. A time
  // that the form lacks becomes an empty string, and a missing number becomes 0, so an edit resets
  // such fields instead of keeping their old values.
  const times = ['startTime', 'endTime', 'recruitStartTime', 'recruitEndTime']
  const numbers = ['isRecruit', 'recruitNum', 'createrType', 'regionLevel']
  return {
    ...pickTexts(request, ...TEXT_FIELDS),
    ...Object.fromEntries(times.map((name) => [name, String(form[`${name}Str`] ?? '')])),
    ...Object.fromEntries(numbers.map((name) => [name, Number(form[name] ?? 0)])),
    cover_s: String(form.cover ?? ''),
    volunteerName: form.createrType === '2' ? String(form.orgName) : '',
  }
}

/**
 * These are names in the form, hence `startTimeStr` and not `startTime`. `recruitNum` and
 * `placeName` are absent because they are needed only when `isRecruit` is 1, which `findFormError`
 * checks.
 */
const REQUIRED_FIELDS =
  'title type target contacts contactNumber startTimeStr endTimeStr isRecruit cover regionFirst regionFirstCode regionLevel createrType managerId managerName orgId orgName'

/**
 * Seconds are required, and a single space separates the date from the time.
 */
const TIME = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/

/**
 * Returns a message for the first problem found, or `undefined` if the form can be saved.
 */
function findFormError({ form }: MockRequest) {
  // Selecting by suffix also covers the optional recruitment times: they may be absent, but if
  // sent, even as an empty text, they must have the right format.
  const times = Object.entries(form).filter(([name]) => name.endsWith('TimeStr'))
  if (times.some(([, time]) => !TIME.test(String(time)))) return '时间格式错误'
  const isRecruiting = form.isRecruit === '1'
  // A missing `recruitNum` turns into `NaN`, which fails the comparison just as 0 does.
  if (isRecruiting && !(Number(form.recruitNum) >= 1 && form.placeName)) return '招募信息不完整'
}

/**
 * Whether the user may publish an activity for the organisation or team in the form. Requests without a user
 * id are always accepted.
 */
function canPublish(request: MockRequest) {
  const { org, vtGroup } = identities[userIdOf(request)] ?? {}
  const { orgId } = request.form
  // An organisation of type 4 can't publish as itself, but the same user can still publish for a
  // team. The comparison relies on `orgId` being present, since `undefined` would equal the id of
  // a missing organisation.
  return !userIdOf(request) || (org?.id === orgId && org?.orgType !== 4) || vtGroup?.id === orgId
}

function addActivity(request: MockRequest) {
  const error = findFormError(request)
  if (error) return new Rejection(error)
  if (!canPublish(request)) return failure('暂无发布权限')
  // The seed contains the current length, so it must be computed before the insertion. With 20
  // activities the seed has 20, and the next one has 21. Removing entries would let seeds repeat.
  const id = hashId(`practice/activity/${activities.length}/new`)
  const { org, vtGroup } = identities[userIdOf(request)] ?? {}
  // The order of the spreads matters. The current first activity supplies fields that the form
  // doesn't cover, so the list must not be empty. The form then overrides these, and the fields
  // after it, such as `id` and `state`, can't be set by the form. The area comes from the user's
  // organisation, then the team, then the copied activity.
  activities.unshift({
    ...activities[0]!,
    auditOpinion: '',
    post: '',
    status: undefined,
    shareUrl: activityUrl(id),
    ...readForm(request),
    id,
    state: DRAFT,
    stage: UPCOMING,
    createTime: minutesAgo(0),
    teamId: request.form.createrType === '2' ? String(request.form.orgId) : '',
    lesseeId: org?.lesseeId?.toString() ?? vtGroup?.lesseeId ?? activities[0]!.lesseeId,
  })
  // The client needs the id to edit or submit the draft later, as both handlers look it up by
  // `id`.
  return { ...success, id, msg: '操作成功' }
}

/**
 * An activity may be managed under the user's own id or under the user id of their organisation,
 * so both are compared. As in `canPublish`, a request without a user id is accepted.
 */
const isManagedByUser = (request: MockRequest, { managerId }: Activity) => {
  const userId = userIdOf(request)
  return !userId || [userId, identities[userId]?.org?.userId].includes(managerId)
}

/**
 * Creates a handler that changes one of the user's activities. Activities that are pending or approved can't
 * be changed.
 */
const changeDraft =
  (change: (activity: Activity, request: MockRequest) => object) => (request: MockRequest) => {
    const activity = findActivity(request.form.id)
    // An activity of another manager gets the same answer as one that doesn't exist.
    if (!activity || !isManagedByUser(request, activity)) return new Rejection('活动不存在')
    // Drafts and rejected activities pass. A second submission ends here, because the first one
    // has already set the state to pending.
    if ([PENDING, APPROVED].includes(activity.state)) return failure('活动已提交，请勿重复操作')
    return change(activity, request)
  }

const updateActivity = changeDraft((activity, request) => {
  const error = findFormError(request)
  if (error) return new Rejection(error)
  // The state isn't part of the form, so a rejected activity stays rejected after an edit until it
  // is submitted again.
  Object.assign(activity, readForm(request))
  return { ...success, msg: '操作成功' }
})

const submitActivity = changeDraft((activity) => {
  // From now on `changeDraft` refuses both edits and further submissions.
  activity.state = PENDING
  return { ...success, msg: '提交成功' }
})

/**
 * Each check relies on those before it, and the enrolment is added only after all have passed. An
 * unknown activity or a wrong volunteer gets a `Rejection`, while a sign-up that the current state
 * doesn't allow gets a `failure`.
 */
function signUp(request: MockRequest) {
  const { activityId, volunteerId } = request.form
  const activity = findActivity(activityId)
  if (!activity) return new Rejection('活动不存在')
  if (!canActAs(request, volunteerId)) return new Rejection('志愿者与当前用户不符')
  if (findEnrolment(activityId, volunteerId)) return failure('您已报名，请勿重复报名')
  if (activity.state !== APPROVED || !activity.isRecruit || activity.stage !== RECRUITING) {
    return failure('活动不在招募期')
  }
  // With a `recruitNum` of 10, the sign-up is accepted at 9 participants and refused at 10.
  if (countParticipants(activity.id) >= activity.recruitNum) {
    return failure('来晚了，名额已被抢完')
  }
  enrolVolunteer(activity.id, String(volunteerId))
  return success
}

/**
 * Decides on a pending enrolment. State 2 approves it and state 3 rejects it, which requires an
 * opinion. Other states are refused.
 */
function reviewEnrolment(request: MockRequest) {
  const { id, state, opinion = '' } = request.form
  const isApproved = state === '2'
  const enrolment = enrolments.find((candidate) => candidate.id === id)
  // The enrolment may be `undefined` here, so both lookups are checked together on the next line.
  const activity = findActivity(enrolment?.activityId)
  if (!enrolment || !activity) return new Rejection('报名不存在')
  if (!isManagedByUser(request, activity)) return new Rejection('无权审核')
  if (!isApproved && !(state === '3' && opinion)) return new Rejection('缺少审核意见')
  // A decision is final, because the state is no longer pending afterwards.
  if (enrolment.state !== PENDING) return failure('该报名已被其他人审核')
  // The limit applies only to approvals, so enrolments can still be rejected when the activity is
  // full.
  if (isApproved && countParticipants(activity.id) >= activity.recruitNum) {
    return failure('名额已满')
  }
  enrolment.state = isApproved ? APPROVED : REJECTED
  enrolment.rejectReason = String(opinion)
  enrolment.auditTime = minutesAgo(0)
  return success
}

/** Lists one activity (type 1) and one service (type 2) for each volunteer whom the user follows. */
const listByFollowedVolunteers = handleListWithHasNext('isParty userId', (request) =>
  volunteers
    .filter(({ id }) => isFollowing(userIdOf(request), id))
    .flatMap((volunteer, index) => {
      const volunteerFields = {
        volunteerName: volunteer.userName,
        volunteerheadImg: volunteer.headImg,
      }
      // The items are picked by the volunteer's position among those followed, not by what the
      // volunteer takes part in. The third volunteer, with index 2, gets activity 6 and service 5,
      // so both lists must be long enough for the number of followed volunteers.
      const activity = withEnrolmentCounts(getApprovedActivities()[index * 3]!)
      const service = services[index * 2 + 1]!
      return [
        {
          ...volunteerFields,
          id: activity.id,
          type: 1,
          name: activity.title,
          startTime: activity.startTime,
          endTime: activity.endTime,
          cover: activity.cover,
          cover_s: activity.cover_s,
          address: activity.address,
          stage: activity.stage,
          enrollments: activity.enrollments,
          recruitNum: activity.recruitNum,
        },
        {
          ...volunteerFields,
          id: service.id,
          type: 2,
          name: service.name,
          createTime: service.createtime,
          orderNum: service.orderNum,
          cover_s: service.coverImg_s,
        },
      ]
    }),
)

/**
 * Wraps a whole handler, so guests are turned away before the wrapped handler runs at all.
 */
const rejectGuests =
  (handler: Handler): Handler =>
  (request) =>
    isFromGuest(request) ? new Rejection('请先登录') : handler(request)

/** Activities for volunteers, and the enrolments in them. */
export default {
  'GET practice/cpcapi/activity/category/getList': requirePracticeFields('', () => ({
    ...success,
    list: categories,
  })),
  'GET practice/cpcapi/activity/queryActivityList': handleListWithoutTotals(
    'lesseeId userId',
    findActivities,
  ),
  'GET practice/cpcapi/activity/category/getTodayActivityList': handleListWithoutTotals(
    'lesseeId userId',
    (request) => findActivities(request).filter(({ stage }) => stage === RUNNING),
  ),
  'POST practice/cpcapi/activity/queryMyActivity': rejectGuests(
    handleListWithoutTotals('userId managerId', ({ form }) =>
      activities.filter(({ managerId }) => managerId === form.managerId).map(withEnrolmentCounts),
    ),
  ),
  'GET practice/cpcapi/activity/queryMyJoinActivity': rejectGuests(
    handleListWithoutTotals('volunteerId userId', ({ query }) =>
      findJoinedActivities(query.volunteerId),
    ),
  ),
  'GET practice/cpcapi/activity/queryActivityByVolId': handleListWithoutTotals(
    'volunteerId type',
    ({ query }) =>
      query.type === '2'
        ? getApprovedActivities()
            .filter(({ teamId }) => teamId === query.volunteerId)
            .map(withEnrolmentCounts)
        : findJoinedActivities(query.volunteerId),
  ),
  'POST practice/cpcapi/activity/queryActivityByOrg': handleListWithoutTotals('orgId', ({ form }) =>
    getApprovedActivities()
      .filter(({ orgId }) => orgId === form.orgId)
      .map(withEnrolmentCounts),
  ),
  'GET practice/cpcapi/activity/queryByFollow': listByFollowedVolunteers,

  'GET practice/cpcapi/activity/queryActivityDetail': requirePracticeFields(
    'id userId',
    showActivity,
  ),
  'POST practice/cpcapi/activity/createActivity': requirePracticeFields(
    REQUIRED_FIELDS,
    addActivity,
  ),
  'POST practice/cpcapi/activity/updateActivity': requirePracticeFields(
    `id ${REQUIRED_FIELDS}`,
    updateActivity,
  ),
  'POST practice/cpcapi/activity/submitActivity': requirePracticeFields('id', submitActivity),

  'GET practice/cpcapi/activity/isEnter': requirePracticeFields(
    'activityId volunteerId',
    ({ query }) => {
      // 0 stands for no enrolment, as in `showActivity`. `isEnter` is 1 for every other state, not
      // just for an approved one.
      const enterState = findEnrolment(query.activityId, query.volunteerId)?.state ?? 0
      return { ...success, enterState, isEnter: enterState ? 1 : 0 }
    },
  ),
  'POST practice/cpcapi/activity/signUp': requirePracticeFields('activityId volunteerId', signUp),
  'GET practice/cpcapi/activity/queryEnterList': listEnrolments,
  'POST practice/cpcapi/activity/examineEnter': requirePracticeFields('id state', reviewEnrolment),
} satisfies Routes
