import { beforeEach, expect, test, vi } from 'vitest'
import { getPushes, recordPush, type PushRecord } from './pushes'

const push: PushRecord = {
  title: '',
  address: 'rtmp://a/b',
  time: '2027-01-31 08:05:00',
  liveStyle: 2,
  resolution: 'lp_sd',
}

beforeEach(() => localStorage.clear())

test.each(['', '[{"title"', '{"title":"a"}', '"text"', 'null'])(
  'a list that reads %j begins anew',
  (text) => {
    localStorage.livePushList = text
    expect(getPushes()).toEqual([])
    recordPush(push)
    recordPush({ ...push, title: 'later' })
    expect(getPushes()).toEqual([{ ...push, title: 'later' }, push])
  },
)

test('a full storage does no harm', () => {
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  expect(() => recordPush(push)).not.toThrow()
})
