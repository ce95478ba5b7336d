import { getUserAgentValue } from 'kit/env'
import { getO2OBaseUrl } from '#stores/cloud'

/** The editions of the host app that this view tells apart, by their site ids. */
export const SearchSiteEnum = {
  LurmosRongMei: import.meta.env.VITE_SITE_LURMOS,
  Iskard: import.meta.env.VITE_SITE_ISKARD,
  Medran: import.meta.env.VITE_SITE_MEDRAN,
  Vantor: import.meta.env.VITE_SITE_VANTOR,
  Orbeln: import.meta.env.VITE_SITE_ORBELN,
  Pelsor: import.meta.env.VITE_SITE_PELSOR,
}

interface Edition {
  marketApi?: string
  o2oPages?: string
  /** Shows the page in the host's font. */
  hostFont?: boolean
  /** The hot lists lie on the page itself, not on a panel of their own. */
  plainHotList?: boolean
}

const editions: [site: string, Edition][] = [
  [
    SearchSiteEnum.LurmosRongMei,
    {
      marketApi: import.meta.env.VITE_MARKET_API_LURMOS,
      o2oPages: import.meta.env.VITE_O2O_PAGES_LURMOS,
    },
  ],
  [
    SearchSiteEnum.Pelsor,
    {
      marketApi: import.meta.env.VITE_MARKET_API_PELSOR,
      o2oPages: import.meta.env.VITE_O2O_PAGES_PELSOR,
    },
  ],
  [SearchSiteEnum.Iskard, { hostFont: true, plainHotList: true }],
  [SearchSiteEnum.Orbeln, { hostFont: true }],
]

/** Whether the host app is this edition. A site id that nobody has set is no edition's. */
export const isCurrentSite = (siteId?: string) =>
  Boolean(siteId) && siteId === getUserAgentValue('currentSiteId')

/** What sets the running edition apart; nothing outside the host. */
export const edition: Edition = editions.find(([site]) => isCurrentSite(site))?.[1] ?? {}

/** Address of the API that serves goods. */
export const marketApiBase: string = edition.marketApi ?? import.meta.env.VITE_MARKET_API

/** Address under which the goods pages lie; empty until the host has told it. */
export const o2oPageBase = () => edition.o2oPages ?? getO2OBaseUrl()
