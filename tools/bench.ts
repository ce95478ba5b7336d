import { mkdirSync, writeFileSync } from 'node:fs'
import { chromium, type Browser, type Page } from 'playwright-core'
import { SCREEN_SIZE } from '../mock/phone/screenSize.ts'
import { serve } from '../mock/serve.ts'
import { getAppNames, buildApps } from './apps.ts'
import { ensureBrowser } from './browser.ts'
import { startPageOf, type StartPage } from './startPages.ts'

// Measures the built apps on a slow phone and compares them with limits that are a little above the values
// of January 2027, so that "TOO MUCH" means a regression. Run it on an idle machine.

interface Limits {
  /** Size of the scripts that load before the first content, in KB. */
  scriptSize: number
  /** Time until the first content in a browser, divided by that of a static page with the same text. */
  timeRatio: number
  /** Time until the first content in the host app, in ms. */
  firstContentInHost: number
}

const LIMITS: Record<string, Limits> = {
  BROADCAST: { scriptSize: 53, timeRatio: 3.9, firstContentInHost: 600 },
  Circle: { scriptSize: 73, timeRatio: 5.1, firstContentInHost: 650 },
  Dizuzavurere: { scriptSize: 73, timeRatio: 4.8, firstContentInHost: 700 },
  GLJF: { scriptSize: 55, timeRatio: 4, firstContentInHost: 500 },
  Inquiry: { scriptSize: 71, timeRatio: 4.7, firstContentInHost: 600 },
  LIVE: { scriptSize: 80, timeRatio: 4.6, firstContentInHost: 700 },
  QV_Client: { scriptSize: 82, timeRatio: 5, firstContentInHost: 700 },
  decoration_h5: { scriptSize: 70, timeRatio: 4.6, firstContentInHost: 850 },
  zorSearch: { scriptSize: 58, timeRatio: 4.3, firstContentInHost: 480 },
  zorUserCenter: { scriptSize: 74, timeRatio: 4.1, firstContentInHost: 480 },
}

/** Pages with lists that are scrolled to 1,000 rows. */
const longLists: Record<string, StartPage> = {
  BROADCAST: {
    route: '#/pages/broadcast/pages/programDetails/index?programId=101',
    content: '.episode-title',
  },
  QV_Client: { route: '#/pages/home/index', content: '.news-headline' },
  zorSearch: { route: '#/?pageType=4', content: '.goods-item' },
}

const RUNS = 5
const CPU_SLOWDOWN = 4
const MOBILE_NETWORK = {
  offline: false,
  latency: 150,
  downloadThroughput: 200e3,
  uploadThroughput: 90e3,
}
const NO_DELAY = { ...MOBILE_NETWORK, latency: 0, downloadThroughput: -1, uploadThroughput: -1 }

const median = (numbers: number[]) => numbers.sort((a, b) => a - b)[numbers.length >> 1]!
const formatMs = (time: number) => `${Math.round(time)} ms`

declare global {
  interface Window {
    reportPaint: (time: number) => void
    slowFrames: number[]
  }
}

/** Opens a URL as on a slow phone and waits until an element that matches `content` is painted. */
async function openPage(browser: Browser, url: string, content: string, network = MOBILE_NETWORK) {
  const context = await browser.newContext({ viewport: SCREEN_SIZE, hasTouch: true })
  const paintTime = new Promise<number>((resolve) =>
    context.exposeBinding('reportPaint', (_source, time: number) => resolve(time)),
  )
  await context.addInitScript((selector) => {
    const observer = new MutationObserver(() => {
      if (!document.querySelector(selector)) return
      observer.disconnect()
      // The second callback runs after the first frame was painted. `setTimeout` would also wait for images.
      requestAnimationFrame(() =>
        requestAnimationFrame(() => window.reportPaint(performance.now())),
      )
    })
    observer.observe(document, { childList: true, subtree: true })
  }, content)

  const page = await context.newPage()
  const session = await context.newCDPSession(page)
  await session.send('Network.enable')
  await session.send('Network.emulateNetworkConditions', network)
  await session.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  const scriptRequests = new Set<string>()
  let scriptBytes = 0
  session.on('Network.responseReceived', ({ requestId, type }) => {
    if (type === 'Script') scriptRequests.add(requestId)
  })
  session.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (scriptRequests.has(requestId)) scriptBytes += encodedDataLength
  })

  await page.goto(url, { waitUntil: 'commit' })
  const time = await Promise.race([
    paintTime,
    new Promise<never>((_, reject) => {
      setTimeout(() => reject(new Error(`No ${content} on ${url}`)), 60_000).unref()
    }),
  ])
  return { page, time, scriptBytes, close: () => context.close() }
}

/**
 * Visits a page several times, each time without a cache. Returns the median time until the first content,
 * the size of the scripts and the visible lines of text.
 */
async function measureFirstContent(
  browser: Browser,
  url: string,
  content: string,
  network = MOBILE_NETWORK,
) {
  const times: number[] = []
  let scriptSize = 0
  let lines: string[] = []
  for (let run = 0; run < RUNS; run++) {
    const visit = await openPage(browser, url, content, network)
    times.push(visit.time)
    scriptSize = visit.scriptBytes / 1000
    lines = (await visit.page.innerText('body')).split('\n').filter(Boolean)
    await visit.close()
  }
  return { time: median(times), scriptSize, lines }
}

const escapeHtml = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')

/** Returns a page without scripts that shows the same lines of text. */
const renderStaticPage = (lines: string[]) => `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>Static</title>
  <style>body { margin: 16px; font: 15px/1.5 sans-serif } p { margin: 0 0 12px }</style>
  ${lines.map((line) => `<p>${escapeHtml(line)}</p>`).join('\n  ')}
  <p id="end"></p>
</html>
`

/**
 * Scrolls down until the list has rendered the row with this number. Returns the number of elements on the
 * page.
 */
async function scrollToRow(page: Page, rowNumber: number) {
  const lastRow = page.locator('[aria-posinset]').last()
  while (Number(await lastRow.getAttribute('aria-posinset')) < rowNumber) {
    await page.mouse.wheel(0, 3000)
    await page.waitForTimeout(30)
  }
  await page.waitForTimeout(500) // the list renders the rows around the visible ones a little later
  return page.locator('*').count()
}

/** Converts an image to JPEG by taking a screenshot of it. */
async function toJpeg(browser: Browser, url: string) {
  const page = await browser.newPage({ viewport: { width: 300, height: 300 } })
  await page.goto(url)
  const jpeg = await page.screenshot({ type: 'jpeg' })
  await page.close()
  return jpeg
}

/**
 * Returns the number of elements on the page with 50 and with 1,000 rows, and the duration of the longest
 * frame while scrolling back: 0 if all frames take less than 50 ms.
 *
 * @param photo replaces all images, because the mock server's SVGs take much longer to render than real
 * photos
 */
async function measureLongList(browser: Browser, url: string, content: string, photo: Buffer) {
  const { page, close } = await openPage(browser, url, content, NO_DELAY)
  await page.route('**/pictures/**', (route) =>
    route.fulfill({ body: photo, contentType: 'image/jpeg' }),
  )
  await page.mouse.move(SCREEN_SIZE.width / 2, SCREEN_SIZE.height / 2)
  const elementsWith50Rows = await scrollToRow(page, 50)
  const elementsWith1000Rows = await scrollToRow(page, 1000)
  await page.evaluate(() => {
    window.slowFrames = []
    new PerformanceObserver((list) =>
      window.slowFrames.push(...list.getEntries().map((frame) => frame.duration)),
    ).observe({ type: 'long-animation-frame' }) // frames over 50 ms
  })
  const longestFrames: number[] = []
  for (let run = 0; run < RUNS; run++) {
    for (let step = 0; step < 40; step++) {
      await page.mouse.wheel(0, -300)
      await page.waitForTimeout(16)
    }
    longestFrames.push(await page.evaluate(() => Math.max(0, ...window.slowFrames.splice(0))))
  }
  await close()
  return { elementsWith50Rows, elementsWith1000Rows, longestFrame: median(longestFrames) }
}

function printResult(label: string, value: string, isWithinLimit: boolean) {
  console.log(`  ${label.padEnd(28)} ${value}${isWithinLimit ? '' : '  TOO MUCH'}`)
}

process.env.DIST = '.cache/bench'
const executablePath = ensureBrowser()
const requestedApps = process.argv.slice(2)
const apps = requestedApps.length ? requestedApps : getAppNames()
await buildApps(apps)
const mocks = await serve()
const webRootOf = ({ site = 'medran' }: StartPage) => `http://${site}.localhost:${mocks.port}/h5`
const browser = await chromium.launch({ executablePath })
const photo = await toJpeg(browser, `http://medran.localhost:${mocks.port}/pictures/product/1.svg`)

for (const app of apps) {
  console.log(`\n${app}`)
  const limits = LIMITS[app]
  if (!limits) throw new Error(`Add the limits of ${app} to tools/bench.ts.`)
  const startPage = startPageOf(app)
  const urlOf = (page: StartPage) => `${webRootOf(page)}/${app}/index.html${page.route}`

  const inBrowser = await measureFirstContent(browser, urlOf(startPage), startPage.content)
  mkdirSync('.cache/bench/static', { recursive: true })
  writeFileSync('.cache/bench/static/index.html', renderStaticPage(inBrowser.lines))
  const staticUrl = `${webRootOf(startPage)}/static/index.html`
  const staticPage = await measureFirstContent(browser, staticUrl, '#end')
  const ratio = inBrowser.time / staticPage.time
  printResult(
    'scripts before first content',
    `${inBrowser.scriptSize.toFixed(0)} KB`,
    inBrowser.scriptSize <= limits.scriptSize,
  )
  printResult(
    'first content',
    `${formatMs(inBrowser.time)}, ${ratio.toFixed(1)} times the static page's`,
    ratio <= limits.timeRatio,
  )

  // In the host app, the files of the mini-app are on the phone. So only requests to the server are slow.
  mocks.server.setFaults([{ path: '', kind: 'late', ms: MOBILE_NETWORK.latency }])
  const link = encodeURIComponent(`MediaConvergenceVelmor-${app}${startPage.route}`)
  const inHost = await measureFirstContent(
    browser,
    `${mocks.phoneUrl}?site=${startPage.site ?? 'medran'}&open=${link}`,
    startPage.content,
    NO_DELAY,
  )
  mocks.server.setFaults([])
  printResult(
    'first content in the host',
    formatMs(inHost.time),
    inHost.time <= limits.firstContentInHost,
  )

  const list = longLists[app]
  if (!list) continue
  const { elementsWith50Rows, elementsWith1000Rows, longestFrame } = await measureLongList(
    browser,
    urlOf(list),
    list.content,
    photo,
  )
  printResult(
    'longest frame in 1,000 rows',
    longestFrame ? formatMs(longestFrame) : 'under 50 ms',
    !longestFrame,
  )
  printResult(
    'elements with 1,000 rows',
    `${elementsWith1000Rows}, with 50 rows ${elementsWith50Rows}`,
    elementsWith1000Rows <= elementsWith50Rows * 1.2,
  )
}

await browser.close()
await mocks.close()
