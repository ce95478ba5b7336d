/*
 * Answers a link to a shop item with a finished HTML page instead of JSON. Two paths lead to the
 * same handler, which looks the item up, writes its markup and wraps that in the common frame.
 */
import { Reply, type Call, type Family } from '../centre.ts'
import { goods } from './records/goods.ts'

/**
 * Replaces in a single pass, so the ampersand that begins a new reference isn't escaped again;
 * null and undefined become empty text.
 */
const escape = (text: unknown) =>
  String(text ?? '').replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

const page = (content: string) => `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>商品详情</title>
  <style>
    body { margin: 0; background: #f5f6f8; color: #222; font: 14px/1.6 sans-serif }
    img { display: block; width: 100% }
    main { padding: 16px; background: #fff }
    b { color: #e02717; font-size: 26px }
    h1 { margin: 4px 0 8px; font-size: 17px }
    p { margin: 0; color: #666 }
    small { color: #999 }
  </style>
  ${content}
</html>
`

function showGoods({ query }: Call) {
  // The serial number alone isn't enough: the merchant or the item's own id must fit too. Both ids
  // become strings first, since they are compared strictly with query values.
  const asked = goods.find(
    ({ id, merchantId, goodsSn }) =>
      goodsSn === query.goodsSn &&
      (String(merchantId) === query.merchantId || String(id) === query.goodsId),
  )
  const content = asked
    ? `<img src="${asked.mainPic}" alt="">
  <main>
    <b>¥${(asked.actualPrice ?? 0).toFixed(2)}</b>
    <h1>${escape(asked.goodsName)}</h1>
    <p>${escape(asked.merchantName)} · ${asked.goodsOperateType ? '快递到家' : '到店使用'}</p>
    <small>商品编号 ${escape(asked.goodsSn)}</small>
  </main>`
    : `<main><h1>没有找到这件商品</h1><small>商品编号 ${escape(query.goodsSn)}</small></main>`
  return new Reply(page(content), 'text/html')
}

const PAGES = '/statics/cloud-application-o2o-user-h5/pages'

/** A neighbour's mini-app, of which only this much is played: the goods that a link asks for. */
export default {
  [`GET o2o${PAGES}/e-commerce/goods/goodsDetail/index`]: showGoods,
  [`GET o2o${PAGES}/goods/goodsDetail/goodsDetail`]: showGoods,
} satisfies Family
