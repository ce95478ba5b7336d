import { listOf, type ListResponse } from 'kit/api/responses'
import { isInHost } from 'kit/host/env'
import { toPlainText } from 'kit/html/markup'
import type { ResultPair } from 'kit/http'
import { once } from 'kit/utils/once'
import { getCarousel, getChannelList, type NewsRecord } from '#api/published'
import { getCategoryChoiceProgramList, getLiveList } from '#api/radio'

/** Returns the rows of a list. Rejects if the request failed, so that `once` lets the next caller retry. */
async function fetchRows<Row>(call: Promise<ResultPair<ListResponse<Row>>>) {
  const rows = await listOf(call)
  if (!rows) throw (await call)[1]
  return rows
}

/** Fills in the cover image and the title, which have other names in some records. */
function normalise({ data, ...record }: NewsRecord): NewsRecord {
  const coverImg = data.coverImg || data.mCarouselImg || data.mCoverImg
  return {
    ...record,
    data: { ...data, coverImg, title: toPlainText(data.title || data.channelName || '') },
  }
}

const MAX_CHANNELS = 10
const MAX_LIVE_TILES = 2

/** Loads news records in the host app. Returns none in a browser, which can't open them. */
const loadInHost = (load: () => Promise<NewsRecord[]>) =>
  once(async () => (isInHost() ? (await load()).map(normalise) : []))

/** Loads the sections of the home page, each once. After a failure it can be called again. */
export const homeLoaders = {
  carousel: loadInHost(() => fetchRows(getCarousel('broadcast'))),
  channels: once(async () => (await fetchRows(getLiveList())).slice(0, MAX_CHANNELS)),
  liveSlides: loadInHost(() => fetchRows(getCarousel('tgb_zb'))),
  liveTiles: loadInHost(async () =>
    (await fetchRows(getChannelList('tgb_zb'))).slice(0, MAX_LIVE_TILES),
  ),
  categories: once(() => fetchRows(getCategoryChoiceProgramList())),
}
