import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'

/** The module as another window has it. */
async function openWindow(id?: string) {
  vi.resetModules()
  const { setUser } = await import('./user')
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
