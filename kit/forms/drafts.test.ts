import { expect, onTestFinished, test, vi } from 'vitest'
import { nextTick } from 'vue'

/** The module as another window has it. */
async function openWindow(id?: string) {
  vi.resetModules()
  const { setUser } = await import('../user')
  const { draftOf } = await import('./drafts')
  const logIn = async (id: string) => {
    setUser({ id })
    await nextTick()
  }
  if (id) await logIn(id)
  return { draft: draftOf('post', '17'), logIn }
}

test('a text outlives the login that it needs and its window, and is its writer’s alone', async () => {
  const { draft, logIn } = await openWindow()
  draft.text = '好看'
  await logIn('a')
  expect(draft.text).toBe('好看')
  await logIn('b')
  expect(draft.text).toBe('')
  draft.text = '一般'
  await logIn('a')
  expect(draft.text).toBe('好看')

  const { draft: later } = await openWindow('a')
  expect(later.text).toBe('好看')
  later.text = ''
  await nextTick()
  expect((await openWindow('a')).draft.text).toBe('')
  expect((await openWindow('b')).draft.text).toBe('一般')
})

test('what was sent in another window doesn’t wait here to be sent again', async () => {
  const { draft } = await openWindow('a')
  draft.text = '好看'
  const { draft: there } = await openWindow('a')
  there.text = ''
  dispatchEvent(new StorageEvent('storage', { key: 'typed_a' })) // browsers tell other windows alone
  expect(draft.text).toBe('')
})

test('a text that nobody went on with for months is gone', async () => {
  const { draft } = await openWindow('a')
  draft.text = '明天见'
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60 * 24 * 60 * 60_000 })
  onTestFinished(() => {
    vi.useRealTimers()
  })
  expect((await openWindow('a')).draft.text).toBe('')
})
