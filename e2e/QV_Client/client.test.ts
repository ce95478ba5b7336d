/*
 * Runs the news client end to end, mostly in an iframe of the simulated phone page, and compares
 * what it shows with what the simulated servers logged. `open` gives back two handles: through
 * `page` a test plays the host app and its user switches, through `app` it acts in the client.
 * `stage.centre` is the link to the servers, where `trouble` plants a fault and `calls` is the log
 * that `callsOf` filters. A fault has to be planted before the action that sends the request.
 */
import type { Frame, FrameLocator } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

/**
 * The whole link becomes one value in the phone's own query, so it is encoded: a bare `&` would
 * cut it off before `showstatusbar`, and a bare `#` would end the query.
 */
const address = (route = '/') =>
  encodeURIComponent(`MediaConvergenceVelmor-QV_Client#${route}?hideTopView=1&showstatusbar=0`)

/** The news client in the phone, as soon as it shows something. */
async function open(settings = '', viewport = { width: 375, height: 812 }) {
  // `settings` is appended behind the `open` parameter, so it has to be empty or begin with `&`.
  const page = await stage.phone(`?open=${address()}${settings}`, { viewport })
  const window = await page.waitForSelector('.screen:last-child iframe')
  const app = (await window.contentFrame())!
  await app.waitForSelector('.page *')
  return { page, app }
}

/** Searches the news, which asks the servers in the name of whoever reads. */
async function search(app: Frame, words: string) {
  await app.locator('input').fill(words)
  await app.locator('input').press('Enter')
}

/**
 * Filters the log at the moment of the call, so code that waits for a request has to call it again
 * in each poll.
 */
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

const titleOf = (app: FrameLocator) => app.locator('html').evaluate(() => document.title)
/**
 * An image that is still loading or broken has a natural width of 0.
 */
const widthOf = (picture: Element) => (picture as HTMLImageElement).naturalWidth

/** Shares of red, green and blue: a darker shade, which is easier to read, has the same. */
function hueOf(colour: string) {
  const parts = /^#/.test(colour)
    ? colour.match(/\w\w/g)!.map((part) => parseInt(part, 16))
    : colour.match(/\d+/g)!.map(Number)
  const sum = parts.reduce((one, other) => one + other)
  return parts.map((part) => part / sum)
}

test('each edition has its own name or logo, colour and tabs', async () => {
  // An edition that is missing here is expected to show neither a logo nor tabs.
  const tabs: Record<string, string> = {
    vandemir: '首页 服务 聚焦 岑购 我的',
    test: '首页 服务 聚焦 岑购 我的',
    brastel: '首页 泓远号 视频 集团报 我的',
  }
  // These take precedence over the `color` of the edition, which counts for all others.
  const colors: Record<string, string> = {
    vandemir: '#e61616',
    test: '#E02717',
    brastel: '#007aff',
  }
  const { page } = await open()
  for (const { host, name, color } of editions) {
    await page.goto(`${new URL(page.url()).origin}/?site=${host}&open=${address()}`)
    // A frame locator looks the iframe up again at each use, so it finds the client of the edition
    // just loaded, while the frame from `open` belongs to the page before.
    const app = page.frameLocator('.screen:last-child iframe')
    await expect.poll(() => titleOf(app)).toBe(name)
    const logo = app.locator('.home-nav img')
    expect(await logo.count()).toBe(tabs[host] ? 1 : 0)
    if (tabs[host]) await expect.poll(() => logo.evaluate(widthOf)).toBeGreaterThan(0)
    const shown = app.locator('.tab')
    const names = await shown.evaluateAll((all) =>
      all.map((tab) => tab.textContent!.trim() || tab.querySelector('img')!.alt),
    )
    expect(names.join(' ')).toBe(tabs[host] ?? '')
    const theme = await app
      .locator('html')
      .evaluate((page) => getComputedStyle(page).getPropertyValue('--theme'))
    // With two digits, shares may differ by less than 0.005, which leaves room for the rounding of
    // a darker shade.
    const own = hueOf(colors[host] ?? color).map((share) => expect.closeTo(share, 2))
    expect(hueOf(theme)).toEqual(own)
  }
}, 90_000) // a start for each, on a busy machine too

test('who switches accounts or logs out in the host app is somebody else to the servers, too', async () => {
  const { page, app } = await open(`&user=${encodeURIComponent(accounts[0]!.name)}`)
  // The planted token makes it visible that the switch of accounts removes it.
  await app.evaluate(() => localStorage.setItem('h5_token', 'of the first account'))
  await app.locator('.home-search').click()

  for (const { name, id } of [accounts[1]!, { name: '', id: '' }]) {
    await page.evaluate((name) => phone.logIn(name), name)
    // The client learns of the switch through the host app, so the test waits for the new id
    // before it looks at the token.
    await app.waitForFunction((id) => localStorage.getItem('userId') === id, id)
    expect(await app.evaluate(() => localStorage.getItem('h5_token'))).toBe(null)
    // Counted before the search, so that the poll waits for a new call and `at(-1)` can't be one
    // of the previous user.
    const searches = callsOf('/search/v3').length
    await search(app, '云岭')
    await expect.poll(() => callsOf('/search/v3').length).toBeGreaterThan(searches)
    expect(callsOf('/search/v3').at(-1)!.form.userId).toBe(id)
  }
})

test('a call that meets an expired token gets a new one and arrives', async () => {
  const { app } = await open(`&user=${encodeURIComponent(accounts[0]!.name)}`)
  await app.locator('.home-search').click()
  stage.centre.trouble([{ path: '/search/v3', kind: 'expired', times: 1 }])
  await search(app, '云岭')
  await app.locator('.paged-list').last().locator('.news-headline').first().waitFor()
  // The log may hold just one login by now, so a second renewal would fail here.
  expect(callsOf('/mbkt/login')).toHaveLength(1)
})

test('a silent host app leaves no empty page, and the news come as soon as it speaks', async () => {
  const { page, app } = await open('&site=vandemir&silent=1', { width: 1400, height: 900 })
  await app.locator('.load-retry').waitFor({ timeout: 15_000 })
  // The host app has to answer again before the retry, or that would meet the same silence.
  await page.locator('fieldset', { hasText: '客户端的回答' }).getByText('正常').click()
  await app.locator('.load-retry').click()
  await app.locator('.news-headline').first().waitFor()
})

test('in a plain browser it runs on its own, and invites to the host app', async () => {
  const page = await stage.web('QV_Client/index.html')
  await page.getByText('云岭融媒').first().waitFor()
  await page.locator('.qv-guide-bar').waitFor()
  // The pattern matches the fragment or, if there is none, the end of the address, so the route is
  // replaced or appended.
  await page.goto(page.url().replace(/#.*|$/, '#/pages/vdmr/life'))
  await page.getByText('页面不存在').waitFor()
})

test('a wide window splits once, and the second column shows what is opened', async () => {
  const { page, app } = await open('&site=vandemir&system=ipad', { width: 1600, height: 900 })
  const column = app.frameLocator('.second-column iframe')
  await app.getByText('点开左侧的内容').waitFor()
  await app.getByText('岑购').click()
  await column.frameLocator('.web iframe').getByText('同城好物').waitFor()
  const first = await (await app.waitForSelector('.second-column iframe')).contentFrame()
  // The title marks this document. Once the column loads afresh, the mark is gone, which shows
  // that the second tap opened the page again.
  await first!.evaluate(() => {
    document.title = 'as it was'
  })

  await app.getByText('岑购').click() // the same again
  await expect.poll(() => titleOf(column)).not.toBe('as it was')
  await column.frameLocator('.web iframe').getByText('同城好物').waitFor()
  // One frame of this name means that the page in the second column hasn't split again.
  expect(page.frames().filter((frame) => frame.name() === 'second-column')).toHaveLength(1)
})
