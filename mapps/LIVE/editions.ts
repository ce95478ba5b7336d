/** Editions that the room tells apart. */
type SiteEnv =
  | 'COMMON'
  | 'TM_ARLOVA'
  | 'RP_BENSKA'
  | 'MW_CORDEL'
  | 'KF_DASSOR'
  | 'PV_ELNORA'
  | 'MW_FARUNE'
  | 'MW_HOLVEN'
  | 'SN_GELMIR'
  | 'KF_ISKARD'
  | 'LD_JUNTAL'
  | 'KF_KELWYN'
  | 'VQ_LURMOS'
  | 'SN_MEDRAN'
  | 'OTR_NORDAL'
  | 'MW_ORBELN'
  | 'BZ_PELSOR'
  | 'EW_QUARNE'
  | 'MW_RIVOLD'
  | 'UC_SANTEL'
  | 'EW_TORVAN'
  | 'IJ_UMBRIS'

/** Where an edition's lives come from, and what its app is. */
interface Edition {
  siteEnv: SiteEnv
  /** It has servers and a host app of its own, which may be a partner's. */
  aloneDeploy: boolean
  /** Site id of its app. */
  appSiteId: string
  /** Where its app's configuration is published. */
  domain: string
  wsUrl: string
  /** Empty where the site itself names the page. */
  appDownloadUrl: string
}

type Row = Partial<Edition> & { sites: string[] }

const ROWS: Row[] = JSON.parse(import.meta.env.VITE_LIVE_EDITIONS || '[]')

/** The edition of a live, by the site id in its link. */
export function editionOf(siteId: string): Edition {
  const { sites: _, ...row } = ROWS.find(({ sites }) => sites.includes(siteId)) ?? { sites: [] }
  return {
    siteEnv: 'COMMON',
    aloneDeploy: false,
    appSiteId: siteId,
    domain: import.meta.env.VITE_LIVE_SERVER,
    wsUrl: import.meta.env.VITE_LIVE_SOCKET,
    appDownloadUrl: '',
    ...row,
  }
}

/** What single editions do in their own way. */
interface Ways {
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

const WAYS: Partial<Record<SiteEnv, Ways>> = {
  TM_ARLOVA: { menuIsLink: true },
  MW_CORDEL: { menuIsLink: true, hasNoVoice: true, hasNoWeChatComments: true },
  PV_ELNORA: { hasNoVoice: true },
  MW_FARUNE: { writesInHost: true, hasVouchers: true },
  MW_ORBELN: { unshared: (import.meta.env.VITE_LIVE_UNSHARED ?? '').split(',') },
  KF_ISKARD: { playsRtmp: true, sharedAt: import.meta.env.VITE_WEB_ISKARD },
  BZ_PELSOR: { hasFullScreen: true },
  SN_MEDRAN: { textFirst: true },
}

export const waysOf = (siteEnv: SiteEnv): Ways => WAYS[siteEnv] ?? {}
