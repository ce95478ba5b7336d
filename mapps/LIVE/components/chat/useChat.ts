import { nextTick, ref, watch, type Ref } from 'vue'
import { keepErrorListener } from 'kit/http'
import { toPage, type PageLoader } from 'kit/lists/usePaging'
import { toast } from 'kit/ui/toast'
import {
  DELETED,
  HIDDEN,
  noticeOf,
  onChatMessage,
  PINNED,
  UNPINNED,
  type LiveMessage,
} from '#channel/messages'
import { acceptedComments } from '#components/comments/sendComment'
import { liveStore } from '#liveStore'
import type { ChatItem } from '#records'
import { insertRows } from '#room/insertRows'
import { useMissedRows } from '#room/useMissedRows'
import { viewerId } from '#viewerId'
import {
  ALL_MUTED,
  ALL_UNMUTED,
  ANNOUNCEMENT,
  isNotIn,
  isOfPerson,
  PACKET,
  toEntry,
  type ChatEntry,
} from './entries'
import { heardVoice, stopVoice } from './entry/voices'
import { checkShowRule } from './timeTexts'

/** In what the chats of a room differ. */
export interface ChatWays {
  /** Returns a function that loads the published comments, the newest first. */
  createLoader: () => PageLoader<ChatEntry>
  /** Comments that were refused stay, and tell so. */
  isManaged?: boolean
  /** There is room for what people say, and for little else. */
  isNarrow?: boolean
}

/** What the chat has its list do. */
interface List {
  scrollToStart: (distance?: number) => void
  allowNextPage: () => void
}

const SYSTEM = '系统消息'
/** The one announcement has no other name. */
const BULLETIN = 'bulletin'

/** So many stay in the list while new ones come; older ones come back when they are scrolled for. */
const LIMIT = 200
/** So many of those that wait are let in whenever the newest one is reached. */
const STEP = 5
/** Pixels from the newest one at which the reader stands then, to reach it anew. */
const APART = 20

// What the room's channel says of who may speak, and of an activity.
const [MUTED, UNMUTED, EVERYBODY_MUTED] = [0, 1, 2]
const [ACTIVITY_CHANGED, PACKET_SENT] = [5, 6]

/** An activity whose page other activities share. */
const SHARED = 4

interface ChangedActivity {
  id: string
  activityType: number
  activityName: string
  activityCoverImg: string
  url: string
  delFlag: number
  status: number
}

/**
 * Whether a comment was written after another one had appeared, which may have waited for review. Both times
 * are texts from the server, such as "2027-01-31 20:15:00".
 */
const isNewer = (comment: ChatEntry, { examineTime, createTime }: ChatEntry) =>
  isOfPerson(comment) && !!createTime && comment.createTime! > (examineTime || createTime)

interface Bulletin {
  showBulletin?: number
  bulletin?: string
  createTime?: string
}

/** What is said in the room: before, and from now on. */
export function useChat({ createLoader, isManaged, isNarrow }: ChatWays, list: Ref<List | null>) {
  const loadComments = createLoader()
  /** The newest first. */
  const entries = ref<ChatEntry[]>([])
  /** What came while older ones were read, the oldest first. */
  const waiting = ref<ChatEntry[]>([])
  /** What made room for new ones, the newest first. */
  let aside: ChatEntry[] = []
  /** Files may still hold what was deleted a moment ago. */
  const deleted = new Set<string>()
  /** How far from the newest one the reader is, in pixels. */
  let distance = 0

  /** The newest first. */
  const all = () => [...[...waiting.value].reverse(), ...entries.value, ...aside]
  const find = (id: string) => all().find(({ msgId }) => !!msgId && msgId === id)

  function keep(isKept: (entry: ChatEntry) => boolean) {
    if (all().some((entry) => entry.id === heardVoice.value && !isKept(entry))) stopVoice()
    entries.value = entries.value.filter(isKept)
    waiting.value = waiting.value.filter(isKept)
    aside = aside.filter(isKept)
  }

  function add(said: ChatItem, ts: number) {
    const entry: ChatEntry = { ...said, id: said.msgId || String(ts) }
    if (distance > 0 || waiting.value.length) {
      waiting.value.push(entry)
      return
    }
    entries.value = [entry, ...entries.value]
    if (entries.value.length <= LIMIT) return
    aside = [...entries.value.splice(LIMIT), ...aside]
    list.value?.allowNextPage()
  }

  /**
   * Replaces all entries by `rows`, which contain them and others. While the viewer reads older entries, those
   * that are newer than the first shown one wait.
   */
  function setAll(rows: ChatEntry[]) {
    const isReadingOlder = distance > 0 || waiting.value.length > 0
    const start = isReadingOlder ? Math.max(rows.indexOf(entries.value[0]!), 0) : 0
    const end = aside.length ? rows.indexOf(aside[0]!) : rows.length
    waiting.value = rows.slice(0, start).reverse()
    entries.value = rows.slice(start, end)
    aside = rows.slice(end)
  }
  const idOf = ({ msgId }: ChatEntry) => msgId
  if (isManaged) {
    useMissedRows({ createLoader, idOf, getRows: all, isListed: isOfPerson, setRows: setAll })
  }

  /** Lets in those that have waited longest. */
  function letIn(count: number) {
    entries.value = [...waiting.value.splice(0, count).reverse(), ...entries.value]
  }

  async function moved(passed: number) {
    distance = passed
    if (passed > 0 || !waiting.value.length) return
    letIn(STEP)
    await nextTick()
    if (waiting.value.length) list.value?.scrollToStart(APART)
  }

  /** Whoever reads older ones and says something wants to see it. */
  const isOwn = ({ msgState, userId }: ChatEntry) =>
    msgState === 1 || (!!userId && userId === viewerId.value)
  watch(acceptedComments, () => waiting.value.some(isOwn) && showNewest())

  async function showNewest() {
    letIn(Infinity)
    await nextTick()
    list.value?.scrollToStart()
  }

  function announce({ showBulletin, bulletin, createTime }: Bulletin, ts = Date.now()) {
    if (isNarrow) return
    keep(({ msgId }) => msgId !== BULLETIN)
    if (showBulletin !== 1 || !bulletin) return
    const said = { userName: SYSTEM, content: bulletin, createTime }
    add({ id: '', msgId: BULLETIN, type: ANNOUNCEMENT, ...said }, ts)
  }

  /** Adds a comment that the channel has repeated. It may be older than the loaded ones. */
  function addRepeated(comment: ChatEntry, ts: number) {
    const position = entries.value.map((entry) => isNewer(entry, comment)).lastIndexOf(true) + 1
    if (position) entries.value.splice(position, 0, toEntry(comment))
    else add(comment, ts)
  }

  function takeComment({ operate, data: said, ts, isRepeated }: LiveMessage<ChatEntry>) {
    const { msgId, content, resourceType } = said
    if (operate === PINNED || operate === UNPINNED) return
    if (operate === DELETED || (operate === HIDDEN && !isManaged)) {
      deleted.add(msgId)
      return keep((entry) => entry.msgId !== msgId)
    }
    deleted.delete(msgId)
    const known = find(msgId)
    // One's own is shown before the channel brings it, and with it what it cites.
    if (known) {
      Object.assign(known, said, { id: known.id, msgState: 0 })
      return
    }
    if (!content && !resourceType) return
    if (isRepeated) addRepeated(said, ts)
    else add(said, ts)
  }

  function takeMute(operate: number, said: ChatItem, ts: number) {
    if (operate === MUTED || operate === UNMUTED) {
      const { receiveUserId } = said as { receiveUserId?: string }
      if (!receiveUserId || receiveUserId !== viewerId.value) return
      return toast(operate === MUTED ? '主播已经把你禁言' : '主播已经把你解除禁言')
    }
    const type = operate === EVERYBODY_MUTED ? ALL_MUTED : ALL_UNMUTED
    add({ ...said, userName: SYSTEM, ...(!isNarrow && { type }) }, ts)
  }

  function change(activity: ChangedActivity) {
    const { id: activityId, activityName: name, activityCoverImg: coverImg, url } = activity
    const { activityType: type, delFlag, status } = activity
    if (type !== SHARED || delFlag !== 1 || status !== 1) return
    for (const entry of all()) {
      if (noticeOf<{ activityId: string }>(entry).activityId !== activityId) continue
      entry.extendData = JSON.stringify({ activityId, name, url, coverImg, type })
    }
  }

  function takeActivity(operate: number, said: ChatItem, ts: number) {
    if (operate === ACTIVITY_CHANGED) return change(said as unknown as ChangedActivity)
    if (operate !== PACKET_SENT) return add(said, ts)
    const { id, msgId } = said
    add({ id, msgId, type: PACKET, userName: SYSTEM, extendData: JSON.stringify(said) }, ts)
  }

  onChatMessage((message) => {
    const { msgType, operate, data, ts } = message
    if (msgType === 'comment') takeComment(message)
    else if (msgType === 'estoppel') takeMute(operate, data, ts)
    else if (msgType === 'activity') takeActivity(operate, data, ts)
    else announce(data, ts)
  })

  const { showBulletin, bulletin } = liveStore.liveDetail ?? {}
  announce({ showBulletin, bulletin })

  /** Pages of what was said before; those set aside come between them. */
  let pages = 0
  /** Last row of the latest page. */
  let lastRow: ChatEntry | undefined
  async function load(
    page: number,
    size: number,
  ): Promise<{ rows: ChatEntry[]; hasMore: boolean } | undefined> {
    const keepListener = keepErrorListener()
    if (aside.length) return { rows: aside.splice(0, size), hasMore: true }
    const number = pages + 1
    const answer = await loadComments(number, size)
    if (!answer) return
    pages = number
    const { rows, hasMore } = toPage(answer, size)
    checkShowRule([...rows].reverse() as (ChatEntry & { createTime: string })[], 'createTime')
    // Some rows may belong before or between comments that the channel has brought.
    const knownEntries = all()
    const isUnknown = isNotIn(knownEntries)
    const isOverlapping = (row: ChatEntry) =>
      !isUnknown(row) || knownEntries.some((entry) => isNewer(row, entry))
    const overlap = rows.map(isOverlapping).lastIndexOf(true) + 1
    if (overlap) {
      const overlappingRows = rows.slice(0, overlap).filter(({ msgId }) => !deleted.has(msgId))
      setAll(insertRows(knownEntries, overlappingRows, { idOf, previousRow: lastRow }))
      await nextTick() // the list would overwrite them unless it is updated first
    }
    lastRow = rows[rows.length - 1] ?? lastRow
    const isNew = isNotIn(all())
    const found = rows.filter((entry) => isNew(entry) && !deleted.has(entry.msgId))
    // The channel may have brought whole pages already.
    if (!found.length && hasMore) return keepListener(() => load(page, size))
    return { rows: found, hasMore }
  }

  return { entries, waiting, load, moved, showNewest }
}
