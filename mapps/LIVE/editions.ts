import { editionOfLive, siteIdOf, type ByEdition } from 'kit/host/editions'

/** What single editions do in their own way. */
interface Ways {
  /** It has servers and a host app of its own, which may be a partner's. */
  aloneDeploy?: true
  /** Links to its lives name the site of its app, not that on the media platform. */
  linksNameApp?: true
  /** Where its app's configuration is published. */
  domain?: string
  wsUrl?: string
  /** Where it offers its app; elsewhere the site itself names the page. */
  downloads?: string
  /** The menu is its first icon, a link. */
  menuIsLink?: true
  hasNoVoice?: true
  hasNoWeChatComments?: true
  /** Its app has a field of its own for comments. */
  writesInHost?: true
  /** Its coupons are vouchers or discounts. */
  hasVouchers?: true
  /** Reports tell before they show. */
  textFirst?: true
  /** Its app plays streams that no browser can. */
  playsRtmp?: true
  /** Its app lets pages take the whole screen. */
  hasFullScreen?: true
  /** Ids of lives that nobody passes on. */
  unshared?: string[]
  /** Where people find a live that was passed on from a partner's app. */
  sharedAt?: string
}

const rivold: Ways = {
  domain: import.meta.env.VITE_LIVE_SERVER_RIVOLD,
  wsUrl: import.meta.env.VITE_LIVE_SOCKET_RIVOLD,
}

const WAYS: ByEdition<Ways> = {
  arlova: { menuIsLink: true },
  benska: { aloneDeploy: true },
  cordel: {
    aloneDeploy: true,
    domain: import.meta.env.VITE_LIVE_SERVER_CORDEL,
    wsUrl: import.meta.env.VITE_LIVE_SOCKET_CORDEL,
    menuIsLink: true,
    hasNoVoice: true,
    hasNoWeChatComments: true,
  },
  dassor: { aloneDeploy: true },
  elnora: { aloneDeploy: true, hasNoVoice: true },
  farune: {
    aloneDeploy: true,
    linksNameApp: true,
    wsUrl: import.meta.env.VITE_LIVE_SOCKET_FARUNE,
    writesInHost: true,
    hasVouchers: true,
  },
  holven: { aloneDeploy: true },
  gelmir: { aloneDeploy: true, downloads: import.meta.env.VITE_WEB_GELMIR },
  iskard: { aloneDeploy: true, playsRtmp: true, sharedAt: import.meta.env.VITE_WEB_ISKARD },
  juntal: { aloneDeploy: true },
  kelwyn: { aloneDeploy: true },
  lurmos: { aloneDeploy: true },
  medran: {
    aloneDeploy: true,
    linksNameApp: true,
    downloads: import.meta.env.VITE_WEB_MEDRAN,
    textFirst: true,
  },
  nordal: { aloneDeploy: true },
  orbeln: {
    aloneDeploy: true,
    downloads: import.meta.env.VITE_WEB_ORBELN,
    unshared: (import.meta.env.VITE_LIVE_UNSHARED ?? '').split(','),
  },
  pelsor: {
    aloneDeploy: true,
    downloads: import.meta.env.VITE_API_PELSOR,
    hasFullScreen: true,
  },
  quarne: { aloneDeploy: true, downloads: import.meta.env.VITE_WEB_QUARNE },
  rivold,
  rivoldSecond: rivold,
  santel: { aloneDeploy: true, downloads: import.meta.env.VITE_WEB_SANTEL },
  torvan: { aloneDeploy: true, downloads: import.meta.env.VITE_WEB_TORVAN },
  umbris: { aloneDeploy: true, downloads: import.meta.env.VITE_API_UMBRIS },
  jorvane: { aloneDeploy: true, downloads: import.meta.env.VITE_WEB_JORVANE },
  hestra: { aloneDeploy: true, downloads: import.meta.env.VITE_WEB_HESTRA },
  ivaren: { aloneDeploy: true, downloads: import.meta.env.VITE_WEB_IVAREN },
}

/** Where a live comes from and what its edition's app is, by the site id in its link. */
export function editionOf(siteId: string) {
  const siteEnv = editionOfLive(siteId)
  const ways: Ways = WAYS[siteEnv!] ?? {}
  const appSiteId = (siteEnv && !ways.linksNameApp && siteIdOf(siteEnv)) || siteId
  return {
    siteEnv,
    ways,
    aloneDeploy: ways.aloneDeploy ?? false,
    /** Site id of its app. */
    appSiteId,
    domain: ways.domain ?? import.meta.env.VITE_LIVE_SERVER,
    wsUrl: ways.wsUrl ?? import.meta.env.VITE_LIVE_SOCKET,
    /** Empty where the site itself names the page. */
    appDownloadUrl: ways.downloads && `${ways.downloads}/html/download.html?siteId=${appSiteId}`,
  }
}
