import { onScopeDispose } from 'vue'
import { isAppVisible } from 'kit/pages'
import { passOn } from '#channel/messages'
import { serverTime } from '#clock'
import { getFileData } from '#http'
import { liveStore } from '#liveStore'
import type { Visitor } from '#records'
import { RandomReleaseQueue } from './releaseQueue'
import { repeat } from './repeat'

/** Longer than it takes to name them all. */
const PERIOD = 330_000

const announce = (data: Visitor) => {
  if (isAppVisible.value) passOn({ msgType: 'live', operate: 9, data, ts: serverTime() })
}

/** Has people come in whom the platform invents, where the producer wants a lively room. */
export function useVirtualVisitors() {
  if (liveStore.liveConfigData.virtualUserJoinReminder !== 1) return
  let queue: RandomReleaseQueue<Visitor> | undefined
  let question = 0

  repeat(async () => {
    const mine = ++question
    const visitors = await getFileData<Visitor[]>('/json/live/virtualUser.json')
    if (mine !== question || !visitors?.length) return
    queue?.stop()
    queue = new RandomReleaseQueue(visitors, { onPop: announce })
    queue.start()
  }, PERIOD)
  onScopeDispose(() => {
    question++
    queue?.stop()
  })
}
