import { computed, reactive } from 'vue'
import type { ListResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { toast } from 'kit/ui/toast'
import { LiveState, type LiveItem } from '#api/live'
import { useHeadData } from '#components/feed/withHead'
import { qv } from '#host'

/** Loads some live streams for a section of a page, and the number of all. */
export function useLives(fetchLives: () => Promise<ResultPair<ListResponse<LiveItem>>>) {
  const { data, load } = useHeadData(async () => {
    const [response] = await fetchLives()
    return response && { lives: response.list ?? [], total: response.total }
  })
  const lives = computed(() => data.value?.lives ?? [])
  return reactive({ lives, total: computed(() => data.value?.total ?? lives.value.length), load })
}

/** A live has a page of its own, on which it is watched. */
export function openLive({ shareUrl }: LiveItem) {
  if (shareUrl) qv.openWindow({ url: shareUrl })
  else toast('这场直播暂时无法打开')
}

/** What lists call a live: all that is neither to come nor on air is over. */
export const stateOf = ({ liveState }: LiveItem) =>
  liveState === LiveState.UPCOMING || liveState === LiveState.ON_AIR ? liveState : LiveState.REPLAY
