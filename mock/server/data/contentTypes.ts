/** Kinds of content, by the content system's numbers. Those from 11 on come from media accounts. */
export const ARTICLE = 1
export const PICTURES = 2
export const VIDEO = 4
export const AUDIO = 5
export const TOPIC = 6
export const ACCOUNT_ARTICLE = 11
export const SNAPSHOT = 13
export const ACCOUNT_VIDEO = 14
export const ACCOUNT_AUDIO = 15
export const LIVE = 17
/** A block of contents within a list. */
export const STYLE_CARD = 20

/** Ways in which a list shows a content. */
export const ONE_PICTURE = 1
export const BROAD_PICTURE = 2
export const THREE_PICTURES = 3
export const NO_PICTURE = 4
export const FILM = 8
export const LARGE_PICTURE = 10
