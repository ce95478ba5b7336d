import { listOf, type ListResponse } from 'kit/api/responses'
import { isInHost } from 'kit/host/env'
import { toPlainText } from 'kit/html/markup'
import type { ResultPair } from 'kit/http'
import { once } from 'kit/utils/once'
import { getCarousel, getChannelList, type NewsRecord } from '#api/published'
import { getCategoryChoiceProgramList, getLiveList } from '#api/radio'

/** Returns the rows of a list. Rejects if the request failed, as `once` repeats only rejected calls. */
async function fetchRows<Row>(request: Promise<ResultPair<ListResponse<Row>>>) {
  const rows = await listOf(request)
  if (rows) return rows
  const [, error] = await request
  throw error
}

/** Sets `coverImg` and `title`, for which some records have other fields. Removes HTML from the title. */
function normaliseRecord({ data, ...record }: NewsRecord): NewsRecord {
  const coverImg = data.coverImg || data.mCarouselImg || data.mCoverImg
  const title = toPlainText(data.title || data.channelName || '')
  return { ...record, data: { ...data, coverImg, title } }
}

/** Returns a function that loads records once. In a browser, which can't open them, it returns none. */
const createHostLoader = (load: () => Promise<NewsRecord[]>) =>
  once(async () => {
    if (!isInHost()) return []
    const records = await load()
    return records.map(normaliseRecord)
  })

const MAX_CHANNELS = 10
const MAX_LIVE_TILES = 2
/** Alias of the carousel and the channel in which editors publish live programmes. */
const LIVE_ALIAS = 'tgb_zb'

/** Functions that load the sections of the home page. All callers share one request, until it fails. */
export const homeLoaders = {
  carousel: createHostLoader(() => fetchRows(getCarousel('broadcast'))),
  channels: once(async () => {
    const channels = await fetchRows(getLiveList())
    return channels.slice(0, MAX_CHANNELS)
  }),
  liveSlides: createHostLoader(() => fetchRows(getCarousel(LIVE_ALIAS))),
  liveTiles: createHostLoader(async () => {
    const records = await fetchRows(getChannelList(LIVE_ALIAS))
    return records.slice(0, MAX_LIVE_TILES)
  }),
  categories: once(() => fetchRows(getCategoryChoiceProgramList())),
}
