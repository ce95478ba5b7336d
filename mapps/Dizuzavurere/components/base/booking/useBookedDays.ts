import { reactive } from 'vue'
import { formatTime } from 'kit/utils/format'
import { getDateForIReservationList } from '#api/bases'

const DAY = 'YYYY-MM-DD'

/** What bookings have come to; all else is booked. */
const RESULTS: Record<string, string> = { 0: '待审', 2: '失败' }

/** The days on which the reader has booked a base, asked for month by month. */
export function useBookedDays(baseIds: string, phone: string) {
  const marks = reactive(new Map<string, string>())
  const asked = new Set<string>()

  async function load(day: Date) {
    const month = formatTime(day, 'YYYY-MM')
    if (!baseIds || !phone || asked.has(month)) return
    asked.add(month)
    const [year, index] = [day.getFullYear(), day.getMonth()]
    const [answer] = await getDateForIReservationList({
      baseIds,
      phone,
      starDay: formatTime(new Date(year, index, 1), DAY),
      endDay: formatTime(new Date(year, index + 1, 0), DAY),
    })
    if (!answer) {
      asked.delete(month)
      return
    } // it is asked for when it is shown again
    for (const { reservationDate, reservationResult = '1' } of answer.list ?? []) {
      if (reservationDate) marks.set(reservationDate, RESULTS[reservationResult] ?? '已约')
    }
  }

  return { load, markOf: (day: Date) => marks.get(formatTime(day, DAY)) }
}
