import { expect, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'

/** Loads the module again, as another window does. */
async function openWindow(userId?: string) {
  vi.resetModules()
  const { setUser } = await import('../user')
  const { draftOf } = await import('./drafts')
  const logIn = async (id: string) => {
    setUser({ id })
    await nextTick()
  }
  if (userId) await logIn(userId)
  return { draft: draftOf('post', '17'), logIn }
}

test("guests keep their text after a login and in a new window; other users don't see it", async () => {
  const { draft, logIn } = await openWindow()
  draft.text = '好看'
  await logIn('a')
  expect(draft.text).toBe('好看')
  await logIn('b')
  expect(draft.text).toBe('')
  draft.text = '一般'
  await logIn('a')
  expect(draft.text).toBe('好看')

  const { draft: draftInNewWindow } = await openWindow('a')
  expect(draftInNewWindow.text).toBe('好看')
  draftInNewWindow.text = ''
  await nextTick()
  expect((await openWindow('a')).draft.text).toBe('')
  expect((await openWindow('b')).draft.text).toBe('一般')
})

test('a text that was sent in another window disappears here', async () => {
  const { draft } = await openWindow('a')
  draft.text = '好看'
  const { draft: draftInOtherWindow } = await openWindow('a')
  draftInOtherWindow.text = ''
  // Browsers send this event only to the other windows.
  dispatchEvent(new StorageEvent('storage', { key: 'typed_a' }))
  expect(draft.text).toBe('')
})

test('a text that was not changed for two months is gone', async () => {
  const { draft } = await openWindow('a')
  draft.text = '明天见'
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60 * 24 * 60 * 60_000 })
  onTestFinished(() => {
    vi.useRealTimers()
  })
  expect((await openWindow('a')).draft.text).toBe('')
})
