/** Types of content, as numbered by the content API. Those from 11 to 17 belong to media accounts. */
export const ARTICLE = 1
export const ALBUM = 2
export const VIDEO = 4
export const AUDIO = 5
export const TOPIC = 6
export const ACCOUNT_ARTICLE = 11
export const SNAPSHOT = 13
export const ACCOUNT_VIDEO = 14
export const ACCOUNT_AUDIO = 15
export const ACCOUNT_LIVE_STREAM = 17
/** A card that contains several items. */
export const STYLE_CARD = 20

/** Layouts of a content in a list: values of `mListpattern`. */
export const Layout = {
  SMALL_IMAGE: 1,
  /** An image twice as wide as high. */
  WIDE_IMAGE: 2,
  THREE_IMAGES: 3,
  NO_IMAGE: 4,
  VIDEO: 8,
  LARGE_IMAGE: 10,
}
