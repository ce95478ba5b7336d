/*
 * Plays channel messages to `usePins` before and after it loads the published pins, and follows
 * which comment leads and whether the bar is open.
 */
import { expect, test } from 'vitest'
import { effectScope } from 'vue'
import { passOn } from '#channel/messages'
import type { ChatEntry } from '#components/chat/entries'
import { usePins } from './usePins'

const entry = (msgId: string) => ({ msgId, id: msgId, type: 1 }) as ChatEntry
const tell = (operate: number, msgId: string) =>
  passOn({ msgType: 'comment', operate, data: entry(msgId), ts: 0 })

test('the latest pin leads; only what happens to a pinned comment moves them', async () => {
  const scope = effectScope()
  const { pinned, isOpen, load } = scope.run(() =>
    usePins(async () => [entry('gone'), entry('old')]),
  )!
  tell(3, 'gone') // the file doesn't know it yet
  tell(2, 'a')
  tell(2, 'b')
  await load()
  expect(pinned.value!.msgId).toBe('b')

  // The viewer closes the bar. News of a comment that isn't pinned leaves it closed, while losing
  // 'b' changes the list and opens it for 'a'.
  isOpen.value = false
  tell(4, 'unpinned')
  expect(isOpen.value).toBe(false)
  tell(4, 'b')
  expect([pinned.value!.msgId, isOpen.value]).toEqual(['a', true])
  tell(3, 'a')
  expect(pinned.value!.msgId).toBe('old')
  tell(1, 'old')
  expect([pinned.value, isOpen.value]).toEqual([undefined, false])
  scope.stop()
})
