import { computed, ref, shallowRef } from 'vue'
import { getQueryParam } from 'kit/env'
import { serverTime, setClock } from '#clock'
import { claim, isClaiming, prizeOf, statusOf } from '#components/redpackets/claims'
import { inOrder, isRain, isRaining, secondsLeft, waitOf } from '#components/redpackets/schedule'
import { hear } from '#events'
import { globalData, LiveEnv } from '#globalData'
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

/** What is just being opened stays in sight, and so does what it held. */
const isInHand = ({ batchNo }: RedPacket) => isClaiming(batchNo) || !!prizeOf(batchNo)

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

export function startRain(packet: RedPacket, time: number) {
  knownRains.add(packet.batchNo)
  awaitedRain.value = undefined
  arePacketsShown.value &&= false
  const seconds = secondsLeft(packet, time)
  if (seconds) rain.value = { packet, seconds }
}

/** Opens what the viewer has caught. Outside an app it only shows the way there. */
async function openCaught(packet: RedPacket) {
  if (globalData.env === LiveEnv.CLIENT) {
    await claim(packet)
    if (!prizeOf(packet.batchNo)) return
  }
  show([packet])
}

export function endRain(hasCaught: boolean) {
  const { packet } = rain.value!
  rain.value = undefined
  if (hasCaught) openCaught(packet)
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
  published.value = packets
  return packets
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

  // Who caught a packet outside comes here to open it.
  const caught = getQueryParam('batchNo')
  if (caught) {
    load().then((packets = []) =>
      openCaught(
        packets.find(({ batchNo }) => batchNo === caught) ?? { batchNo: caught, hbStyle: 1 },
      ),
    )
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
    if (!isRain(packet)) add(packet)
    if (statusOf(packet.batchNo)) return // opened a moment ago, before the page was loaded again
    if (isRain(packet)) awaitRain(packet, time)
    else show([packet])
  })
  hear('chatItemClick', (item) => {
    if (item.type !== PACKET_NOTICE) return
    const packet = noticeOf<RedPacket>(item)
    if (packet.batchNo) show([packet as RedPacket])
  })
}
