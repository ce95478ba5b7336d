import { goods } from '../../data/goods.ts'
import { webPage } from '../../html.ts'
import type { Call, Family } from '../../server.ts'

function showGoods({ query }: Call) {
  const asked = goods.find(
    ({ id, merchantId, goodsSn }) =>
      goodsSn === query.goodsSn &&
      (String(merchantId) === query.merchantId || String(id) === query.goodsId),
  )
  if (!asked) return webPage('没有找到这件商品', `商品编号 ${String(query.goodsSn)}`)
  const { goodsName, mainPic, merchantName, actualPrice = 0, goodsOperateType, goodsSn } = asked
  const way = goodsOperateType ? '快递到家' : '到店使用'
  return webPage(
    goodsName,
    `¥${actualPrice.toFixed(2)} · ${merchantName} · ${way} · 商品编号 ${goodsSn}`,
    mainPic,
  )
}

const PAGES = '/statics/cloud-application-o2o-user-h5/pages'

/** A neighbour's mini-app, of which only this much is played: what links ask for. */
export default {
  [`GET o2o${PAGES}/customization/:edition/home/home`]: ({ query }) =>
    query.state
      ? webPage('我的订单', '这里还没有订单。')
      : webPage('同城好物', '本地的特产、餐券和演出票，都在这里。'),
  [`GET *${PAGES}/e-commerce/goods/goodsDetail/index`]: showGoods,
  [`GET *${PAGES}/goods/goodsDetail/goodsDetail`]: showGoods,
} satisfies Family
