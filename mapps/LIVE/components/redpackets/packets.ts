import { computed, onScopeDispose, ref, shallowRef, watch } from 'vue'
import { waitBriefly } from 'kit/host'
import { getQueryParam } from 'kit/host/env'
import { updateRoute, useRouteBuilder } from 'kit/pages'
import { noticeOf, onMessage } from '#channel/messages'
import { serverTime, setClock } from '#clock'
import { WRITTEN } from '#components/offers/useOffered'
import { hear } from '#events'
import { getFileList } from '#http'
import { liveStore } from '#liveStore'
import type { RedPacket } from '#records'
import { repeat } from '#room/repeat'
import { takeIn } from '#room/takeIn'
import { claim, isClaiming, prizeOf, statusOf } from './claims'
import { inOrder, isRain, isRaining, LENGTH, secondsLeft, waitOf } from './schedule'

const now = ref(serverTime())
const published = shallowRef<RedPacket[]>([])
/** When messages told of packets: their file may be older. */
const told = new Map<string, number>()

/** All packets of the room that can still be had. */
const schedule = computed(() => inOrder(published.value, now.value))
export const hasPackets = computed(
  () => liveStore.liveConfigData.showRedpack === 1 && schedule.value.length > 0,
)

/** Milliseconds until a packet opens; 0 for one that is open. */
export const waitFor = (packet: RedPacket) => waitOf(packet, now.value)
/** The same for the next one that is announced. */
export const nextWait = computed(() => schedule.value.map(waitFor).find(Boolean) ?? 0)

/** The rain that falls, for so many seconds. */
export const rain = shallowRef<{ packet: RedPacket; seconds: number; hasCaught?: boolean }>()

/** The packets that the viewer looks at. */
export const shownPackets = shallowRef<RedPacket[]>([])
const areOpen = ref<boolean>()
/** Nothing before they were first shown. Under a rain they wait for its end. */
export const arePacketsShown = computed({
  get: () => areOpen.value && !rain.value,
  set: (are) => {
    areOpen.value = are
  },
})

/** The viewer's prizes, as far back as they were won lately. */
export const areRecordsShown = ref<boolean>()

/** What is just being opened stays in sight, and so does what it held. */
export const isInHand = ({ batchNo }: RedPacket) => isClaiming(batchNo) || !!prizeOf(batchNo)

const isAmong = (packets: RedPacket[], { batchNo }: RedPacket) =>
  packets.some((packet) => packet.batchNo === batchNo)

/** Shows packets in place of others, or beside them: what waits under a rain hasn't been seen yet. */
function show(packets: RedPacket[], isAddition = !!rain.value) {
  const seen = areOpen.value ? shownPackets.value : []
  const stays = (packet: RedPacket) => (isAddition || isInHand(packet)) && !isAmong(packets, packet)
  const cards = [...packets, ...seen.filter(stays)]
  areOpen.value = cards.length > 0
  if (cards.length) shownPackets.value = cards
}

/** A rain that is about to begin, with the time at which the server said so. */
export const awaitedRain = shallowRef<{ packet: RedPacket; time: number }>()
/** Seconds from then until it falls. */
const AHEAD = 6
/** Nobody sees a rain twice, or one that they didn't want to wait for. */
const knownRains = new Set<string>()

function awaitRain(packet: RedPacket, time: number) {
  if (liveStore.isLocked) return // whoever gives the password meanwhile joins it
  knownRains.add(packet.batchNo)
  awaitedRain.value = { packet, time }
}

/** Lets the awaited rain fall, unless the phone has slept until it was over for all others. */
export function endWaiting() {
  const { packet, time } = awaitedRain.value!
  awaitedRain.value = undefined
  if (serverTime() - time < (AHEAD + LENGTH) * 1000) startRain(packet, time)
}

function startRain(packet: RedPacket, time: number) {
  knownRains.add(packet.batchNo)
  const seconds = secondsLeft(packet, time)
  if (!seconds) return
  if (rain.value) endRain()
  else if (areOpen.value) show([])
  rain.value = { packet, seconds }
}

/** Ends the rain, and opens its packet for who has caught something. */
export function endRain() {
  const { packet, hasCaught } = rain.value!
  if (hasCaught) show([packet])
  rain.value = undefined
  if (hasCaught) openPacket(packet)
}

/** Opens a packet. The viewer may have closed its card before the answer comes. */
export async function openPacket(packet: RedPacket) {
  await claim(packet)
  const isShown = areOpen.value && isAmong(shownPackets.value, packet)
  if (prizeOf(packet.batchNo) && !isShown) show([packet], true)
}

let question = 0

/** Asks what packets there are now. Nothing when they can't be had, or somebody has asked anew. */
async function load() {
  const mine = ++question
  const asked = serverTime()
  const address = liveStore.liveDetail?.staticData.LIVE_REDPACK_DATA
  const [packets] = await Promise.all([
    getFileList<RedPacket>(address, true),
    waitBriefly(setClock().catch(() => {})),
  ])
  if (mine !== question || !packets) return
  now.value = serverTime()
  const news = published.value.filter(({ batchNo }) => asked - (told.get(batchNo) ?? 0) < WRITTEN)
  published.value = [...packets.filter((packet) => !isAmong(news, packet)), ...news]
  return published.value
}

/** Lets who comes late into a rain that falls already. */
function joinRain() {
  const falling = schedule.value.find((packet) => isRaining(packet, now.value))
  if (!falling || liveStore.isLocked) return
  if (knownRains.has(falling.batchNo) || statusOf(falling.batchNo)) return
  startRain(falling, now.value)
}

/** Shows all packets: those that are known, and a moment later as the server has them. */
export async function showPackets() {
  show(schedule.value)
  if ((await load()) && arePacketsShown.value) show(schedule.value)
}

async function catchUp() {
  if (!(await load())) return
  joinRain()
  if (arePacketsShown.value) show(schedule.value)
}

function add(packet: RedPacket) {
  told.set(packet.batchNo, serverTime())
  const others = published.value.filter(({ batchNo }) => batchNo !== packet.batchNo)
  published.value = [...others, packet]
}

/** Milliseconds after which the file has what a message said is changed in it. */
const MOMENT = 3000
let timer: number | undefined

/** What was told of before and isn't in the file then was withdrawn. */
function follow() {
  const time = serverTime()
  catchUp()
  clearTimeout(timer)
  timer = window.setTimeout(() => {
    for (const [batchNo, at] of told) if (at <= time) told.delete(batchNo)
    catchUp()
  }, MOMENT)
}

const PACKET_NOTICE = 8

/** A packet that the room has opened is open, whenever it was announced for. */
const opened = (packet: RedPacket, time = packet.createTime): RedPacket => ({
  ...packet,
  delayedFlag: 0,
  createTime: time,
})

/** Keeps up with the packets of the room. */
export function useRedPackets() {
  repeat(() => {
    now.value = serverTime()
  }, 1000)
  takeIn(load, joinRain)

  // Who caught a packet outside comes here to open it, once: the page may be loaded again.
  const caught = getQueryParam('batchNo')
  if (caught) {
    updateRoute(useRouteBuilder()({ batchNo: '' }))
    load().then((packets = []) => {
      const isCaught = ({ batchNo }: RedPacket) => batchNo === caught
      const packet = packets.find(isCaught) ?? { batchNo: caught, hbStyle: 1 }
      show([packet])
      if (!statusOf(caught)) openPacket(packet)
    })
  }

  onMessage('packetsChange', follow)
  onScopeDispose(() => clearTimeout(timer))
  hear('connected', ({ isAgain }) => {
    if (isAgain) {
      catchUp()
    }
  })
  watch(() => liveStore.isLocked, catchUp)
  onMessage('packetAhead', (packet, _time, isLate) => {
    add(packet)
    if (!isLate) show([packet])
  })
  onMessage('packet', (packet, time) => {
    // It may have been opened a moment ago, before the page was loaded again.
    if (statusOf(packet.batchNo) || knownRains.has(packet.batchNo)) return
    if (isRain(packet)) return awaitRain(packet, time)
    const card = opened(packet, time)
    add(card)
    areRecordsShown.value &&= false
    show([card])
  })
  hear('chatItemClick', (item) => {
    if (item.type !== PACKET_NOTICE) return
    const packet = noticeOf<RedPacket>(item)
    if (packet.batchNo) show([opened(packet as RedPacket)])
  })
}
