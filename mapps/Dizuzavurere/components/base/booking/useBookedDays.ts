import { reactive, ref } from 'vue'
import { listOf } from 'kit/api/responses'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { formatTime } from 'kit/utils/format'
import { getDateForIReservationList } from '#api/bases'

const DAY = 'YYYY-MM-DD'

/** Labels of bookings by their result. All others are `已约`. */
const RESULTS: Record<string, string> = { 0: '待审', 2: '失败' }

/**
 * Loads the days on which the user has booked a base, month by month.
 *
 * @param firstDay any day of the month that is shown first
 */
export function useBookedDays(baseIds: string, phone: string, firstDay: Date) {
  const marks = reactive(new Map<string, string>())
  const loadedMonths = new Set<string>()
  const shownDay = ref(firstDay)

  const { reload } = retryInBackground(
    useLoad(async () => {
      const month = formatTime(shownDay.value, 'YYYY-MM')
      if (!baseIds || !phone || loadedMonths.has(month)) return []
      const [year, index] = [shownDay.value.getFullYear(), shownDay.value.getMonth()]
      const bookings = await listOf(
        getDateForIReservationList({
          baseIds,
          phone,
          starDay: formatTime(new Date(year, index, 1), DAY),
          endDay: formatTime(new Date(year, index + 1, 0), DAY),
        }),
      )
      if (bookings) loadedMonths.add(month)
      for (const { reservationDate, reservationResult = '1' } of bookings ?? []) {
        if (reservationDate) marks.set(reservationDate, RESULTS[reservationResult] ?? '已约')
      }
      return bookings
    }),
  )

  function showMonth(day: Date) {
    shownDay.value = day
    reload()
  }

  return {
    /** Loads the bookings of the month that contains `day`. */
    showMonth,
    /** Returns the label of a day, or `undefined` if the user has no booking on it. */
    markOf: (day: Date) => marks.get(formatTime(day, DAY)),
  }
}
