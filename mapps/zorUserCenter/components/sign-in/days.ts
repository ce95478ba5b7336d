import { formatTime, parseDate } from 'kit/utils/format'
import { formatAmount } from '#amounts'
import type { ActivityModel, AwardType, SignRule } from '#api/signIn'
import type { SigningIn } from './signIn'

export interface SignDay {
  /** From Monday, 0. */
  place: number
  /** Days from today on; below 0 for those that are over. */
  distance: number
  /** "1.31" */
  name: string
  /** Milliseconds: now for today, the last second of a day that is over, the first of one to come. */
  time: number
}

/** This week, from Monday on. */
export function weekOf(now: Date): SignDay[] {
  const today = (now.getDay() + 6) % 7
  const [year, month, date] = [now.getFullYear(), now.getMonth(), now.getDate()]
  return Array.from({ length: 7 }, (_, place) => {
    const distance = place - today
    const start = new Date(year, month, date + distance)
    const time = {
      [-1]: () => new Date(year, month, date + distance, 23, 59, 59),
      0: () => now,
      1: () => start,
    }[Math.sign(distance)]!()
    const name = `${start.getMonth() + 1}.${start.getDate()}`
    return { place, distance, name, time: time.getTime() }
  })
}

const timeOf = (text?: string) => parseDate(text || undefined).getTime()

/** Whether a time lies between two; an end that isn't set never comes, a start that isn't never came. */
function isWithin(time: number, start?: string, end?: string) {
  const last = timeOf(end)
  return time >= timeOf(start) && (isNaN(last) || time <= last)
}

/** What a day is in the activity: outside it, signed, missed, one to make up for, today's, or to come. */
type DayState = 'outside' | 'signed' | 'missed' | 'repairable' | 'open' | 'ahead'

export function stateOf({ activity, progress }: SigningIn, day: SignDay): DayState {
  if (!isWithin(day.time, activity.startTime, activity.endTime)) return 'outside'
  if (day.distance === 0) return Number(progress.currentSign) === 1 ? 'signed' : 'open'
  if (day.distance > 0) return 'ahead'

  const date = formatTime(day.time, 'YYYY-MM-DD')
  if (progress.cycleList?.some((cycle) => cycle?.signDateList?.includes(date))) return 'signed'
  const { repairSignOpen, repairSignRangeDays = 0 } = activity.ruleInfo ?? {}
  const { currentStartDate, currentEndDate } = progress
  const canRepair =
    Number(repairSignOpen) === 1 &&
    !!currentStartDate &&
    !!currentEndDate &&
    isWithin(day.time, currentStartDate, currentEndDate) &&
    -day.distance <= Number(repairSignRangeDays)
  return canRepair ? 'repairable' : 'missed'
}

const IN_A_ROW = 1
const IN_ALL = 2

/** How many days the reader has signed, as the activity counts them. */
function countOf({ continueSignType }: SignRule, progress: ActivityModel) {
  if (Number(continueSignType) === IN_A_ROW) return Number(progress.continuityDays ?? 0)
  if (Number(continueSignType) === IN_ALL) return Number(progress.cumulativeDays ?? 0)
}

interface Award {
  text: string
  /** Money has a second line. */
  unit?: string
}

const awardOf = (type?: AwardType, points = 0, coins = 0): Award | undefined =>
  ({
    1: { text: `+${formatAmount(Number(points))}` },
    2: { text: '抽奖' },
    3: { text: '券' },
    4: { text: '优惠购' },
    5: { text: `+${formatAmount(Number(coins))}`, unit: '余额' },
  })[Number(type)]

/** What signing on a day brings to who signs on each until then: for every day, and for so many of them. */
export function awardsOf({ activity, progress }: SigningIn, { distance }: SignDay) {
  const rule = activity.ruleInfo ?? {}
  const count = countOf(rule, progress)
  const isOpen = Number(progress.currentSign) !== 1
  const days = count === undefined ? NaN : count + distance + (isOpen ? 1 : 0)
  const streak =
    Number(rule.continueSignAward) === 1
      ? rule.continueSignAwardList?.find((award) => Number(award?.signDays) === days)
      : undefined
  return {
    daily:
      Number(rule.perSignAward) === 1
        ? awardOf(rule.perSignAwardType, rule.perSignIntegralCount, rule.perSignCoinCount)
        : undefined,
    streak: streak && awardOf(streak.awardType, streak.awardIntegralCount, streak.awardCoinCount),
  }
}

const CYCLES: Partial<Record<number, string>> = { 1: '本周', 2: '本月' }

/** "本周累计签到3天" */
export function titleOf({ activity, progress }: SigningIn) {
  const { continueSignType, signCycleType } = activity.ruleInfo ?? {}
  if (Number(continueSignType) !== IN_ALL) return `连续签到${progress.continuityDays ?? 0}天`
  return `${CYCLES[Number(signCycleType)] ?? ''}累计签到${progress.cumulativeDays ?? 0}天`
}
