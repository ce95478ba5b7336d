/*
 * Tests the newspaper pages of the mini-app, both in a plain browser tab as a guest and in the
 * mock phone as the host app. The tests work through `topPage`, whose locator is evaluated again
 * at each use and so follows the user from page to page. Faults and routes are set up before the
 * step that sends the request concerned. The last test replaces the response for an article to see
 * what happens to HTML in it.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useE2e } from '../setup.ts'
import { linkTo, topPage, topWindow } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/** Opens a newspaper page in the mock phone. The returned `app` locates the visible page of the mini-app. */
async function openInPhone(site: string, pageName: string) {
  const link = linkTo(`/pages/newspaper/${pageName}?hideTopView=1&showstatusbar=0`)
  // The link has its own `#` and `&`. Without encoding, `showstatusbar` would be cut off from it
  // and not reach the mini-app.
  const page = await e2e.openPhone(`?site=${site}&open=${encodeURIComponent(link)}`)
  return { page, app: topPage(topWindow(page)) }
}

test('a guest opens a newspaper, an older issue and an article, and goes back step by step', async () => {
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/newspaper/index')
  const visiblePage = topPage(page)
  await page.getByText('我知道了').click()
  const firstHeadline = visiblePage.locator('.paper-headlines li').first()
  // Kept to detect the swipe: another newspaper must bring another first headline.
  const firstTitle = await firstHeadline.innerText()

  const swipeToNext = () =>
    visiblePage.locator('.card-carousel').evaluate((carousel) => {
      // This is a position and not a distance, so a second call on the same carousel would not
      // move it further. The second call below comes after another page has opened.
      carousel.scrollLeft = 265
    })
  await swipeToNext()
  await expect.poll(() => firstHeadline.innerText()).not.toBe(firstTitle)
  await visiblePage.getByText('阅读全部').click()
  await visiblePage.getByText('云岭晚报').waitFor()

  await swipeToNext()
  await visiblePage.getByRole('heading', { name: '第2版 平安' }).waitFor()
  await visiblePage.getByText('往期').click()
  await page.locator('.van-picker-column__item', { hasText: '2025' }).click()
  await page.getByText('确认').click()
  await visiblePage.locator('.issue-day', { hasText: '2025-' }).waitFor()
  // The older issue starts at its first page again, although page 2 was visible before the change.
  await visiblePage.getByRole('heading', { name: '第1版 民生' }).waitFor()

  // `firstHeadline` now finds the headline of the older issue, as the locator looks at the page
  // that is visible now.
  const title = await firstHeadline.innerText()
  await visiblePage.locator('.paper-headlines button').first().click()
  await visiblePage.getByRole('heading', { name: title }).waitFor()
  // `count` doesn't wait, so this relies on the heading above having appeared. Outside the host
  // app there is no button to listen.
  expect(await visiblePage.getByText('听', { exact: true }).count()).toBe(0)
  await visiblePage.getByText('大', { exact: true }).click()
  await visiblePage.locator('.font-large').waitFor()
  await visiblePage.getByLabel('返回').click()
  // Going back from the article must lead to the older issue that was chosen, not to the latest
  // one.
  await visiblePage.locator('.issue-day', { hasText: '2025-' }).waitFor()
  await visiblePage.getByLabel('返回').click()

  await page.reload()
  // The page has to be loaded before the count below, or the notice could be missing just because
  // nothing is shown yet.
  await firstHeadline.waitFor()
  expect(await page.getByText('我知道了').count()).toBe(0)
})

test('in the host app, a user listens to an article and shares it', async () => {
  const { page, app } = await openInPhone('vandemir', 'foot')
  await app.getByText('我知道了').click()
  const listenButton = app.getByText('听', { exact: true })
  const isPressed = () => listenButton.getAttribute('aria-pressed')

  await app.locator('.paper-headlines button').first().click()
  await listenButton.click()
  await expect.poll(isPressed).toBe('true')
  await listenButton.click()
  await expect.poll(isPressed).toBe('false')
  await listenButton.click()
  // The last tap has switched listening on. Here the phone reports a change by itself, and the
  // button must follow without a tap.
  await page.evaluate(() => phone.sendEvent('onNewspaperStatusChange', { broadcastStatus: 1 }))
  await expect.poll(isPressed).toBe('false')

  await app.getByLabel('分享').click()
  // The shared link leads to the web page of the newspaper, not to the mini-app. The sheet belongs
  // to the phone, so it is looked up in `page`.
  await page.locator('.sheet code', { hasText: '/h5/newspaper/index.html#' }).waitFor()
})

test('in an edition that shows all newspapers side by side, a tap on one opens its issue', async () => {
  const { app } = await openInPhone('iskard', 'index')
  await app.getByText('我知道了').click()
  await app.getByAltText('健康导报').click()
  await app.locator('.issue-articles').waitFor()
  await app.getByText('健康导报').waitFor()
})

test('a guest can retry if the newspapers or an article fail to load', async () => {
  // Each fault applies to one request, so the first attempt fails and the retry gets a normal
  // response.
  e2e.server.setFaults([
    { path: '/getLastPeriodList', kind: 'fail', times: 1 },
    { path: '/getArticleInfo', kind: 'nonsense', times: 1 },
  ])
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/newspaper/index')
  const visiblePage = topPage(page)
  await visiblePage.locator('.load-retry').click()
  await page.getByText('我知道了').click()
  await visiblePage.locator('.paper-headlines button').first().click()
  // The same selector now finds the retry button of the article, because the article page covers
  // the first one.
  await visiblePage.locator('.load-retry').click()
  await visiblePage.locator('.paper-text').waitFor()
})

test('scripts in an article and its captions do not run', async () => {
  // The page is opened first because its address is needed below, for the CORS headers and for the
  // route.
  const page = await e2e.openWebPage('QV_Client/index.html')
  const htmlWithScript = '<img src="x:" onerror="window.hasRunScript = true"><b>照片</b>'
  const json = {
    status: '200',
    id: '1',
    title: '标题',
    periodTime: '',
    txt: '',
    content: `${htmlWithScript}正文`,
    picList: [{ id: '1', url: '', picText: htmlWithScript }],
  }
  // The response stands for one from another server, so the browser only hands it to the page with
  // these headers. The function runs on a request, when the constant `createCorsHeaders` further
  // down has been set.
  await page.route('**/getArticleInfo', (route) =>
    route.fulfill({ json, headers: createCorsHeaders(page) }),
  )
  // The pattern matches the hash if there is one and otherwise the empty end of the address, so
  // the route is either replaced or appended.
  await page.goto(page.url().replace(/#.*|$/, '#/pages/newspaper/article-detail?id=1'))
  await page.getByText('正文').waitFor()
  // One `b` comes from the content and one from the caption, so both were rendered as HTML.
  expect(await page.locator('.paper-article b').count()).toBe(2)
  expect(await page.evaluate(() => 'hasRunScript' in window)).toBe(false)
})

/** Headers that allow the page to read a response from another server. */
const createCorsHeaders = (page: Page) => ({
  'access-control-allow-origin': new URL(page.url()).origin,
  'access-control-allow-credentials': 'true',
})
