import 'dayjs/locale/zh-cn'
import dayjs, { type ConfigType } from 'dayjs'
import { formatDate } from '#utils/times'

dayjs.locale('zh-cn') // its weeks begin on a Monday

/** What the ranking of accounts counts: a week from Monday to Sunday, or a month. */
export type PeriodKind = 'week' | 'month'

export interface HeatPeriod {
  /** As `2027-01-31`, like `endDate`. */
  startDate: string
  endDate: string
  /** As `01-31`. */
  displayStartDate: string
  displayEndDate: string
  /** The first day, in milliseconds. */
  value: number
}

/** The whole week or month in which a day lies. */
export function periodAround(kind: PeriodKind, day: ConfigType): HeatPeriod {
  const start = dayjs(day).startOf(kind)
  const [startDate, endDate] = [formatDate(start), formatDate(start.endOf(kind))]
  return {
    startDate,
    endDate,
    displayStartDate: startDate.slice(5),
    displayEndDate: endDate.slice(5),
    value: start.valueOf(),
  }
}

/** The last one that was over yesterday: its counts are complete only a day after its end. */
export const latestPeriod = (kind: PeriodKind) =>
  periodAround(kind, dayjs().subtract(1, 'day').subtract(1, kind))
