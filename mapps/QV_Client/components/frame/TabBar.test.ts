/*
 * Mounts the real bar with a site's tabs and clicks its buttons. The handler writes the chosen key
 * to the page store, so the test follows a choice from click to event to store and back to the
 * marked tab.
 */
import { createApp, h, nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import { SITE_CONFIGS } from '#editions'
import { useAppStore } from '#stores/app'
import { usePageStore } from '#stores/page'
import TabBar from './TabBar.vue'

test('a tab that a page opened by its short name can still be chosen, once', async () => {
  useAppStore().appInfo.siteConfig = SITE_CONFIGS.vandemir
  const { setActiveTabBar } = usePageStore()
  const change = vi.fn(({ tab }) => setActiveTabBar(tab.key))
  const app = createApp(() => h(TabBar, { onOnTabChange: change }))
  app.mount(document.body.appendChild(document.createElement('div')))
  const tabs = document.querySelectorAll('button')
  const active = () => document.querySelector('[aria-current]')

  expect(active()).toBe(tabs[0])
  tabs[0]!.click()
  expect(change).toHaveBeenCalledOnce()
  // Vue redraws later, so the second click has to wait until the stored key has reached the bar.
  await nextTick()
  tabs[0]!.click()
  expect(change).toHaveBeenCalledOnce()

  tabs[1]!.click()
  await nextTick()
  expect(active()).toBe(tabs[1])
})
