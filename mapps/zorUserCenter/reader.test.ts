/*
 * Checks that values, server answers and tokens bound to the logged-in reader are gone or refused
 * once somebody else reads. User "a" is logged in before each test, and `setUser` then switches
 * readers. The token tests also go through localStorage, which outlives a module reset.
 */
import { nextTick } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import type { ResultPair } from 'kit/http'
import { setUser } from 'kit/user'
import { ownData, ownValue } from '#reader'
import { getToken, keepTokens } from '#tokens'

/**
 * `reader` is built from `info` and is undefined without `info.id`, so the id has to be there too.
 */
const logIn = (id: string) => setUser({ id, info: { id } })
beforeEach(() => logIn('a'))

/** A server that answers when it is told to, in any order. */
function slowServer() {
  // One resolver per request, in the order of asking, so index 0 belongs to the first `load`.
  const answers: ((answer: ResultPair<string>) => void)[] = []
  const ask = () => new Promise<ResultPair<string>>((answer) => answers.push(answer))
  return { ask, answer: (at: number, text: string) => answers[at]!([text, undefined]), answers }
}

test('nobody sees what belongs to somebody else, not even when it comes late', async () => {
  const server = slowServer()
  const balance = ownData(server.ask)
  const isAsked = ownValue(false)
  const first = balance.load()
  server.answer(0, 'of a')
  await first
  isAsked.value = true
  // Questions 2 and 3 are open when the reader changes. `clear` then sets `answered` to 3, so both
  // are dropped, even the error of the third.
  const late = balance.load()
  const again = balance.load()

  logIn('b')
  expect([balance.data.value, isAsked.value]).toEqual([undefined, false])
  server.answer(1, 'of a')
  server.answers[2]!([undefined, { status: 406 }])
  expect(await Promise.all([late, again])).toEqual([undefined, undefined])
  expect(balance.data.value).toBeUndefined()

  // Without a reader `load` returns before it asks, so the count of requests stays at 3.
  setUser({})
  await balance.load()
  expect(server.answers).toHaveLength(3)
})

test('the newest question counts, whichever answer comes last', async () => {
  const server = slowServer()
  const balance = ownData(server.ask)
  const loads = [balance.load(), balance.load()]
  // This sets `answered` to 2, so the answer to question 1 is ignored afterwards.
  server.answer(1, 'after the payment')
  await loads[1]
  server.answer(0, 'before the payment')
  await loads[0]
  expect(balance.data.value).toBe('after the payment')
})

test('what a reload could not renew stays, and is known to be old', async () => {
  const ask = vi.fn<() => Promise<ResultPair<string>>>()
  const balance = ownData(ask)
  const load = async (answer: ResultPair<string>) => {
    ask.mockResolvedValueOnce(answer)
    await balance.load()
    return [balance.data.value, balance.hasFailed.value]
  }
  expect(await load([undefined, {}])).toEqual([undefined, true])
  expect(await load(['12.5', undefined])).toEqual(['12.5', false])
  expect(await load([undefined, { status: '406' }])).toEqual(['12.5', false]) // a new token may do
  expect(await load([undefined, {}])).toEqual(['12.5', true])
})

test('tokens serve their owner alone', async () => {
  keepTokens('a', { utoken: 'mall', lesseeCode: 'tenant' })
  // The owner is the same, so this adds to the stored tokens instead of clearing them first.
  keepTokens('a', { token: 'coins' })
  expect([getToken('utoken'), getToken('token')]).toEqual(['mall', 'coins'])

  logIn('b')
  expect(getToken('utoken')).toBe('')
  keepTokens('a', { utoken: 'late' })
  expect(getToken('utoken')).toBe('')
  keepTokens('b', { signToken: 'days' })
  expect(getToken('signToken')).toBe('days')

  setUser({})
  expect(getToken('signToken')).toBe('')
  // `getToken` refuses at once by comparing owners, but the watcher that empties the storage runs
  // only with the next flush.
  await nextTick()
  expect(localStorage.getItem('zorUserCenter_signToken')).toBeNull()
})

test('another window finds the tokens of who still reads, and none without an owner', async () => {
  keepTokens('a', { token: 'coins' })
  const open = async () => {
    // Modules are evaluated anew while localStorage stays, as in a new window. Both imports follow
    // the reset, so they share one user module.
    vi.resetModules()
    const [user, tokens] = await Promise.all([import('kit/user'), import('#tokens')])
    user.setUser({ id: 'a', info: { id: 'a' } })
    await nextTick()
    return tokens.getToken('token')
  }
  expect(await open()).toBe('coins')
  localStorage.removeItem('zorUserCenter_tokenOwner')
  expect(await open()).toBe('')
  expect(localStorage.getItem('zorUserCenter_token')).toBeNull()
})

test('what a former reader left goes, even if the host names the next one at once', async () => {
  keepTokens('a', { token: 'coins' })
  vi.resetModules()
  const user = await import('kit/user')
  // The user is set before the tokens module loads, so its immediate watcher must clear on import.
  user.setUser({})
  await import('#tokens')
  expect(localStorage.getItem('zorUserCenter_token')).toBeNull()
})
