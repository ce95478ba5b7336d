import { shallowRef } from 'vue'
import { onPageShow } from 'kit/pages'
import { qv } from '#host'

/** Milliseconds that the host app's player needs to save its position. */
const SAVE_DELAY = 1000

/**
 * Reads from the host app how much of each episode the user has played.
 *
 * @returns `playedTimes`: milliseconds by episode id. `refresh`: reads them again.
 */
export function usePlaybackProgress() {
  const playedTimes = shallowRef<Record<string, number>>({})
  const refresh = () =>
    qv.execCustomMethod('getPlaybackProgress', {
      success(answer) {
        if (answer && Object.keys(answer).length) playedTimes.value = answer
      },
    })
  onPageShow(() => setTimeout(refresh, SAVE_DELAY))
  return { playedTimes, refresh }
}
