/*
 * Feeds messages through `passOn` and checks which listeners hear them. The listeners registered
 * at the top stay for the whole run and write into one shared list. Events once listened to stay
 * known to the module, so the test of waiting messages needs names that nobody has listened to
 * before it.
 */
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { noticeOf, onChatMessage, onMessage, passOn, type LiveMessage } from './messages'

const NAMES = ['activity', 'coupon', 'packetAhead', 'packet', 'lottery', 'enter', 'report'] as const

/** Who hears a message: listeners by name, and the chat. */
function hearersOf(message: Partial<LiveMessage>) {
  passOn({ msgType: 'activity', operate: 0, data: {}, ts: 1, ...message })
  // Emptying the list lets each case start afresh. The named listener comes before the chat
  // because `passOn` sends to it first.
  return heard.splice(0).join(' ')
}
const heard: string[] = []
for (const name of NAMES) onMessage(name, () => heard.push(name))
onChatMessage(() => heard.push('chat'))

// A late card loses its name in `nameOf` but still passes `isForChat`, as its `hbStyle` isn't 1; a
// late rain fails both. Number 77 has no name, yet isn't listed as unseen in the chat.
test.each([
  ['an activity', { operate: 0, data: { delFlag: 1 } }, 'activity chat'],
  ['one withdrawn', { operate: 0, data: { delFlag: 0 } }, 'activity'],
  ['a coupon that comes late', { operate: 1, isLate: true }, 'coupon chat'],
  ['a packet announced', { operate: 4, data: { delayedFlag: 1 } }, 'packetAhead'],
  ['one that is there already', { operate: 4, data: { delayedFlag: 0 } }, ''],
  ['a card', { operate: 6, data: { hbStyle: 2 } }, 'packet chat'],
  ['a card of long ago', { operate: 6, data: { hbStyle: 2 }, isLate: true }, 'chat'],
  ['a rain', { operate: 6, data: { hbStyle: 1 } }, 'packet'],
  ['a rain that is over', { operate: 6, data: { hbStyle: 1 }, isLate: true }, ''],
  ['a lottery', { operate: 14 }, 'lottery'],
  ['an activity of a kind yet unknown', { operate: 77 }, 'chat'],
  ['a report', { msgType: 'report' }, 'report'],
  ['a visitor', { msgType: 'live', operate: 9 }, 'enter'],
  ['a message without content', { msgType: 'comment', data: null }, 'chat'],
  ['nonsense', { msgType: 'weather' }, ''],
])('%s', (_, message, hearers) => {
  expect(hearersOf(message)).toBe(hearers)
})

test('messages wait in their order for listeners that are still being loaded', async () => {
  const received: string[] = []
  const tell = (operate: number) => passOn({ msgType: 'live', operate, data: {}, ts: 1 })
  tell(3)
  tell(2)
  onMessage('pause', () => received.push('pause'))
  onMessage('resume', () => received.push('resume'))
  // Held messages go out only on the next tick, when both listeners exist; hence 'resume' comes
  // first, though 'pause' was listened to first.
  await nextTick()
  tell(3)
  expect(received).toEqual(['resume', 'pause', 'resume'])
})

test('one listener that fails keeps nobody else from hearing', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const run = vi.fn()
  onMessage('pause', () => {
    throw new Error('broken')
  })
  onMessage('pause', run)
  passOn({ msgType: 'live', operate: 2, data: undefined, ts: 1 })
  expect(run).toHaveBeenCalled()
})

test('what a notice is about may be broken', () => {
  // 'null' parses well, and `Object(null)` then gives the empty record.
  for (const extendData of ['{"activityId":', 'null', '', undefined]) {
    expect(noticeOf({ extendData })).toEqual({})
  }
})
