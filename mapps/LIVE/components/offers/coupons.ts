import { computed, reactive, ref, watch } from 'vue'
import { waitBriefly } from 'kit/host'
import { defaultErrorMessage } from 'kit/http/errorMessages'
import { toast } from 'kit/ui/toast'
import { user } from 'kit/user'
import { getCouponReceiveRecord, receiveCoupon } from '#api/offers'
import { noticeOf, onMessage } from '#channel/messages'
import { checkLogin } from '#checkLogin'
import { hear, tell } from '#events'
import { globalData, isInApp } from '#globalData'
import { getFileList } from '#http'
import { liveStore } from '#liveStore'
import type { CouponTerms } from './couponTexts'
import { useOffered } from './useOffered'

export interface LiveCoupon extends CouponTerms {
  id: string
  /** Where it is used. */
  couponUrl?: string
}

/**
 * Whether the viewer has a coupon, and those being claimed, by id: lists change while an answer is on
 * its way.
 */
const received = reactive(new Map<string, boolean>())
const pending = reactive(new Set<string>())
/** How many questions about them wait for an answer. */
const questions = ref(0)
export const isReceived = ({ id }: LiveCoupon) => !!received.get(id)
export const isClaiming = ({ id }: LiveCoupon) =>
  pending.has(id) || (questions.value > 0 && !received.has(id))

async function readReceived(ids: string[], userId: string) {
  const { liveId } = globalData
  const [answer] = await getCouponReceiveRecord({ liveId, couponIds: ids.join(',') })
  if (!answer || userId !== user.value.id) return
  for (const id of ids) received.set(id, !!received.get(id) || !!answer.obj?.[id])
}

/** Asks which of them the viewer has. Nobody waits long for that; a late answer still counts. */
async function askReceived(ids: string[]) {
  const userId = user.value.id
  if (!userId || !ids.length) return
  questions.value++
  await waitBriefly(readReceived(ids, userId))
  questions.value--
}

async function receive(couponId: string) {
  const viewer = await checkLogin()
  if (!viewer) return
  if (!received.has(couponId)) await askReceived([couponId]) // known only now who they are
  if (received.get(couponId)) return
  const { liveId, siteId } = globalData
  const [answer, refusal] = await receiveCoupon({ liveId, siteId, userId: viewer.id, couponId })
  if (viewer.id !== user.value.id) return
  if (answer) return received.set(couponId, true)
  await askReceived([couponId]) // it may be the viewer's all the same
  if (!refusal.msg && !received.get(couponId)) toast(defaultErrorMessage(refusal))
}

/** Gets a coupon for the viewer. A refusal has been said when this settles. */
export async function claimCoupon({ id }: LiveCoupon) {
  if (!isInApp()) return tell('openApp')
  if (pending.has(id)) return toast('手速太快了，稍等一下吧')
  pending.add(id)
  await receive(id)
  pending.delete(id)
}

const COUPON_NOTICE = 9

const isWhole = (coupon: Partial<LiveCoupon>): coupon is LiveCoupon => !!coupon.id

/** Coupons that the producer gives away. */
export function useCoupons() {
  const { liveConfigData, liveDetail } = liveStore
  const { rows, ids, load, hearOf, showOne, ...offered } = useOffered({
    ask: () => getFileList<LiveCoupon>(liveDetail!.staticData.LIVE_COUPON, true),
    idOf: ({ id }) => id,
    emptyText: '暂无优惠券',
  })
  const { shown, areShown } = offered
  watch(ids, (known) => {
    liveStore.couponListData = known
  })

  const ask = () => areShown.value && askReceived(shown.value.map(({ id }) => id))
  watch([shown, areShown], ask)
  watch(
    () => user.value.id,
    () => {
      received.clear()
      ask()
    },
  )

  onMessage('coupon', (notice, time, isLate) => {
    const row = noticeOf<LiveCoupon>(notice)
    if (notice.type !== COUPON_NOTICE || !isWhole(row)) return load()
    hearOf(row.id, { isOn: true, time, row })
    if (!isLate) showOne(row)
  })
  onMessage('couponState', ({ couponId, showStatus }, time) =>
    hearOf(couponId, { isOn: showStatus !== 0, time }),
  )
  hear('chatItemClick', (item) => {
    if (item.type !== COUPON_NOTICE) return
    const coupon = noticeOf<LiveCoupon>(item)
    if (isWhole(coupon) && liveStore.couponListData.includes(String(coupon.id))) showOne(coupon)
    else toast('该优惠券已下线')
  })

  return {
    ...offered,
    isOffered: computed(() => liveConfigData.showCoupon === 1 && !!rows.value.length),
  }
}
