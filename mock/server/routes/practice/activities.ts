import { settings } from '../../../settings.ts'
import { idOf, minutesAgo } from '../../data/common.ts'
import {
  activities,
  approved,
  APPROVED,
  categories,
  COMING,
  counted,
  countPlaces,
  DRAFT,
  enrol,
  enrolments,
  findActivity,
  findEnrolment,
  RECRUITING,
  REJECTED,
  RUNNING,
  shareUrlOf,
  WAITING,
  type Activity,
} from '../../data/practice/activities.ts'
import {
  done,
  paged,
  pagedBlindly,
  pagedBriefly,
  practised,
  recordOf,
  sorry,
  textsOf,
} from '../../data/practice/answers.ts'
import { isIn, publicPage } from '../../data/practice/areas.ts'
import {
  identities,
  isFollowing,
  isNamed,
  personFor,
  speaksFor,
  volunteers,
} from '../../data/practice/people.ts'
import { services } from '../../data/practice/services.ts'
import { readerOf } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

/** What was approved in an area, of a kind where one is named. */
const inArea = ({ query }: Call) =>
  approved()
    .filter(({ lesseeId }) => isIn(query.lesseeId, lesseeId))
    .filter(({ categoryId }) => !query.categoryId || categoryId === query.categoryId)
    .filter(({ title }) => isNamed(title, query.keyword))
    .map(counted)

const joinedBy = (volunteerId: unknown) =>
  activities
    .filter(({ state }) => state === APPROVED)
    .filter(({ id }) => findEnrolment(id, volunteerId))
    .map(counted)

/** Everybody who isn't logged in reads as one reader, who once took part in everything. */
const isStranger = (call: Call) => readerOf(call) === settings.VITE_PRACTICE_READER

const volunteerFor = (call: Call, volunteerId: string) =>
  personFor(
    readerOf(call),
    volunteers.find(({ id }) => id === volunteerId)!,
  )

function showActivity(call: Call) {
  const activity = findActivity(call.query.id)
  if (!activity) return done
  const { id, isRecruit, state } = activity
  const own = findEnrolment(id, identities[readerOf(call)]?.vt?.id)
  return recordOf({
    ...counted(activity),
    enterState: isStranger(call) ? APPROVED : (own?.state ?? 0),
    enters: enrolments
      .filter((one) => one.activityId === id && one.state === APPROVED)
      .map(({ volunteerId }) => volunteerFor(call, volunteerId)),
    signUrl:
      isRecruit && state === APPROVED ? publicPage('activity-sign-in', `activityId=${id}`) : '',
  })
}

/** Volunteers are named by `vId`, too; the `id` is the enrolment's. */
const listEnrolled = paged('activityId state userId', (call) =>
  enrolments
    .filter(({ activityId, state }) => {
      const { query } = call
      return activityId === query.activityId && state === Number(query.state)
    })
    .map(({ volunteerId: vId, activityId: _activity, state: _state, ...enrolment }) => ({
      ...volunteerFor(call, vId),
      vId,
      ...enrolment,
    })),
)

const NAMES =
  'title contacts contactNumber address target introduce post placeName cover type managerId managerName orgId orgName latitude longitude'.split(
    ' ',
  )

/** The form's fields, named as records name them. */
function written(call: Call): Partial<Activity> {
  const { form } = call
  const times = ['startTime', 'endTime', 'recruitStartTime', 'recruitEndTime']
  const numbers = ['isRecruit', 'recruitNum', 'createrType', 'regionLevel']
  return {
    ...textsOf(call, ...NAMES),
    ...Object.fromEntries(times.map((name) => [name, String(form[`${name}Str`] ?? '')])),
    ...Object.fromEntries(numbers.map((name) => [name, Number(form[name] ?? 0)])),
    cover_s: String(form.cover ?? ''),
    volunteerName: form.createrType === '2' ? String(form.orgName) : '',
  }
}

const NEEDED =
  'title type target contacts contactNumber startTimeStr endTimeStr isRecruit cover regionFirst regionFirstCode regionLevel createrType managerId managerName orgId orgName'

const TIME = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/

function faultOf({ form }: Call) {
  const times = Object.entries(form).filter(([name]) => name.endsWith('TimeStr'))
  if (times.some(([, time]) => !TIME.test(String(time)))) return '时间格式错误'
  const isRecruiting = form.isRecruit === '1'
  if (isRecruiting && !(Number(form.recruitNum) >= 1 && form.placeName)) return '招募信息不完整'
}

/** Whether the reader may publish under that name. */
function publishes(call: Call) {
  const { org, vtGroup } = identities[readerOf(call)] ?? {}
  const { orgId } = call.form
  return !readerOf(call) || (org?.id === orgId && org?.orgType !== 4) || vtGroup?.id === orgId
}

function create(call: Call) {
  const fault = faultOf(call)
  if (fault) return new Refusal(fault)
  if (!publishes(call)) return sorry('暂无发布权限')
  const id = idOf(`practice/activity/${activities.length}/new`)
  const { org, vtGroup } = identities[readerOf(call)] ?? {}
  activities.unshift({
    ...activities[0]!,
    auditOpinion: '',
    post: '',
    status: undefined,
    shareUrl: shareUrlOf(id),
    ...written(call),
    id,
    state: DRAFT,
    stage: COMING,
    createTime: minutesAgo(0),
    teamId: call.form.createrType === '2' ? String(call.form.orgId) : '',
    lesseeId: org?.lesseeId?.toString() ?? vtGroup?.lesseeId ?? activities[0]!.lesseeId,
  })
  return { ...done, id, msg: '操作成功' }
}

const isOwn = (call: Call, { managerId }: Activity) => {
  const userId = readerOf(call)
  return !userId || [userId, identities[userId]?.org?.userId].includes(managerId)
}

/** Only what isn't approved yet can change. */
const changing = (change: (activity: Activity, call: Call) => object) => (call: Call) => {
  const activity = findActivity(call.form.id)
  if (!activity || !isOwn(call, activity)) return new Refusal('活动不存在')
  if ([WAITING, APPROVED].includes(activity.state)) return sorry('活动已提交，请勿重复操作')
  return change(activity, call)
}

const update = changing((activity, call) => {
  const fault = faultOf(call)
  if (fault) return new Refusal(fault)
  Object.assign(activity, written(call))
  return { ...done, msg: '操作成功' }
})

const submit = changing((activity) => {
  activity.state = WAITING
  return { ...done, msg: '提交成功' }
})

function signUp(call: Call) {
  const { activityId, volunteerId } = call.form
  const activity = findActivity(activityId)
  if (!activity) return new Refusal('活动不存在')
  if (!speaksFor(call, volunteerId)) return new Refusal('志愿者与当前用户不符')
  if (findEnrolment(activityId, volunteerId)) return sorry('您已报名，请勿重复报名')
  if (activity.state !== APPROVED || !activity.isRecruit || activity.stage !== RECRUITING) {
    return sorry('活动不在招募期')
  }
  if (countPlaces(activity.id) >= activity.recruitNum) return sorry('来晚了，名额已被抢完')
  enrol(activity.id, String(volunteerId))
  return done
}

function examine(call: Call) {
  const { id, state, opinion = '' } = call.form
  const enrolment = enrolments.find((one) => one.id === id)
  const activity = findActivity(enrolment?.activityId)
  if (!enrolment || !activity) return new Refusal('报名不存在')
  if (!isOwn(call, activity)) return new Refusal('无权审核')
  if (state !== '2' && !(state === '3' && opinion)) return new Refusal('缺少审核意见')
  if (enrolment.state !== WAITING) return sorry('该报名已被其他人审核')
  if (state === '2' && countPlaces(activity.id) >= activity.recruitNum) return sorry('名额已满')
  enrolment.state = state === '2' ? APPROVED : REJECTED
  Object.assign(enrolment, { rejectReason: String(opinion), auditTime: minutesAgo(0) })
  return done
}

/** What the volunteers whom somebody follows offer: activities and services by turns. */
const listOffered = pagedBriefly('isParty userId', (call) => {
  const isFollowed = ({ id }: { id: string }) => isFollowing(readerOf(call), id)
  return volunteers.filter(isFollowed).flatMap((volunteer, at) => {
    const { userName: volunteerName, headImg: volunteerheadImg } = volunteer
    const { title: name, startTime, endTime, ...activity } = counted(approved()[at * 3]!)
    const { id, cover, cover_s, address, stage, enrollments, recruitNum } = activity
    const service = services[at * 2 + 1]!
    return [
      {
        id,
        type: 1,
        name,
        volunteerName,
        volunteerheadImg,
        startTime,
        endTime,
        cover,
        cover_s,
        address,
        stage,
        enrollments,
        recruitNum,
      },
      {
        id: service.id,
        type: 2,
        name: service.name,
        volunteerName,
        volunteerheadImg,
        createTime: service.createtime,
        orderNum: service.orderNum,
        cover_s: service.coverImg_s,
      },
    ]
  })
})

/** A list of one's own, which nobody has without a login. */
const own = (list: ReturnType<typeof pagedBlindly>) => (call: Call) =>
  isStranger(call) ? new Refusal('请先登录') : list(call)

/** What volunteers of the civilisation practice do, and who takes part. */
export default {
  'GET practice/cpcapi/activity/category/getList': practised('', () => ({
    ...done,
    list: categories,
  })),
  'GET practice/cpcapi/activity/queryActivityList': pagedBlindly('lesseeId userId', inArea),
  'GET practice/cpcapi/activity/category/getTodayActivityList': pagedBlindly(
    'lesseeId userId',
    (call) => inArea(call).filter(({ stage }) => stage === RUNNING),
  ),
  'POST practice/cpcapi/activity/queryMyActivity': own(
    pagedBlindly('userId managerId', ({ form }) =>
      activities.filter(({ managerId }) => managerId === form.managerId).map(counted),
    ),
  ),
  'GET practice/cpcapi/activity/queryMyJoinActivity': own(
    pagedBlindly('volunteerId userId', ({ query }) => joinedBy(query.volunteerId)),
  ),
  'GET practice/cpcapi/activity/queryActivityByVolId': pagedBlindly(
    'volunteerId type',
    ({ query }) =>
      query.type === '2'
        ? approved()
            .filter(({ teamId }) => teamId === query.volunteerId)
            .map(counted)
        : joinedBy(query.volunteerId),
  ),
  'POST practice/cpcapi/activity/queryActivityByOrg': pagedBlindly('orgId', ({ form }) =>
    approved()
      .filter(({ orgId }) => orgId === form.orgId)
      .map(counted),
  ),
  'GET practice/cpcapi/activity/queryByFollow': listOffered,

  'GET practice/cpcapi/activity/queryActivityDetail': practised('id userId', showActivity),
  'POST practice/cpcapi/activity/createActivity': practised(NEEDED, create),
  'POST practice/cpcapi/activity/updateActivity': practised(`id ${NEEDED}`, update),
  'POST practice/cpcapi/activity/submitActivity': practised('id', submit),

  'GET practice/cpcapi/activity/isEnter': practised('activityId volunteerId', ({ query }) => {
    const enterState = findEnrolment(query.activityId, query.volunteerId)?.state ?? 0
    return { ...done, enterState, isEnter: enterState ? 1 : 0 }
  }),
  'POST practice/cpcapi/activity/signUp': practised('activityId volunteerId', signUp),
  'GET practice/cpcapi/activity/queryEnterList': listEnrolled,
  'POST practice/cpcapi/activity/examineEnter': practised('id state', examine),
} satisfies Family
