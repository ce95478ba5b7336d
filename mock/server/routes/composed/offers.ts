import { createCipheriv } from 'node:crypto'
import { accounts } from '../../../accounts.ts'
import { editions } from '../../../editions.ts'
import { settings } from '../../../settings.ts'
import { pageOf, picture, today } from '../../data/common.ts'
import {
  activities,
  coupons,
  goodsOfActivity,
  groupOf,
  inStoreGoods,
  merchants,
  onlineGoods,
} from '../../data/composed/offers.ts'
import { findMember } from '../../data/members.ts'
import { loginOf, loginTokens } from '../../data/tokens.ts'
import { webPage } from '../../html.ts'
import { needs } from '../../requestFields.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'

const done = { status: 200, msg: '操作成功' }
const failed = (msg: string) => ({ status: 500, msg })

/** Lets a call through that names one tenant, in whichever spelling and however often. */
const rented =
  (handler: Handler, isKnown = (name: string) => editions.some(({ host }) => host === name)) =>
  (call: Call) => {
    const names = new Set(String(call.headers.lesseecode ?? '').split(/, */))
    const [name = ''] = names
    if (!name) return failed('缺少租户编码')
    return names.size === 1 && isKnown(name) ? handler(call) : new Refusal('租户不存在')
  }

const call = (names: string, handler: Handler) =>
  rented((call) =>
    Object.keys(call.json).length ? needs(names, handler)(call) : new Refusal('请求不是 JSON'),
  )

/** Rows that were chosen by their ids, or those of groups, or all. */
function choose(rows: { id: number }[], ids: unknown, groupIds: unknown) {
  if (Array.isArray(ids)) return rows.filter(({ id }) => ids.map(String).includes(String(id)))
  if (!Array.isArray(groupIds) || !groupIds.length) return rows
  const groups = groupIds.map(groupOf)
  return groups.every(Boolean) ? groups.flat() : undefined
}

const page = (rows: unknown[] | undefined, asked: Call['json']) =>
  rows ? { ...done, ...pageOf(rows, asked) } : new Refusal('分组不存在')

const searchGoods = (rows: typeof onlineGoods) =>
  call('pageNum pageSize sortName sortType', ({ json }) =>
    json.sortName === 7 && json.sortType === 2
      ? page(choose(rows, json.goodsIds, json.groupIds), json)
      : new Refusal('排序方式不存在'),
  )

const searchMerchants = call('orderType pageNum pageSize latitude longitude tagName', ({ json }) =>
  page(choose(merchants, json.merchantIds, json.groupId), json),
)

const sell = rented(({ json }) => {
  const ids = Object.keys(json)
  if (!ids.length || ids.some((id) => !(id in activities))) return new Refusal('活动不存在')
  return {
    ...done,
    obj: Object.fromEntries(
      ids.map((id) => {
        const { goodsNum } = json[id] as { goodsNum: number }
        return [id, { id: Number(id), goods: goodsOfActivity(id, goodsNum) }]
      }),
    ),
  }
})

const ACTIVITIES: [name: string, cover: string, location: string][] = [
  ['社区包饺子', 'food/dumplings', '湖滨社区服务中心'],
  ['周末亲子读书会', 'product/books', '公共图书馆二楼'],
  ['银发手机课堂', 'portrait/elder', '市民服务中心'],
  ['阳台种菜第一课', 'product/plant', '文化馆小剧场'],
]

/** What communities do on a day: more on some than on others, and nothing tomorrow. */
function listActivities({ json }: Call) {
  const day = String(json.activityDate)
  if (!/^\d{4}-\d\d-\d\d$/.test(day)) return new Refusal('日期格式错误')
  const ahead = (Date.parse(day) - Date.parse(today())) / 86_400_000
  const count = Math.abs(ahead + 3) % 4
  const rows = ACTIVITIES.slice(0, count && count + 1).map(([name, cover, location], at) => ({
    id: 9100 + at,
    name,
    location,
    activityStatus: (at + count) % 4,
    joinNumber: 30,
    coverImg: picture(cover, `activity${at}`, 400, 300),
    entryCount: at * 11,
    activityBeginTime: `${day} 14:00`,
    activityEndTime: `${day} 16:30`,
    ...(at % 2
      ? { data: { url: `https://market.velmor.example/community/${at}` } }
      : { url: `https://market.velmor.example/community/${at}` }),
  }))
  return { ...done, ...pageOf(rows, json) }
}

/** Tells whom a login stands for, in an answer that only our pages can read. */
function exchange({ form }: Call) {
  const [, id] = /^login-(\w+)$/.exec(String(form.params)) ?? []
  const age = Date.now() - Number(form.timeStamp)
  if (!(age < 7_200_000) || !findMember(editions[0]!, id)) return failed('登录已过期')
  const utoken = loginTokens.give({ site: editions[0]!, userId: id! })
  const cipher = createCipheriv(
    'aes-128-cbc',
    settings.VITE_CLOUD_ANSWER_KEY!,
    settings.VITE_PARAMS_OFFSET!,
  )
  const obj = cipher.update(JSON.stringify({ utoken }), 'utf8', 'base64') + cipher.final('base64')
  return { ...done, obj }
}

/** One phone owner gets goods and work, one only work, one nothing. */
const recommend = rented(({ headers }) => {
  const owner = loginTokens.ownerOf(headers.utoken)
  if (!owner) return new Refusal('登录无效')
  const at = accounts.findIndex(({ id }) => id === owner.userId)
  return {
    ...done,
    obj: { recommendGoods: at ? [] : onlineGoods.slice(40, 48), recommendJob: at < 2 ? 1 : 0 },
  }
})

const PAGES = 'GET */statics/cloud-application-o2o-user-h5/pages'

/** The shops' pages to which blocks lead, and the number in their address. */
const pages: Record<string, [title: string, key?: string]> = {
  'couponCenter/couponCenter': ['领券中心'],
  'couponCenter/couponDetail': ['优惠券', 'couponId'],
  'merchant/merchantDetail/merchantDetail': ['商家', 'mId'],
  'e-commerce/merchant/index': ['网上店铺', 'merchantId'],
  'merchant/merchantList/goodsmList': ['商家分组', 'pId'],
  'e-commerce/selection/goodsList': ['商品分组', 'groupId'],
  'material/list': ['到店商品分组', 'id'],
}

/** What composed pages offer: under whatever names a deployment has the shops, for one tenant each. */
export default {
  'POST */shopapi/uvapi/mall/goods/customGoodsSearch': searchGoods(onlineGoods),
  'POST */shopapi/uvapi/goods/customGoodsSearch': searchGoods(inStoreGoods),
  'POST */shopapi/uvapi/merchant/searchByCategory': searchMerchants,
  'POST */shopapi/uvapi/coupon/findCouponPage': call('pageNum pageSize', ({ json }) =>
    page(coupons, json),
  ),
  'POST */activityapi/uvapi/activity/batchQueryActivity': sell,
  /** One tenant runs the communities' activities for all. */
  'POST */venueclientapi/uvapi/ycy/activity/findNewPage': rented(
    needs('pageNum pageSize typeIds activityDate', listActivities),
    (name) => name === 'zeb',
  ),
  'GET market/community/:id': () => webPage('社区活动', `今天是 ${today()}`),

  'POST */token/api/token/getTokenInfo': (call) =>
    String(call.headers['content-type']).startsWith('multipart/form-data')
      ? needs('params timeStamp', exchange)(call)
      : new Refusal('不是 multipart 表单'),
  /** What the host app knows of its reader's login there. */
  'GET /native/shopLogin/:user': ({ params }) => ({ msg: loginOf(params.user!) }),
  'POST */shopapi/ulapi/mall/goods/recommendGoodsByTag': recommend,

  ...Object.fromEntries(
    Object.entries(pages).map(([path, [title, key]]): [string, Handler] => [
      `${PAGES}/${path}`,
      ({ query }) => webPage(title, key ? `编号 ${String(query[key])}` : '满减、红包和兑换券'),
    ]),
  ),
} satisfies Family
