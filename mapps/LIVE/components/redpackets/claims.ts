import { reactive, ref } from 'vue'
import type { HttpFailure } from 'kit/http'
import { toast } from 'kit/toast'
import { user } from 'kit/user'
import { receivePacket, type Prize } from '#api/offers'
import { checkLogin } from '#checkLogin'
import { hear } from '#events'
import { globalData } from '#globalData'
import { packetStatusOf, saveRedpacketReceivedRecord } from '#packetRecords'
import type { RedPacket } from '#records'

/** What became of a packet. The server tells of others, such as 3 for one that is over. */
const WON = 4
const NOTHING = 5

/** Grows with the record that this phone keeps, so that cards follow it. */
const changes = ref(0)
hear('updateRedpacket', () => changes.value++)

/** What has become of a packet for this viewer; nothing while it can be opened. */
export function statusOf(batchNo: string) {
  void changes.value
  return packetStatusOf(batchNo)
}

/** Claims of this visit, by packet: lists of packets change while an answer is on its way. */
const pending = reactive(new Set<string>())
const prizes = reactive(new Map<string, Prize & { userId: string }>())

export const isClaiming = (batchNo: string) => pending.has(batchNo)

/** What the viewer has won during this visit. */
export function prizeOf(batchNo: string) {
  const prize = prizes.get(batchNo)
  return prize?.userId === user.value.id ? prize : undefined
}

const EXPECTS_CAPTCHA = 405

function takeRefusal(batchNo: string, { status, msg, obj }: HttpFailure) {
  if (status === undefined) return toast('网络不稳定，暂时不知道是否抢到，请再试一次')
  const outcome = Number(Object(obj).status)
  if (outcome) saveRedpacketReceivedRecord(batchNo, outcome)
  if (Number(status) !== EXPECTS_CAPTCHA) toast(msg || '领取失败，请稍后再试')
}

async function receive({ batchNo, captchaSwitch }: RedPacket) {
  const viewer = await checkLogin()
  if (!viewer || statusOf(batchNo)) return
  const captcha = captchaSwitch === 1 ? await import('#captcha') : undefined
  const captchaId = captcha ? await captcha.doSliderCheck() : ''
  if (captchaId === undefined) return

  const { liveId, siteId } = globalData
  const userId = viewer.id
  const [answer, refusal] = await receivePacket({ liveId, siteId, userId, batchNo, captchaId })
  if (!answer) return takeRefusal(batchNo, refusal)
  const prize = { amount: 0, ...answer.obj }
  captcha?.forgetSliderCheck()
  prizes.set(batchNo, { ...prize, userId })
  saveRedpacketReceivedRecord(batchNo, Number(prize.amount) > 0 ? WON : NOTHING)
}

/** Opens a packet for the viewer. What there is to say has been said when this settles. */
export async function claim(packet: RedPacket) {
  const { batchNo } = packet
  if (pending.has(batchNo)) return toast('手速太快了，稍等一下吧')
  pending.add(batchNo)
  await receive(packet).catch(() => toast('领取失败，请稍后再试'))
  pending.delete(batchNo)
}
