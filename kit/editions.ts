import { getUserAgentValue } from './env'

/** The editions of the host app, each the app of one media centre, by the ids of their sites. */
const SITES = {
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
}

export type EditionName = keyof typeof SITES

/** Which edition a site is; by default the host's own. Most have no name here: nothing sets them apart. */
export const editionOf = (siteId = getUserAgentValue('currentSiteId')) =>
  (Object.keys(SITES) as EditionName[]).find((name) => siteId && SITES[name] === siteId)

/** Colours by which readers know their edition, for where no host tells. */
const COLORS: ByEdition<string> = {
  lurmos: '#1d5abe',
  iskard: '#d3492b',
  vantor: '#0b7a75',
  orbeln: '#b3261e',
  pelsor: '#0f6fc6',
  brastel: '#1166bb',
  vandemir: '#c8102e',
  pvtr: '#a61c1c',
  farune: '#2f6b3c',
  holven: '#6a3fa0',
  santel: '#c2571a',
  corvel: '#1f7a8c',
  umbris: '#34568b',
  talvyn: '#b0413e',
  ferrin: '#8a4b08',
  ferrinCloud: '#8a4b08',
}

export const colorOf = (siteId?: string) => COLORS[editionOf(siteId)!]

/** Data of an app by edition: those that aren't listed need none. */
export type ByEdition<Data> = Partial<Record<EditionName, Data>>
