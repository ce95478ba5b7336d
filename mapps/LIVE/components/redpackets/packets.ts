import { computed, ref, shallowRef } from 'vue'
import { getQueryParam } from 'kit/env'
import { replaceRoute, usePageRoute } from 'kit/pages'
import { serverTime, setClock } from '#clock'
import { claim, isClaiming, prizeOf, statusOf } from '#components/redpackets/claims'
import { inOrder, isRain, isRaining, secondsLeft, waitOf } from '#components/redpackets/schedule'
import { hear } from '#events'
import { getFileData } from '#http'
import { liveStore } from '#liveStore'
import { noticeOf, onMessage } from '#messages'
import type { RedPacket } from '#records'
import { repeat } from '#room/repeat'
import { takeIn } from '#room/takeIn'

const now = ref(serverTime())
const published = shallowRef<RedPacket[]>([])

/** All packets of the room that can still be had. */
const schedule = computed(() => inOrder(published.value, now.value))
export const hasPackets = computed(
  () => liveStore.liveConfigData.showRedpack === 1 && schedule.value.length > 0,
)

/** Milliseconds until a packet opens; 0 for one that is open. */
export const waitFor = (packet: RedPacket) => waitOf(packet, now.value)
/** The same for the next one that is announced. */
export const nextWait = computed(() => schedule.value.map(waitFor).find(Boolean) ?? 0)

/** The packets that the viewer looks at. */
export const shownPackets = shallowRef<RedPacket[]>([])
/** Nothing before they were first shown. */
export const arePacketsShown = ref<boolean>()

/** The viewer's prizes, as far back as they were won lately. */
export const areRecordsShown = ref<boolean>()

/** What is just being opened stays in sight, and so does what it held. */
export const isInHand = ({ batchNo }: RedPacket) => isClaiming(batchNo) || !!prizeOf(batchNo)

function show(packets: RedPacket[]) {
  const isNew = ({ batchNo }: RedPacket) => !packets.some((packet) => packet.batchNo === batchNo)
  const seen = arePacketsShown.value ? shownPackets.value : []
  shownPackets.value = [...seen.filter((packet) => isInHand(packet) && isNew(packet)), ...packets]
  arePacketsShown.value = shownPackets.value.length > 0
}

/** A rain that is about to begin, with the time at which the server said so. */
export const awaitedRain = shallowRef<{ packet: RedPacket; time: number }>()
/** The rain that falls, for so many seconds. */
export const rain = shallowRef<{ packet: RedPacket; seconds: number }>()
/** Nobody sees a rain twice, or one that they didn't want to wait for. */
const knownRains = new Set<string>()

function awaitRain(packet: RedPacket, time: number) {
  knownRains.add(packet.batchNo)
  awaitedRain.value = { packet, time }
}

/** Cards that a rain has covered. */
let covered: RedPacket[] = []

export function startRain(packet: RedPacket, time: number) {
  knownRains.add(packet.batchNo)
  awaitedRain.value = undefined
  const seconds = secondsLeft(packet, time)
  if (!seconds) return
  covered = arePacketsShown.value ? shownPackets.value.filter(isInHand) : []
  arePacketsShown.value &&= false
  rain.value = { packet, seconds }
}

export function endRain(hasCaught: boolean) {
  const { packet } = rain.value!
  rain.value = undefined
  const cards = hasCaught ? [packet, ...covered] : covered
  if (cards.length) show(cards)
  if (hasCaught) openPacket(packet)
}

/** Opens a packet. The viewer may have closed its card before the answer comes. */
export async function openPacket(packet: RedPacket) {
  await claim(packet)
  if (!arePacketsShown.value && !rain.value && prizeOf(packet.batchNo)) show([packet])
}

let question = 0

/** Asks what packets there are now. Nothing when they can't be had, or somebody has asked anew. */
async function load() {
  const mine = ++question
  const address = liveStore.liveDetail?.staticData.LIVE_REDPACK_DATA
  const [packets] = await Promise.all([
    getFileData<RedPacket[]>(address, true),
    setClock().catch(() => {}),
  ])
  if (mine !== question || !packets) return
  now.value = serverTime()
  published.value = packets.filter(Boolean)
  return published.value
}

/** Lets who comes late into a rain that falls already. */
function joinRain() {
  const falling = schedule.value.find((packet) => isRaining(packet, now.value))
  if (!falling || knownRains.has(falling.batchNo) || statusOf(falling.batchNo)) return
  startRain(falling, now.value)
}

/** Shows all packets: those that are known, and a moment later as the server has them. */
export async function showPackets() {
  show(schedule.value)
  if ((await load()) && arePacketsShown.value) show(schedule.value)
}

function add(packet: RedPacket) {
  const others = published.value.filter(({ batchNo }) => batchNo !== packet.batchNo)
  published.value = [...others, packet]
}

const PACKET_NOTICE = 8

/** Keeps up with the packets of the room. */
export function useRedPackets() {
  repeat(() => (now.value = serverTime()), 1000)
  takeIn(load, joinRain)

  // Who caught a packet outside comes here to open it, once: the page may be loaded again.
  const caught = getQueryParam('batchNo')
  if (caught) {
    replaceRoute(usePageRoute()({ batchNo: '' }))
    load().then((packets = []) => {
      if (statusOf(caught)) return
      const isCaught = ({ batchNo }: RedPacket) => batchNo === caught
      const packet = packets.find(isCaught) ?? { batchNo: caught, hbStyle: 1 }
      show([packet])
      openPacket(packet)
    })
  }

  onMessage('packetsChange', async () => {
    if (!(await load())) return
    joinRain()
    if (arePacketsShown.value) show(schedule.value)
  })
  onMessage('packetAhead', (packet, _time, isLate) => {
    add(packet)
    if (!isLate) show([packet])
  })
  onMessage('packet', (packet, time) => {
    if (statusOf(packet.batchNo)) return // opened a moment ago, before the page was loaded again
    if (isRain(packet)) return awaitRain(packet, time)
    // It is open now, whenever it was announced for.
    const card = { ...packet, delayedFlag: 0, createTime: time }
    add(card)
    areRecordsShown.value &&= false
    show([card])
  })
  hear('chatItemClick', (item) => {
    if (item.type !== PACKET_NOTICE) return
    const packet = noticeOf<RedPacket>(item)
    if (packet.batchNo) show([packet as RedPacket])
  })
}
