import type { Position } from '#place'

interface City extends Position {
  /** Its code at the weather service. */
  weather: string
}

/** What each edition's pages have of their own. Addresses are origins, without a slash at the end. */
interface EditionConfig {
  /** Where the page composer keeps its pictures. */
  imgBaseUrl: string
  liveUrl: string
  /** The commerce servers. */
  shopUrl: string
  /** The commerce pages; where it is missing, every tenant has a host of its own. */
  shopPages?: string
  tokenApi: string
  /** The site's servers, where neither the phone nor the page's own address tells. */
  siteHost?: string
  /** Names every page, whatever operators call it. */
  pageTitle?: string
  /** The mini-app that shows all services. */
  serviceHall: 'roduzi' | 'obnroduzi'
  /** Where its readers live, as long as nobody says where they are. */
  city: City
}

const cities: Record<string, City> = JSON.parse(import.meta.env.VITE_DECORATION_CITIES)

const COMMON = {
  liveUrl: import.meta.env.VITE_DECORATION_LIVE,
  shopUrl: import.meta.env.VITE_DECORATION_SHOP,
  tokenApi: import.meta.env.VITE_DECORATION_TOKENS,
  serviceHall: 'roduzi',
} as const

const editions = {
  ycy: {
    ...COMMON,
    imgBaseUrl: import.meta.env.VITE_DECORATION_IMAGES_YCY,
    city: cities.ycy!,
    liveUrl: import.meta.env.VITE_DECORATION_LIVE_SECOND,
    siteHost: import.meta.env.VITE_DECORATION_SITE_YCY,
    pageTitle: '悦澈原',
  },
  obn: {
    ...COMMON,
    imgBaseUrl: import.meta.env.VITE_DECORATION_IMAGES_OBN,
    city: cities.obn!,
    liveUrl: import.meta.env.VITE_DECORATION_LIVE_OBN,
    serviceHall: 'obnroduzi',
  },
  rvd: {
    ...COMMON,
    imgBaseUrl: import.meta.env.VITE_DECORATION_IMAGES_RVD,
    city: cities.rvd!,
    shopUrl: import.meta.env.VITE_DECORATION_SHOP_RVD,
    shopPages: import.meta.env.VITE_DECORATION_SHOP_PAGES_RVD,
    tokenApi: import.meta.env.VITE_DECORATION_TOKENS_RVD,
    siteHost: import.meta.env.VITE_DECORATION_SITE_RVD,
    serviceHall: 'obnroduzi',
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
} satisfies Record<string, EditionConfig>

type EditionName = keyof typeof editions

/** The page itself says whose it is: the build writes it there, and a publisher may change it. */
const { edition: word } = document.documentElement.dataset

/** Which edition runs; nothing where the page names none that is known. */
export const editionName = (Object.keys(editions) as EditionName[]).find((name) => name === word)

export const edition: EditionConfig = editions[editionName ?? 'ycy']

/** Where the commerce pages of one edition lie, which others name, too. */
export const RVD_SHOP_PAGES: string = editions.rvd.shopPages
/** That edition's site, whose pages show channels outside the phone. */
export const RVD_SITE: string = editions.rvd.siteHost
