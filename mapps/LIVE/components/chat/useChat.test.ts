/*
 * Runs `useChat` without a component. Messages come in through `passOn`, published comments
 * through a small fake loader, and the mocks in `list` record what the chat asks of its list. Two
 * chats started in one test hear the same messages, which is how viewers are compared with
 * moderators, or one order of loading with another.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { setUser } from 'kit/user'
import { passOn } from '#channel/messages'
import { acceptedComments } from '#components/comments/sendComment'
import { liveStore } from '#liveStore'
import type { ChatEntry } from './entries'
import { heardVoice } from './entry/voices'
import { useChat, type ChatWays } from './useChat'

const scope = { current: effectScope() }
const list = { scrollToStart: vi.fn(), allowNextPage: vi.fn() }

const said = (msgId: string, more = {}) => ({ msgId, type: 1, content: msgId, ...more })

/** A chat with what was said before, in pages of two. */
function start(ways: Partial<ChatWays> = {}, before: string[] = []) {
  const read = async (page: number) => {
    // Page 1 takes indexes 0 and 1. The size isn't looked at, so tests have to load with a size of
    // 2. The `id` differs from the one that the channel's copy gets, so the two can be matched
    // only by `msgId`.
    const rows = before
      .slice(page * 2 - 2, page * 2)
      .map((id) => ({ ...said(id), id: `old ${id}` }))
    return { rows: rows as ChatEntry[], hasMore: before.length > page * 2 }
  }
  const chat = scope.current.run(() => useChat({ createLoader: () => read, ...ways }, ref(list)))!
  return { ...chat, names: () => chat.entries.value.map(({ content }) => content) }
}

/**
 * Rises with each message, as an entry without a `msgId` is named after its `ts`.
 */
let time = 0
const tell = (msgType: string, operate: number, data: object, isRepeated = false) =>
  passOn({ msgType, operate, data, ts: ++time, isRepeated })
const say = (...ids: string[]) => ids.forEach((id) => tell('comment', 0, said(id)))

// Stopping the scope ends the chats of the test before. The detail is cleared because `useChat`
// announces its bulletin at the start, and the page because toasts are looked up in it.
beforeEach(() => {
  scope.current.stop()
  scope.current = effectScope()
  liveStore.liveDetail = undefined
  document.body.textContent = ''
})

test('what comes while older ones are read waits, and enters five at a time', async () => {
  const { moved, waiting, names } = start()
  say('a')
  await moved(300)
  say('b', 'c', 'd', 'e', 'f', 'g', 'h')
  expect(names()).toEqual(['a'])

  // Of the seven that wait, the five oldest enter. Two are left, so the list is moved 20 pixels
  // away, from where the reader can reach the newest one again.
  await moved(0)
  expect(names()).toEqual(['f', 'e', 'd', 'c', 'b', 'a'])
  expect(list.scrollToStart).toHaveBeenLastCalledWith(20)
  // The reader is at the newest one now, but 'i' still has to queue, or it would overtake 'g' and
  // 'h'.
  say('i')
  expect(waiting.value.map(({ msgId }) => msgId)).toEqual(['g', 'h', 'i'])
})

test('whoever reads older ones and says something is led to it', async () => {
  const { moved, names } = start()
  say('a')
  await moved(300)
  say('b')
  acceptedComments.value++ // it waits for a moderator
  await nextTick()
  expect(names()).toEqual(['a'])

  // `msgState` 1 marks a comment as one's own. It queues behind 'b', and the next change of the
  // counter lets in both, since `showNewest` empties the queue.
  tell('comment', 0, said('mine', { msgState: 1 }))
  acceptedComments.value++
  await nextTick()
  expect(names()).toEqual(['mine', 'b', 'a'])
  await vi.waitFor(() => expect(list.scrollToStart).toHaveBeenLastCalledWith())
})

test.each(['seen', 'waiting'])(
  'a comment that is %s is there once, and goes for good',
  async (how) => {
    const { moved, entries, waiting, load, showNewest, names } = start({}, ['x', 'y'])
    if (how === 'waiting') await moved(300)
    tell('comment', 0, said('x', { msgState: 1 }))
    // The channel's 'x' updates the entry that is there already, so only 'z' is added.
    say('x', 'z')
    expect([...entries.value, ...waiting.value]).toHaveLength(2)
    // Deleting some other comment leaves the voice playing; deleting the one that is heard stops
    // it.
    heardVoice.value = 'x'
    tell('comment', 4, { msgId: 'z0' })
    expect(heardVoice.value).toBe('x')
    tell('comment', 4, { msgId: 'x' })
    expect(heardVoice.value).toBe('')
    await showNewest()
    expect(names()).toEqual(['z'])
    expect(
      (await load(1, 2))!.rows.map(({ msgId }) => msgId),
      'files are older',
    ).toEqual(['y'])
  },
)

test('what made room for new comments comes back before older ones', async () => {
  const { entries, load } = start({}, ['x', 'y'])
  say(...Array.from({ length: 203 }, (_, n) => `${n}`))
  expect(entries.value).toHaveLength(200)
  expect(list.allowNextPage).toHaveBeenCalled()
  // Of 0 to 202 the newest 200 stay, and 2, 1 and 0 are set aside. They fill two loads without
  // counting as published pages, so the call for page 4 reads the loader's page 1.
  const pages = [await load(2, 2), await load(3, 2), await load(4, 2)]
  const ids = pages.map((page) => page!.rows.map(({ msgId }) => msgId).join())
  expect(ids).toEqual(['2,1', '0', 'x,y'])
})

test('comments that the channel repeats are in order with the published ones', async () => {
  const at = (second: number, more = {}) => ({ createTime: `2027-01-31 20:15:0${second}`, ...more })
  const publishedRows = [said('d', at(4)), said('c', at(3))] as ChatEntry[]
  const createLoader = () => async () => ({ rows: [...publishedRows], hasMore: false })
  // Both orders must end alike: `early` has the published comments when 'b' is repeated, `late`
  // has 'b' before it loads them.
  const [early, late] = [start({ createLoader }), start({ createLoader })]
  // Stands in for the list, which would put the loaded rows into `entries`.
  early.entries.value = (await early.load(1, 2))!.rows
  tell('comment', 0, said('b', at(2)), true)
  await late.load(1, 2)
  for (const { names } of [early, late]) expect(names()).toEqual(['d', 'c', 'b'])

  tell('comment', 0, said('d', at(4)), true)
  // By `createTime` 'a' is the oldest, but it isn't a repeated message, so it goes in front
  // without any comparison of times.
  tell('comment', 0, said('a', at(1, { examineTime: at(5).createTime }))) // it has waited for review
  for (const { names } of [early, late]) expect(names()).toEqual(['a', 'd', 'c', 'b'])
})

test('a refused comment goes for viewers, and stays for moderators with its new state', () => {
  const [viewers, managed] = [start(), start({ isManaged: true })]
  tell('comment', 0, said('a', { status: 2 }))
  // Operate 1 takes the comment from the viewers' chat. In the managed one it only updates the
  // known entry, which takes over status 3.
  tell('comment', 1, said('a', { status: 3 }))
  expect(viewers.names()).toEqual([])
  expect(managed.entries.value.map(({ status }) => status)).toEqual([3])
})

test('there is one announcement, however often it changes', () => {
  // Has to be set before `start`, because the chat reads the detail once, while it is set up.
  liveStore.liveDetail = { showBulletin: 1, bulletin: 'old', staticData: {} } as never
  const { names } = start()
  const narrow = start({ isNarrow: true })
  say('a')
  // The announcement is removed and added anew rather than changed in place, so it moves in front
  // of 'a'.
  tell('announcement', 0, { showBulletin: 1, bulletin: 'new' })
  expect(names()).toEqual(['new', 'a'])
  tell('announcement', 0, { showBulletin: 0, bulletin: '' })
  expect(names()).toEqual(['a'])
  expect(narrow.names()).toEqual(['a'])
})

test('only whom it concerns hears of a mute; one of all is seen by all', async () => {
  const { entries } = start()
  setUser({ id: '7' })
  tell('estoppel', 0, { receiveUserId: '8' })
  expect(document.querySelector('.toast')).toBeNull()
  tell('estoppel', 0, { receiveUserId: '7' })
  await nextTick()
  expect(document.querySelector('.toast')!.textContent).toBe('主播已经把你禁言')
  // Operate 2 adds an entry instead of a toast. It is the only one, so the two messages before
  // have left nothing in the list.
  tell('estoppel', 2, { content: '全员禁言' })
  expect(entries.value.map(({ type, userName }) => [type, userName])).toEqual([[998, '系统消息']])
})
