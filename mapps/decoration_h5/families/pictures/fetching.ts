import { listOf } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { fetchCarouselJson, fetchChannelList, type NewsList } from '#api/channels'
import type { ComponentRecord, PictureSettings } from '#assembly'
import type { ImageEntry } from './entries'

/** Returns the entries of a list. Rejects if the request failed. */
async function entriesOf(request: Promise<ResultPair<NewsList>>): Promise<ImageEntry[]> {
  const [, error] = await request
  if (error) throw error
  return (await listOf(request)) ?? []
}

/** Only the number stands for a channel. */
const channelOf = ({ contentExtractType, sourceInfo }: ComponentRecord) =>
  contentExtractType === 1 ? sourceInfo?.alias : undefined

/** The pictures of a channel, or those that the operator chose. */
export async function fetchImages(record: ComponentRecord, most?: number) {
  const alias = channelOf(record)
  if (!alias) return (record.dataList ?? []) as ImageEntry[]
  return (await entriesOf(fetchCarouselJson(alias))).slice(0, most)
}

async function fetchSome(settings: PictureSettings | undefined, most: number) {
  const alias = settings?.sourceType === 1 && settings.sourceInfo?.alias
  const list = alias ? await entriesOf(fetchCarouselJson(alias)) : settings?.data
  return (list ?? []).slice(0, most)
}

export async function fetchBigAndSmall({ bigImgConfig, smallImgConfig }: ComponentRecord) {
  const [bigImgList, smallImgList] = await Promise.all([
    fetchSome(bigImgConfig, 1),
    fetchSome(smallImgConfig, 2),
  ])
  return { bigImgList, smallImgList }
}

interface CarouselAndCards {
  carouselList?: ImageEntry[]
  cardList?: ImageEntry[]
}

/** A channel's pictures and its articles, or both as the operator chose them. */
export async function fetchCarouselAndCards(record: ComponentRecord): Promise<CarouselAndCards> {
  const alias = channelOf(record)
  if (!alias) {
    const { carouselList, cardList } = (record.dataList ?? {}) as CarouselAndCards
    return { carouselList, cardList }
  }
  const [carouselList, cardList] = await Promise.all([
    entriesOf(fetchCarouselJson(alias)),
    entriesOf(fetchChannelList(alias)),
  ])
  return { carouselList, cardList }
}
