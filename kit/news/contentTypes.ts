/** Kinds of content, by the content system's numbers. */
export const ContentType = {
  ARTICLE: 1,
  IMAGE: 2,
  VIDEO: 4,
  AUDIO: 5,
  TOPIC: 6,
  SUBSCRIBE_ARTICLE: 11,
  /** A snapshot that a media account took. */
  SUBSCRIBE_TAKE_HAND: 13,
  SUBSCRIBE_VIDEO: 14,
  SUBSCRIBE_AUDIO: 15,
  SUBSCRIBE_LIVE: 17,
  SUBSCRIBE_SHOW_LIVE: 18,
  /** A block of items within a list. */
  STYLE_CARD: 20,
} as const

/** Ways in which a list shows an item. Editors choose those up to 10, the cells the others. */
export const ListPattern = {
  NOT_SUPPORT: 0,
  IMAGE_TEXT: 1,
  LARGE_IMAGE_2_1: 2,
  THREE_IMAGE: 3,
  NO_PIC_TEXT: 4,
  TOPIC: 6,
  VERTICAL_VIDEO: 8,
  LARGE_IMAGE_16_9: 10,
  /** Its carousel picture alone. */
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

/** Kinds of style cards. */
export const CardType = {
  /** Ranked flash news. */
  CARD_TYPE_1: 1,
  /** Videos across. */
  CARD_TYPE_2: 2,
  /** Upright videos. */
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

/** How a style card of topics shows them; the content system sends it as text. */
export const ShowType = { SHOW_TYPE_TOPIC_2: '2' } as const

/** Whether an item's layout is its editor's choice. */
export const isBasicContentType = (contentType: number) => contentType < ContentType.TOPIC
