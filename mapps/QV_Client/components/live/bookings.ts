import { watch, type Ref } from 'vue'
import { ACTION_FAILED } from 'kit/http/errorMessages'
import { errorResult } from 'kit/submission/deliver'
import { useOptimisticToggle } from 'kit/submission/useOptimisticToggle'
import { user } from 'kit/user'
import type { LiveItem } from '#api/live'
import { getUserStorage, setUserStorage } from '#utils/reader'

/** A live that may be booked. */
export type BookableLive = LiveItem & { appointmentState?: boolean }

/** The ids of the lives that the reader has booked on this phone, the latest last. */
const KEY = 'live_appointment'
const readIds = () => `${getUserStorage(KEY) ?? ''}`.split(',').filter(Boolean)

/** Marks those lives that the reader has booked. */
export const useBookings = (lives: Ref<BookableLive[]>) =>
  watch([lives, user], () => {
    const ids = readIds()
    for (const live of lives.value) live.appointmentState = ids.includes(`${live.id}`)
  })

/** Books a live, or no longer. */
export function useBooking(live: () => BookableLive) {
  const id = () => `${live().id}`
  return useOptimisticToggle({
    key: () => `book live ${id()}`,
    isOn: () => !!live().appointmentState,
    fetchState: async () => readIds().includes(id()),
    async save(does) {
      const others = readIds().filter((one) => one !== id())
      const isKept = setUserStorage(KEY, (does ? [...others, id()] : others).join(','))
      return isKept ? [{}, undefined] : errorResult(ACTION_FAILED)
    },
    updateRecord: (does) => {
      live().appointmentState = does
    },
  })
}
