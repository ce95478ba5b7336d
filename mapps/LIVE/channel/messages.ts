import { effectScope, nextTick } from 'vue'
import { emitAppEvent, onAppEvent } from 'kit/utils/appEvents'
import { tryParseJson } from 'kit/utils/json'
import type {
  EndInfo,
  ChatItem,
  CommentLottery,
  LiveConfig,
  LiveJobPost,
  LiveProduct,
  LiveReport,
  RedPacket,
  Visitor,
} from '#records'

/** What the room's channel brings. */
export interface LiveMessage<Data = unknown> {
  msgType: string
  operate: number
  data: Data
  /** The server's time, in milliseconds. */
  ts: number
  /** It was said a while ago, and comes now that the channel is back. Nothing pops up for it. */
  isLate?: boolean
  /** Whether the message is older than the connection. The server repeats the latest messages after connecting. */
  isRepeated?: boolean
}

type Settings = LiveConfig & { title?: string; description?: string }

/** What each message is called here, and what it tells. */
interface Messages {
  settings: Settings
  visitCount: { visitsNum: number }
  pause: unknown
  resume: unknown
  end: EndInfo
  start: unknown
  praiseCount: { praiseNum: number }
  enter: Visitor
  offline: unknown
  /** The producer sends the live another way: its scenes change. */
  changeWay: unknown
  sceneState: { sceneId: string; displayState: number }
  mainScene: { sceneId: string }
  background: unknown
  quality: { sceneId: string; qualityType: number }
  delay: { sceneId: string; status: number }

  /** `delFlag` 0 withdraws it. */
  activity: { delFlag: number; extendData: string }
  coupon: { type: number; extendData: string }
  showCoupon: { showCoupon: number }
  activitiesChange: unknown
  packetAhead: RedPacket
  activityState: { id: string; delFlag: number; status: number }
  packet: RedPacket
  couponState: { couponId: string; showStatus: number }
  showRedpack: { showRedpack: number }
  showActivity: { showActivity: number }
  packetsChange: unknown
  lotteryWinner: { userName?: string }
  lottery: CommentLottery
  lotteryEnd: { activityId: string }

  announcement: { showBulletin: number; bulletin: string }

  report: LiveReport
  reportGone: LiveReport
  reportChange: LiveReport

  explain: LiveProduct
  explainEnd: LiveProduct
  shopOpen: unknown
  shopClose: unknown
  explainJob: LiveJobPost
  explainJobEnd: LiveJobPost
  jobsOpen: unknown
  jobsClose: unknown
}

type Name = keyof Messages

/** The names by kind and number, as they travel. */
const NAMES: Record<string, Record<number, Name>> = {
  live: {
    0: 'settings',
    1: 'visitCount',
    2: 'pause',
    3: 'resume',
    4: 'end',
    6: 'start',
    8: 'praiseCount',
    9: 'enter',
    11: 'offline',
    12: 'changeWay',
    13: 'sceneState',
    14: 'mainScene',
    15: 'background',
    17: 'quality',
    18: 'delay',
  },
  activity: {
    0: 'activity',
    1: 'coupon',
    2: 'showCoupon',
    3: 'activitiesChange',
    4: 'packetAhead',
    5: 'activityState',
    6: 'packet',
    7: 'couponState',
    8: 'showRedpack',
    9: 'showActivity',
    10: 'packetsChange',
    11: 'packetsChange',
    12: 'lotteryWinner',
    14: 'lottery',
    15: 'lotteryEnd',
  },
  report: { 0: 'report', 1: 'reportGone', 2: 'reportChange' },
  shop: { 0: 'explain', 1: 'explainEnd', 2: 'shopOpen', 3: 'shopClose' },
  job: { 0: 'explainJob', 1: 'explainJobEnd', 2: 'jobsOpen', 3: 'jobsClose' },
}

/** Kinds that belong to the chat's stream, which goes on after a gap where the last one ended. */
export const isOfStream = ({ msgType }: LiveMessage) =>
  ['comment', 'estoppel', 'activity', 'announcement'].includes(msgType)

/** Activities that are the page's business alone. */
const UNSEEN_IN_CHAT = [2, 4, 7, 8, 9, 10, 11, 12, 14, 15]

function isForChat({ msgType, operate, data }: LiveMessage) {
  if (msgType !== 'activity') return true
  const { delFlag, hbStyle } = Object(data)
  if (operate === 0) return delFlag !== 0
  if (operate === 6) return hbStyle !== 1 // a rain is seen by all
  return !UNSEEN_IN_CHAT.includes(operate)
}

/** What concerns nobody who wasn't there. A packet stays in the chat and in the list of packets. */
const MOMENTS: (Name | undefined)[] = ['enter', 'packet', 'lotteryWinner']

function nameOf({ msgType, operate, data, isLate }: LiveMessage) {
  const name = msgType === 'announcement' ? msgType : NAMES[msgType]?.[operate]
  if (isLate && MOMENTS.includes(name)) return
  if (name === 'packetAhead' && Object(data).delayedFlag !== 1) return
  return name
}

/** A message that one listener fails over still reaches the others. */
const guard =
  <Message>(run: (message: Message) => void) =>
  (message: Message) => {
    try {
      run(message)
    } catch (error) {
      console.error(error)
    }
  }

/** Name of the event that is sent for every message as soon as it arrives. */
const ANY = 'message'

/** Events that somebody has listened to since the page was opened. */
const knownEvents = new Set<string>()
/**
 * Messages whose listeners are still being loaded, the oldest first. On a slow network the channel is open
 * long before the chat is there.
 */
let heldMessages: { event: string; message: LiveMessage }[] = []
/** Some rooms have no chat: its messages must not fill the memory for hours. */
const MAX_HELD_MESSAGES = 1000

/** Sends a message to the listeners of `event`, or keeps it until there are some. */
function send(event: string, message: LiveMessage) {
  if (knownEvents.has(event)) {
    emitAppEvent(event, message)
    return
  }
  heldMessages.push({ event, message })
  if (heldMessages.length > MAX_HELD_MESSAGES) heldMessages.shift()
}

/** Sends the messages that now have listeners, in the order in which they came. */
function sendHeldMessages() {
  const due = heldMessages.filter(({ event }) => knownEvents.has(event))
  heldMessages = heldMessages.filter(({ event }) => !knownEvents.has(event))
  for (const { event, message } of due) emitAppEvent(event, message)
}

/** Listens as long as the component lives. The first listeners also get the messages from before. */
function listen<Data>(event: string, run: (message: LiveMessage<Data>) => void) {
  onAppEvent(event, guard(run))
  if (knownEvents.has(event)) return
  knownEvents.add(event)
  // Waits for the other listeners of the component that is being set up, and those inside it.
  nextTick(sendHeldMessages)
}

/**
 * Listens to a kind of message as long as the component lives. `ts` is the server's time; for one
 * that `isLate` nothing may pop up.
 */
export const onMessage = <Kind extends Name>(
  name: Kind,
  run: (data: Messages[Kind], ts: number, isLate: boolean) => void,
) =>
  listen<Messages[Kind]>(`message ${name}`, ({ data, ts, isLate = false }) => run(data, ts, isLate))

/** What becomes of a comment, by the numbers of such messages. */
export const [HIDDEN, PINNED, UNPINNED, DELETED] = [1, 2, 3, 4]

const isChatMessage = (message: LiveMessage) => isOfStream(message) && isForChat(message)

/** Listens to all that concerns the chat: comments, mutes, notices. For the parts of the chat itself. */
export const onChatMessage = (run: (message: LiveMessage<ChatItem>) => void) =>
  listen('chat message', run)

/** What a notice is about; an empty record when that can't be read. */
export const noticeOf = <About>({ extendData }: { extendData?: string }): Partial<About> =>
  Object(tryParseJson(extendData))

/** Listens to all messages that arrive from now on. */
export const onAnyMessage = (run: (message: LiveMessage) => void) => onAppEvent(ANY, guard(run))

/** Like `onChatMessage`, but only for messages that arrive from now on. For comments outside of the chat. */
export const onNewChatMessage = (run: (message: LiveMessage<ChatItem>) => void) =>
  onAnyMessage((message) => isChatMessage(message) && run(message as LiveMessage<ChatItem>))

/** Waits for one message, until told to stop. */
export function listenFor(isIt: (message: LiveMessage) => boolean) {
  const scope = effectScope(true)
  const isTold = new Promise<true>((told) =>
    scope.run(() => onAnyMessage((message) => isIt(message) && told(true))),
  )
  return { isTold, stop: () => scope.stop() }
}

/** Tells all who listen. */
export function passOn(message: LiveMessage) {
  emitAppEvent(ANY, message)
  const name = nameOf(message)
  if (name) send(`message ${name}`, message)
  if (isChatMessage(message)) send('chat message', message)
}
