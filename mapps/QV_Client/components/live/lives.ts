import { reactive } from 'vue'
import type { ListResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { toast } from 'kit/ui/toast'
import { LiveState, type LiveItem } from '#api/live'
import { qv } from '#host'

/** Some lives to look at, of which there may be more. They stay until newer ones have come. */
export function useLives(ask: () => Promise<ResultPair<ListResponse<LiveItem>>>) {
  const shown = reactive({ lives: [] as LiveItem[], total: 0, load })
  let latest = 0

  async function load() {
    const mine = ++latest
    const [answer] = await ask()
    if (mine !== latest || !answer) return
    const lives = answer.list ?? []
    Object.assign(shown, { lives, total: answer.total ?? lives.length })
  }

  return shown
}

/** A live has a page of its own, on which it is watched. */
export function openLive({ shareUrl }: LiveItem) {
  if (shareUrl) qv.openWindow({ url: shareUrl })
  else toast('这场直播暂时无法打开')
}

/** What lists call a live: all that is neither to come nor on air is over. */
export const stateOf = ({ liveState }: LiveItem) =>
  liveState === LiveState.UPCOMING || liveState === LiveState.ON_AIR ? liveState : LiveState.REPLAY
