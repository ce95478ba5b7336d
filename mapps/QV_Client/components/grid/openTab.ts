import type { TabItem } from '#editions'
import { router } from '#router'
import { usePageStore } from '#stores/page'

/** Tabs that are pages of their own, by their keys. All others are parts of the start page. */
const PAGES: Record<string, `/${string}` | undefined> = {
  'web/brastel/tab-bar/home': '/pages/home/index',
  'web/brastel/tab-bar/media-account': '/pages/media-account/index',
  'web/brastel/tab-bar/video': '/pages/video/index',
  'web/brastel/tab-bar/newspaper': '/pages/newspaper/index',
  'web/brastel/tab-bar/my': '/pages/user-center/index',
}

/** Opens what a tap on the bottom bar asks for, from a page that is a tab itself. */
export function openTab({ tab }: { tab: TabItem }) {
  if (tab.link) return router.push('web', { query: { url: encodeURIComponent(tab.url!) } })
  const page = PAGES[tab.key]
  if (!page) usePageStore().setActiveTabBar(tab.key)
  router.push(page ?? '/pages/index/index', { sub: false })
}
