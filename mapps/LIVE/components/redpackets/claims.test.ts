/*
 * Runs `claim` against a mocked server call and a mocked captcha, then reads back what it left
 * behind: status, doubt and prize. The refusals differ in whether they carry `obj.status`, which
 * decides between settling the packet and asking for a captcha. Records live in `localStorage`,
 * which is emptied before each test, while prizes and doubts stay in the module's memory.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { setUser } from 'kit/user'
import { receivePacket } from '#api/offers'
import { globalData, LiveEnv } from '#globalData'
import { doSliderCheck, readPassed } from './captcha'
import { claim, isClaiming, isDoubtful, isWon, prizeOf, statusOf } from './claims'

vi.mock('#api/offers', () => ({ receivePacket: vi.fn() }))
const receive = vi.mocked(receivePacket)
vi.mock('./captcha', () => ({
  doSliderCheck: vi.fn(async () => 'new'),
  readPassed: vi.fn(),
  forgetSliderCheck: () => {},
}))

const batchNo = 'card'
/**
 * It has no `captchaSwitch`, so `claim` first asks without a captcha and turns to one only after a
 * vague refusal.
 */
const CARD = { batchNo, hbStyle: 2 }

beforeEach(() => {
  localStorage.clear()
  globalData.env = LiveEnv.CLIENT
  setUser({ id: 'mother' })
  receive.mockClear()
})

type Result = Awaited<ReturnType<typeof receivePacket>>

test.each<[string, Result]>([
  ['a lost answer', [undefined, { message: 'timeout' }]],
  ['a success without a sum', [{ status: 200 }, undefined]],
])('%s settles nothing; the next try does', async (_, lost) => {
  receive.mockResolvedValueOnce(lost)
  await claim(CARD)
  expect([statusOf(batchNo), isDoubtful(batchNo), prizeOf(batchNo)]).toEqual([
    undefined,
    true,
    undefined,
  ])

  // The 4 in `obj` settles the packet and lifts the doubt, but no sum came with it, so there is
  // still no prize.
  const refusal = { status: 500, msg: '您已经领过这个红包了', obj: { status: 4 } }
  receive.mockResolvedValueOnce([undefined, refusal])
  await claim(CARD)
  expect([statusOf(batchNo), isDoubtful(batchNo), prizeOf(batchNo)]).toEqual([4, false, undefined])
})

// A sum of zero is an answer too, whether text or number: it is stored as 5, not as a doubt.
test.each([
  ['0.00', false, 5],
  ['0.30', true, 4],
  [0, false, 5],
])('%s yuan', async (amount, won, status) => {
  receive.mockResolvedValueOnce([{ status: 200, obj: { amount, ticket: 't' } }, undefined])
  await claim(CARD)
  expect([isWon(prizeOf(batchNo)!), statusOf(batchNo)]).toEqual([won, status])
})

const GONE = { status: 405, msg: '红包抢光了', obj: { status: 5 } }
const VAGUE = { status: 500, msg: '请先完成安全验证' }

// After the title come the packet's switch, the id of a captcha passed earlier, the server's
// refusals in turn, the captcha ids expected in the requests and the final status.
test.each([
  ['a packet that is gone wants no other captcha', 1, '', [GONE], ['new'], 5],
  ['nor one that opens without any', 0, '', [VAGUE], [''], undefined],
  ['one that a link named may want one', undefined, '', [VAGUE, GONE], ['', 'new'], 5],
  ['a captcha may be used up', 1, 'old', [VAGUE, VAGUE], ['old', 'new'], undefined],
])('%s', async (_, captchaSwitch, passed, refusals, captchas, status) => {
  vi.mocked(readPassed).mockReturnValue(passed)
  vi.mocked(doSliderCheck).mockResolvedValue('new')
  for (const refusal of refusals) receive.mockResolvedValueOnce([undefined, refusal])
  await claim({ ...CARD, captchaSwitch })
  expect(receive.mock.calls.map(([{ captchaId }]) => captchaId)).toEqual(captchas)
  expect(statusOf(batchNo)).toBe(status)
})

test('another account opens the packet, too, and each gets its own answer', async () => {
  let answer = (_: Result) => {}
  receive.mockReturnValueOnce(
    new Promise((done) => {
      answer = done
    }),
  )
  const claimed = claim(CARD)
  // The request must have left for the first account before the switch, because `claim` awaits the
  // login check first.
  await vi.waitFor(() =>
    expect(receive).toHaveBeenCalledWith(expect.objectContaining({ userId: 'mother' })),
  )
  setUser({ id: 'son' })
  expect(isClaiming(batchNo)).toBe(false)
  receive.mockResolvedValueOnce([{ obj: { amount: 3 } }, undefined])
  await claim(CARD)
  // The late answer is filed under the account that asked, not the one now logged in.
  answer([{ obj: { amount: 2 } }, undefined])
  await claimed
  expect(prizeOf(batchNo)?.amount).toBe(3)
  setUser({ id: 'mother' })
  expect(prizeOf(batchNo)?.amount).toBe(2)
})
