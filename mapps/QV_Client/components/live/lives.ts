import { reactive } from 'vue'
import type { ResultPair } from 'kit/http'
import type { PageLoader } from 'kit/widgets/paging'
import type { ListAnswer, PageQuery } from '#api/answer'
import { LiveState, type LiveItem } from '#api/live'
import { qv } from '#host'

type Answer = ListAnswer<LiveItem, number>
type Call = Promise<ResultPair<Answer>>

/** This service says success as a number: the text "200" stands for a refusal. */
const isDone = (answer?: Answer): answer is Answer => answer?.status === 200

/** Loads a list of lives page by page. */
export const livesBy =
  (ask: (query: PageQuery) => Call): PageLoader<LiveItem> =>
  async (pageNum, pageSize) => {
    const [answer] = await ask({ pageNum, pageSize })
    if (isDone(answer)) return answer.list ?? []
  }

/** Some lives to look at, of which there may be more. They stay until newer ones have come. */
export function useLives(ask: () => Call) {
  const shown = reactive({ lives: [] as LiveItem[], total: 0, load })
  let latest = 0

  async function load() {
    const mine = ++latest
    const [answer] = await ask()
    if (mine !== latest || !isDone(answer)) return
    const lives = answer.list ?? []
    Object.assign(shown, { lives, total: answer.total ?? lives.length })
  }

  return shown
}

/** A live has a page of its own, on which it is watched. */
export const openLive = ({ shareUrl }: LiveItem) => qv.openWindow({ url: shareUrl })

/** What lists call a live: all that is neither to come nor on air is over. */
export const stateOf = ({ liveState }: LiveItem) =>
  liveState === LiveState.UPCOMING || liveState === LiveState.ON_AIR ? liveState : LiveState.REPLAY
