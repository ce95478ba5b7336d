import { createDice } from '../../images/pen.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { areaAt, codesOf, names, placeIn, publicPage } from './areas.ts'
import { organisation, teams, volunteers } from './people.ts'

const HOUR = 60
const DAY = 24 * HOUR

const DOINGS: [title: string, scene: string][] = [
  ['{road}文明交通劝导', 'city/street'],
  ['“夕阳红”陪老人过重阳', 'portrait/elder'],
  ['{park}清洁行动', 'landscape/lake'],
  ['社区义诊进{community}', 'city/site'],
  ['孩子们的科学课', 'city/river'],
  ['{village}田间理论课堂', 'landscape/fields'],
]

export const categories = '理论宣讲 文化惠民 关爱老人 环境保护 文明交通 健康义诊'
  .split(' ')
  .map((name, at) => ({
    id: at === 5 ? '' : idOf(`practice/category/${at}`),
    name,
    icon: picture('city/street', `category${at}`, 96, 96),
  }))

/** How a review ended, or whether it was asked for at all. */
export const DRAFT = 0
export const WAITING = 1
export const APPROVED = 2
export const REJECTED = 3
export const OFFLINE = 4

/** How an approved activity stands. */
export const COMING = 1
export const RECRUITING = 2
export const RUNNING = 3
export const OVER = 4

/** Days from now on which activities begin, by their stage. */
const BEGINS = [9, 3, -1, -20]

/** Where the phone is, and some 700 m away: too far to sign in. */
const HERE = { latitude: '25.0453', longitude: '102.7097' }
const THERE = { latitude: '25.0512', longitude: '102.7122' }

export const shareUrlOf = (id: string) => publicPage('volunteer-activity-detail', `id=${id}`)

const make = (_: unknown, at: number) => {
  const id = idOf(`practice/activity/${at}`)
  const area = areaAt(at)
  const dice = createDice(id)
  const [title, scene] = DOINGS[at % DOINGS.length]!
  const begin = -DAY * (BEGINS[at % 4]! - (at % 3))
  const end = begin - 2 * DAY
  const team = teams[at % teams.length]!
  const isOfManager = at % 6 === 0
  const cover = at % 10 === 9 ? '' : picture(scene, `act${at}`, 640, 360)
  const byTeam = {
    managerId: idOf(`practice/user/${at}`),
    managerName: team.leaderName,
    createrType: 2,
    orgId: team.orgId,
    orgName: team.name,
    teamId: team.id,
    volunteerName: team.name,
  }
  const byOrganisation = {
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
    ...placeIn(area, id),
    title: title.replace(/\{(\w+)\}/, (__, word: string) => dice.pick(names[word]!)),
    type: codesOf(7)[at % 7]!,
    categoryId: categories[at % 5]!.id,
    target: at % 3 === 1 ? '' : '附近居民',
    startTime: minutesAgo(begin),
    endTime: minutesAgo(end),
    recruitStartTime: minutesAgo(begin + 7 * DAY),
    recruitEndTime: minutesAgo(begin - HOUR),
    isRecruit: at % 7 === 6 ? 0 : 1,
    recruitNum: at === 1 ? 60 : 10 + (at % 5) * 6,
    post: at % 2 ? '能连续站立两小时' : '',
    placeName: at % 4 === 1 ? '' : dice.pick(names.park!),
    ...(at % 2 ? THERE : HERE),
    contacts: dice.pick(names.name!),
    contactNumber: '0799-6123456',
    introduce: '现场有工具和热水，来了就能上手。',
    cover,
    cover_s: cover,
    ...(isOfManager ? byOrganisation : byTeam),
    state: isOfManager ? (at / 6) % 5 : APPROVED,
    auditOpinion: isOfManager && (at / 6) % 5 === REJECTED ? '请补充安全预案' : '',
    stage: ((at % 4) + 1) as number | undefined,
    /** Said where there is no stage. */
    status: undefined as string | undefined,
    shareUrl: at % 8 === 5 ? '' : shareUrlOf(id),
    createTime: minutesAgo(begin + 10 * DAY),
  }
}
export type Activity = ReturnType<typeof make>

export const activities = Array.from({ length: 96 }, make)

interface Enrolment {
  id: string
  activityId: string
  volunteerId: string
  state: number
  createTime: string
  auditTime: string
  rejectReason: string
}

const enrolmentOf = (activityId: string, volunteerId: string, state: number): Enrolment => ({
  id: idOf(`${activityId}/${volunteerId}`),
  activityId,
  volunteerId,
  state,
  createTime: minutesAgo(3 * DAY),
  auditTime: state === WAITING ? '' : minutesAgo(2 * DAY),
  rejectReason: '',
})

export const approved = () => activities.filter(({ state }) => state === APPROVED)

/** Who takes part: of the first activities many, among them the first volunteer. */
export const enrolments = approved().flatMap((activity, at) =>
  volunteers
    .slice(0, at === 0 ? 45 : activity.isRecruit * (at % 9))
    .map(({ id }) => enrolmentOf(activity.id, id, APPROVED)),
)

/** How the first volunteer stands in an activity that shows something by itself, and how many others do. */
interface Case {
  own?: number
  taking?: number
  waiting?: number
  rejected?: number
  about?: Partial<Activity>
}

/** Hours from now at which an activity of a stage begins and ends. */
const TIMES = { [COMING]: [96, 99], [RECRUITING]: [48, 51], [RUNNING]: [-2, 6], [OVER]: [-72, -69] }

/** Activities near the phone, by what they are there for. */
const CASES: Record<string, [title: string, stage: keyof typeof TIMES, Case]> = {
  here: ['公园里的手机课堂', RUNNING, { own: APPROVED, taking: 6 }],
  there: ['图书馆整架日', RUNNING, { own: APPROVED, taking: 3, about: THERE }],
  open: ['周末河道清洁，等你来', RECRUITING, { taking: 4, waiting: 14, rejected: 3 }],
  lastPlace: ['雨天护学岗', RECRUITING, { taking: 11, about: { recruitNum: 12 } }],
  full: ['敬老院包饺子', RECRUITING, { taking: 12, about: { recruitNum: 12 } }],
  pending: ['旧衣整理与捐赠', RECRUITING, { own: WAITING, taking: 5 }],
  rejected: ['夜间消防宣传', RECRUITING, { own: REJECTED, taking: 5 }],
  early: ['元宵灯会引导', COMING, { own: APPROVED, taking: 7 }],
  over: ['秋收帮扶', OVER, { own: APPROVED, taking: 7 }],
  offline: ['水库义务巡查', RUNNING, { own: APPROVED, taking: 2, about: { state: OFFLINE } }],
  withoutStage: ['文明养犬倡议', RUNNING, { about: { stage: undefined, status: '筹备中' } }],
  elsewhere: ['邻区古树认养', RECRUITING, { about: { lesseeId: areaAt(3).lesseeId } }],
}

const hoursAgo = (hours: number) => minutesAgo(hours * HOUR)

function stage([name, [title, stage, it]]: [string, (typeof CASES)[string]]) {
  const id = idOf(`practice/activity/${name}`)
  const [begin, end] = TIMES[stage] as [number, number]
  const activity: Activity = {
    ...make(undefined, 12), // of the organisation, and approved
    id,
    title,
    stage,
    lesseeId: areaAt(0).lesseeId,
    ...placeIn(areaAt(0), id),
    startTime: hoursAgo(-begin),
    endTime: hoursAgo(-end),
    createTime: hoursAgo(240),
    recruitStartTime: hoursAgo(200 - begin),
    recruitEndTime: hoursAgo(-1 - begin),

    isRecruit: 1,
    recruitNum: 30,
    ...HERE,
    placeName: '人民公园东门',
    shareUrl: shareUrlOf(id),
    ...it.about,
  }
  activities.push(activity)

  const others = volunteers.slice(1)
  const take = (count: number | undefined, state: number) =>
    others.splice(0, count ?? 0).map((one) => enrolmentOf(id, one.id, state))
  const rejected = take(it.rejected, REJECTED)
  rejected.forEach((one, at) => {
    one.rejectReason = at ? '当天人手已够，欢迎下次再来' : ''
  })
  if (it.own) enrolments.push(enrolmentOf(id, volunteers[0]!.id, it.own))
  enrolments.push(...take(it.taking, APPROVED), ...take(it.waiting, WAITING), ...rejected)
  return [name, activity] as const
}

/** Those activities by what they show. */
export const cases = Object.fromEntries(Object.entries(CASES).map(stage))

export const findActivity = (id: unknown) => activities.find((one) => one.id === id)

export const findEnrolment = (activityId: unknown, volunteerId: unknown) =>
  enrolments.find((one) => one.activityId === activityId && one.volunteerId === volunteerId)

export function enrol(activityId: string, volunteerId: string, state = WAITING) {
  const enrolment = { ...enrolmentOf(activityId, volunteerId, state), createTime: minutesAgo(0) }
  enrolments.unshift(enrolment)
  return enrolment
}

/** How many have a place. */
export const countPlaces = (activityId: string) =>
  enrolments.filter((one) => one.activityId === activityId && one.state === APPROVED).length

/** An activity as lists have it. */
export function counted(activity: Activity) {
  const all = enrolments.filter(({ activityId }) => activityId === activity.id)
  const waitNum = all.filter(({ state }) => state === WAITING).length
  return { ...activity, enrollments: countPlaces(activity.id), waitNum, applyNum: all.length }
}
