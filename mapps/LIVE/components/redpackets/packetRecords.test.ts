/*
 * Checks that a packet's status is stored per account, that the first settled status stays, and
 * that older records without an account still count. Each save that settles something is also
 * announced through `updateRedpacket`.
 */
import { beforeEach, expect, test } from 'vitest'
import { setUser } from 'kit/user'
import { onAppEvent } from 'kit/utils/appEvents'
import { setStorage } from 'kit/utils/storage'
import { packetStatusOf, saveRedpacketReceivedRecord as save } from './packetRecords'

beforeEach(() => localStorage.clear())

test('each account on a phone has its own packets', () => {
  const told: unknown[] = []
  onAppEvent('updateRedpacket', (record) => told.push(record))
  setUser({ id: 'mother' })
  save('rain', 0) // not settled
  save('rain', 4)
  // The 4 is already settled, so this 5 is neither stored nor announced; the only 5 in `told` is
  // the son's.
  save('rain', 5)
  setUser({ id: 'son' })
  expect(packetStatusOf('rain')).toBeUndefined()
  save('rain', 5)
  setUser({ id: 'mother' })
  expect(packetStatusOf('rain')).toBe(4)
  expect(told).toEqual([
    { batchNo: 'rain', status: 4 },
    { batchNo: 'rain', status: 5 },
  ])
})

test('records from before accounts were told apart count for everybody, once they are settled', () => {
  setUser({ id: 'mother' })
  setStorage('redpacket_record_4043', [
    { batchNo: 'card', status: 3 },
    { batchNo: 'rain', status: 0 },
  ])
  expect(packetStatusOf('card')).toBe(3)
  expect(packetStatusOf('rain')).toBeUndefined()
  // The old record's 0 settles nothing, so it doesn't stand in the way of this one.
  save('rain', 4)
  expect(packetStatusOf('rain')).toBe(4)
})

test('an answer that comes after another login is kept for whom it concerns', () => {
  setUser({ id: 'son' })
  save('rain', 4, 'mother')
  expect(packetStatusOf('rain')).toBeUndefined()
  setUser({ id: 'mother' })
  expect(packetStatusOf('rain')).toBe(4)
})
