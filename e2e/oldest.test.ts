/*
 * Starts every app and fails if it shows nothing or reports an error. The first group runs them in
 * an old Chromium against the mock servers, both inside the phone and directly in the browser. The
 * second opens the built files from disk in a current browser, without any server.
 */
import { resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { chromium, type Browser } from 'playwright-core'
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { serve, type StandIns } from '../mock/serve.ts'
import { appNames } from '../tools/apps.ts'
import { findBrowser } from '../tools/browser.ts'
import { firstScreenOf } from '../tools/firstScreens.ts'
import { launchOldest, runsHere, type OldestBrowser } from '../tools/oldestBrowser.ts'

describe('in Chromium 64, which exists for Linux on x64 alone', { skip: !runsHere }, () => {
  let standIns: StandIns
  let browser: OldestBrowser
  beforeAll(async () => {
    standIns = await serve()
    browser = await launchOldest()
  })
  afterAll(async () => {
    // `?.` matters when `beforeAll` fails halfway: what did start is still closed.
    await browser?.close()
    await standIns?.close()
  })

  /** Opens an address and waits for what `selector` finds in a document there. */
  async function see(address: string, place: string, selector: string) {
    const page = await browser.open(address)
    // `place` is source code that gives a document, and it is evaluated in the browser. The
    // selector stands between single quotes, so it can't contain any itself.
    const found = `(${place}.querySelector('${selector}') || document.head).innerText`
    await expect.poll(() => page.evaluate(found)).toMatch(/\S/)
    expect(page.faults).toEqual([])
    return page
  }

  test.each(appNames())('%s shows its first screen in the phone', async (app) => {
    const { route, content, site = 'medran' } = firstScreenOf(app)
    const open = `MediaConvergenceVelmor-${app}${route}`
    // Encodes the route, so that a `#` in it stays part of `open`.
    const query = new URLSearchParams({ site, user: '林晓雨', open })
    // Reading `contentDocument` requires that the app has the same origin as the phone.
    const window = "document.querySelector('.screen:last-child iframe').contentDocument"
    const page = await see(`${standIns.phone}?${query}`, window, content)
    expect(await page.evaluate('phone.faults')).toEqual([])
    await page.close()
  })

  test.each(appNames())('%s shows its first screen in a browser', async (app) => {
    const { route, content, site = 'medran' } = firstScreenOf(app)
    const address = `http://${site}.localhost:${standIns.port}/h5/${app}/index.html${route}`
    const page = await see(address, 'document', content)
    await page.close()
  })
})

describe('from a folder', () => {
  let browser: Browser
  beforeAll(async () => {
    browser = await chromium.launch({ executablePath: findBrowser() })
  })
  afterAll(() => browser?.close())

  test.each(appNames())('%s starts', async (app) => {
    const page = await browser.newPage()
    const faults: Error[] = []
    // Must be registered before `goto`, or errors during the start would be missed.
    page.on('pageerror', (error) => faults.push(error))
    // The apps have to be built first; `DIST` can name another folder than `dist`.
    const file = resolve(process.env.DIST ?? 'dist', app, 'index.html')
    await page.goto(`${pathToFileURL(file)}${firstScreenOf(app).route}`)
    // No media centre answers there, so an app may have little to show.
    await page.waitForSelector('.page > *', { state: 'attached' })
    expect(faults).toEqual([])
  })
})
