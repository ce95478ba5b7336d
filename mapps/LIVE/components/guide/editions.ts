import type { ByEdition } from 'kit/host/editions'
import { globalData } from '#globalData'

/** How an edition's app is presented; what is left out the site's own information tells. */
interface Invitation {
  name?: string
  logo?: string
  lines?: string[]
  button: string
}

const INVITATIONS: ByEdition<Invitation> = {
  iskard: {
    name: '主流新媒体 栖澜第一端',
    logo: `${import.meta.env.VITE_MEDIA_ISKARD}/image/component/icon-share-logo.png`,
    button: '立即体验',
  },
  medran: {
    name: '汀禾易通',
    lines: ['市委市政府唯一新闻客户端', '汀禾智慧城市门户平台'],
    button: 'APP内打开',
  },
}
export const invitation = INVITATIONS[globalData.siteEnv!] ?? { button: '打开APP' }

/** Pages that open an edition's app on iPhones, up to the encoded address that it shows then. */
const LANDINGS: ByEdition<string> = {
  dassor: import.meta.env.VITE_APP_LANDING_DASSOR,
  farune: import.meta.env.VITE_APP_LANDING_FARUNE,
  gelmir: import.meta.env.VITE_APP_LANDING_GELMIR,
}

/** Pages that are being tried open the app that is being tried. */
const isTried =
  /(^|\.)localhost$/.test(location.hostname) || location.origin === import.meta.env.VITE_WEB_TEST

const site = isTried ? import.meta.env.VITE_SITE_TEST : globalData.appSiteId

export const landing =
  LANDINGS[globalData.siteEnv!] ?? `${import.meta.env.VITE_APP_LANDING}/${site}?redirect_url=`

/** Its app is no sister of the others: it has a name of its own, and no page that opens it. */
const isKestrel = globalData.siteEnv === 'cordel'
export const hasLanding = !isKestrel

/** What opens the app itself, up to the same address. */
export const appLink = isKestrel
  ? 'kestrelmedia:///?fromVelmor=true&url='
  : `velmormm${globalData.appSiteId}://h5?redirect_url=`
