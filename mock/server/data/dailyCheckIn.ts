import { accounts } from '../../accounts.ts'
import type { Edition } from '../../editions.ts'
import { dateInDays, hashId } from './common.ts'
import { oncePerKey } from './oncePerEdition.ts'

const dateDaysAgo = (days: number) => dateInDays(-days)

/** Returns the day of the week: 0 for Monday to 6 for Sunday. */
const weekday = () => (new Date().getDay() + 6) % 7
const WEDNESDAY = 2
/** Returns the number of days since the last Wednesday before today: 1 to 7. */
const daysSinceWednesday = () => ((weekday() - WEDNESDAY + 6) % 7) + 1

/** Values of `awardType`: what users get as a reward. */
const POINTS = 1
const LOTTERY = 2
const COUPON = 3
const DISCOUNT = 4
const BALANCE = 5

/** Creates the reward for checking in on `signDays` days. */
const createReward = (signDays: number, awardType: number, count = 0) => ({
  signDays,
  awardType,
  awardIntegralCount: 0,
  awardCoinCount: 0,
  ...(awardType === POINTS && { awardIntegralCount: count }),
  ...(awardType === BALANCE && { awardCoinCount: count }),
})

/**
 * Values of `continueSignType`: whether extra rewards are for check-ins on consecutive days, or for all
 * check-ins in a cycle.
 */
const CONSECUTIVE_DAYS = 1
const ALL_DAYS = 2

/** Values of `signCycleType`: how long a cycle lasts. With 0, it lasts as long as the activity. */
const WEEKLY = 1
const MONTHLY = 2

/**
 * Users get a reward for each check-in, and extra rewards after certain numbers of consecutive days. They can
 * make up missed check-ins of the last two days.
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

/** Users get points for each check-in, but no extra rewards. */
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

/** Users only get rewards after certain numbers of check-ins in a month. */
const monthlyRewards: RewardRule = {
  ...allRewards,
  perSignAward: 0,
  continueSignType: ALL_DAYS,
  signCycleType: MONTHLY,
}

interface CheckInActivity {
  id: string
  name: string
  startTime: string
  endTime?: string
  shareInfo?: { sceneList?: { code: string }[] }
  ruleInfo: RewardRule
}

/** Number of days between today and the start or end of a long activity. */
const LONG_PERIOD = 70

/** Reward rules of the editions that don't use `allRewards`, by subdomain. */
const EDITION_RULES: Record<string, RewardRule> = {
  umbris: dailyRewards,
  harvek: dailyRewards,
  galder: dailyRewards,
  nordal: monthlyRewards,
  ferrin: monthlyRewards,
  talvyn: monthlyRewards,
}

/**
 * Subdomains of the editions where `sceneList` doesn't name a page for any activity. There, the personal tab
 * shows the first activity.
 */
const EDITIONS_WITHOUT_SCENES = ['brisco', 'wexley']

/** Returns the check-in activities of an edition: one for the Spring Festival, and the daily check-in. */
export function checkInActivitiesOf({ siteId, subdomain }: Edition): CheckInActivity[] {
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

/** Check-ins from before the mock server started, by user id: 0 is today, 1 is yesterday, and so on. */
const INITIAL_CHECK_INS: Record<string, number[]> = {
  [lin]: [1, 4, 5, 6, 9],
  [chen]: [],
  [wang]: Array.from({ length: 40 }, (_, index) => index),
}

/** Dates on which a user checked in. The key is `<user id>/<activity id>`. */
const checkInDatesByKey = oncePerKey((edition, key) => {
  const [userId, activityId] = key.split('/') as [string, string]
  const { startTime } = checkInActivitiesOf(edition).find(({ id }) => id === activityId)!
  const dates = (INITIAL_CHECK_INS[userId] ?? []).map(dateDaysAgo)
  return new Set(dates.filter((date) => date >= startTime.slice(0, 10)))
})

const checkInDatesOf = (edition: Edition, userId: string, { id }: CheckInActivity) =>
  checkInDatesByKey(edition, `${userId}/${id}`)

/** Returns the first and last date of an activity's current cycle, such as this week. */
function currentCycleOf({ ruleInfo, startTime }: CheckInActivity): [string, string] {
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

/**
 * Counts the consecutive days with a check-in until today, or until yesterday if the user hasn't checked in
 * today.
 */
function countConsecutiveDays(dates: Set<string>) {
  const lastDay = dates.has(dateDaysAgo(0)) ? 0 : 1
  let count = 0
  while (dates.has(dateDaysAgo(lastDay + count))) count++
  return count
}

/**
 * Returns a user's check-ins: their dates, the number of consecutive days, and the number in the current
 * cycle.
 */
export function checkInProgressOf(edition: Edition, userId: string, activity: CheckInActivity) {
  const dates = checkInDatesOf(edition, userId, activity)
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

/** Checks a user in for today. Returns `false` if the user has already checked in. */
export function checkInToday(edition: Edition, userId: string, activity: CheckInActivity) {
  const dates = checkInDatesOf(edition, userId, activity)
  if (dates.has(dateDaysAgo(0))) return false
  dates.add(dateDaysAgo(0))
  return true
}

/**
 * Adds a check-in for a day that the user missed. Returns `false` if the activity doesn't allow it, or if the
 * user checked in on that day.
 *
 * @param time any time on that day, in ms
 */
export function makeUpCheckIn(
  edition: Edition,
  userId: string,
  activity: CheckInActivity,
  time: number,
) {
  const dates = checkInDatesOf(edition, userId, activity)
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
