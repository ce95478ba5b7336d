/*
 * Runs the history functions against a simulated host that keeps text by key and answers after 100
 * ms, in another wrapping or not at all. Fake timers make the waiting instant. Saves of one kind
 * queue up in state that outlives a test, so each test lets its own settle before it ends.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { qv } from '#host'
import { qvLocalDataUtils, type HistoryEntry } from './hostHistory'

const { getHistoryList, saveHistory } = qvLocalDataUtils

const entry = (id: string, targetUrl = ''): HistoryEntry => ({ id, targetUrl })

/** What the host keeps; it answers a little later, or while it is silent not at all. */
let kept: Record<string, unknown>
/** How it wraps up what it answers. */
let wrap: (data: unknown) => unknown
let silent: boolean

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MediaConvergenceVelmor/6')
  kept = {}
  wrap = (data) => ({ data })
  silent = false
  vi.spyOn(qv, 'execCustomMethod').mockImplementation((name, options = {}) => {
    const { key, data, success } = options as {
      key: string
      data: string
      success: (answer: unknown) => void
    }
    // Taken when the host is asked, not when it answers: a save made in between is missing from
    // it, so overlapping reads and writes would lose entries.
    const answer = wrap(kept[key])
    if (name === 'saveDataByApp') kept[key] = data
    else if (!silent) setTimeout(() => success(answer), 100)
  })
})
afterEach(() => vi.useRealTimers())

const ids = (key: string) => JSON.parse(kept[key] as string).map(({ id }: HistoryEntry) => id)

/**
 * Ten seconds outlast the host's delays and time limits. A promise that has settled by then wins
 * the race as the first in line; one still pending loses to `'waiting'`.
 */
async function settle<T>(promise: Promise<T>) {
  await vi.advanceTimersByTimeAsync(10_000)
  return Promise.race([promise, 'waiting'])
}

test.each([
  [undefined, []],
  [[{ id: '1' }], [{ id: '1' }]],
  ['[{"id":"1"}]', [{ id: '1' }]],
  ['{"id":"1"}', []],
  ['[{"id', []],
  [7, []],
])('the host keeps %j: the list is %j', async (data, list) => {
  kept.tvHistory = data
  expect(await settle(getHistoryList('tv'))).toEqual(list)
})

// Here the list comes without the `data` wrapping. Were it not recognised, it would count as empty
// and the save would overwrite entry 1.
test.each([
  [[entry('1')], ['2', '1']],
  ['[{"id":"1"}]', ['2', '1']],
  [null, ['2']],
])('a host that answers with %j itself loses nothing by the next entry', async (data, list) => {
  wrap = () => data
  await settle(saveHistory('tv', entry('2')))
  expect(ids('tvHistory')).toEqual(list)
})

test('entries recorded at the same time are all kept, the latest first and none twice', async () => {
  // Entries with the same route replace each other: 3 displaces the first 1 through `/a`, while
  // the second 1 stays through `/b`. The repeated 2 moves to the front. That makes 3 new and 99
  // old ones, cut to 100.
  kept.tvHistory = JSON.stringify(Array.from({ length: 99 }, (_, index) => entry(`old${index}`)))
  const saves = [entry('1', '/a'), entry('1', '/b'), entry('2'), entry('3', '/a'), entry('2')]
  await settle(Promise.all(saves.map((each) => saveHistory('tv', each))))
  expect(ids('tvHistory').slice(0, 4)).toEqual(['2', '3', '1', 'old0'])
  expect(ids('tvHistory')).toHaveLength(100)
})

test('a silent host keeps its list, and nobody waits longer for saving often', async () => {
  kept.tvHistory = JSON.stringify([entry('1'), entry('2')])
  silent = true
  // Each save's time limit includes its wait for the ones before it, so all three give up without
  // adding up their waits, and none writes.
  const saves = Promise.all(['3', '4', '5'].map((id) => saveHistory('tv', entry(id))))
  expect(await settle(saves)).not.toBe('waiting')
  expect(ids('tvHistory')).toEqual(['1', '2'])
  expect(await settle(getHistoryList('tv'))).toEqual([])

  silent = false
  // A failed save still settles, so the queue goes on once the host answers.
  await settle(saveHistory('tv', entry('6')))
  expect(ids('tvHistory')).toEqual(['6', '1', '2'])
})

test('clearing a kind clears what was just recorded too', async () => {
  await settle(Promise.all([saveHistory('radio', entry('1')), saveHistory('radio', [])]))
  expect(kept).toEqual({ radioHistory: '[]' })
})
