import { createRandom } from '../../random.ts'
import { times } from '../../times.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { createPlace, dictionaryCodes, districtAt, localNames, publicPageUrl } from './areas.ts'
import { organisation, teams, volunteers } from './people.ts'

// Durations in minutes.
const HOUR = 60
const DAY = 24 * HOUR

const minutesFromNow = (minutes: number) => minutesAgo(-minutes)
const hoursFromNow = (hours: number) => minutesFromNow(hours * HOUR)

/** Titles of activities, and what their cover images show. Names replace the placeholders, such as `{road}`. */
const TITLES: [title: string, scene: string][] = [
  ['{road}文明交通劝导', 'city/street'],
  ['“夕阳红”陪老人过重阳', 'portrait/elder'],
  ['{park}清洁行动', 'landscape/lake'],
  ['社区义诊进{community}', 'city/site'],
  ['孩子们的科学课', 'city/river'],
  ['{village}田间理论课堂', 'landscape/fields'],
]

/** Categories of activities. The last one has no id, so it lists all activities. */
export const categories = '理论宣讲 文化惠民 关爱老人 环境保护 文明交通 健康义诊'
  .split(' ')
  .map((name, index) => ({
    id: index === 5 ? '' : hashId(`practice/category/${index}`),
    name,
    icon: imageUrl('city/street', `category${index}`, 96, 96),
  }))

/**
 * Review states of activities. Other reviewed records, such as enrolments, also use `PENDING`, `APPROVED` and
 * `REJECTED`.
 */
export const DRAFT = 0
export const PENDING = 1
export const APPROVED = 2
export const REJECTED = 3
export const OFFLINE = 4

/** Stages of approved activities. */
export const UPCOMING = 1
export const RECRUITING = 2
export const RUNNING = 3
export const ENDED = 4

/**
 * Latest start of the activities in each of the four stages, in days from now. Negative numbers mean the
 * past.
 */
const START_DAYS = [9, 3, -1, -20]

/** GPS position of the mock phone. */
const PHONE_POSITION = { latitude: '25.0453', longitude: '102.7097' }
/** A position about 700 m from the mock phone, which is too far away to check in. */
const DISTANT_POSITION = { latitude: '25.0512', longitude: '102.7122' }

export const activityUrl = (id: string) => publicPageUrl('volunteer-activity-detail', `id=${id}`)

function createActivity(index: number) {
  const id = hashId(`practice/activity/${index}`)
  const area = districtAt(index)
  const random = createRandom(id)
  const [title, scene] = TITLES[index % TITLES.length]!
  const start = (START_DAYS[index % 4]! - (index % 3)) * DAY
  const team = teams[index % teams.length]!
  const isByOrganisation = index % 6 === 0
  const cover = index % 10 === 9 ? '' : imageUrl(scene, `act${index}`, 640, 360)
  const teamFields = {
    managerId: hashId(`practice/user/${index}`),
    managerName: team.leaderName,
    createrType: 2,
    orgId: team.orgId,
    orgName: team.name,
    teamId: team.id,
    volunteerName: team.name,
  }
  const organisationFields = {
    managerId: organisation.userId,
    managerName: organisation.userName,
    createrType: 3,
    orgId: organisation.id,
    orgName: organisation.name,
    teamId: '',
    volunteerName: '',
  }
  return {
    id,
    lesseeId: area.lesseeId,
    ...createPlace(area, id),
    title: title.replace(/\{(\w+)\}/, (_, kind: string) => random.pick(localNames[kind]!)),
    type: dictionaryCodes(7)[index % 7]!,
    categoryId: categories[index % 5]!.id,
    target: index % 3 === 1 ? '' : '附近居民',
    startTime: minutesFromNow(start),
    endTime: minutesFromNow(start + 2 * DAY),
    recruitStartTime: minutesFromNow(start - 7 * DAY),
    recruitEndTime: minutesFromNow(start + HOUR),
    isRecruit: index % 7 === 6 ? 0 : 1,
    recruitNum: index === 1 ? 60 : 10 + (index % 5) * 6,
    post: index % 2 ? '能连续站立两小时' : '',
    placeName: index % 4 === 1 ? '' : random.pick(localNames.park!),
    ...(index % 2 ? DISTANT_POSITION : PHONE_POSITION),
    contacts: random.pick(localNames.name!),
    contactNumber: '0799-6123456',
    introduce: '现场有工具和热水，来了就能上手。',
    cover,
    cover_s: cover,
    ...(isByOrganisation ? organisationFields : teamFields),
    state: isByOrganisation ? (index / 6) % 5 : APPROVED,
    auditOpinion: isByOrganisation && (index / 6) % 5 === REJECTED ? '请补充安全预案' : '',
    stage: ((index % 4) + 1) as number | undefined,
    /** Stage of the activity as a text. Only set if `stage` is missing. */
    status: undefined as string | undefined,
    shareUrl: index % 8 === 5 ? '' : activityUrl(id),
    createTime: minutesFromNow(start - 10 * DAY),
  }
}
export type Activity = ReturnType<typeof createActivity>

export const activities = times(96, createActivity)

export const getApprovedActivities = () => activities.filter(({ state }) => state === APPROVED)

/** A volunteer's registration for an activity. */
interface Enrolment {
  id: string
  activityId: string
  volunteerId: string
  state: number
  createTime: string
  auditTime: string
  rejectReason: string
}

const createEnrolment = (activityId: string, volunteerId: string, state: number): Enrolment => ({
  id: hashId(`${activityId}/${volunteerId}`),
  activityId,
  volunteerId,
  state,
  createTime: minutesAgo(3 * DAY),
  auditTime: state === PENDING ? '' : minutesAgo(2 * DAY),
  rejectReason: '',
})

/** All enrolments. The first approved activity has 45 participants, who fill several pages of a list. */
export const enrolments = getApprovedActivities().flatMap((activity, index) =>
  volunteers
    .slice(0, index === 0 ? 45 : activity.isRecruit * (index % 9))
    .map(({ id }) => createEnrolment(activity.id, id, APPROVED)),
)

interface Example {
  title: string
  stage: keyof typeof EXAMPLE_HOURS
  /** State of the first volunteer's enrolment. Missing if the first volunteer isn't enrolled. */
  ownState?: number
  /** Numbers of other volunteers whose enrolment is approved, pending or rejected. */
  approvedCount?: number
  pendingCount?: number
  rejectedCount?: number
  /** Fields that differ from those of the other examples. */
  fields?: Partial<Activity>
}

/** Hours from now until an example starts and ends, by the stage of the example. */
const EXAMPLE_HOURS = {
  [UPCOMING]: [96, 99],
  [RECRUITING]: [48, 51],
  [RUNNING]: [-2, 6],
  [ENDED]: [-72, -69],
}

const EXAMPLES: Record<string, Example> = {
  nearby: { title: '公园里的手机课堂', stage: RUNNING, ownState: APPROVED, approvedCount: 6 },
  distant: {
    title: '图书馆整架日',
    stage: RUNNING,
    ownState: APPROVED,
    approvedCount: 3,
    fields: DISTANT_POSITION,
  },
  open: {
    title: '周末河道清洁，等你来',
    stage: RECRUITING,
    approvedCount: 4,
    pendingCount: 14,
    rejectedCount: 3,
  },
  lastPlace: {
    title: '雨天护学岗',
    stage: RECRUITING,
    approvedCount: 11,
    fields: { recruitNum: 12 },
  },
  full: {
    title: '敬老院包饺子',
    stage: RECRUITING,
    approvedCount: 12,
    fields: { recruitNum: 12 },
  },
  pending: { title: '旧衣整理与捐赠', stage: RECRUITING, ownState: PENDING, approvedCount: 5 },
  rejected: { title: '夜间消防宣传', stage: RECRUITING, ownState: REJECTED, approvedCount: 5 },
  upcoming: { title: '元宵灯会引导', stage: UPCOMING, ownState: APPROVED, approvedCount: 7 },
  ended: { title: '秋收帮扶', stage: ENDED, ownState: APPROVED, approvedCount: 7 },
  offline: {
    title: '水库义务巡查',
    stage: RUNNING,
    ownState: APPROVED,
    approvedCount: 2,
    fields: { state: OFFLINE },
  },
  withoutStage: {
    title: '文明养犬倡议',
    stage: RUNNING,
    fields: { stage: undefined, status: '筹备中' },
  },
  inOtherDistrict: {
    title: '邻区古树认养',
    stage: RECRUITING,
    fields: { lesseeId: districtAt(3).lesseeId },
  },
}

/** Adds an example with its enrolments to the lists of all activities and enrolments. */
function addExample(name: string, example: Example) {
  const id = hashId(`practice/activity/${name}`)
  const [startHour, endHour] = EXAMPLE_HOURS[example.stage] as [number, number]
  const activity: Activity = {
    ...createActivity(12), // an approved one of the organisation
    id,
    title: example.title,
    stage: example.stage,
    lesseeId: districtAt(0).lesseeId,
    ...createPlace(districtAt(0), id),
    startTime: hoursFromNow(startHour),
    endTime: hoursFromNow(endHour),
    createTime: hoursFromNow(-240),
    recruitStartTime: hoursFromNow(startHour - 200),
    recruitEndTime: hoursFromNow(startHour + 1),
    isRecruit: 1,
    recruitNum: 30,
    ...PHONE_POSITION,
    placeName: '人民公园东门',
    shareUrl: activityUrl(id),
    ...example.fields,
  }
  activities.push(activity)

  const [firstVolunteer, ...otherVolunteers] = volunteers
  const enrolOthers = (count: number | undefined, state: number) =>
    otherVolunteers
      .splice(0, count ?? 0)
      .map((volunteer) => createEnrolment(id, volunteer.id, state))
  const rejectedEnrolments = enrolOthers(example.rejectedCount, REJECTED)
  rejectedEnrolments.forEach((enrolment, index) => {
    enrolment.rejectReason = index ? '当天人手已够，欢迎下次再来' : ''
  })
  if (example.ownState) {
    enrolments.push(createEnrolment(id, firstVolunteer!.id, example.ownState))
  }
  enrolments.push(
    ...enrolOthers(example.approvedCount, APPROVED),
    ...enrolOthers(example.pendingCount, PENDING),
    ...rejectedEnrolments,
  )
  return activity
}

/** One activity for each situation that tests need. */
export const exampleActivities = Object.fromEntries(
  Object.entries(EXAMPLES).map(([name, example]) => [name, addExample(name, example)]),
)

export const findActivity = (id: unknown) => activities.find((activity) => activity.id === id)

export const findEnrolment = (activityId: unknown, volunteerId: unknown) =>
  enrolments.find(
    (enrolment) => enrolment.activityId === activityId && enrolment.volunteerId === volunteerId,
  )

export function enrolVolunteer(activityId: string, volunteerId: string, state = PENDING) {
  const enrolment = {
    ...createEnrolment(activityId, volunteerId, state),
    createTime: minutesAgo(0),
  }
  enrolments.unshift(enrolment)
  return enrolment
}

/** Returns the number of approved enrolments in an activity. */
export const countParticipants = (activityId: string) =>
  enrolments.filter(
    (enrolment) => enrolment.activityId === activityId && enrolment.state === APPROVED,
  ).length

/** Returns an activity with its numbers of enrolments, in the form used in responses. */
export function withEnrolmentCounts(activity: Activity) {
  const activityEnrolments = enrolments.filter(({ activityId }) => activityId === activity.id)
  const waitNum = activityEnrolments.filter(({ state }) => state === PENDING).length
  return {
    ...activity,
    enrollments: countParticipants(activity.id),
    waitNum,
    applyNum: activityEnrolments.length,
  }
}
