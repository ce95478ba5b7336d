import { imageUrl, minutesAgo } from '../../data/common.ts'
import { goods } from '../../data/goods.ts'
import { createWebPage } from '../../html.ts'
import type { MockRequest, Routes } from '../../server.ts'

/**
 * Values of `goodsOperateType`: a shop sells in a store or online. A store and an online shop can have the
 * same `merchantId`.
 */
const IN_STORE = 0
const ONLINE = 1

/** Returns a product of a shop. Each product also contains the name of its shop. */
const findGoodsOfShop = (goodsOperateType: number, merchantId: unknown) =>
  goods.find(
    (item) => item.goodsOperateType === goodsOperateType && String(item.merchantId) === merchantId,
  )

/** Places that posts refer to, by `locationId`: a viewpoint (`sourceType` 0) and a shop (1). */
const PLACES: Record<string, object> = {
  'point-1': {
    latitude: 25.0534,
    longitude: 102.7112,
    sourceType: 0,
    sourceId: '',
    name: '环湖步道观景台',
    coverImg: imageUrl('landscape/lake', 'point', 240, 240),
  },
  'store-1': {
    latitude: 25.0371,
    longitude: 102.7189,
    sourceType: 1,
    sourceId: '509',
    name: '街坊小馆（青年路店）',
    coverImg: imageUrl('city/street', 'store', 240, 240),
  },
}

function getShop({ params }: MockRequest) {
  const shop = findGoodsOfShop(IN_STORE, params.id)
  if (!shop) return
  const { merchantName, mainPic: merchantPortrait } = shop
  return { obj: { merchantPortrait, merchantName, totalScore: 4.8 } }
}

const MINUTES_PER_DAY = 24 * 60

/**
 * Creates an offer that lasts three days.
 *
 * @param startDay days from now until the offer starts. Negative if it has already started
 */
const createOffer = (merchantId: number, goodsOperateType: number, startDay: number) => ({
  merchantId,
  goodsOperateType,
  offerBegin: minutesAgo(-startDay * MINUTES_PER_DAY),
  offerEnd: minutesAgo(-(startDay + 3) * MINUTES_PER_DAY),
})

/**
 * Offers in the files `offers/1.json` to `offers/3.json`. In the last file, one offer has ended and the other
 * hasn't started yet.
 */
const offerFiles: Record<string, () => object[]> = {
  1: () => [createOffer(501, IN_STORE, -9), createOffer(509, IN_STORE, -1)],
  2: () => [createOffer(500, ONLINE, -1)],
  3: () => [createOffer(509, IN_STORE, -9), createOffer(509, IN_STORE, 2)],
}

function createShopPage(goodsOperateType: number, merchantId: unknown) {
  const shop = findGoodsOfShop(goodsOperateType, merchantId)
  if (!shop) return createWebPage('没有找到这家店', `商家编号 ${String(merchantId)}`)
  const text = goodsOperateType === ONLINE ? '快递到家，满百包邮。' : '到店出示优惠券即可使用。'
  return createWebPage(shop.merchantName, text, shop.mainPic)
}

const PAGES = 'o2o/statics/cloud-application-o2o-user-h5/pages'

/** Places and shops that posts mention, from the local life service, and the web pages of the shops. */
export default {
  'GET life/json/location/:id.json'({ params }) {
    const id = params.id!
    return Object.hasOwn(PLACES, id) ? { obj: PLACES[id] } : undefined
  },
  'GET life/json/merchant/info/:id.json': getShop,
  'GET life/json/merchant/offers/:id.json'({ params }) {
    const id = params.id!
    return Object.hasOwn(offerFiles, id) ? { list: offerFiles[id]!() } : undefined
  },
  [`GET ${PAGES}/merchant/home/home`]: ({ query }) => createShopPage(IN_STORE, query.mId),
  [`GET ${PAGES}/e-commerce/merchant/home/home`]: ({ query }) =>
    createShopPage(ONLINE, query.merchantId),
} satisfies Routes
