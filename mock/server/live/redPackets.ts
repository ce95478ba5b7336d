import { hashId, minutesAgo } from '../data/common.ts'
import { createRandom } from '../random.ts'
import type { Room } from './room.ts'

/** Amount and number of the prizes in a red packet. */
export interface Payout {
  /** Yuan for each user who opens the packet. 0: nobody wins anything. By default, a random amount. */
  amount?: number
  /** Number of users who can open the packet before it is empty. By default, unlimited. */
  count?: number
}

/** The amount that a user has won in a red packet. It is 0 if the packet has no prizes. */
interface Prize {
  userId: string
  batchNo: string
  amount: number
  /** 0: not cashed out yet. 3: cashed out. */
  receiveStatus: 0 | 3
  createTime: string
  /** Code with which the user cashes out the prize. It works only once. */
  ticket: string
}

const payouts = new Map<string, Payout>()
const prizes: Prize[] = []

export function setPayout(batchNo: string, payout: Payout = {}) {
  payouts.set(batchNo, payout)
}

/** Values of `obj.status` in an error response. They say why a red packet can't be opened. */
const EXPIRED = 3
const RECEIVED = 4
const EMPTY = 5

/** Returns an error response. `status` is `EXPIRED`, `RECEIVED` or `EMPTY`, or missing for other reasons. */
const createErrorResponse = (msg: string, status?: number) =>
  status ? { status: 405, msg, obj: { status } } : { status: 500, msg }

/** Ids of solved captchas. Each can be used to open one red packet. */
export const solvedCaptchas = new Set<string>()

/**
 * Opens a red packet for a user, and returns the server's response. Each user can open a packet only once.
 */
export function openRedPacket(room: Room, userId: string, batchNo: unknown, captchaId: unknown) {
  const redPacket = room.redPackets.find((candidate) => candidate.batchNo === batchNo)
  if (!redPacket) return createErrorResponse('红包已失效', EXPIRED)
  if (redPacket.delayedFlag && redPacket.delayedTime > Date.now() + 1000) {
    return createErrorResponse('红包还没有开抢')
  }

  const packetPrizes = prizes.filter((prize) => prize.batchNo === batchNo)
  if (packetPrizes.some((prize) => prize.userId === userId)) {
    return createErrorResponse('您已经领过这个红包了', RECEIVED)
  }
  const { amount, count = Infinity } = payouts.get(redPacket.batchNo) ?? {}
  if (packetPrizes.length >= count) return createErrorResponse('手慢了，红包抢光了', EMPTY)
  if (redPacket.captchaSwitch && !solvedCaptchas.delete(String(captchaId))) {
    return createErrorResponse('请先完成安全验证')
  }

  const random = createRandom(`${redPacket.batchNo}/${userId}`)
  const prize: Prize = {
    userId,
    batchNo: redPacket.batchNo,
    receiveStatus: 0,
    createTime: minutesAgo(0),
    amount: amount ?? Math.round(random.between(30, 888)) / 100,
    ticket: hashId(`${redPacket.batchNo}/${userId}`),
  }
  prizes.unshift(prize)
  return { status: 200, msg: 'success', obj: { amount: prize.amount, ticket: prize.ticket } }
}

/** Returns a user's prizes, newest first. */
export const prizesOf = (userId: string) =>
  prizes.filter((prize) => prize.userId === userId && prize.amount > 0)

/** Cashes out a prize and returns it. Returns `undefined` if the ticket is unknown or was used already. */
export function cashOutPrize(ticket: unknown) {
  const prize = prizes.find(
    (candidate) => candidate.ticket === ticket && candidate.receiveStatus === 0,
  )
  if (prize) prize.receiveStatus = 3
  return prize
}
