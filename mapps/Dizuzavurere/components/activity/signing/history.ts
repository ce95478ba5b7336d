import { formatTime } from 'kit/utils/format'
import type { ActivitySignRecord } from '#api/signing'
import { readTime } from '#times'

/** First and last day of what is shown; both are empty where all is. */
export interface Period {
  startTime: string
  endTime: string
}

/** A whole year, or one of its months. */
export function periodOf(year: number, month?: number): Period {
  const [first, last] = month ? [month, month] : [1, 12]
  const dayOf = (date: Date) => formatTime(date, 'YYYY-MM-DD')
  return {
    startTime: dayOf(new Date(year, first - 1, 1)),
    endTime: dayOf(new Date(year, last, 0)),
  }
}

function monthLabelOf({ firstSignTime }: ActivitySignRecord) {
  const date = readTime(firstSignTime)
  const isThisYear = date.getFullYear() === new Date().getFullYear()
  return formatTime(date, isThisYear ? 'MM月' : 'YYYY-MM')
}

/** Records by the name of their month, in the order in which the first of each comes. */
export function inMonths(records: ActivitySignRecord[]) {
  const months = new Map<string, ActivitySignRecord[]>()
  for (const record of records) {
    const label = monthLabelOf(record)
    months.set(label, [...(months.get(label) ?? []), record])
  }
  return [...months]
}
