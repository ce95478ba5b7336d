/*
 * Checks what `readHistory` makes of the host's answers, with the environment mocked so that it
 * asks the bridge.
 */
import { expect, test, vi } from 'vitest'
import { qv } from '#host'
import { readHistory } from './history'

vi.mock('kit/host/env', async (original) => ({
  ...(await original<object>()),
  isInHost: () => true,
}))

const record = { id: '1', contentType: 1, data: { title: '春天来了', readTime: '1' } }

// Only the first text counts: the second is cut off, the third parses to null and the last has no
// `data`.
test.each([
  [{ data: [JSON.stringify(record), '{"id":"2","da', 'null', '{"id":"3"}'] }, [record]],
  [{}, []],
])('of what the host answers, %j, whole records are listed', async (answer, records) => {
  vi.spyOn(qv, 'execCustomMethod').mockImplementation((_, options) => options?.success?.(answer))
  expect(await readHistory()).toEqual(records)
})
