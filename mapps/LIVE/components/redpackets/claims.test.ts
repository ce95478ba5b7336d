import { beforeEach, expect, test, vi } from 'vitest'
import { setUser } from 'kit/user'
import { receivePacket } from '#api/offers'
import { globalData, LiveEnv } from '#globalData'
import { claim, isDoubtful, isWon, prizeOf, statusOf } from './claims'

vi.mock('#api/offers', () => ({ receivePacket: vi.fn() }))
const receive = vi.mocked(receivePacket)

const batchNo = 'card'
const CARD = { batchNo, hbStyle: 2 }

beforeEach(() => {
  localStorage.clear()
  globalData.env = LiveEnv.CLIENT
  setUser({ id: 'mother' })
})

test('a lost answer settles nothing; the next try does', async () => {
  receive.mockResolvedValueOnce([undefined, { message: 'timeout' }])
  await claim(CARD)
  expect([statusOf(batchNo), isDoubtful(batchNo), prizeOf(batchNo)]).toEqual([
    undefined,
    true,
    undefined,
  ])

  const refusal = { status: 500, msg: '您已经领过这个红包了', obj: { status: 4 } }
  receive.mockResolvedValueOnce([undefined, refusal])
  await claim(CARD)
  expect([statusOf(batchNo), isDoubtful(batchNo), prizeOf(batchNo)]).toEqual([4, false, undefined])
})

test.each([
  ['0.00', false, 5],
  ['0.30', true, 4],
  [0, false, 5],
  [undefined, false, 5],
])('%s yuan', async (amount, won, status) => {
  receive.mockResolvedValueOnce([{ status: 200, obj: { amount: amount!, ticket: 't' } }, undefined])
  await claim(CARD)
  expect([isWon(prizeOf(batchNo)!), statusOf(batchNo)]).toEqual([won, status])
})

test('what comes after another login belongs to whoever asked', async () => {
  let answer = (_: Awaited<ReturnType<typeof receivePacket>>) => {}
  receive.mockReturnValueOnce(new Promise((done) => (answer = done)))
  const claimed = claim(CARD)
  await vi.waitFor(() =>
    expect(receive).toHaveBeenCalledWith(expect.objectContaining({ userId: 'mother' })),
  )
  setUser({ id: 'son' })
  answer([{ obj: { amount: 2 } }, undefined])
  await claimed
  expect([statusOf(batchNo), prizeOf(batchNo)]).toEqual([undefined, undefined])
})
