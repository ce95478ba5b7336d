import { mkdirSync, writeFileSync } from 'node:fs'
import { chromium, type Browser, type Page } from 'playwright-core'
import { SCREEN } from '../mock/phone/screen.ts'
import { serve } from '../mock/serve.ts'
import { appNames, buildApps } from './apps.ts'
import { ensureBrowser } from './browser.ts'
import { firstScreenOf, type Place } from './firstScreens.ts'

/** Lists that grow to 1,000 rows. */
const lists: Record<string, Place> = {
  BROADCAST: {
    route: '#/pages/broadcast/pages/programDetails/index?programId=101',
    content: '.episode-title',
  },
  QV_Client: { route: '#/pages/home/index', content: '.news-headline' },
  zorSearch: { route: '#/?pageType=4', content: '.goods-item' },
}

const RUNS = 5
/** A cheap phone on a slow mobile network. */
const SLOWER = 4
const NETWORK = { offline: false, latency: 150, downloadThroughput: 200e3, uploadThroughput: 90e3 }
const NEAR = { ...NETWORK, latency: 0, downloadThroughput: -1, uploadThroughput: -1 }

const median = (numbers: number[]) => numbers.sort((a, b) => a - b)[numbers.length >> 1]!
const ms = (time: number) => `${Math.round(time)} ms`

declare global {
  interface Window {
    reportPaint: (time: number) => void
    slowFrames: number[]
  }
}

/** Opens an address on the slow phone and waits until `content` was painted. */
async function open(browser: Browser, url: string, content: string, network = NETWORK) {
  const context = await browser.newContext({ viewport: SCREEN, hasTouch: true })
  const painted = new Promise<number>((done) =>
    context.exposeBinding('reportPaint', (_source, time: number) => done(time)),
  )
  await context.addInitScript((selector) => {
    const watch = new MutationObserver(() => {
      if (!document.querySelector(selector)) return
      watch.disconnect()
      // The next frame begins once this one is painted. A timer would wait for the pictures, too.
      requestAnimationFrame(() =>
        requestAnimationFrame(() => window.reportPaint(performance.now())),
      )
    })
    watch.observe(document, { childList: true, subtree: true })
  }, content)

  const page = await context.newPage()
  const session = await context.newCDPSession(page)
  await session.send('Network.enable')
  await session.send('Network.emulateNetworkConditions', network)
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER })
  const scripts = new Set<string>()
  let scriptBytes = 0
  session.on('Network.responseReceived', ({ requestId, type }) => {
    if (type === 'Script') scripts.add(requestId)
  })
  session.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (scripts.has(requestId)) scriptBytes += encodedDataLength
  })

  await page.goto(url, { waitUntil: 'commit' })
  const time = await Promise.race([
    painted,
    new Promise<never>((_, fail) => {
      setTimeout(() => fail(new Error(`Nothing of ${content} came on ${url}`)), 60_000).unref()
    }),
  ])
  return { page, time, scriptBytes, close: () => context.close() }
}

/** The median of several first visits, and the text that then stood on the screen. */
async function firstContent(browser: Browser, url: string, content: string, network = NETWORK) {
  const times: number[] = []
  let kilobytes = 0
  let lines: string[] = []
  for (let run = 0; run < RUNS; run++) {
    const visit = await open(browser, url, content, network)
    times.push(visit.time)
    kilobytes = visit.scriptBytes / 1000
    lines = (await visit.page.innerText('body')).split('\n').filter(Boolean)
    await visit.close()
  }
  return { time: median(times), kilobytes, lines }
}

const escape = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;')

/** The same text as a person would write it by hand: one page, no script. */
const staticPage = (lines: string[]) => `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>Static</title>
  <style>body { margin: 16px; font: 15px/1.5 sans-serif } p { margin: 0 0 12px }</style>
  ${lines.map((line) => `<p>${escape(line)}</p>`).join('\n  ')}
  <p id="end"></p>
</html>
`

const FEW = 50
const MANY = 1000

/** Scrolls on until so many rows have been on the screen, and counts the document's elements. */
async function scrollToRow(page: Page, wanted: number) {
  const lastDrawn = page.locator('[aria-posinset]').last()
  while (Number(await lastDrawn.getAttribute('aria-posinset')) < wanted) {
    await page.mouse.wheel(0, 3000)
    await page.waitForTimeout(30)
  }
  await page.waitForTimeout(500) // after a leap the rows around are drawn a moment later
  return page.locator('*').count()
}

/** The centre draws its pictures; real ones are photographs, which cost a page far less. */
async function photograph(browser: Browser, url: string) {
  const page = await browser.newPage({ viewport: { width: 300, height: 300 } })
  await page.goto(url)
  const photo = await page.screenshot({ type: 'jpeg' })
  await page.close()
  return photo
}

/** Sizes of the document with few and with many rows, and the longest frame of a scroll back. */
async function longList(browser: Browser, url: string, content: string, photo: Buffer) {
  const { page, close } = await open(browser, url, content, NEAR)
  await page.route('**/pictures/**', (route) =>
    route.fulfill({ body: photo, contentType: 'image/jpeg' }),
  )
  await page.mouse.move(SCREEN.width / 2, SCREEN.height / 2)
  const few = await scrollToRow(page, FEW)
  const many = await scrollToRow(page, MANY)
  await page.evaluate(() => {
    window.slowFrames = []
    new PerformanceObserver((list) =>
      window.slowFrames.push(...list.getEntries().map((frame) => frame.duration)),
    ).observe({ type: 'long-animation-frame' }) // reports those over 50 ms
  })
  const longest: number[] = []
  for (let run = 0; run < RUNS; run++) {
    for (let step = 0; step < 40; step++) {
      await page.mouse.wheel(0, -300)
      await page.waitForTimeout(16)
    }
    longest.push(await page.evaluate(() => Math.max(0, ...window.slowFrames.splice(0))))
  }
  await close()
  return { few, many, slowest: median(longest) }
}

const tell = (what: string, found: string, good = true) =>
  console.log(`  ${what.padEnd(28)} ${found}${good ? '' : '  TOO MUCH'}`)

process.env.DIST = '.cache/bench'
const executablePath = ensureBrowser()
const names = process.argv.slice(2).length ? process.argv.slice(2) : appNames()
await buildApps(names)
const standIns = await serve()
const webOf = ({ site = 'medran' }: Place) => `http://${site}.localhost:${standIns.port}/h5`
const browser = await chromium.launch({ executablePath })
const photo = await photograph(
  browser,
  `http://medran.localhost:${standIns.port}/pictures/product/1.svg`,
)

for (const name of names) {
  console.log(`\n${name}`)
  const first = firstScreenOf(name)
  const address = (place: Place) => `${webOf(place)}/${name}/index.html${place.route}`

  const app = await firstContent(browser, address(first), first.content)
  mkdirSync('.cache/bench/static', { recursive: true })
  writeFileSync('.cache/bench/static/index.html', staticPage(app.lines))
  const page = await firstContent(browser, `${webOf(first)}/static/index.html`, '#end')
  const ratio = app.time / page.time
  tell('script before first content', `${app.kilobytes.toFixed(0)} KB`, app.kilobytes <= 80)
  tell('first content', `${ms(app.time)}, ${ratio.toFixed(1)} times the static page's`, ratio <= 3)

  // In the host the app's files lie in the phone: only what it asks of the centre takes its time.
  standIns.centre.trouble([{ path: '', kind: 'late', ms: NETWORK.latency }])
  const link = encodeURIComponent(`MediaConvergenceVelmor-${name}${first.route}`)
  const phone = await firstContent(
    browser,
    `${standIns.phone}?site=${first.site ?? 'medran'}&open=${link}`,
    first.content,
    NEAR,
  )
  standIns.centre.trouble([])
  tell('first content in the host', ms(phone.time), phone.time < 1000)

  const list = lists[name]
  if (!list) continue
  const { few, many, slowest } = await longList(browser, address(list), list.content, photo)
  tell('longest frame in 1,000 rows', slowest ? ms(slowest) : 'under 50 ms', !slowest)
  tell('elements with 1,000 rows', `${many}, with 50 rows ${few}`, many <= few * 1.2)
}

await browser.close()
await standIns.close()
