import { reactive, shallowRef, triggerRef } from 'vue'
import { isOutcomeUnknown, type HttpError } from 'kit/http'
import { toast } from 'kit/ui/toast'
import { user } from 'kit/user'
import { receivePacket, type Prize } from '#api/offers'
import { checkLogin } from '#checkLogin'
import { hear } from '#events'
import { globalData, isInApp } from '#globalData'
import type { RedPacket } from '#records'
import { packetStatusOf, saveRedpacketReceivedRecord } from './packetRecords'

/** What became of a packet. The server tells of others, such as 3 for one that is over. */
const WON = 4
const NOTHING = 5

/** Triggered when the phone has stored the status of a packet, so that components read it again. */
const readStatus = shallowRef(packetStatusOf)
hear('updateRedpacket', () => triggerRef(readStatus))

/** Returns what the viewer got from a packet, or `undefined` while it can be opened. */
export const statusOf = (batchNo: string) => readStatus.value(batchNo)

/** Lists of packets change while an answer is on its way, and so may the account. */
const keyOf = (batchNo: string, userId = user.value.id ?? '') => `${userId} ${batchNo}`

/** Claims of this visit. */
const pending = reactive(new Set<string>())
/** Those whose answer was lost: nobody knows here what became of them. */
const doubtful = reactive(new Set<string>())
const prizes = reactive(new Map<string, Prize>())

export const isClaiming = (batchNo: string) => pending.has(keyOf(batchNo))
export const isDoubtful = (batchNo: string) => doubtful.has(keyOf(batchNo))
/** What the viewer has won during this visit. */
export const prizeOf = (batchNo: string) => prizes.get(keyOf(batchNo))
/** To be called when a prize has been cashed out: its record tells the rest. */
export const putAway = (batchNo: string) => prizes.delete(keyOf(batchNo))

/** Stands for the sum outside the app, which alone tells it. */
const UNSEEN = '?.??'
export const isUnseen = ({ amount }: Prize) => amount === UNSEEN
export const isWon = (prize: Prize) => isUnseen(prize) || Number(prize.amount) > 0

export const DOUBT = '没有收到答复，暂时不知道是否抢到。请再试一次，或到“我的红包”查看'
const FAILED = '领取失败，请稍后重试'
/** Of a refusal that the packet's card tells by itself. */
const UNSPOKEN = 405

type Claim = Parameters<typeof receivePacket>[0] & { userId: string }
type Result = Awaited<ReturnType<typeof receivePacket>>

/** What became of a packet, by the refusal to open it; 0 when that doesn't tell. */
const outcomeOf = ({ obj }: HttpError) => Number(Object(obj).status) || 0

/** A refusal that doesn't settle what became of the packet may want a captcha, or a newer one. */
const mayWantCaptcha = ([, refusal]: Result) =>
  !!refusal && !isOutcomeUnknown(refusal) && !outcomeOf(refusal)

/**
 * Asks for a packet that people alone may open, with at most one captcha. Gives nothing when the viewer
 * leaves that.
 */
async function receiveProven(claim: Claim) {
  const { doSliderCheck, forgetSliderCheck, readPassed } = await import('./captcha')
  const receive = async (captchaId: string) => {
    const result = await receivePacket({ ...claim, captchaId })
    if (result[0]) forgetSliderCheck()
    return result
  }
  const passed = readPassed()
  if (passed) {
    const result = await receive(passed)
    if (!mayWantCaptcha(result)) return result
    forgetSliderCheck()
  }
  const captchaId = await doSliderCheck()
  return captchaId === undefined ? undefined : receive(captchaId)
}

function takePrize({ batchNo, userId }: Claim, prize: Prize) {
  prizes.set(keyOf(batchNo, userId), prize)
  saveRedpacketReceivedRecord(batchNo, isWon(prize) ? WON : NOTHING, userId)
}

function takeRefusal({ batchNo, userId }: Claim, refusal: HttpError) {
  const outcome = outcomeOf(refusal)
  saveRedpacketReceivedRecord(batchNo, outcome, userId)
  if (Number(refusal.status) !== UNSPOKEN) toast(refusal.msg || FAILED)
}

async function receive({ batchNo, captchaSwitch }: RedPacket, userId: string) {
  const { liveId, siteId } = globalData
  const claim = { liveId, siteId, userId, batchNo }
  let result = captchaSwitch === 1 ? undefined : await receivePacket({ ...claim, captchaId: '' })
  // A link names a packet without saying how it opens.
  if (!result || (captchaSwitch === undefined && mayWantCaptcha(result))) {
    result = await receiveProven(claim)
  }
  if (!result) return

  const [answer, refusal] = result
  const key = keyOf(batchNo, userId)
  doubtful.delete(key)
  const { amount, ticket } = Object(answer?.obj) as Partial<Prize>
  if (amount != null) return takePrize(claim, { amount, ticket })
  if (refusal && !isOutcomeUnknown(refusal)) return takeRefusal(claim, refusal)
  doubtful.add(key)
  toast(DOUBT)
}

async function holdWhile<Result>(key: string, work: Promise<Result>) {
  pending.add(key)
  try {
    return await work
  } finally {
    pending.delete(key)
  }
}

/** Opens a packet for the viewer. What there is to say has been said when this settles. */
export async function claim(packet: RedPacket) {
  const { batchNo } = packet
  if (!isInApp()) {
    prizes.set(keyOf(batchNo), { amount: UNSEEN })
    return
  }
  if (isClaiming(batchNo)) return toast('手速太快了，稍等一下吧')
  const viewer = await holdWhile(keyOf(batchNo), checkLogin())
  // Who has just logged in may have opened it before.
  if (!viewer || isClaiming(batchNo) || statusOf(batchNo)) return
  const work = receive(packet, viewer.id).catch(() => toast(FAILED))
  await holdWhile(keyOf(batchNo, viewer.id), work)
}
