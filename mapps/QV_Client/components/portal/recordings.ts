import { toast } from 'kit/toast'
import type { Page } from 'kit/widgets/paging'
import type { PageQuery } from '#api/answer'
import type { ProgrammeVod } from '#api/rft'
import { getCameoList, getProgramVodList } from '#api/rownel'
import { toRows } from './answers'
import type { PortalKind } from './kinds'

export interface Recording {
  id: string
  title: string
  coverImg: string
  source: string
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
): Promise<Page<Recording> | undefined> {
  const [answer] = await getProgramVodList({ ...query, type })
  if (!isAwaited()) return
  const episodes = toRows(answer, FAILURE)

  const [clipAnswer] = await getCameoList(query)
  if (!isAwaited()) return
  if (!clipAnswer) toast(FAILURE)
  const clips = clipAnswer && (clipAnswer.list ?? []).filter(({ id }) => id)

  const rows = (episodes ?? []).map((one) => toRecording(one, one.mCoverImg_s))
  const known = new Set(rows.map(({ id }) => id))
  for (const clip of clips ?? []) {
    if (!known.has(`${clip.id}`)) rows.push(toRecording(clip, clip.coverImg))
  }
  if (!rows.length && !(episodes && clips)) return // it isn't known to be empty
  const more = [answer, clipAnswer].some((one) => (one?.list?.length ?? 0) >= query.pageSize)
  return { rows, more }
}
