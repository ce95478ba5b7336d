/*
 * Drives the radio guide end to end, in a mock phone and as a plain web page. Phone tests go
 * through `openGuide`, which opens the phone and then a window in it at a hash route. They look
 * for the guide in the iframe of the last window, and for the player and the share sheet of the
 * host outside that iframe. Browser tests query the page directly. The tests steer the mock server
 * through its faults, which they set before the requests concerned, and check the requests it has
 * recorded.
 */
import type { BrowserContextOptions, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const PROGRAMME_LIST = '#/pages/broadcast/pages/programList/index?id=4'
const PROGRAMME_DETAILS = '#/pages/broadcast/pages/programDetails/index?programId=101'
const SITE_ID = '6e3b2c9da4fb4f2bac5d7a8e9fa0b123'

/**
 * Locators are resolved anew at each use, so this finds the player once it has opened, and the
 * guide again after the player has closed.
 */
const topWindow = (page: Page) => page.locator('.screen').last()
/** Locates the mini-app in the top window. */
const topFrame = (page: Page) => topWindow(page).frameLocator('iframe')
/** Clicks the back button of the visible page, not those of the pages below it. */
const clickBack = (page: Page) =>
  topFrame(page).locator('.page:not(.page-covered) [aria-label=返回]').click()

/** Opens a page of the published radio guide in a new window of the mock phone. */
const openPage = (page: Page, route: string) =>
  page.evaluate((route) => {
    // The callback runs in the browser, so `location.port` is the port from which the mock phone
    // itself was loaded.
    const baseUrl = `http://medran.localhost:${location.port}/h5/broadcast/index.html`
    // The query belongs to the hash route, which may have one already: '#/' continues with
    // '?showNavbar=1', but '…/index?id=4' with '&showNavbar=1'.
    const separator = route.includes('?') ? '&' : '?'
    return phone.open(`${baseUrl}${route}${separator}showNavbar=1&hideTopView=1&showstatusbar=1`)
  }, route)

async function openGuide(route = '#/', settings = '', options?: BrowserContextOptions) {
  const page = await e2e.openPhone(settings, options)
  await openPage(page, route)
  return page
}

test('an episode plays in the host app, and the list then shows how much of it the user has heard', async () => {
  const page = await openGuide()
  await topFrame(page).getByText('早安，家乡').click()
  const episode = topFrame(page).locator('.episode').first()
  const title = await episode.locator('.episode-title').innerText()
  // Rules out progress from earlier, so the 50% expected below must come from this playback.
  expect(await episode.innerText()).not.toContain('已播')

  await episode.click()
  await topWindow(page).getByRole('heading', { name: title }).waitFor()
  const progressBar = topWindow(page).locator('input[type=range]')
  const middle = await progressBar.evaluate((range: HTMLInputElement) => Number(range.max) / 2)
  // Rounds the middle to a multiple of 1000: a maximum of 1235000 gives 617500, and so 618000,
  // which is still about 50%.
  await progressBar.fill(String(Math.round(middle / 1000) * 1000))
  // This back button belongs to the player, not to the guide's iframe. Afterwards the guide is the
  // top window again, and `episode` resolves in it.
  await topWindow(page).locator('[title=返回]').click()
  await episode.getByText('已播50%').waitFor()

  await clickBack(page)
  await topFrame(page).getByText('广播频率').waitFor()
})

const CHANNEL_WITHOUT_WEB_PAGE = '云岭戏曲曲艺广播'

test.each([
  ['iphone', '云岭交通之声'],
  ['iphone', CHANNEL_WITHOUT_WEB_PAGE],
  ['android', '云岭交通之声'],
])('a tap on a live channel opens the player of the host app (%s, %s)', async (system, channel) => {
  const page = await openGuide('#/', `?system=${system}`)
  // Playwright refuses to click a locator with several matches, and the name of a channel may
  // occur more than once.
  await topFrame(page).getByText(channel).last().click()
  await topWindow(page).getByRole('heading', { name: channel }).waitFor()
})

test('in a browser, a user who taps a live channel without a web page is told that it cannot be opened', async () => {
  const page = await e2e.openWebPage('broadcast/index.html#/')
  await page.getByText(CHANNEL_WITHOUT_WEB_PAGE).last().click()
  await page.getByText('这个频道暂时无法打开').waitFor()
})

test('a user opens a programme from the list, shares both and goes back', async () => {
  const page = await openGuide(`${PROGRAMME_LIST}&siteId=${SITE_ID}`)
  await topFrame(page).getByRole('heading', { name: '评书故事' }).waitFor()
  const list = topFrame(page).locator('.paged-list')
  await expect
    .poll(async () => {
      // The list grows when another page has loaded, so a single scroll may stop short of the
      // third page. The poll repeats it until the text turns up.
      await list.evaluate((element) => element.scrollBy(0, 5000))
      return topFrame(page).getByText('车站').count() // on the third page
    })
    .toBe(1)
  // Closes the sheet before it returns, so that the next click reaches the guide. Link and sheet
  // are located in the page of the phone, the share button in the guide.
  async function getSharedLink() {
    await topFrame(page).locator('.page:not(.page-covered) [aria-label=分享]').click()
    const link = await page.locator('.card code').innerText()
    await page.click('.sheet [title=关闭]')
    return link
  }
  // Compares all matches, so a link that has lost the site id fails, and so does one that carries
  // it twice.
  expect((await getSharedLink()).match(/siteId=\w+/g)).toEqual([`siteId=${SITE_ID}`])

  await topFrame(page).getByText('三国演义').click()
  await topFrame(page).getByText('播放列表').waitFor()
  expect(await getSharedLink(), 'opens without a second title bar').toContain('hideTopView=1')
  await clickBack(page)
  await topFrame(page).getByText('评书故事').waitFor()
  // The first step back led from the programme to the list. This one leaves the guide, which
  // uncovers the home screen.
  await clickBack(page)
  await page.locator('.home:not(.covered)').waitFor()
})

test('quick taps reverse the order of the episodes only once, and enough episodes load to fill a tall screen', async () => {
  // Nothing in this test scrolls, so the guide has to request the second page of its own accord to
  // fill the 1600 px.
  const page = await openGuide(PROGRAMME_DETAILS, '', { viewport: { width: 375, height: 1600 } })
  await topFrame(page).getByText('第1246期').waitFor()
  for (let tap = 0; tap < 3; tap++) await topFrame(page).getByText('从新到旧').click()
  await topFrame(page).getByText('从旧到新').waitFor()
  await topFrame(page).getByText('第15期').waitFor()
  const listRequests = e2e.server.requests.filter(({ path }) => path.endsWith('/getProgramVodList'))
  // An entry such as '1/2' means sort order 1, page 2. Further pages and another order of requests
  // are allowed here.
  expect(listRequests.map(({ form }) => `${form.sort}/${form.pageNum}`)).toEqual(
    expect.arrayContaining(['0/1', '0/2', '1/1', '1/2']),
  )
  // The first page of the reversed list is requested once, although there were three taps.
  expect(listRequests.filter(({ form }) => form.sort === '1' && form.pageNum === '1')).toHaveLength(
    1,
  )
})

test('the page leaves out sections until they can be loaded, and shows an error only if all of them fail', async () => {
  e2e.server.setFaults([{ path: 'getLiveList', kind: 'fail' }])
  const page = await openGuide()
  await topFrame(page).getByText('新闻资讯').waitFor()
  // `count` below does not wait. While a skeleton is still shown, it could return 0 just because
  // the section is loading.
  await topFrame(page).locator('.section-skeleton').first().waitFor({ state: 'detached' })
  expect(await topFrame(page).getByText('广播频率').count()).toBe(0)
  // No tap or reload follows, so the section must appear through a new attempt by the guide
  // itself.
  e2e.server.setFaults([])
  await topFrame(page).getByText('广播频率').waitFor()

  e2e.server.setFaults([{ path: '/', kind: 'nonsense' }])
  // A new window makes the guide start from nothing while the fault is in place. The sections in
  // the first window have already loaded.
  await openPage(page, '#/')
  await topFrame(page).getByText('加载失败').waitFor()
  e2e.server.setFaults([])
  await topFrame(page).getByText('点击重试').click()
  await topFrame(page).getByText('广播频率').waitFor()
})

test('if the details of a programme fail to load, its episodes are shown, but it cannot be shared', async () => {
  e2e.server.setFaults([{ path: 'getProgramDetail', kind: 'expired' }])
  const page = await openGuide(PROGRAMME_DETAILS)
  await topFrame(page).locator('.episode').first().waitFor()
  await topFrame(page).getByRole('heading', { name: '音频专辑' }).waitFor()
  // The heading has been awaited before, since `count` would also return 0 on a page that is not
  // yet rendered.
  expect(await topFrame(page).getByLabel('分享').count()).toBe(0)
})

test('in a browser, a shared programme offers to open the app, and its episodes play on a web page', async () => {
  const page = await e2e.openWebPage(`broadcast/index.html${PROGRAMME_LIST}&siteId=${SITE_ID}`)
  await page.getByText('立即打开').waitFor()
  await page.getByText('三国演义').click()
  // As a string, the expression is evaluated in the browser without TypeScript having to know the
  // global `allMediaTool`.
  const getShareTitle = () => page.evaluate('allMediaTool.weixin.card.title')
  await expect.poll(getShareTitle).toBe('三国演义')
  expect(await page.locator('#all-media-guide').count()).toBe(1)

  const title = await page.locator('.episode-title').first().innerText()
  await page.locator('.episode').first().click()
  await page.getByRole('heading', { name: title }).waitFor()
})

test('an invalid site id in the URL is ignored', async () => {
  // The id itself is the valid one from the other tests. The '../' in front of it is what makes
  // the value invalid.
  const page = await e2e.openWebPage(`broadcast/index.html${PROGRAMME_LIST}&siteId=../${SITE_ID}`)
  await expect.poll(() => page.title()).toBe('评书故事')
  await page.getByText('三国演义').waitFor()
  // With the valid id this count is 1, as the test above shows. The programme is awaited first, so
  // the 0 is taken from a loaded list.
  expect(await page.locator('#all-media-guide').count()).toBe(0)
})
