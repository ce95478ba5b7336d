/*
 * Checks what users can do on the start page: switch tabs and channels, retry, pick a town, open
 * services and get to pages that need a login. Each test opens an edition in a browser or in the
 * simulated phone, acts through tab, channel and headline locators, and then looks at the screen,
 * the address or the requests that the mock server recorded. Where loading should go wrong, the
 * test sets faults on that server first and clears them before it expects a retry to succeed. The
 * locators are evaluated anew at each use, so they follow the page as it changes.
 */
import type { FrameLocator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { useE2e } from '../setup.ts'
import { linkTo, switchEdition } from './pages.ts'

const e2e = useE2e()

/** Opens the start page of an edition. */
async function openInBrowser(site = 'vandemir') {
  const page = await e2e.openWebPage('QV_Client/index.html')
  // The page opens in the edition of its own address first; only after this step do the locators
  // of a test meet the wanted one.
  await switchEdition(page, site)
  return page
}

async function openInPhone(userName = '') {
  // The link goes into a query parameter, so its own `?` and `=` must be encoded to arrive as part
  // of the value.
  const link = encodeURIComponent(linkTo('/?hideTopView=1'))
  const page = await e2e.openPhone(
    `?site=vandemir&open=${link}&user=${encodeURIComponent(userName)}`,
  )
  // Windows that open later add iframes of their own. The first one in the document is still the
  // start page, so `app` keeps its meaning.
  return { page, app: page.frameLocator('.screen iframe').first() }
}

/** Taps a tab of the bottom bar. */
const openTab = (app: Page | FrameLocator, name: string) =>
  app.getByRole('button', { name, exact: true }).click()
const getChannelTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true })
/**
 * Tabs keep their state, so the headlines of a tab that was left can remain in the document.
 * `:visible` limits the search to those on screen.
 */
const getHeadlines = (page: Page) => page.locator('.news-headline:visible')

/**
 * Filters the recorded requests at each call, so a poll sees those that arrive in the meantime.
 * Any part of a path matches.
 */
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.includes(path))

test('the news load before the other tabs, and each tab keeps its position and channel', async () => {
  const page = await openInBrowser()
  await getHeadlines(page).first().waitFor()
  await expect.poll(() => requestsTo('getLevelAndServiceList').length).toBe(1)
  const getRequestIndex = (path: string) =>
    e2e.server.requests.findIndex((request) => request.path.includes(path))
  // An index above 0 rules out both -1, for no such request, and 0, for the very first one.
  // Without this check, -1 would let the next comparison pass although no picture was requested.
  expect(getRequestIndex('/pictures/')).toBeGreaterThan(0)
  expect(getRequestIndex('getLevelAndServiceList')).toBeGreaterThan(getRequestIndex('/pictures/'))

  const list = page.locator('.paged-list:visible')
  const getScrollTop = () => list.evaluate((element) => element.scrollTop)
  await list.evaluate((element) => element.scrollBy(0, 1200))
  await expect.poll(getScrollTop).toBe(1200)

  await openTab(page, '聚焦')
  await page.locator('.question-item').first().waitFor()
  await getChannelTab(page, '岑城聚焦').click()
  await getHeadlines(page).first().waitFor()
  await openTab(page, '首页')
  // The tab has to come back exactly at 1200 pixels, not at the top, and at once, as nothing polls
  // here.
  expect(await getScrollTop()).toBe(1200)
  await openTab(page, '聚焦')
  await expect
    .poll(() => getChannelTab(page, '岑城聚焦').getAttribute('aria-selected'))
    .toBe('true')
  // 聚焦 was opened twice, but its content was requested once: returning to a tab doesn't load it
  // again.
  expect(requestsTo('latestIssue')).toHaveLength(1)
})

test('a video pauses when the user switches to another tab', async () => {
  const page = await openInBrowser()
  await getChannelTab(page, '视频').click()
  await page.getByLabel('播放视频').first().click()
  // Works on the one `video` element in the page and fails if there are several. The element must
  // survive the change of tab, because `evaluate` waits for it.
  const isPlaying = () => page.locator('video').evaluate((video: HTMLVideoElement) => !video.paused)
  await expect.poll(isPlaying).toBe(true)
  await openTab(page, '服务')
  await expect.poll(isPlaying).toBe(false)
})

test('a user can open other tabs and channels while the news do not load', async () => {
  // Has to be set before the page opens, or the news would already be on their way.
  e2e.server.setFaults([{ path: '/toutiao/list.json', kind: 'silent' }])
  const page = await openInBrowser()
  await openTab(page, '服务')
  await page.getByText('地铁线路图').waitFor()
  await openTab(page, '首页')
  await getChannelTab(page, '文体').click()
  // A trial click makes all checks of a real one, including that no other element would receive
  // it, but doesn't click, so the page stays.
  await getHeadlines(page).first().click({ trial: true }) // not covered by the loading or error state
})

test('a channel shows the subchannel that was selected last, even if another one loads later', async () => {
  const page = await openInBrowser()
  await getChannelTab(page, '文体').click()
  // Nobody tapped 全部: opening a channel with subchannels selects it by itself.
  await expect.poll(() => getChannelTab(page, '全部').getAttribute('aria-selected')).toBe('true')
  await getHeadlines(page).first().waitFor()
  expect(requestsTo('getChannelAllContents')[0]!.form.channelCode).toBe('wenti')

  // 体育 answers after 700 ms, and 图集 is tapped before that. If the late answer replaced the list,
  // the titles read after a further 1000 ms would differ.
  e2e.server.setFaults([{ path: '/tiyu/', kind: 'late', ms: 700 }])
  await getChannelTab(page, '体育').click()
  await page.locator('.child-chips').getByText('图集').click()
  await getHeadlines(page).first().waitFor()
  const titles = await getHeadlines(page).allInnerTexts()
  await page.waitForTimeout(1000)
  // The list may have grown at its end, so the comparison covers only as many titles as were read
  // before the pause.
  expect((await getHeadlines(page).allInnerTexts()).slice(0, titles.length)).toEqual(titles)

  e2e.server.setFaults([{ path: '/shenghuo.channeljson', kind: 'fail' }])
  await getChannelTab(page, '生活').click()
  await page.getByText('点击重试').waitFor()
  // An empty list of faults lets the retry below reach a working server.
  e2e.server.setFaults([])
  await page.getByText('点击重试').click()
  await getHeadlines(page).first().waitFor()
  expect(await getChannelTab(page, '全部').count()).toBe(0)
})

test('a user picks a town and sees its local news', async () => {
  const page = await openInBrowser()
  await getChannelTab(page, '本地').click()
  await page.getByRole('heading', { name: '青石镇', exact: true }).waitFor()
  await page.getByText('切换').click()
  await page.getByRole('button', { name: '白沙镇' }).click()
  await page.getByRole('heading', { name: '白沙镇', exact: true }).waitFor()
  await getHeadlines(page).first().waitFor()
  // Compares order and number as well: the preset town first, then the chosen one, and neither of
  // them twice.
  expect(requestsTo('/channel/town').map(({ path }) => path)).toEqual([
    '/json/channel/town1/list.json',
    '/json/channel/town3/list.json',
  ])
})

test('a guest reads the channel of the media accounts, and gets from there to the list of accounts', async () => {
  const page = await openInBrowser()
  await getChannelTab(page, '岑南号').click()
  await getHeadlines(page).first().waitFor()
  await getChannelTab(page, '关注').click()
  await page.getByText('登录后可以查看关注的账号').waitFor()
  await page.getByRole('button', { name: '更多订阅' }).click()
  await expect.poll(() => page.url()).toContain('/pages/media-account/more')
})

test('the host app opens a service as a mini program; a browser user is told to use the host app', async () => {
  const { page, app } = await openInPhone()
  await openTab(app, '服务')
  await app.getByText('地铁线路图').waitFor()
  // Read only once 地铁线路图 is there, since `count` returns 0 at once while the list is still
  // loading.
  expect(await app.getByText('汽车客运购票').count()).toBe(0) // not a mini program, but a web page
  await app.getByText('地铁线路图').click()
  await page.locator('.screen:last-child').getByText('mini1004').waitFor()

  const browserPage = await openInBrowser()
  await openTab(browserPage, '服务')
  await browserPage.getByText('地铁线路图').click()
  await browserPage.getByText('请在客户端内使用这项服务').waitFor()
})

test('a guest is asked to log in to see their favourites, a logged-in user sees them at once', async () => {
  const page = await openInBrowser()
  await openTab(page, '我的')
  await page.getByText('收藏').click()
  await expect.poll(() => page.url()).toContain('/pages/login/login')

  const { name } = accounts[0]!
  const { page: phonePage, app } = await openInPhone(name)
  await openTab(app, '我的')
  await app.getByRole('button', { name }).waitFor()
  await app.getByText('收藏').click()
  // The window for the favourites must exist with this address; `attached` doesn't require it to
  // be visible.
  await phonePage
    .locator('.screen:last-child iframe[src*="/pages/user-center/collection"]')
    .waitFor({ state: 'attached' })
})

test('a tab can open a page of its own, and an edition without tabs shows only the news', async () => {
  const page = await openInBrowser('brastel')
  await getHeadlines(page).first().waitFor()
  await openTab(page, '视频')
  await expect.poll(() => page.url()).toContain('/pages/video/index')
  // Going back has to show the news again, which proves that the tab opened a page above the start
  // page and didn't replace it.
  await page.goBack()
  await getHeadlines(page).first().waitFor()

  const pageWithoutTabs = await openInBrowser('medran')
  await getHeadlines(pageWithoutTabs).first().waitFor()
  expect(await pageWithoutTabs.locator('.tab-bar').count()).toBe(0)
})

test('a user who opens the tab "聚焦" as a page of its own gets from there to the other tabs', async () => {
  const page = await openInBrowser()
  // Only the part after `#` changes, so the edition that `openInBrowser` selected remains in the
  // address.
  await page.goto(`${page.url().split('#')[0]}#/pages/vdmr/focus`)
  await page.locator('.question-item:visible').first().waitFor()
  await openTab(page, '服务')
  await page.getByText('地铁线路图').waitFor()
})
