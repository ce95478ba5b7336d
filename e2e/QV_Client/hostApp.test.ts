/*
 * Runs the app inside the mock phone and checks how it reacts to its host: the edition, the
 * logged-in user, and a host that stays silent. `openInPhone` returns both the outer page, which
 * plays the host, and the frame of the app, so a test can act on one side and watch the other.
 * What the app sends is read from the request log of the mock server, which `requestsTo` filters
 * by the end of the path. The browser test does without the phone and opens the app directly.
 */
import type { Frame, FrameLocator } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { linkTo, topWindow } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/**
 * The route has its own `&`. Without the encoding, the phone would read `showstatusbar=0` as one
 * of its own parameters.
 */
const START_LINK = encodeURIComponent(linkTo('/?hideTopView=1&showstatusbar=0'))

/** Opens the start page in the mock phone. `settings` are further URL parameters of the phone. */
async function openInPhone(settings = '', viewport = { width: 375, height: 812 }) {
  const page = await e2e.openPhone(`?open=${START_LINK}${settings}`, { viewport })
  const app = await findTopWindow(page)
  // Waits until the page has content, so callers can use the frame at once.
  await app.waitForSelector('.page *')
  return { page, app }
}

/** Searches the news, which sends a request with the user's id. */
async function search(app: Frame, keyword: string) {
  await app.locator('input').fill(keyword)
  await app.locator('input').press('Enter')
}

const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))

const getDocumentTitle = (app: FrameLocator) => app.locator('html').evaluate(() => document.title)
const getImageWidth = (image: Element) => (image as HTMLImageElement).naturalWidth

/**
 * Returns the shares of red, green and blue in a colour. The app may darken the colour to make text easier
 * to read, which doesn't change the shares.
 */
function getColorShares(color: string) {
  // `#e61616` gives 230, 22 and 22, which are shares of about 0.84, 0.08 and 0.08. A darker
  // `rgb(115, 11, 11)` gives the same shares. The hex form needs six digits, because the pattern
  // takes them in pairs.
  const channels = /^#/.test(color)
    ? color.match(/\w\w/g)!.map((channel) => parseInt(channel, 16))
    : color.match(/\d+/g)!.map(Number)
  // The sum must not be 0: for black, each share would be NaN.
  const sum = channels.reduce((total, channel) => total + channel)
  return channels.map((channel) => channel / sum)
}

test('each edition shows its own name or logo, colour and tabs', async () => {
  // An edition that is missing here is expected to have no logo and no tabs.
  const tabs: Record<string, string> = {
    vandemir: '首页 服务 聚焦 岑购 我的',
    test: '首页 服务 聚焦 岑购 我的',
    brastel: '首页 泓远号 视频 集团报 我的',
  }
  // These colours take precedence over the `color` in the edition's data.
  const colors: Record<string, string> = {
    vandemir: '#e61616',
    test: '#E02717',
    brastel: '#007aff',
  }
  const { page } = await openInPhone()
  for (const { subdomain, name, color } of editions) {
    await page.goto(`${new URL(page.url()).origin}/?site=${subdomain}&open=${START_LINK}`)
    const app = topWindow(page)
    // The title is polled first because the logo count and the tabs below are read just once,
    // without waiting.
    await expect.poll(() => getDocumentTitle(app)).toBe(name)
    const logo = app.locator('.home-nav img')
    expect(await logo.count()).toBe(tabs[subdomain] ? 1 : 0)
    // `naturalWidth` stays 0 until the image has loaded, and also if it is broken, so a positive
    // width proves that the logo arrived.
    if (tabs[subdomain]) await expect.poll(() => logo.evaluate(getImageWidth)).toBeGreaterThan(0)
    // A tab without text is named by the alternative text of its image.
    const tabNames = await app
      .locator('.tab')
      .evaluateAll((elements) =>
        elements.map((tab) => tab.textContent!.trim() || tab.querySelector('img')!.alt),
      )
    expect(tabNames.join(' ')).toBe(tabs[subdomain] ?? '')
    const themeColor = await app
      .locator('html')
      .evaluate((element) => getComputedStyle(element).getPropertyValue('--theme'))
    const expectedColor = colors[subdomain] ?? color
    // Two digits of precision allow a difference of less than 0.005 per share, which leaves room
    // for rounded channels.
    expect(getColorShares(themeColor)).toEqual(
      getColorShares(expectedColor).map((share) => expect.closeTo(share, 2)),
    )
  }
}, 90_000) // enough time to start the app once for each edition

test('after a user switches accounts or logs out in the host app, requests contain the new user id', async () => {
  const { page, app } = await openInPhone(`&user=${encodeURIComponent(accounts[0]!.name)}`)
  // Planted by hand, so that the loop can check that a change of user removes it.
  await app.evaluate(() => localStorage.setItem('h5_token', 'of the first account'))
  await app.locator('.home-search').click()

  // The empty name and id stand for logging out.
  for (const { name, id } of [accounts[1]!, { name: '', id: '' }]) {
    await page.evaluate((name) => phone.logIn(name), name)
    // The token is read once after this wait, so the app must have removed it by the time the new
    // id is stored.
    await app.waitForFunction((id) => localStorage.getItem('userId') === id, id)
    expect(await app.evaluate(() => localStorage.getItem('h5_token'))).toBe(null)
    // Without this count, the request of the previous round could be taken for the new one.
    const countBefore = requestsTo('/search/v3').length
    await search(app, '云岭')
    await expect.poll(() => requestsTo('/search/v3').length).toBeGreaterThan(countBefore)
    expect(requestsTo('/search/v3').at(-1)!.form.userId).toBe(id)
  }
})

test('a search still shows results if the login token has expired', async () => {
  const { app } = await openInPhone(`&user=${encodeURIComponent(accounts[0]!.name)}`)
  await app.locator('.home-search').click()
  // Set after the page has opened. With `times: 1`, just the first search is refused and a
  // repeated one gets its results.
  e2e.server.setFaults([{ path: '/search/v3', kind: 'expired', times: 1 }])
  await search(app, '云岭')
  await app.locator('.paged-list').last().locator('.news-headline').first().waitFor()
  expect(requestsTo('/mbkt/login')).toHaveLength(1)
})

test('if the host app does not respond, the user can retry, and the news appear when the host app responds again', async () => {
  const { page, app } = await openInPhone('&site=vandemir&silent=1', { width: 1400, height: 900 })
  // The button appears once the app has given up waiting for the host, hence the long timeout.
  await app.locator('.load-retry').waitFor({ timeout: 15_000 })
  await app.locator('.load-retry').click()
  // The retry was tapped while the host was still silent. The news must now appear without another
  // tap.
  await page.locator('fieldset', { hasText: '客户端的回答' }).getByText('正常').click()
  await app.locator('.news-headline').first().waitFor()
})

test('in a browser, a guest sees the news, an invitation to the host app, and an error for unknown pages', async () => {
  const page = await e2e.openWebPage('QV_Client/index.html')
  await page.getByText('云岭融媒').first().waitFor()
  await page.locator('.qv-guide-bar').waitFor()
  // The pattern matches an existing hash up to the end, or else the end of the address, so the new
  // route replaces or extends it.
  await page.goto(page.url().replace(/#.*|$/, '#/pages/vdmr/life'))
  await page.getByText('页面不存在').waitFor()
})

test('in a wide window, a page opens in a second column, and a second tap reloads it there', async () => {
  const { page, app } = await openInPhone('&site=vandemir&system=ipad', {
    width: 1600,
    height: 900,
  })
  const secondColumn = app.frameLocator('.second-column iframe')
  await app.getByText('点开左侧的内容').waitFor()
  await app.getByText('岑购').click()
  await secondColumn.frameLocator('.web iframe').getByText('同城好物').waitFor()
  const iframe = await app.waitForSelector('.second-column iframe')
  const firstDocument = (await iframe.contentFrame())!
  // The changed title marks this document. A reload creates a new document without the mark, which
  // is what the poll below waits for.
  await firstDocument.evaluate(() => {
    document.title = 'before the second tap'
  })

  await app.getByText('岑购').click()
  await expect.poll(() => getDocumentTitle(secondColumn)).not.toBe('before the second tap')
  await secondColumn.frameLocator('.web iframe').getByText('同城好物').waitFor()
  // The second tap must reuse the column and not add another frame.
  expect(page.frames().filter((frame) => frame.name() === 'second-column')).toHaveLength(1)
})
