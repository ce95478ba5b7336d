import type { PageQuery } from 'kit/api/responses'
import { originalLength } from 'kit/utils/json'
import { getCameoList, getProgramVodList } from '#api/portal'
import type { ProgrammeVod } from '#api/radioAndTv'
import { orEmpty } from '#utils/orEmpty'
import { telling, withIds } from './answers'
import type { PortalKind } from './kinds'

export interface Recording {
  id: string
  title: string
  coverImg: string
  source: string
}

interface RecordingPage {
  rows: Recording[]
  hasMore: boolean
  /** Whether either the episodes or the clips couldn't be loaded. */
  isIncomplete: boolean
}

const FAILURE = '加载列表失败'

function toRecording({ id, title = '', path = '' }: ProgrammeVod, coverImg = ''): Recording {
  return { id: `${id}`, title, coverImg, source: path }
}

/** A programme's day: the whole episodes, then the clips that were cut out of them. */
export async function loadRecordings(
  query: PageQuery & { programId: string; period: string },
  { type }: PortalKind,
  isAwaited: () => boolean,
): Promise<RecordingPage | undefined> {
  const [answer] = await telling(getProgramVodList({ ...query, type }), FAILURE, isAwaited)
  if (!isAwaited()) return
  const episodes = answer && withIds(answer)

  // A day without clips may be refused.
  const [clipAnswer] = await telling(orEmpty(getCameoList(query)), FAILURE, isAwaited)
  if (!isAwaited()) return
  const clips = clipAnswer && withIds(clipAnswer)

  const rows = (episodes ?? []).map((one) => toRecording(one, one.mCoverImg_s))
  const known = new Set(rows.map(({ id }) => id))
  for (const clip of clips ?? []) {
    if (!known.has(`${clip.id}`)) rows.push(toRecording(clip, clip.coverImg))
  }
  const isIncomplete = !episodes || !clips
  if (!rows.length && isIncomplete) return // it isn't known to be empty
  const more = [answer, clipAnswer].some((one) => originalLength(one?.list ?? []) >= query.pageSize)
  return { rows, hasMore: more, isIncomplete }
}
