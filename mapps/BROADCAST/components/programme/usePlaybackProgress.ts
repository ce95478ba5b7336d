import { shallowRef } from 'vue'
import { onPageShow } from 'kit/pages'
import { qv } from '#host'

/** Milliseconds that the host app's player may need to save its position after the user leaves it. */
const SAVE_DELAY = 1000

/** Reads from the host app how much of each episode the user has played, each time the page is shown. */
export function usePlaybackProgress() {
  const playedTimes = shallowRef<Record<string, number>>({})
  const refreshPlayedTimes = () =>
    qv.execCustomMethod('getPlaybackProgress', {
      success(times) {
        if (times && Object.keys(times).length) playedTimes.value = times
      },
    })
  onPageShow(() => setTimeout(refreshPlayedTimes, SAVE_DELAY))
  return {
    /** Milliseconds by episode id. */
    playedTimes,
    refreshPlayedTimes,
  }
}
