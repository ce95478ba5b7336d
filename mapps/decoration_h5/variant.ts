import type { Position } from '#place'

interface City extends Position {
  /** Its code at the weather service. */
  weather: string
}

/** What composed pages have of their own at a media centre. Addresses are origins, without a slash at the end. */
interface Variant {
  /** Where the page composer keeps its pictures. */
  imgBaseUrl: string
  liveUrl: string
  /** The shops' servers. */
  shopUrl: string
  /** The shops' pages; where it is missing, every tenant has a host of its own. */
  shopPages?: string
  tokenApi: string
  /** The site's servers, where neither the phone nor the page's own address tells. */
  siteHost?: string
  /** The phone's app: it names every page, whatever operators call it. */
  appName?: string
  /** The mini-app that shows all services. */
  serviceHall: 'roduzi' | 'obnroduzi'
  /** Where its readers live, as long as nobody says where they are. */
  city: City
  /** Pages of the mini program around it: for web pages, and for other mini programs. */
  programPages: { web: string; other: string }
  /** The mini program in WeChat logs its reader in on the web, too. */
  logsInFromWeChat?: boolean
  /** Shows channels outside the phone. */
  channelPage?: string
  /** Without it the coupon centre leaves out what belongs to local life. */
  couponQuery?: { locallifeType: 2 }
  /** The phone counts who joins circles. */
  countsJoins?: boolean
  /** Local life names its tab though it has no other. */
  namesSingleTab?: boolean
  /** Who tells the news in local life. */
  newsAuthor?: string
  /** Merchants show what they sell. */
  showsMerchantGoods?: boolean
}

const cities: Record<string, City> = JSON.parse(import.meta.env.VITE_DECORATION_CITIES)

const COMMON = {
  liveUrl: import.meta.env.VITE_LIVE_SERVER,
  shopUrl: import.meta.env.VITE_DECORATION_SHOP,
  tokenApi: import.meta.env.VITE_DECORATION_TOKENS,
  serviceHall: 'roduzi',
  programPages: { web: '/pages/webViewDetail/index', other: '/pages/bridge/index' },
} as const

const ycy: Variant = {
  ...COMMON,
  imgBaseUrl: import.meta.env.VITE_DECORATION_IMAGES_YCY,
  city: cities.ycy!,
  liveUrl: import.meta.env.VITE_DECORATION_LIVE_SECOND,
  siteHost: import.meta.env.VITE_API_CORVEL,
}

const variants: Record<string, Variant> = {
  ycy: { ...ycy, appName: '悦澈原' },
  obn: {
    ...COMMON,
    imgBaseUrl: import.meta.env.VITE_DECORATION_IMAGES_OBN,
    city: cities.obn!,
    liveUrl: import.meta.env.VITE_DECORATION_LIVE_OBN,
    serviceHall: 'obnroduzi',
    showsMerchantGoods: true,
  },
  rvd: {
    ...COMMON,
    imgBaseUrl: import.meta.env.VITE_DECORATION_IMAGES_RVD,
    city: cities.rvd!,
    shopUrl: import.meta.env.VITE_DECORATION_SHOP_RVD,
    shopPages: import.meta.env.VITE_DECORATION_SHOP_PAGES_RVD,
    tokenApi: import.meta.env.VITE_DECORATION_TOKENS_RVD,
    siteHost: import.meta.env.VITE_API_TALVYN,
    serviceHall: 'obnroduzi',
    programPages: { web: '/pages/rshH5/rshH5', other: '/pages/jumpOut/jumpOut' },
    logsInFromWeChat: true,
    channelPage: `${import.meta.env.VITE_API_TALVYN}/statics/h5-news-media/index.html#/pages/detailChannal/detailChannal`,
    couponQuery: { locallifeType: 2 },
    countsJoins: true,
    namesSingleTab: true,
    newsAuthor: '睿生活',
  },
  umq: {
    ...COMMON,
    imgBaseUrl: import.meta.env.VITE_DECORATION_IMAGES_UMQ,
    city: cities.umq!,
    liveUrl: import.meta.env.VITE_DECORATION_LIVE_SECOND,
  },
  tvn: { ...COMMON, imgBaseUrl: import.meta.env.VITE_DECORATION_IMAGES_TVN, city: cities.tvn! },
  rownel: {
    ...COMMON,
    imgBaseUrl: import.meta.env.VITE_DECORATION_IMAGES_ROWNEL,
    city: cities.rownel!,
  },
}

/**
 * Which variant runs stands in the page itself: the build puts it there, and a publisher may change it. One
 * that nobody knows has the first one's settings, but not its name.
 */
const name = document.documentElement.dataset.variant
export const variant = Object.entries(variants).find(([key]) => key === name)?.[1] ?? ycy
