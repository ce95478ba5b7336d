import { accounts } from '../../accounts.ts'
import type { Edition } from '../../editions.ts'
import { dayIn, idOf } from './common.ts'
import { perName } from './memory.ts'

/** A day so many days ago, as `2027-01-31`. */
const daysAgo = (days: number) => dayIn(-days)

/** Monday is 0. */
const weekday = () => (new Date().getDay() + 6) % 7
const WEDNESDAY = 2
/** How long ago Wednesday was; a week on a Wednesday. */
const sinceWednesday = () => ((weekday() - WEDNESDAY + 6) % 7) + 1

/** Kinds of rewards. */
const POINTS = 1
const LOTTERY = 2
const COUPON = 3
const DISCOUNT = 4
const BALANCE = 5

const streak = (signDays: number, awardType: number, count = 0) => ({
  signDays,
  awardType,
  awardIntegralCount: 0,
  awardCoinCount: 0,
  ...(awardType === POINTS && { awardIntegralCount: count }),
  ...(awardType === BALANCE && { awardCoinCount: count }),
})

/** The streak counts days in a row, or all of a cycle: a week, a month, or since ever. */
const IN_A_ROW = 1
const ALL = 2
const WEEKLY = 1
const MONTHLY = 2

/** Rewards for each day and for reaching some; missed days can be made up. */
const both = {
  continueSignType: IN_A_ROW,
  signCycleType: 0,
  repairSignOpen: 1,
  repairSignRangeDays: 2,
  perSignAward: 1,
  perSignAwardType: BALANCE,
  perSignIntegralCount: 0,
  perSignCoinCount: 2.5,
  continueSignAward: 1,
  continueSignAwardList: [
    streak(1, POINTS, 10),
    streak(3, LOTTERY),
    streak(4, BALANCE, 0.5),
    streak(5, DISCOUNT),
    streak(7, COUPON),
  ],
}
type Rule = typeof both

const daily: Rule = {
  ...both,
  continueSignType: ALL,
  signCycleType: WEEKLY,
  repairSignOpen: 0,
  perSignAwardType: POINTS,
  perSignIntegralCount: 5,
  perSignCoinCount: 0,
  continueSignAward: 0,
  continueSignAwardList: [],
}
const monthly: Rule = { ...both, perSignAward: 0, continueSignType: ALL, signCycleType: MONTHLY }

interface Activity {
  id: string
  name: string
  startTime: string
  endTime?: string
  shareInfo?: { sceneList?: { code: string }[] }
  ruleInfo: Rule
}

/** How long ago those activities began that go on for long. */
const LONG = 70

/** Rules other than `both`, by the edition's host. */
const RULES: Record<string, Rule> = {
  umbris: daily,
  harvek: daily,
  galder: daily,
  nordal: monthly,
  ferrin: monthly,
  talvyn: monthly,
}

/** The editions that mean no activity for the personal tab: its first one is shown there. */
const WITHOUT_SCENE = ['brisco', 'wexley']

/** What an edition publishes; the second one is for the personal tab and began on Wednesday. */
export function activitiesOf({ siteId, host }: Edition): Activity[] {
  const ruleInfo = RULES[host] ?? both
  const begun = ruleInfo === both ? sinceWednesday() : LONG
  const scenes = WITHOUT_SCENE.includes(host) ? [] : [{ code: 'home' }, { code: 'personalCenter' }]
  return [
    {
      id: idOf(`${siteId}/signing/spring`),
      name: '迎新春签到',
      ruleInfo: daily,
      startTime: `${daysAgo(LONG)} 00:00:00`,
      endTime: `${daysAgo(-LONG)} 23:59:59`,
    },
    {
      id: idOf(`${siteId}/signing/daily`),
      name: '每日签到',
      ruleInfo,
      startTime: `${daysAgo(begun)} 10:00:00`,
      endTime: '',
      shareInfo: { sceneList: scenes },
    },
  ]
}

const [lin, chen, wang] = accounts.map(({ id }) => id) as [string, string, string]

/** Days ago on which people had signed when the centre began: with gaps, never, and always. */
const SIGNED: Record<string, number[]> = {
  [lin]: [1, 4, 5, 6, 9],
  [chen]: [],
  [wang]: Array.from({ length: 40 }, (_, at) => at),
}

/** Days on which a reader has signed, by site and by `<reader>/<activity>`. */
const signedDays = perName((site, name) => {
  const [userId, id] = name.split('/') as [string, string]
  const { startTime } = activitiesOf(site).find((activity) => activity.id === id)!
  const days = (SIGNED[userId] ?? []).map(daysAgo)
  return new Set(days.filter((day) => day >= startTime.slice(0, 10)))
})
const daysOf = (site: Edition, userId: string, { id }: Activity) =>
  signedDays(site, `${userId}/${id}`)

/** First and last day of the present cycle. */
function cycleOf({ ruleInfo, startTime }: Activity) {
  const today = new Date()
  if (ruleInfo.signCycleType === WEEKLY) return [daysAgo(weekday()), daysAgo(weekday() - 6)]
  if (ruleInfo.signCycleType === MONTHLY) {
    const length = new Date(today.getFullYear(), today.getMonth() + 1, 0).getDate()
    return [daysAgo(today.getDate() - 1), daysAgo(today.getDate() - length)]
  }
  return [startTime.slice(0, 10), daysAgo(-LONG)]
}

function countInARow(days: Set<string>) {
  const last = days.has(daysAgo(0)) ? 0 : 1
  let count = 0
  while (days.has(daysAgo(last + count))) count++
  return count
}

/** How far somebody has come in an activity. */
export function progressOf(site: Edition, userId: string, activity: Activity) {
  const days = daysOf(site, userId, activity)
  const [currentStartDate, currentEndDate] = cycleOf(activity) as [string, string]
  const present = [...days].filter((day) => day >= currentStartDate).sort()
  const former = [...days].filter((day) => day < currentStartDate).sort()
  return {
    id: activity.id,
    currentSign: days.has(daysAgo(0)) ? 1 : 0,
    continuityDays: countInARow(days),
    cumulativeDays: present.length,
    cycleList: [{ signDateList: present }, { signDateList: former }],
    currentStartDate,
    currentEndDate,
  }
}

/** Signs for today. Tells whether that was still to be done. */
export function signToday(site: Edition, userId: string, activity: Activity) {
  const days = daysOf(site, userId, activity)
  return !days.has(daysAgo(0)) && !!days.add(daysAgo(0))
}

/** Makes up a missed day, if the activity allows that for this one. */
export function makeUp(site: Edition, userId: string, activity: Activity, time: number) {
  const days = daysOf(site, userId, activity)
  const { repairSignOpen, repairSignRangeDays } = activity.ruleInfo
  const range = Array.from({ length: repairSignRangeDays }, (_, at) => daysAgo(at + 1))
  const day = range.find(
    (one) => new Date(`${one} 00:00`).getTime() === new Date(time).setHours(0, 0, 0, 0),
  )
  const isOpen = repairSignOpen && day && day >= activity.startTime.slice(0, 10) && !days.has(day)
  return !!isOpen && !!days.add(day)
}
