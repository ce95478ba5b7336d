import dayjs from 'dayjs'

const TIME_FORMAT = 'YYYY-MM-DD HH:mm:ss'

/** Returns the start and the exclusive end of a day or month in local time, as parameters of the API. */
export function toTimeRange(unit: 'day' | 'month', date: string | Date) {
  const start = dayjs(date).startOf(unit)
  const end = start.add(1, unit)
  return { beginTime: start.format(TIME_FORMAT), endTime: end.format(TIME_FORMAT) }
}

export const toDateString = (date: string | Date) => dayjs(date).format('YYYY-MM-DD')
