/*
 * Turns ids into addresses for the pages that blocks lead to. Shop links are full web addresses,
 * built from a host that depends on the variant or the tenant, while community and service links
 * go through `miniAppUrl`. Hosts are worked out at each call, so a tenant that becomes known later
 * counts for the next link. Nothing is opened here; callers pass the text on.
 */
import { buildRoute, type Query } from 'kit/frame/windows'
import { miniAppUrl } from 'kit/host/links'
import { tenantHost } from '#tenant'
import { variant } from '#variant'

/** Where the shops' pages lie; empty as long as nobody knows whose. */
function shopPages() {
  // A variant with shop pages of its own wins, whatever the tenant is.
  if (variant.shopPages) return variant.shopPages
  const tenant = tenantHost()
  return tenant && import.meta.env.VITE_MARKET_API.replace('://', `://${tenant}.`)
}

/** Address of a page of the shops; empty when it has no host. */
function shop(path: string, query: Query = {}) {
  // Without this check an unknown host would leave an address that starts at "/statics" and so
  // leads into the current site.
  const host = shopPages()
  // The two flags are spread last, so a caller's query can't override them.
  const route = buildRoute(`/pages/${path}`, { ...query, hideTopView: 1, isFullScreen: 1 })
  return host && `${host}/statics/cloud-application-o2o-user-h5${route}`
}

const community = (path: string, query?: Query, flags?: Query) =>
  miniAppUrl('Circle', path, query, flags)

type Id = string | number

const postDetail = ({ id }: { id: Id }) => community('/pages/postDetail/postDetail', { id })

/** The links to what blocks show, for `openWindow`. */
export const linkBuilders = {
  /** Empty as long as the tenant is unknown: then there is nowhere to go. */
  o2o: {
    couponList: (query?: { locallifeType: 2 }) => shop('couponCenter/couponCenter', query),
    couponDetail: (coupon: { couponId: Id; isShare?: 1 }) =>
      shop('couponCenter/couponDetail', { ...coupon }),
    goodsDetail: ({ goodsId, goodsSn }: { goodsId: Id; goodsSn: Id }) =>
      shop('goods/goodsDetail/goodsDetail', { goodsId, goodsSn }),
    eCommerceGoodsDetail: ({ goodsSn, merchantId = '' }: { goodsSn: Id; merchantId?: Id }) =>
      shop('e-commerce/goods/goodsDetail/index', { goodsSn, merchantId }),
    // The page reads the merchant under `mId`, unlike its e-commerce counterpart below, which
    // takes `merchantId`.
    merchantDetail: ({ merchantId }: { merchantId: Id }) =>
      shop('merchant/merchantDetail/merchantDetail', { mId: merchantId }),
    eCommerceMerchantDetail: ({ merchantId }: { merchantId: Id }) =>
      shop('e-commerce/merchant/index', { merchantId }),
    merchantGroup: ({ groupId }: { groupId: Id }) =>
      shop('merchant/merchantList/goodsmList', { pId: groupId }),
    eCommerceGoodsGroup: ({ groupId }: { groupId: Id }) =>
      shop('e-commerce/selection/goodsList', { groupId }),
    goodsGroup: ({ groupId }: { groupId: Id }) => shop('material/list', { id: groupId }),
  },
  topic: {
    topicHome: ({ topicId }: { topicId: Id }) =>
      community('/pages/topicHome/topicHome', { topicId }),
    postDetail,
    topicMore: () => community('/pages/topicRank/topicRank'),
  },
  interest: {
    interestDetail: (id: Id) => community('/pages/circleHome/circleHome', { id }),
    allCircle: () => community('/pages/circleList/circleList'),
    interestHome: () => community('/', {}, { hideTopView: 1, showstatusbar: 0, showBack: 1 }),
    personalCenter: (id: Id) => community('/pages/personalCenter/personalCenter', { id }),
    discussDetail: (id: Id) => community('/pages/discussDetail/discussDetail', { id }),
  },
  post: {
    postDetail,
    publishPost: () =>
      community('/pages/publish/publish', {}, { hideTopView: 1, showstatusbar: 0, login: 1 }),
  },
  allService: {
    // The path already carries a query, so the flags continue it with "&":
    // "?from=home&hideTopView=1&showstatusbar=0".
    allService: () =>
      miniAppUrl(
        variant.serviceHall,
        '/pages/cyxAllServices/cyxAllServices?from=home',
        {},
        { hideTopView: 1, showstatusbar: 0, code: 'gdfw_jiaoyu' },
      ),
  },
}
