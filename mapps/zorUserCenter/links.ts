import { watch } from 'vue'
import { openInApp } from 'kit/app/appBanner'
import { createWindowOpener, type Query } from 'kit/frame/windows'
import { isInHost } from 'kit/host/env'
import { miniAppUrl, openLink } from 'kit/host/links'
import { cacheTimestamp } from 'kit/http'
import { CANNOT_OPEN } from 'kit/http/errorMessages'
import { isAppVisible } from 'kit/pages'
import { toast } from 'kit/ui/toast'
import { requireUser } from 'kit/user'
import type { CarouselItem, Channel } from '#api/channels'
import { edition, editionName } from '#editions'
import { qv } from '#host'
import { cloud } from '#settings'

export { leavePage } from 'kit/frame/windows'

/** Milliseconds that a window takes to come up. */
const OPENING = 1000
let openedAt = -OPENING
watch(isAppVisible, (shown) => shown && (openedAt = -OPENING))

/** One tap opens one window: some of them sign in or pay at once. */
function openOne(open: () => void) {
  const now = performance.now()
  if (now - openedAt < OPENING) return
  openedAt = now
  open()
}

/**
 * Opens a window of the host: on a web address, a module of the host or a mini-app. Nothing else here
 * does.
 *
 * @param pointName by which the host counts it
 */
export const openAddress = (url: string, pointName?: string) =>
  openOne(() => qv.openWindow(pointName ? { url, pointName } : { url }))

/** Modules of the host, by their numbers. */
const MODULES = { verification: 4, settings: 47, account: 48, points: 51 }

export const openModule = (name: keyof typeof MODULES) =>
  openAddress(`innerModule:${MODULES[name]}`)

/** Opens what a section's item leads to; the host knows how. A browser is invited there. */
export const openItem = (item: Channel) =>
  openOne(() => (isInHost() ? qv.openChannel(item) : openInApp()))

export const openNews = (data: CarouselItem) => openOne(() => qv.openNewsDetail({ data }))

/** Opens the privacy policy (0) or the terms of use (1), which the host has itself. */
export const openProtocol = (type: 0 | 1) => openOne(() => qv.openProtocol({ type }))

/** Has people log in, in the host's own screen. */
export const logIn = () => openOne(requireUser)

/** Opens a page of this app in a window of its own. */
export const openWindow = createWindowOpener('zorUserCenter', { hideTopView: 1 })

/** Opens the reader's own page, as others see it. */
export function openHomePage(id: string) {
  const isAccount = edition.homePage === 'account'
  openAddress(
    isAccount
      ? miniAppUrl('QV_Client', '/pages/media-account/media-mix-homepage', { id, type: 'circle' })
      : miniAppUrl('Circle', '/pages/personalCenter/personalCenter', { id }),
  )
}

/** A page of another platform. As long as the host hasn't told where that is, there is none. */
function openAt(base: string | undefined, path: string, pointName?: string) {
  if (base) openAddress(base + path, pointName)
  else toast(CANNOT_OPEN)
}

const pairsOf = (query: Query) =>
  Object.entries(query)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&')

const MARKET = '/statics/cloud-application-o2o-user-h5/pages'

export function openWallet() {
  const page =
    editionName === 'orbeln'
      ? '/customization/common/wallet/home?hideTopView=1&isFullScreen=1'
      : '/customization/medran/wallet/home?hideTopView=1&isLogin=1&isFullScreen=1'
  openAt(edition.walletPages ?? cloud.value.O2OBaseUrl, MARKET + page)
}

export const openMyCoupons = () =>
  openAt(
    edition.couponPages ?? cloud.value.O2OBaseUrl,
    `${MARKET}/ucenter/myCoupon/myCouponTypes?hideTopView=1&isLogin=1&isFullScreen=1`,
  )

function openCoins(route: string, query: Query, pointName?: string) {
  const path = `/statics/${edition.coinMall}/index.html#${route}?${pairsOf(query)}`
  openAt(edition.coinPages ?? cloud.value.cloudBaseUrl, path, pointName)
}

const coinApp = () => edition.coinApp ?? cloud.value.cloudAppId

/** What somebody has earned: coins (0) or cash (1). */
export const openIncomeDetail = (tabIndex: 0 | 1) =>
  openCoins('/pages/incomeDetail/incomeDetail', {
    tabIndex,
    appId: coinApp(),
    hideTopView: 1,
    showstatusbar: 0,
  })

export const openCoinMall = () =>
  openCoins(
    '/',
    { appId: coinApp(), hideTopView: 1, showstatusbar: 0, t: cacheTimestamp(60) },
    edition.earnCoins,
  )

/** Opens the page on which people sign in daily. The order of the query is kept. */
export const openSignIn = (query: Query) =>
  openAt(cloud.value.cloudBaseUrl, `/statics/cloud-signIn-h5/index.html#/?${pairsOf(query)}`)

/** Opens a document outside the app's own windows. */
export const openDocument = (url: string) =>
  openOne(() => (isInHost() ? qv.openOutWindow({ url }) : openLink(url)))
