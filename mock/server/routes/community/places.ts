import { minutesAgo, picture } from '../../data/common.ts'
import { goods } from '../../data/goods.ts'
import { webPage } from '../../html.ts'
import type { Call, Family } from '../../server.ts'

/** Ways in which shops sell, by the market's numbers; each way counts its shops anew. */
const IN_STORE = 0
const ONLINE = 1

const findShop = (way: number, id: unknown) =>
  goods.find((one) => one.goodsOperateType === way && String(one.merchantId) === id)

/** Places that posts name: where somebody was, or a shop. */
const POINTS: Record<string, object> = {
  'point-1': {
    latitude: 25.0534,
    longitude: 102.7112,
    sourceType: 0,
    sourceId: '',
    name: '环湖步道观景台',
    coverImg: picture('landscape/lake', 'point', 240, 240),
  },
  'store-1': {
    latitude: 25.0371,
    longitude: 102.7189,
    sourceType: 1,
    sourceId: '509',
    name: '街坊小馆（青年路店）',
    coverImg: picture('city/street', 'store', 240, 240),
  },
}

function showStore({ params }: Call) {
  const shop = findShop(IN_STORE, params.id)
  if (!shop) return
  const { merchantName, mainPic: merchantPortrait } = shop
  return { obj: { merchantPortrait, merchantName, totalScore: 4.8 } }
}

const DAY = 24 * 60

/** An offer of three days that begins so many days from now. */
const offer = (merchantId: number, goodsOperateType: number, days: number) => ({
  merchantId,
  goodsOperateType,
  offerBegin: minutesAgo(-days * DAY),
  offerEnd: minutesAgo(-(days + 3) * DAY),
})

/** Offers by the number of their file: in a shop, from one that sends its goods, and none by now. */
const offers: Record<string, () => object[]> = {
  1: () => [offer(501, IN_STORE, -9), offer(509, IN_STORE, -1)],
  2: () => [offer(500, ONLINE, -1)],
  3: () => [offer(509, IN_STORE, -9), offer(509, IN_STORE, 2)],
}

const showShop = (way: number, id: unknown) => {
  const shop = findShop(way, id)
  if (!shop) return webPage('没有找到这家店', `商家编号 ${String(id)}`)
  const text = way === ONLINE ? '快递到家，满百包邮。' : '到店出示优惠券即可使用。'
  return webPage(shop.merchantName, text, shop.mainPic)
}

const PAGES = 'o2o/statics/cloud-application-o2o-user-h5/pages'

/** The life service's files of places and shops, and the pages of the shops. */
export default {
  'GET life/json/location/:id.json'({ params }) {
    const id = params.id!
    return Object.hasOwn(POINTS, id) ? { obj: POINTS[id] } : undefined
  },
  'GET life/json/merchant/info/:id.json': showStore,
  'GET life/json/merchant/offers/:id.json'({ params }) {
    const id = params.id!
    return Object.hasOwn(offers, id) ? { list: offers[id]!() } : undefined
  },
  [`GET ${PAGES}/merchant/home/home`]: ({ query }) => showShop(IN_STORE, query.mId),
  [`GET ${PAGES}/e-commerce/merchant/home/home`]: ({ query }) => showShop(ONLINE, query.merchantId),
} satisfies Family
