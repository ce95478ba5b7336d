/*
 * Checks how answers of the platform are settled, with sending replaced by a mock: which refusals
 * count as permanent, and which numbers become texts.
 */
import { expect, test, vi } from 'vitest'
import { practiceHttp } from '#http'

const answer = vi.hoisted(() => vi.fn())
vi.mock('kit/http/send', () => ({ send: answer }))

// "暂无法访问" contains "暂无", but the pattern excludes it before "法", so it may work next time. A
// missing message is tested as ''.
test.each([
  ['该服务已下线', true],
  ['无权查看该任务', true],
  ['当前用户没有任务权限', true],
  ['系统繁忙，请稍后再试', false],
  ['服务暂无法访问', false],
  [undefined, false],
])('"%s" is a refusal for good: %s', async (msg, isPermanent) => {
  answer.mockResolvedValue({ status: '500', msg })
  const [, failure] = await practiceHttp.get('/cpcapi/order/queryServiceDetail', { id: 'a' })
  expect(failure).toMatchObject({ status: '500', isPermanent })
})

test('ids come as texts, wherever they stand, and all else as it is', async () => {
  const files = [{ id: 7, size: 7 }]
  // `orgId` is 0, which means no id and so stays a number; `phone` and `total` don't have names of
  // ids.
  answer.mockResolvedValue({ id: 12, orgId: 0, phone: 13900000001, total: 3, list: [{ files }] })
  const [body] = await practiceHttp.get('/cpcapi/order/queryOrderDeatil')
  const list = [{ files: [{ id: '7', size: 7 }] }]
  expect(body).toEqual({ id: '12', orgId: 0, phone: 13900000001, total: 3, list })
})
