/*
 * Checks how `useOffered` merges a published file with messages that may be ahead of it. `open`
 * sets the file and runs the first load; `hear` then delivers a message and lets the load that it
 * starts finish.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useOffered } from './useOffered'

// Puts the server's time on the fake clock, so message ages and timers advance together.
vi.mock('#clock', () => ({ serverTime: () => Date.now() }))

const scope = { current: effectScope() }
/** What the file holds. */
let file: string[]

beforeEach(() => {
  vi.useFakeTimers()
  scope.current = effectScope()
})
// Stopping the scope also clears the timer for the late reload.
afterEach(() => scope.current.stop())

const passed = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)

async function open(...rows: string[]) {
  file = rows
  const offered = scope.current.run(() => useOffered({ ask: async () => file, idOf: String }))!
  const { ids, rows: shown, hearOf } = offered
  await passed(0)
  const hear = async (id: string, isOn: boolean, ago = 0) => {
    hearOf(id, { isOn, time: Date.now() - ago, row: id })
    await passed(0)
  }
  return { ids, hear, both: () => [ids.value.join(), shown.value.join()] }
}

test('a message counts until the file follows, and then the file does', async () => {
  const { both, hear } = await open('a', 'b')
  await hear('c', true)
  await hear('a', false)
  expect(both()).toEqual(['b,c', 'b,c'])

  file = ['b', 'c']
  // By this load the file agrees about "a" and "c", so both messages are dropped and only "d"
  // still rests on one.
  await hear('d', true) // never written
  expect(both()).toEqual(['b,c,d', 'b,c,d'])
  file = ['b']
  // The reload comes 31 seconds after the last message. "d" is then older than the 30 seconds a
  // message may outlive the file, and "c" goes because the file no longer has it.
  await passed(31_000)
  expect(both()).toEqual(['b', 'b'])
})

test('what was said long ago is in the file', async () => {
  const { both, hear } = await open('a')
  await hear('b', true, 60_000)
  expect(both()).toEqual(['a', 'a'])
})

// Ids are compared as texts, so 7 and "7" give one row, not two.
test('the same one may be a number in the file and a text in a message', async () => {
  const ask = async () => [7]
  const { ids, rows, hearOf } = scope.current.run(() => useOffered({ ask, idOf: Number }))!
  await passed(0)
  hearOf('7', { isOn: true, time: Date.now(), row: 7 })
  expect([ids.value, rows.value]).toEqual([['7'], [7]])
})
