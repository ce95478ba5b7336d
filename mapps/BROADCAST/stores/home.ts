import { listOf, type ListAnswer } from 'kit/answer'
import { isInHost } from 'kit/env'
import type { ResultPair } from 'kit/http'
import { wordsOf } from 'kit/markup'
import { once } from 'kit/once'
import { getCarousel, getChannelList, type NewsRecord } from '#api/published'
import { getCategoryChoiceProgramList, getLiveList } from '#api/radio'

/** Rejects with the reason what can't be had, so that it is asked for again. */
async function rowsOf<Row>(call: Promise<ResultPair<ListAnswer<Row>>>) {
  const rows = await listOf(call)
  if (!rows) throw (await call)[1]
  return rows
}

/** Entries have one or another picture, and a channel its name in place of a title. */
function normalise({ data, ...record }: NewsRecord): NewsRecord {
  const coverImg = data.coverImg || data.mCarouselImg || data.mCoverImg
  return {
    ...record,
    data: { ...data, coverImg, title: wordsOf(data.title || data.channelName || '') },
  }
}

const CHANNELS = 10
const TALKS = 2

/** What only the host can open has no place in a browser. */
const published = (load: () => Promise<NewsRecord[]>) =>
  once(async () => (isInHost() ? (await load()).map(normalise) : []))

/** Loads what stands on the home page, each part once; one that failed can be asked for again. */
export const loadHome = {
  carousel: published(() => rowsOf(getCarousel('broadcast'))),
  channels: once(async () => (await rowsOf(getLiveList())).slice(0, CHANNELS)),
  onAir: published(() => rowsOf(getCarousel('tgb_zb'))),
  talks: published(async () => (await rowsOf(getChannelList('tgb_zb'))).slice(0, TALKS)),
  categories: once(() => rowsOf(getCategoryChoiceProgramList())),
}
