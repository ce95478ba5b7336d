import { navigateBack, usePageStack } from 'kit/pages'
import type { TabItem } from '#editions'
import { router } from '#router'
import { usePageStore } from '#stores/page'

const START = '/pages/index/index'

/**
 * Opens what a tap on the bottom bar asks for, from a page that is a tab itself. One that stands
 * below is found as it was left.
 */
export function openTab({ tab }: { tab: TabItem }) {
  if (tab.link) return router.push('web', { query: { url: encodeURIComponent(tab.url!) } })
  const page = tab.page ?? START
  if (page === START) usePageStore().setActiveTabBar(tab.key)
  const paths = [...usePageStack().value].reverse().map(({ route }) => route.path)
  const below = paths.findIndex((path) => path === page || (path === '/' && page === START))
  if (below > 0) navigateBack(below)
  else router.push(page, { sub: false })
}
