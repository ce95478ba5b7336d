import type { ChatItem } from '#records'

/** An entry as the room keeps it. */
export interface ChatEntry extends ChatItem {
  userPhone?: string
  /** When a moderator has published or refused it. */
  examineTime?: string
  /** Of a comment: 1 waits for a moderator, 2 is published, 3 was refused. */
  status?: number
  /** When it was said, told only where some minutes lie before it. */
  is_show_time?: boolean
  show_time?: string
}

export const PACKET = 8
export const COUPON = 9
export const WINNERS = 12
export const ANNOUNCEMENT = 4
export const ALL_MUTED = 998
export const ALL_UNMUTED = 999

const ACTIVITIES = [5, 6, 7, 10, 11]
const PLAIN = 13
const NOTICES = [ANNOUNCEMENT, ...ACTIVITIES, PACKET, COUPON, PLAIN]

/** Somebody's words; moderators judge those of viewers alone. */
export const isOfViewer = ({ type }: ChatItem) => type === 1
export const isOfPerson = ({ type }: ChatItem) => [1, 2, 3].includes(type)
export const isNotice = ({ type }: ChatItem) => NOTICES.includes(type)
export const isMute = ({ type }: ChatItem) => type === ALL_MUTED || type === ALL_UNMUTED
/** It leads somewhere, and shows where with a picture. */
export const isOffer = ({ type }: ChatItem) => ACTIVITIES.includes(type) || type === COUPON

/** Sets the `id` of a comment to its `msgId`: files, API responses and messages use different ids for it. */
export const toEntry = <Item extends ChatItem>(item: Item): Item => ({
  ...item,
  id: item.msgId || item.id,
})

/** Files, services and messages tell of the same entries: those with the same `msgId`. */
export function isNotIn(entries: ChatItem[]) {
  const ids = new Set(entries.map(({ msgId }) => msgId).filter(Boolean))
  return ({ msgId }: ChatItem) => !ids.has(msgId)
}
