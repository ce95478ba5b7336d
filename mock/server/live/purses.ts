import { idOf, minutesAgo } from '../data/common.ts'
import { createDice } from '../images/pen.ts'
import type { Room } from './room.ts'

/** What is in a red packet. */
export interface Purse {
  /** Yuan for each; any small sum when absent, and 0 for nothing. */
  amount?: number
  /** How many get something. */
  count?: number
}

/** A prize as its winner finds it again. */
interface Prize {
  userId: string
  batchNo: string
  amount: number
  /** 0 waits to be cashed out, 3 is paid. */
  receiveStatus: 0 | 3
  createTime: string
  /** Good for the cash-out program. */
  ticket: string
}

const purses = new Map<string, Purse>()
const prizes: Prize[] = []

export function fillPurse(batchNo: string, purse: Purse = {}) {
  purses.set(batchNo, purse)
}

/** How a packet looks to somebody who gets nothing more out of it. */
const EXPIRED = 3
const RECEIVED = 4
const EMPTY = 5

/** With a `status` the packet itself tells why: pages say nothing more then. */
const refuse = (msg: string, status?: number) =>
  status ? { status: 405, msg, obj: { status } } : { status: 500, msg }

/** Captchas that somebody has solved; each opens one packet. */
export const solved = new Set<string>()

/** Opens a packet for somebody: everybody is paid once. */
export function receive(room: Room, userId: string, batchNo: unknown, captchaId: unknown) {
  const packet = room.packets.find((one) => one.batchNo === batchNo)
  if (!packet) return refuse('红包已失效', EXPIRED)
  if (packet.delayedFlag && packet.delayedTime > Date.now() + 1000) return refuse('红包还没有开抢')

  const taken = prizes.filter((prize) => prize.batchNo === batchNo)
  if (taken.some((prize) => prize.userId === userId))
    return refuse('您已经领过这个红包了', RECEIVED)
  const { amount, count = Infinity } = purses.get(packet.batchNo) ?? {}
  if (taken.length >= count) return refuse('手慢了，红包抢光了', EMPTY)
  if (packet.captchaSwitch && !solved.delete(String(captchaId))) return refuse('请先完成安全验证')

  const dice = createDice(`${packet.batchNo}/${userId}`)
  const prize: Prize = {
    userId,
    batchNo: packet.batchNo,
    receiveStatus: 0,
    createTime: minutesAgo(0),
    amount: amount ?? Math.round(dice.between(30, 888)) / 100,
    ticket: idOf(`${packet.batchNo}/${userId}`),
  }
  prizes.unshift(prize)
  return { status: 200, msg: 'success', obj: { amount: prize.amount, ticket: prize.ticket } }
}

/** What somebody has won, the latest first. */
export const prizesOf = (userId: string) =>
  prizes.filter((prize) => prize.userId === userId && prize.amount > 0)

/** Pays a prize out; gives nothing when its ticket is no longer good. */
export function cashOut(ticket: unknown) {
  const prize = prizes.find((one) => one.ticket === ticket && one.receiveStatus === 0)
  if (prize) prize.receiveStatus = 3
  return prize
}
