import { listOf } from 'kit/api/responses'
import { LiveState, type ColumnLive } from '#api/live'
import { useLiveStore } from '#stores/live'

/** The column of radio programmes that can be seen as well. */
const COLUMN = { columnCode: 'kshgb', columnId: '69', pageNum: 1, pageSize: 9999 }

/** Those that have a stream come first, then the others. Nothing when either part is missing. */
export async function loadColumnLives() {
  const { getLiveListByColumnCode, getLiveListByColumnCode2 } = useLiveStore()
  const streamed = await listOf(getLiveListByColumnCode(COLUMN))
  const all = await listOf(getLiveListByColumnCode2(COLUMN))
  return streamed && all && merge(streamed, all)
}

export function merge(first: ColumnLive[], second: ColumnLive[]) {
  const ids = new Set(first.map(({ id }) => id))
  return [...first, ...second.filter(({ id }) => !ids.has(id))]
}

/** What can be seen of a live: a film with its cover, or, with no source, the cover alone. */
export function filmOf(live: ColumnLive) {
  const { liveState, preResourceType, liveCoverImg: cover = '' } = live
  if (liveState === LiveState.ON_AIR) return { source: live.hlsUrl ?? '', isLive: true, cover }
  if (liveState === LiveState.REPLAY) return { source: live.reviewUrl ?? '', isLive: false, cover }
  if (liveState !== LiveState.UPCOMING) return
  return preResourceType === 2
    ? { source: live.preCoverVideo ?? '', isLive: false, cover: live.preCoverVideoImg || cover }
    : { source: '', isLive: false, cover: live.preCoverImg || cover }
}
