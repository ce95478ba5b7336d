import { ContentType, ListPattern } from 'kit/news/contentTypes'

export * from 'kit/news/contentTypes'

/** Alias of the channel whose children are towns to choose from. */
export const LOCAL_CHANNEL_SOURCE = 'local_vandemir'

/** `sourceType` of a channel that shows media accounts in place of news. */
export const MP_SOURCE = 'mp'

const MEDIA_CONTENT: readonly number[] = [
  ContentType.AUDIO,
  ContentType.SUBSCRIBE_ARTICLE,
  ContentType.SUBSCRIBE_TAKE_HAND,
  ContentType.SUBSCRIBE_VIDEO,
  ContentType.SUBSCRIBE_LIVE,
  ContentType.SUBSCRIBE_SHOW_LIVE,
]

/** Whether an item names the media account that it comes from. */
export const isMediaContent = (record: { contentType: number; mediaContent?: number }) =>
  record.mediaContent === 1 || MEDIA_CONTENT.includes(record.contentType)

/** Whether an item is a film that is higher than wide. */
export const isUpright = ({ mListpattern }: { mListpattern?: number }) =>
  mListpattern === ListPattern.VERTICAL_VIDEO
