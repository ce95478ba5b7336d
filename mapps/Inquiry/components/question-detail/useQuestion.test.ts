/*
 * Runs `useQuestion` against a mocked source and changes the user step by step, checking what the
 * page shows of a private and of a public question.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'

const secret = { id: '1', userId: 'asker', title: '请不要公开', isPublic: false }
const open = { id: '2', userId: 'asker', title: '路灯坏了', isPublic: true, reviewStatus: 1 }
vi.mock('#ahead', () => ({
  openedQuestion: {
    // Each fetch returns a new copy, as admission is tied to the very object that was loaded; a
    // shared one could hide that a reload ends it.
    fetch: async (id: string) => [{ data: { ...(id === open.id ? open : secret) } }, undefined],
  },
}))

const { useQuestion } = await import('./useQuestion')
const { setUser } = await import('kit/user')
const settled = () => new Promise((later) => setTimeout(later))

test('nothing is shown of a private question, and nobody sent away, before the host names its asker', async () => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MediaConvergenceVelmor')
  const page = effectScope().run(() => useQuestion(secret.id))!
  const seen = () => [page.state.value, page.isHeld.value, page.question.value?.title]
  await settled()
  expect(seen()).toEqual(['loading', false, undefined])

  // A user without an id still settles who is reading: the question goes from loading to held.
  setUser({})
  expect(seen()).toEqual(['ready', true, undefined])
  page.admit()
  expect(seen()).toEqual(['ready', false, secret.title])

  setUser({ id: 'asker' })
  await settled()
  expect(seen()).toEqual(['ready', false, secret.title])
  // The title has to vanish at once, before the reload is through.
  setUser({ id: 'other' })
  expect(seen()).toEqual(['loading', false, undefined])
  await settled()
  expect(seen()).toEqual(['ready', true, undefined])
})

test('who logs in, or is named late, goes on reading what everybody may read', async () => {
  const page = effectScope().run(() => useQuestion(open.id))!
  await settled()
  setUser({ id: 'late' })
  // Checked without waiting, so even a brief return to loading would fail here.
  expect([page.state.value, page.question.value?.title]).toEqual(['ready', open.title])
})
