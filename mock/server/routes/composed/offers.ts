import { createCipheriv } from 'node:crypto'
import { accounts } from '../../../accounts.ts'
import { editions } from '../../../editions.ts'
import { settings } from '../../../settings.ts'
import { imageUrl, paginate, today } from '../../data/common.ts'
import {
  coupons,
  groupItemsOf,
  inStoreGoods,
  merchants,
  onlineGoods,
  saleGoodsOf,
  saleHours,
} from '../../data/composed/offers.ts'
import { createLogin, loginTokens } from '../../data/tokens.ts'
import { findUser } from '../../data/users.ts'
import { createWebPage } from '../../html.ts'
import { requireFields } from '../../requestFields.ts'
import { Rejection, type Handler, type MockRequest, type Routes } from '../../server.ts'

const success = { status: 200, msg: '操作成功' }
const failure = (msg: string) => ({ status: 500, msg })

const isEditionTenant = (tenant: string) => editions.some(({ subdomain }) => subdomain === tenant)

/**
 * Rejects requests whose header `lesseecode` doesn't contain the code of a known tenant. If a page sets the
 * header twice, browsers join the two values with a comma. Then both values must be the same.
 */
const requireTenant =
  (handler: Handler, isKnownTenant = isEditionTenant) =>
  (request: MockRequest) => {
    const tenants = new Set(String(request.headers.lesseecode ?? '').split(/, */))
    const [tenant = ''] = tenants
    if (!tenant) return failure('缺少租户编码')
    return tenants.size === 1 && isKnownTenant(tenant)
      ? handler(request)
      : new Rejection('租户不存在')
  }

/** Like `requireTenant`, but also rejects requests without a JSON body or without one of the fields. */
const requireTenantAndFields = (fieldNames: string, handler: Handler) =>
  requireTenant((request) =>
    Object.keys(request.json).length
      ? requireFields(fieldNames, handler)(request)
      : new Rejection('请求不是 JSON'),
  )

/**
 * Returns the items with the given ids, or else the items in the given groups. Without ids and groups,
 * returns all items. Returns `undefined` if a group doesn't exist.
 */
function selectItems(items: { id: number }[], ids: unknown, groupIds: unknown) {
  if (Array.isArray(ids)) return items.filter(({ id }) => ids.map(String).includes(String(id)))
  if (!Array.isArray(groupIds) || !groupIds.length) return items
  const groups = groupIds.map(groupItemsOf)
  return groups.every(Boolean) ? groups.flat() : undefined
}

const createListResponse = (items: unknown[] | undefined, query: MockRequest['json']) =>
  items ? { ...success, ...paginate(items, query) } : new Rejection('分组不存在')

const searchGoods = (goods: typeof onlineGoods) =>
  requireTenantAndFields('pageNum pageSize sortName sortType', ({ json }) =>
    json.sortName === 7 && json.sortType === 2
      ? createListResponse(selectItems(goods, json.goodsIds, json.groupIds), json)
      : new Rejection('排序方式不存在'),
  )

const searchMerchants = requireTenantAndFields(
  'orderType pageNum pageSize latitude longitude tagName',
  ({ json }) => createListResponse(selectItems(merchants, json.merchantIds, json.groupId), json),
)

/** Returns the goods of several sales. In the request and in `obj`, the keys are the ids of the sales. */
const getSales = requireTenant(({ json }) => {
  const saleIds = Object.keys(json)
  if (!saleIds.length || saleIds.some((id) => !(id in saleHours))) {
    return new Rejection('活动不存在')
  }
  const sales = saleIds.map((id) => {
    const { goodsNum } = json[id] as { goodsNum: number }
    return [id, { id: Number(id), goods: saleGoodsOf(id, goodsNum) }]
  })
  return { ...success, obj: Object.fromEntries(sales) }
})

const VENUE_EVENTS: [name: string, image: string, location: string][] = [
  ['社区包饺子', 'food/dumplings', '湖滨社区服务中心'],
  ['周末亲子读书会', 'product/books', '公共图书馆二楼'],
  ['银发手机课堂', 'portrait/elder', '市民服务中心'],
  ['阳台种菜第一课', 'product/plant', '文化馆小剧场'],
]

/**
 * Lists the events in local venues on a day. The number of events differs from day to day, and is 0 for
 * tomorrow.
 */
function listVenueEvents({ json }: MockRequest) {
  const date = String(json.activityDate)
  if (!/^\d{4}-\d\d-\d\d$/.test(date)) return new Rejection('日期格式错误')
  const daysFromToday = (Date.parse(date) - Date.parse(today())) / 86_400_000
  const dayType = Math.abs(daysFromToday + 3) % 4
  const eventCount = dayType && dayType + 1
  const events = VENUE_EVENTS.slice(0, eventCount).map(([name, image, location], index) => {
    const url = `https://market.velmor.example/community/${index}`
    return {
      id: 9100 + index,
      name,
      location,
      activityStatus: (index + dayType) % 4,
      joinNumber: 30,
      coverImg: imageUrl(image, `activity${index}`, 400, 300),
      entryCount: index * 11,
      activityBeginTime: `${date} 14:00`,
      activityEndTime: `${date} 16:30`,
      ...(index % 2 ? { data: { url } } : { url }),
    }
  })
  return { ...success, ...paginate(events, json) }
}

/**
 * Returns a token of the market for a user who is logged in to the host app. `params` contains the user's id
 * and is valid for two hours. The response is encrypted with a key from the settings of the mini-apps.
 */
function exchangeLogin({ form }: MockRequest) {
  const [, userId] = /^login-(\w+)$/.exec(String(form.params)) ?? []
  const age = Date.now() - Number(form.timeStamp)
  if (!(age < 7_200_000) || !findUser(editions[0]!, userId)) return failure('登录已过期')
  const utoken = loginTokens.issue({ edition: editions[0]!, userId: userId! })
  const cipher = createCipheriv(
    'aes-128-cbc',
    settings.VITE_CLOUD_ANSWER_KEY!,
    settings.VITE_PARAMS_OFFSET!,
  )
  const obj = cipher.update(JSON.stringify({ utoken }), 'utf8', 'base64') + cipher.final('base64')
  return { ...success, obj }
}

/**
 * Recommends goods and jobs to the first of the mock phone's users, only jobs to the second, and nothing to
 * the third.
 */
const getRecommendations = requireTenant(({ headers }) => {
  const owner = loginTokens.findOwner(headers.utoken)
  if (!owner) return new Rejection('登录无效')
  const accountIndex = accounts.findIndex(({ id }) => id === owner.userId)
  return {
    ...success,
    obj: {
      recommendGoods: accountIndex ? [] : onlineGoods.slice(40, 48),
      recommendJob: accountIndex < 2 ? 1 : 0,
    },
  }
})

const PAGES = 'GET */statics/cloud-application-o2o-user-h5/pages'

/** Web pages of the market by path. `idParameter` is the query parameter whose value the page displays. */
const marketPages: Record<string, [title: string, idParameter?: string]> = {
  'couponCenter/couponCenter': ['领券中心'],
  'couponCenter/couponDetail': ['优惠券', 'couponId'],
  'merchant/merchantDetail/merchantDetail': ['商家', 'mId'],
  'e-commerce/merchant/index': ['网上店铺', 'merchantId'],
  'merchant/merchantList/goodsmList': ['商家分组', 'pId'],
  'e-commerce/selection/goodsList': ['商品分组', 'groupId'],
  'material/list': ['到店商品分组', 'id'],
}

/**
 * Goods, shops, coupons and sales on composed pages. The routes match any server, because the market's server
 * has another name in each deployment.
 */
export default {
  'POST */shopapi/uvapi/mall/goods/customGoodsSearch': searchGoods(onlineGoods),
  'POST */shopapi/uvapi/goods/customGoodsSearch': searchGoods(inStoreGoods),
  'POST */shopapi/uvapi/merchant/searchByCategory': searchMerchants,
  'POST */shopapi/uvapi/coupon/findCouponPage': requireTenantAndFields(
    'pageNum pageSize',
    ({ json }) => createListResponse(coupons, json),
  ),
  'POST */activityapi/uvapi/activity/batchQueryActivity': getSales,
  // The venues of all editions belong to the same tenant.
  'POST */venueclientapi/uvapi/ycy/activity/findNewPage': requireTenant(
    requireFields('pageNum pageSize typeIds activityDate', listVenueEvents),
    (tenant) => tenant === 'zeb',
  ),
  'GET market/community/:id': () => createWebPage('社区活动', `今天是 ${today()}`),

  'POST */token/api/token/getTokenInfo': (request) =>
    String(request.headers['content-type']).startsWith('multipart/form-data')
      ? requireFields('params timeStamp', exchangeLogin)(request)
      : new Rejection('不是 multipart 表单'),
  /**
   * Returns the fields that a mini-app exchanges for a token of the market. The mini-app gets them from the
   * mock host.
   */
  'GET /native/shopLogin/:user': ({ params }) => ({ msg: createLogin(params.user!) }),
  'POST */shopapi/ulapi/mall/goods/recommendGoodsByTag': getRecommendations,

  ...Object.fromEntries(
    Object.entries(marketPages).map(([path, [title, idParameter]]): [string, Handler] => [
      `${PAGES}/${path}`,
      ({ query }) =>
        createWebPage(
          title,
          idParameter ? `编号 ${String(query[idParameter])}` : '满减、红包和兑换券',
        ),
    ]),
  ),
} satisfies Routes
