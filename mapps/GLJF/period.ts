import dayjs from 'dayjs'

const TIME = 'YYYY-MM-DD HH:mm:ss'

/** Returns the start and the exclusive end of a day or month in local time, as API parameters. */
export function toTimeRange(unit: 'day' | 'month', date: string | Date) {
  const start = dayjs(date).startOf(unit)
  return { beginTime: start.format(TIME), endTime: start.add(1, unit).format(TIME) }
}

export const toDateString = (date: string | Date) => dayjs(date).format('YYYY-MM-DD')
