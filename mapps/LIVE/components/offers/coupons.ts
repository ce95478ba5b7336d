import { computed, reactive, watch } from 'vue'
import { toast } from 'kit/toast'
import { user } from 'kit/user'
import { getCouponReceiveRecord, receiveCoupon } from '#api/offers'
import { checkLogin } from '#checkLogin'
import { useOffered } from '#components/offers/useOffered'
import { hear, tell } from '#events'
import { globalData, LiveEnv } from '#globalData'
import { getFileData } from '#http'
import { liveStore } from '#liveStore'
import { noticeOf, onMessage } from '#messages'

export interface LiveCoupon {
  id: string
  /** 1 consumption, 2 platform, 4 shop, 5 merchant's packet, 6 exchange. */
  type?: number
  /** From how many yuan on it counts. */
  fullReduction?: number
  /** Yuan; without them it is a discount. */
  amount?: number
  couponDiscount?: number
  /** Where it is used. */
  couponUrl?: string
}

/** The viewer's coupons, and those being claimed, by id: lists change while an answer is on its way. */
const received = reactive(new Set<string>())
const pending = reactive(new Set<string>())
export const isReceived = ({ id }: LiveCoupon) => received.has(id)
export const isClaiming = ({ id }: LiveCoupon) => pending.has(id)

async function receive(couponId: string) {
  const viewer = await checkLogin()
  if (!viewer || received.has(couponId)) return
  const { liveId, siteId } = globalData
  const [answer, refusal] = await receiveCoupon({ liveId, siteId, userId: viewer.id, couponId })
  if (answer) received.add(couponId)
  else if (!refusal.msg) toast('网络不稳定，请再试一次')
}

/** Gets a coupon for the viewer. A refusal has been said when this settles. */
export async function claimCoupon({ id }: LiveCoupon) {
  if (globalData.env !== LiveEnv.CLIENT) return tell('openApp')
  if (pending.has(id)) return toast('手速太快了，稍等一下吧')
  pending.add(id)
  await receive(id)
  pending.delete(id)
}

const COUPON_NOTICE = 9

/** Coupons that the producer gives away. */
export function useCoupons() {
  const { liveConfigData, liveDetail } = liveStore
  const { rows, load, showOne, ...offered } = useOffered(
    () => getFileData<LiveCoupon[]>(liveDetail!.staticData.LIVE_COUPON, true),
    { emptyText: '暂无优惠券' },
  )
  const { shown, areShown } = offered
  watch(rows, (known) => (liveStore.couponListData = known.map(({ id }) => id)))

  /** Asks which of them the viewer has. */
  async function askReceived() {
    const userId = user.value.id
    const couponIds = shown.value.map(({ id }) => id).join(',')
    if (!userId || !couponIds || !areShown.value) return
    const [answer] = await getCouponReceiveRecord({ liveId: globalData.liveId, couponIds })
    if (userId !== user.value.id) return
    for (const [id, isMine] of Object.entries(answer?.obj ?? {})) if (isMine) received.add(id)
  }
  watch([shown, areShown], askReceived)
  watch(
    () => user.value.id,
    () => {
      received.clear()
      askReceived()
    },
  )

  const show = (coupon: Partial<LiveCoupon>) => coupon.id && showOne({ ...coupon, id: coupon.id })
  onMessage('coupon', (notice, _time, isLate) => {
    load()
    if (notice.type === COUPON_NOTICE && !isLate) show(noticeOf<LiveCoupon>(notice))
  })
  hear('chatItemClick', (item) => {
    if (item.type !== COUPON_NOTICE) return
    const coupon = noticeOf<LiveCoupon>(item)
    if (liveStore.couponListData.includes(coupon.id ?? '')) show(coupon)
    else toast('该优惠券已下线')
  })

  return {
    ...offered,
    isOffered: computed(() => liveConfigData.showCoupon === 1 && !!rows.value.length),
  }
}
