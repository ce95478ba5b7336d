import { listOf } from 'kit/api/responses'
import { tryParseJson } from 'kit/utils/json'
import { getCameoList, search, type ProgrammeSearchHit } from '#api/programme'
import type { Id, ProgrammeVod } from '#api/radioAndTv'

/** A search that found an episode, as it travels in the address. */
interface ClipSearchParams {
  keyword: string
  /** The programme's. */
  code: string
  startDate: string
  endDate: string
  /** The episode to play. */
  currentId: Id
}

/** Older names that some links have for the same. */
type Written = Partial<ClipSearchParams> & { time?: string; id?: Id }

export interface Clip extends Partial<Omit<ProgrammeVod, 'id' | 'programId'>> {
  id?: Id
  programId?: Id
}

export interface Clips {
  list: Clip[]
  /** A whole episode that stands alone, instead of reports out of one. */
  isEpisode: boolean
}

const ALL = { pageNum: 1, pageSize: 1000 }

/** Reads the search out of an address; some links have it encoded twice. */
export function readSearch(text: string): ClipSearchParams | undefined {
  const params = [text, decode(text)]
    .map(tryParseJson<Written>)
    .find((read) => read instanceof Object)
  if (!params) return
  const { keyword = '', code = '', startDate, time, endDate = '', currentId, id } = params
  return {
    keyword,
    code,
    startDate: startDate || time || '',
    endDate,
    currentId: currentId || id || '',
  }
}

/** The clip with an id, which may come from an address. */
export const findClip = <One extends Clip>(list: One[], id: Id = '') =>
  list.find((clip) => String(clip.id) === String(id))

function decode(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}

/** Some services give times as numbers, of which nobody says what they count. */
function dayOf({ period, date, startTime, publishTime }: ProgrammeSearchHit) {
  const texts = [date, startTime, publishTime].filter((time) => typeof time === 'string')
  return period || texts.find(Boolean)?.slice(0, 10)
}

async function findEpisode({ currentId, ...words }: ClipSearchParams) {
  const hits = await listOf(search({ ...words, ...ALL }))
  const hit = hits && findClip(hits, currentId)
  if (!hit) return hits && null
  const { coverImg, coverImg_s, path, videoUrl } = hit
  const found = { coverImg: coverImg || coverImg_s, path: path || videoUrl }
  return { list: [{ ...hit, ...found, period: dayOf(hit) }], isEpisode: true }
}

interface ClipsQuery {
  search?: ClipSearchParams
  programId: string
  period: string
  /** The clips themselves as JSON, or a single one. */
  data: string
}

/** What an address leads to; `null` when there is nothing, and no answer when that can't be known. */
export async function findClips(query: ClipsQuery): Promise<Clips | null | undefined> {
  const { search, programId, period, data } = query
  if (search) return findEpisode(search)
  if (programId && period) {
    const list = await listOf(getCameoList({ period, ...ALL, programId }))
    return list?.length ? { list, isEpisode: false } : list && null
  }
  const given = tryParseJson<Clip | Clip[]>(data)
  const list = [given ?? []].flat().filter((clip) => clip instanceof Object)
  return list.length ? { list, isEpisode: !Array.isArray(given) } : null
}
