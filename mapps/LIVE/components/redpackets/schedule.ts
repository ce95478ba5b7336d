import type { RedPacket } from '#records'

export const isRain = ({ hbStyle }: RedPacket) => hbStyle === 1

/** Seconds for which packets fall. */
export const LENGTH = 10
/** Who comes a little late still sees a whole rain. */
const GRACE = 2

const openingOf = ({ delayedFlag, delayedTime = 0, createTime = 0 }: RedPacket) =>
  delayedFlag === 1 ? delayedTime : createTime

/** Milliseconds until it opens. What is about to open counts as open. */
export function waitOf(packet: RedPacket, now: number) {
  const wait = openingOf(packet) - now
  return packet.delayedFlag === 1 && wait > 1000 ? wait : 0
}

/** Whole seconds since it has opened, cut toward zero. */
const ageOf = (packet: RedPacket, now: number) => Math.trunc((now - openingOf(packet)) / 1000)

/** How long it still rains, in seconds. */
export function secondsLeft(packet: RedPacket, now: number) {
  const age = ageOf(packet, now)
  return age > GRACE ? Math.max(LENGTH - age, 0) : LENGTH
}

export const isRaining = (packet: RedPacket, now: number) => {
  const age = ageOf(packet, now)
  return isRain(packet) && openingOf(packet) - now < 1000 && age < LENGTH
}

/** Packets that can still be had: first those to come, the next one leading, then the latest. */
export function inOrder(packets: RedPacket[], now: number) {
  const isAhead = (packet: RedPacket) => packet.delayedFlag === 1 && openingOf(packet) > now
  const byTime = packets
    .filter((packet) => !isRain(packet) || ageOf(packet, now) < LENGTH)
    .sort((a, b) => openingOf(b) - openingOf(a))
  const ahead = byTime.filter(isAhead).reverse()
  return [...ahead, ...byTime.filter((packet) => !isAhead(packet))]
}
