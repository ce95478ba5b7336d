import type { ResultPair } from 'kit/http'
import { once } from 'kit/once'
import { getCarousel, getChannelList, type NewsRecord } from '#api/published'
import { getCategoryChoiceProgramList, getLiveList, isAnswer, type Listed } from '#api/radio'

/** The rows of an answer; `status` is what it has to say where that matters. */
async function rowsOf<Row>(call: Promise<ResultPair<Listed<Row>>>, status?: string) {
  const [body, error] = await call
  if (!isAnswer(body) || (status && body.status !== status)) {
    throw error ?? new Error('The answer is no list')
  }
  return body.list ?? []
}

/** Entries have one or another picture, and a channel its name in place of a title. */
function normalise({ data, ...record }: NewsRecord): NewsRecord {
  const coverImg = data.coverImg || data.mCarouselImg || data.mCoverImg
  return { ...record, data: { ...data, coverImg, title: data.title || data.channelName } }
}

const CHANNELS = 10
const TALKS = 2

/** Loads what stands on the home page, each part once; one that failed can be asked for again. */
export const loadHome = {
  carousel: once(() => rowsOf(getCarousel('broadcast'))),
  channels: once(async () => (await rowsOf(getLiveList(), '200')).slice(0, CHANNELS)),
  onAir: once(async () => (await rowsOf(getCarousel('tgb_zb'))).map(normalise)),
  talks: once(async () => (await rowsOf(getChannelList('tgb_zb'))).slice(0, TALKS).map(normalise)),
  categories: once(() => rowsOf(getCategoryChoiceProgramList())),
}
