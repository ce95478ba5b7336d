import colors from './editionColors.json'
import { getUserAgentValue } from './env'

/** Site ids of the host app's editions. Each edition is the app of one media centre. */
const SITE_IDS = {
  lurmos: import.meta.env.VITE_SITE_LURMOS,
  iskard: import.meta.env.VITE_SITE_ISKARD,
  medran: import.meta.env.VITE_SITE_MEDRAN,
  vantor: import.meta.env.VITE_SITE_VANTOR,
  orbeln: import.meta.env.VITE_SITE_ORBELN,
  pelsor: import.meta.env.VITE_SITE_PELSOR,
  test: import.meta.env.VITE_SITE_TEST,
  brastel: import.meta.env.VITE_SITE_BRASTEL,
  vandemir: import.meta.env.VITE_SITE_VANDEMIR,
  pvtr: import.meta.env.VITE_SITE_PVTR,
  pvtrSecond: import.meta.env.VITE_SITE_PVTR_SECOND,
  farune: import.meta.env.VITE_SITE_FARUNE,
  holven: import.meta.env.VITE_SITE_HOLVEN,
  santel: import.meta.env.VITE_SITE_SANTEL,
  corvel: import.meta.env.VITE_SITE_CORVEL,
  umbris: import.meta.env.VITE_SITE_UMBRIS,
  talvyn: import.meta.env.VITE_SITE_TALVYN,
  ferrinCloud: import.meta.env.VITE_SITE_FERRIN_CLOUD,
  ferrin: import.meta.env.VITE_SITE_FERRIN,
  nordal: import.meta.env.VITE_SITE_NORDAL,
  torvan: import.meta.env.VITE_SITE_TORVAN,
  harvek: import.meta.env.VITE_SITE_HARVEK,
  vande: import.meta.env.VITE_SITE_VANDE,
  kelwyn: import.meta.env.VITE_SITE_KELWYN,
  galder: import.meta.env.VITE_SITE_GALDER,
  ostrel: import.meta.env.VITE_SITE_OSTREL,
  merrow: import.meta.env.VITE_SITE_MERROW,
  cobrin: import.meta.env.VITE_SITE_COBRIN,
  dorvel: import.meta.env.VITE_SITE_DORVEL,
  wexley: import.meta.env.VITE_SITE_WEXLEY,
  brisco: import.meta.env.VITE_SITE_BRISCO,
  benska: import.meta.env.VITE_SITE_BENSKA,
  dassor: import.meta.env.VITE_SITE_DASSOR,
  gelmir: import.meta.env.VITE_SITE_GELMIR,
  quarne: import.meta.env.VITE_SITE_QUARNE,
  olmera: import.meta.env.VITE_SITE_OLMERA,
  jorvane: import.meta.env.VITE_SITE_JORVANE,
  hestra: import.meta.env.VITE_SITE_HESTRA,
  ivaren: import.meta.env.VITE_SITE_IVAREN,
}

/** Ids of some editions on the media platform, which provides their live streams. */
const MEDIA_IDS = {
  arlova: import.meta.env.VITE_MEDIA_ID_ARLOVA,
  benska: import.meta.env.VITE_MEDIA_ID_BENSKA,
  cordel: import.meta.env.VITE_MEDIA_ID_CORDEL,
  dassor: import.meta.env.VITE_MEDIA_ID_DASSOR,
  elnora: import.meta.env.VITE_MEDIA_ID_ELNORA,
  farune: import.meta.env.VITE_MEDIA_ID_FARUNE,
  holven: import.meta.env.VITE_MEDIA_ID_HOLVEN,
  gelmir: import.meta.env.VITE_MEDIA_ID_GELMIR,
  iskard: import.meta.env.VITE_MEDIA_ID_ISKARD,
  juntal: import.meta.env.VITE_MEDIA_ID_JUNTAL,
  kelwyn: import.meta.env.VITE_MEDIA_ID_KELWYN,
  lurmos: import.meta.env.VITE_MEDIA_ID_LURMOS,
  medran: import.meta.env.VITE_MEDIA_ID_MEDRAN,
  nordal: import.meta.env.VITE_MEDIA_ID_NORDAL,
  olmera: import.meta.env.VITE_MEDIA_ID_OLMERA,
  orbeln: import.meta.env.VITE_MEDIA_ID_ORBELN,
  pelsor: import.meta.env.VITE_MEDIA_ID_PELSOR,
  quarne: import.meta.env.VITE_MEDIA_ID_QUARNE,
  rivold: import.meta.env.VITE_MEDIA_ID_RIVOLD,
  rivoldSecond: import.meta.env.VITE_MEDIA_ID_RIVOLD_SECOND,
  santel: import.meta.env.VITE_MEDIA_ID_SANTEL,
  torvan: import.meta.env.VITE_MEDIA_ID_TORVAN,
  umbris: import.meta.env.VITE_MEDIA_ID_UMBRIS,
  jorvane: import.meta.env.VITE_MEDIA_ID_JORVANE,
  hestra: import.meta.env.VITE_MEDIA_ID_HESTRA,
  ivaren: import.meta.env.VITE_MEDIA_ID_IVAREN,
}

export type EditionName = keyof typeof SITE_IDS | keyof typeof MEDIA_IDS

type EditionIds = ByEdition<string>

const findEdition = (ids: EditionIds, id: string) =>
  (Object.keys(ids) as EditionName[]).find((name) => id && ids[name] === id)

/**
 * Returns the name of a site's edition. Without `siteId`, uses the site of the host app. Returns
 * `undefined` for most sites: only editions that differ from the others have a name here.
 */
export const editionOf = (siteId = getUserAgentValue('currentSiteId')) =>
  findEdition(SITE_IDS, siteId)

/**
 * Returns the name of the edition to which a live stream belongs. `mediaId` is the edition's id on the
 * media platform, which is part of the stream's URL.
 */
export const editionOfLive = (mediaId: string) => findEdition(MEDIA_IDS, mediaId)

/** Returns the site id of an edition, or `undefined` if the edition is listed only in `MEDIA_IDS`. */
export const siteIdOf = (name: EditionName) => (SITE_IDS as EditionIds)[name]

/** Theme colours of the editions. The mock host reads the same file. */
export const EDITION_COLORS: ByEdition<string> = colors

/**
 * Returns the theme colour of a site's edition, or `undefined` if there is none. Without `siteId`, uses the
 * site of the host app.
 */
export const themeColorOf = (siteId?: string) => EDITION_COLORS[editionOf(siteId)!]

/** Object with a value for some or all editions, by edition name. */
export type ByEdition<Data> = Partial<Record<EditionName, Data>>
