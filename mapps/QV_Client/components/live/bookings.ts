import { watch, type Ref } from 'vue'
import { toast } from 'kit/toast'
import { requireUser, user } from 'kit/user'
import type { LiveItem } from '#api/live'
import { getUserStorage, setUserStorage } from '#utils/reader'

/** A live that may be booked. */
export type BookableLive = LiveItem & { appointmentState?: boolean }

/** The ids of the lives that the reader has booked on this phone, the latest last. */
const KEY = 'live_appointment'
const readIds = () => `${getUserStorage(KEY) ?? ''}`.split(',').filter(Boolean)

/** Marks those lives that the reader has booked. */
export function useBookings(lives: Ref<BookableLive[]>) {
  function mark() {
    const ids = readIds()
    for (const live of lives.value) live.appointmentState = ids.includes(`${live.id}`)
  }
  watch([lives, user], mark)

  /** Books a live, or no longer. */
  async function toggle(live: BookableLive) {
    const isWanted = !live.appointmentState
    if (!(await requireUser())) return
    const id = `${live.id}`
    const others = readIds().filter((one) => one !== id)
    const isKept = setUserStorage(KEY, (isWanted ? [...others, id] : others).join(','))
    if (isKept) mark()
    else toast('操作失败，请稍后再试')
  }

  return { toggle }
}
