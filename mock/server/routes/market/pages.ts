/*
 * Builds HTML pages from the query string alone, without a login. Both goods addresses share one
 * handler, which looks the product up in the goods list, while the home address switches to an
 * orders page when `state` is present.
 */
import { goods } from '../../data/goods.ts'
import { createWebPage } from '../../html.ts'
import type { MockRequest, Routes } from '../../server.ts'

function showProduct({ query }: MockRequest) {
  // `goodsSn` must match together with the merchant or the goods id. The ids are converted because
  // query values are text.
  const product = goods.find(
    ({ id, merchantId, goodsSn }) =>
      goodsSn === query.goodsSn &&
      (String(merchantId) === query.merchantId || String(id) === query.goodsId),
  )
  if (!product) return createWebPage('没有找到这件商品', `商品编号 ${String(query.goodsSn)}`)
  const { goodsName, mainPic, merchantName, actualPrice = 0, goodsOperateType, goodsSn } = product
  const delivery = goodsOperateType ? '快递到家' : '到店使用'
  return createWebPage(
    goodsName,
    `¥${actualPrice.toFixed(2)} · ${merchantName} · ${delivery} · 商品编号 ${goodsSn}`,
    mainPic,
  )
}

const PAGES = '/statics/cloud-application-o2o-user-h5/pages'

/** Simple versions of the market's pages that the mini-apps link to. */
export default {
  [`GET o2o${PAGES}/customization/:edition/home/home`]: ({ query }) =>
    query.state
      ? createWebPage('我的订单', '这里还没有订单。')
      : createWebPage('同城好物', '本地的特产、餐券和演出票，都在这里。'),
  [`GET *${PAGES}/e-commerce/goods/goodsDetail/index`]: showProduct,
  [`GET *${PAGES}/goods/goodsDetail/goodsDetail`]: showProduct,
} satisfies Routes
