import { shallowRef } from 'vue'
import { onPageShow } from 'kit/pages'
import { qv } from '#host'

/** The host's player has to note a position before it can tell it. */
const NOTED = 1000

/** How far the host has played each episode, by its id in milliseconds; `read` asks again. */
export function usePlayed() {
  const played = shallowRef<Record<string, number>>({})
  const read = () =>
    qv.execCustomMethod('getPlaybackProgress', {
      success(answer) {
        if (answer && Object.keys(answer).length) played.value = answer
      },
    })
  onPageShow(() => setTimeout(read, NOTED))
  return { played, read }
}
