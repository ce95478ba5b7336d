import { tell } from '#events'
import { isInApp } from '#globalData'
import type { LiveProduct } from '#records'
import { openNewWindow } from '#windows'

/** What the streamer calls it by. */
export const numberOf = ({ number, sort = 0 }: LiveProduct) => number || sort + 1

/** Servers write some amounts as texts: "0.00" is none. */
const amountOf = (price?: number | string) => (Number(price) > 0 ? price : undefined)
export const priceOf = ({ livePrice, actualPrice }: LiveProduct) =>
  amountOf(livePrice) ?? amountOf(actualPrice)
export const formerPriceOf = ({ originPrice }: LiveProduct) => amountOf(originPrice)

/** How it comes to who buys it. */
export function deliveryOf({ goodsType, mallExpress, mallPickUp }: LiveProduct) {
  if (goodsType === 1) {
    return [mallExpress && '快递', mallPickUp && '自提'].filter(Boolean).join('|')
  }
  return { 2: '外链', 3: '到店' }[goodsType ?? 0] ?? ''
}

/** Opens its page in the shop, which only the app can do from a list. */
export function openProduct({ link }: LiveProduct) {
  if (!isInApp()) tell('openApp')
  else if (link) openNewWindow(`${link}&isFullScreen=1&hideTopView=1&showStatusBar=0`)
}
