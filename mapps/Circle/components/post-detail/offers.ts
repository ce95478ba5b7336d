import { formatTime } from 'kit/utils/format'
import type { MerchantOffer } from '#api/life'

const timeOf = (time: string | Date) => formatTime(time, 'YYYY-MM-DD HH:mm:ss')

/** The first offer that holds now. */
export function currentOffer(offers: MerchantOffer[], now = new Date()) {
  return offers.find(
    ({ offerBegin, offerEnd }) =>
      timeOf(offerBegin) < timeOf(now) && timeOf(now) < timeOf(offerEnd),
  )
}

/** The page of an offer's shop, by the way in which it sells. */
export function shopOf({ goodsOperateType, merchantId }: MerchantOffer) {
  const id = encodeURIComponent(merchantId)
  if (goodsOperateType === 0) {
    return `${import.meta.env.VITE_MERCHANT_PAGE}?mId=${id}&backType=1&hideTopView=1&showStatusBar=1`
  }
  if (goodsOperateType === 1) {
    return `${import.meta.env.VITE_SHOP_PAGE}?merchantId=${id}&hideTopView=1&showStatusBar=1`
  }
}
