/*
 * Checks which card reaches the host's share menu and which reaches WeChat's. The toast is mocked
 * for the whole file and reset before each test. `showAppBanner` and `setWeChatShareCard` meet in
 * the promise `toolkitReady`, which resolves only once per loaded module, so the failed attempt
 * has to come before the successful one.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick, ref } from 'vue'
import { mockHost, setUserAgent } from '../host/mockHost'
import { showAppBanner, openInApp } from './appBanner'
import { share, useShareCard, type ShareCard } from './share'

/**
 * Vitest moves `vi.mock` above the imports, so the function that its factory returns must be
 * hoisted too.
 */
const toast = vi.hoisted(() => vi.fn())
vi.mock('../ui/toast', () => ({ toast }))

const nextTask = () => new Promise((resolve) => setTimeout(resolve))

beforeEach(() => toast.mockReset())

test('a page without a link is not shared', () => {
  const { messages } = mockHost()
  share({ title: 'a', link: undefined })
  expect(messages).toEqual([])
  expect(toast).toHaveBeenCalledOnce()

  const card = { title: 'a', link: 'https://medran.velmor.example/a', imgUrl: '' }
  share(card)
  expect(messages).toMatchObject([{ actionName: 'qvShowShareMenu', parameters: card }])
})

test("WeChat's menu gets the latest card once the toolkit is loaded, also after a failed attempt", async () => {
  setUserAgent('MicroMessenger')
  const scripts: HTMLScriptElement[] = []
  const append = vi.spyOn(document.body, 'append')
  // Keeps the script element instead of inserting it, so that the test itself decides between
  // `load` and `error`.
  append.mockImplementation((script) => {
    scripts.push(script as HTMLScriptElement)
  })
  const loadToolkit = async (event: string) => {
    const bannerPromise = showAppBanner({ name: '云岭' })
    // `showAppBanner` first waits for the page, so its script isn't in the list until pending
    // promises have run.
    await nextTask()
    scripts.pop()!.dispatchEvent(new Event(event))
    await bannerPromise
  }
  await loadToolkit('error')

  const card = ref<ShareCard>()
  const page = createApp({ setup: () => useShareCard(() => card.value), render: () => null })
  page.mount(document.createElement('div'))
  // The second change outdates 'first' while both calls still wait for the toolkit, so only
  // 'second' passes `isCurrent`.
  for (const title of ['first', 'second']) {
    card.value = { title, link: `https://medran.velmor.example/${title}` }
    await nextTick()
  }
  const onBannerClick = vi.fn()
  const wx = { config: vi.fn(async () => {}), setShareInfo: vi.fn() }
  const createGuideBar = () => {
    const banner = Object.assign(document.createElement('a'), { className: 'qv-guide-bar' })
    banner.onclick = onBannerClick
    document.body.appendChild(banner)
  }
  openInApp()
  window.qvMediaToolkit = { init: vi.fn(), createGuideBar, wx }
  await loadToolkit('load')
  await nextTask()
  const link = 'https://medran.velmor.example/second'
  expect(wx.setShareInfo.mock.calls).toEqual([[{ title: 'second', desc: '', link, imgUrl: '' }]])
  openInApp()
  expect(onBannerClick).toHaveBeenCalledOnce()
  page.unmount()
})
