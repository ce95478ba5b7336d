/** Content types of news, as numbered by the server. */
export const ContentType = {
  ARTICLE: 1,
  IMAGE: 2,
  VIDEO: 4,
  AUDIO: 5,
  TOPIC: 6,
  SUBSCRIBE_ARTICLE: 11,
  /** Snapshot (随手拍) by a media account. */
  SUBSCRIBE_TAKE_HAND: 13,
  SUBSCRIBE_VIDEO: 14,
  SUBSCRIBE_AUDIO: 15,
  SUBSCRIBE_LIVE: 17,
  SUBSCRIBE_SHOW_LIVE: 18,
  /** Card that contains several items. */
  STYLE_CARD: 20,
} as const

/**
 * Layouts of news items in a list. Numbers below 200 come from the server. The apps themselves define the
 * others, for cards and snapshots.
 */
export const ListPattern = {
  NOT_SUPPORT: 0,
  IMAGE_TEXT: 1,
  LARGE_IMAGE_2_1: 2,
  THREE_IMAGE: 3,
  NO_PIC_TEXT: 4,
  TOPIC: 6,
  VERTICAL_VIDEO: 8,
  LARGE_IMAGE_16_9: 10,
  /** Only the carousel image (`mCarouselImg_s`), without text. */
  custom: 20,
  TYPE_STYLECARD_HORIZONTAL_VIDEO: 202,
  TYPE_STYLECARD_VERTICAL_VIDEO: 203,
  TYPE_STYLECARD_RECOMMEND_SUBSCRIBE: 204,
  MLISTPATTERN_SUBSCRIBE_TAKE_HAND: 504,
  TYPE_STYLECARD_TOPIC_1: 2051,
  TYPE_STYLECARD_TOPIC_2: 2052,
  TYPE_STYLECARD_BRASTEL_FLASH: 20010,
} as const
export type ListPattern = (typeof ListPattern)[keyof typeof ListPattern]

/**
 * Types of style cards, as numbered by the server. The apps have no layouts for the types without a comment.
 */
export const CardType = {
  /** Ranked flash news. */
  CARD_TYPE_1: 1,
  /** Landscape videos. */
  CARD_TYPE_2: 2,
  /** Portrait videos. */
  CARD_TYPE_3: 3,
  /** Media accounts to follow. */
  CARD_TYPE_4: 4,
  /** Topics. */
  CARD_TYPE_5: 5,
  CARD_TYPE_6: 6,
  CARD_TYPE_7: 7,
  CARD_TYPE_8: 8,
  CARD_TYPE_9: 9,
  CARD_TYPE_10: 10,
  CARD_TYPE_11: 11,
  CARD_TYPE_12: 12,
} as const

/**
 * The only layout of topic cards that the apps support. Unlike the other values in this file, it is a string.
 */
export const ShowType = { SHOW_TYPE_TOPIC_2: '2' } as const

/** Whether the content is an article, image set, video or audio that doesn't come from a media account. */
export const isBasicContentType = (contentType: number) => contentType < ContentType.TOPIC
