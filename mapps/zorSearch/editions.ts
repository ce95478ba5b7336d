import { editionOf, type ByEdition } from 'kit/host/editions'
import { getO2OBaseUrl } from '#stores/cloud'

interface Edition {
  marketApi?: string
  o2oPages?: string
  /** Shows the page in the host's font. */
  hostFont?: boolean
  /** The hot lists lie on the page itself, not on a panel of their own. */
  plainHotList?: boolean
}

const editions: ByEdition<Edition> = {
  lurmos: {
    marketApi: import.meta.env.VITE_MARKET_API_LURMOS,
    o2oPages: import.meta.env.VITE_O2O_PAGES_LURMOS,
  },
  pelsor: {
    marketApi: import.meta.env.VITE_MARKET_API_PELSOR,
    o2oPages: import.meta.env.VITE_O2O_PAGES_PELSOR,
  },
  iskard: { hostFont: true, plainHotList: true },
  orbeln: { hostFont: true },
}

/** What sets the running edition apart; nothing outside the host. */
export const edition: Edition = editions[editionOf()!] ?? {}

/** Address of the API that serves goods. */
export const marketApiBase: string = edition.marketApi ?? import.meta.env.VITE_MARKET_API

/** Address under which the goods pages lie; empty until the host has told it. */
export const o2oPageBase = () => edition.o2oPages ?? getO2OBaseUrl()
