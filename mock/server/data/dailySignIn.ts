import { accounts } from '../../accounts.ts'
import type { Edition } from '../../editions.ts'
import { dateInDays, hashId } from './common.ts'
import { oncePerKey } from './oncePerEdition.ts'

const dateDaysAgo = (days: number) => dateInDays(-days)

/** Returns the day of the week, from 0 for Monday. */
const weekday = () => (new Date().getDay() + 6) % 7
const WEDNESDAY = 2
/** Returns the number of days since the last Wednesday before today: 1 to 7. */
const daysSinceWednesday = () => ((weekday() - WEDNESDAY + 6) % 7) + 1

/** Types of rewards. */
const POINTS = 1
const LOTTERY = 2
const COUPON = 3
const DISCOUNT = 4
const BALANCE = 5

/** Creates the reward that users get when they have signed in on `signDays` days. */
const createReward = (signDays: number, awardType: number, count = 0) => ({
  signDays,
  awardType,
  awardIntegralCount: 0,
  awardCoinCount: 0,
  ...(awardType === POINTS && { awardIntegralCount: count }),
  ...(awardType === BALANCE && { awardCoinCount: count }),
})

/** Values of `continueSignType`: whether consecutive days are counted, or all days of a cycle. */
const CONSECUTIVE_DAYS = 1
const ALL_DAYS = 2

/** Values of `signCycleType`. With 0 the cycle is the whole activity. */
const WEEKLY = 1
const MONTHLY = 2

/**
 * Rewards each sign-in, with extra rewards for certain numbers of consecutive days. Users can make up
 * missed sign-ins of the last two days.
 */
const allRewards = {
  continueSignType: CONSECUTIVE_DAYS,
  signCycleType: 0,
  repairSignOpen: 1,
  repairSignRangeDays: 2,
  perSignAward: 1,
  perSignAwardType: BALANCE,
  perSignIntegralCount: 0,
  perSignCoinCount: 2.5,
  continueSignAward: 1,
  continueSignAwardList: [
    createReward(1, POINTS, 10),
    createReward(3, LOTTERY),
    createReward(4, BALANCE, 0.5),
    createReward(5, DISCOUNT),
    createReward(7, COUPON),
  ],
}
type RewardRule = typeof allRewards

/** Rewards each sign-in, without extra rewards. */
const dailyRewards: RewardRule = {
  ...allRewards,
  continueSignType: ALL_DAYS,
  signCycleType: WEEKLY,
  repairSignOpen: 0,
  perSignAwardType: POINTS,
  perSignIntegralCount: 5,
  perSignCoinCount: 0,
  continueSignAward: 0,
  continueSignAwardList: [],
}

/** Rewards users only when they have signed in on certain numbers of days in a month. */
const monthlyRewards: RewardRule = {
  ...allRewards,
  perSignAward: 0,
  continueSignType: ALL_DAYS,
  signCycleType: MONTHLY,
}

interface SignInActivity {
  id: string
  name: string
  startTime: string
  endTime?: string
  shareInfo?: { sceneList?: { code: string }[] }
  ruleInfo: RewardRule
}

/** Number of days from the start of a long activity until today, and from today until its end. */
const LONG_PERIOD = 70

/** Rules by subdomain, of the editions that don't have `allRewards`. */
const EDITION_RULES: Record<string, RewardRule> = {
  umbris: dailyRewards,
  harvek: dailyRewards,
  galder: dailyRewards,
  nordal: monthlyRewards,
  ferrin: monthlyRewards,
  talvyn: monthlyRewards,
}

/**
 * Subdomains of the editions whose activities don't name the pages on which they are shown (`sceneList`). In these
 * editions, the personal tab shows the first activity.
 */
const EDITIONS_WITHOUT_SCENES = ['brisco', 'wexley']

/** Returns the activities of an edition. The second one is for the personal tab. */
export function signInActivitiesOf({ siteId, subdomain }: Edition): SignInActivity[] {
  const ruleInfo = EDITION_RULES[subdomain] ?? allRewards
  const daysSinceStart = ruleInfo === allRewards ? daysSinceWednesday() : LONG_PERIOD
  const sceneList = EDITIONS_WITHOUT_SCENES.includes(subdomain)
    ? []
    : [{ code: 'home' }, { code: 'personalCenter' }]
  return [
    {
      id: hashId(`${siteId}/signing/spring`),
      name: '迎新春签到',
      ruleInfo: dailyRewards,
      startTime: `${dateDaysAgo(LONG_PERIOD)} 00:00:00`,
      endTime: `${dateInDays(LONG_PERIOD)} 23:59:59`,
    },
    {
      id: hashId(`${siteId}/signing/daily`),
      name: '每日签到',
      ruleInfo,
      startTime: `${dateDaysAgo(daysSinceStart)} 10:00:00`,
      endTime: '',
      shareInfo: { sceneList },
    },
  ]
}

const [lin, chen, wang] = accounts.map(({ id }) => id) as [string, string, string]

/** Days on which users signed in before the mock server started. 1 is yesterday. */
const INITIAL_SIGN_INS: Record<string, number[]> = {
  [lin]: [1, 4, 5, 6, 9],
  [chen]: [],
  [wang]: Array.from({ length: 40 }, (_, index) => index),
}

/** Dates on which a user signed in to an activity. The key is `<user id>/<activity id>`. */
const signInDatesByKey = oncePerKey((edition, key) => {
  const [userId, activityId] = key.split('/') as [string, string]
  const { startTime } = signInActivitiesOf(edition).find(({ id }) => id === activityId)!
  const dates = (INITIAL_SIGN_INS[userId] ?? []).map(dateDaysAgo)
  return new Set(dates.filter((date) => date >= startTime.slice(0, 10)))
})

const signInDatesOf = (edition: Edition, userId: string, { id }: SignInActivity) =>
  signInDatesByKey(edition, `${userId}/${id}`)

/** Returns the first and last date of an activity's current cycle, such as this week. */
function currentCycleOf({ ruleInfo, startTime }: SignInActivity): [string, string] {
  const now = new Date()
  if (ruleInfo.signCycleType === WEEKLY) {
    return [dateDaysAgo(weekday()), dateDaysAgo(weekday() - 6)]
  }
  if (ruleInfo.signCycleType === MONTHLY) {
    const monthLength = new Date(now.getFullYear(), now.getMonth() + 1, 0).getDate()
    return [dateDaysAgo(now.getDate() - 1), dateDaysAgo(now.getDate() - monthLength)]
  }
  return [startTime.slice(0, 10), dateInDays(LONG_PERIOD)]
}

/** Counts the consecutive days up to today, or up to yesterday if the user hasn't signed in today. */
function countConsecutiveDays(dates: Set<string>) {
  const lastDay = dates.has(dateDaysAgo(0)) ? 0 : 1
  let count = 0
  while (dates.has(dateDaysAgo(lastDay + count))) count++
  return count
}

/** Returns the progress of a user in an activity. */
export function signInProgress(edition: Edition, userId: string, activity: SignInActivity) {
  const dates = signInDatesOf(edition, userId, activity)
  const [currentStartDate, currentEndDate] = currentCycleOf(activity)
  const currentDates = [...dates].filter((date) => date >= currentStartDate).sort()
  const earlierDates = [...dates].filter((date) => date < currentStartDate).sort()
  return {
    id: activity.id,
    currentSign: dates.has(dateDaysAgo(0)) ? 1 : 0,
    continuityDays: countConsecutiveDays(dates),
    cumulativeDays: currentDates.length,
    cycleList: [{ signDateList: currentDates }, { signDateList: earlierDates }],
    currentStartDate,
    currentEndDate,
  }
}

/** Signs a user in for today. Returns `false` if they had signed in already. */
export function signInToday(edition: Edition, userId: string, activity: SignInActivity) {
  const dates = signInDatesOf(edition, userId, activity)
  if (dates.has(dateDaysAgo(0))) return false
  dates.add(dateDaysAgo(0))
  return true
}

/**
 * Signs a user in for a day that they missed. Returns `false` if the activity doesn't allow it, or if they
 * had signed in on that day.
 *
 * @param time any time on that day, in ms
 */
export function makeUpSignIn(
  edition: Edition,
  userId: string,
  activity: SignInActivity,
  time: number,
) {
  const dates = signInDatesOf(edition, userId, activity)
  const { repairSignOpen, repairSignRangeDays } = activity.ruleInfo
  const allowedDates = Array.from({ length: repairSignRangeDays }, (_, index) =>
    dateDaysAgo(index + 1),
  )
  const date = allowedDates.find(
    (candidate) => new Date(`${candidate} 00:00`).getTime() === new Date(time).setHours(0, 0, 0, 0),
  )
  if (!repairSignOpen || !date || date < activity.startTime.slice(0, 10) || dates.has(date)) {
    return false
  }
  dates.add(date)
  return true
}
