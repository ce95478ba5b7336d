/*
 * Checks whose push records are read back from localStorage as users of one phone take turns. All
 * records share one list, so getPushes has to tell them apart by owner, and setUser plays the
 * change of user.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { setUser } from 'kit/user'
import { getPushes, leavePushes, recordPush, type PushRecord } from './pushes'

const push: PushRecord = {
  title: '',
  address: 'rtmp://a/b',
  time: '2027-01-31 08:05:00',
  liveStyle: 2,
  resolution: 'lp_sd',
}

beforeEach(() => {
  localStorage.clear()
  setUser({ id: 'a' })
})

test.each(['', '[{"title"', '{"title":"a"}', '"text"', 'null'])(
  'a list that reads %j begins anew',
  (text) => {
    localStorage.livePushList = text
    expect(getPushes()).toEqual([])
    recordPush(push)
    recordPush({ ...push, title: 'later' })
    // Latest first; the stored records also carry an owner, which toMatchObject lets pass.
    expect(getPushes()).toMatchObject([{ ...push, title: 'later' }, push])
  },
)

test('everybody who films with this phone finds their own addresses, and no others', () => {
  recordPush({ ...push, title: 'of a' })
  setUser({ id: 'b' })
  expect(getPushes()).toEqual([])
  recordPush({ ...push, title: 'of b' })
  setUser({})
  expect(getPushes()).toEqual([])
  setUser({ id: 'a' })
  expect(getPushes()).toMatchObject([{ title: 'of a' }])
})

test('records that name no owner stay with whom the phone last knew', () => {
  // A record without an owner counts as that of the stored userId, here a.
  localStorage.userId = 'a'
  localStorage.livePushList = JSON.stringify([push])
  expect(getPushes()).toEqual([push])
  setUser({ id: 'b' })
  expect(getPushes()).toEqual([])
  // Has to come before userId changes to b, or the record without an owner would be taken for b's.
  leavePushes('a')
  localStorage.userId = 'b'
  recordPush({ ...push, title: 'of b' })
  expect(getPushes()).toMatchObject([{ title: 'of b' }])
  setUser({ id: 'a' })
  expect(getPushes()).toMatchObject([push])
})

test('a user who logs in after a guest finds none of the addresses that the guest used', () => {
  localStorage.userId = ''
  localStorage.livePushList = JSON.stringify([push])
  setUser({})
  recordPush(push)
  // Drops the record without an owner; the push just before was not stored, as a guest has no id.
  leavePushes('')
  localStorage.userId = 'b'
  setUser({ id: 'b' })
  expect(getPushes()).toEqual([])
  recordPush({ ...push, title: 'of b' })
  expect(getPushes()).toMatchObject([{ title: 'of b' }])
})

test('a full storage does no harm', () => {
  // Mocked on the prototype, where localStorage gets its methods from.
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  expect(() => recordPush(push)).not.toThrow()
})
