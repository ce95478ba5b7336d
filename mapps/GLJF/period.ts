import dayjs from 'dayjs'

const TIME = 'YYYY-MM-DD HH:mm:ss'

/** A whole day or month, in the phone's own time, as the servers are asked for it. */
export function periodOf(unit: 'day' | 'month', date: string | Date) {
  const start = dayjs(date).startOf(unit)
  return { beginTime: start.format(TIME), endTime: start.add(1, unit).format(TIME) }
}

export const dayOf = (date: string | Date) => dayjs(date).format('YYYY-MM-DD')
