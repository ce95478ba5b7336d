import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, expect } from 'vitest'
import type { Phone } from '../mock/phone/main.ts'
import { SCREEN, windowFor } from '../mock/phone/screen.ts'
import { serve, type StandIns } from '../mock/serve.ts'
import { findBrowser, FRUGAL } from '../tools/browser.ts'

/** Messages that pages sent and no host would understand. */
const phoneFaults = (page: Page) =>
  page.evaluate(() => {
    const { phone } = window as { phone?: Phone }
    return phone?.faults.map(({ action, remark }) => `${action}: ${remark}`) ?? []
  })

/** Names the app's variant in the page, as a publisher may do, before its scripts read it. */
const publishAs = (variant: string) =>
  new MutationObserver(() => {
    document.documentElement.dataset.variant = variant
  }).observe(document, { childList: true })

/** The page in the window on top, as soon as it is there. */
export async function topWindow(page: Page) {
  const window = await page.waitForSelector('.screen:last-child iframe')
  return (await window.contentFrame())!
}

/** What outlasts a file of journeys, whose modules go with it. */
const kept = globalThis as { browser?: Browser }

/** The browser of this process, which goes on to the next file and ends with the last one. */
async function startBrowser() {
  if (!kept.browser?.isConnected()) {
    kept.browser = await chromium.launch({ executablePath: findBrowser(), args: FRUGAL })
  }
  return kept.browser
}

/** The stand-ins, fresh for one file of journeys, and a browser. */
export function useStage() {
  let standIns: StandIns
  let browser: Browser
  let faults: string[] = []

  beforeAll(async () => {
    standIns = await serve({ apps: process.env.DIST ? 'built' : 'live' })
    browser = await startBrowser()
  })
  afterEach(async () => {
    standIns.centre.trouble([])
    standIns.rooms.trouble()
    for (const context of browser.isConnected() ? browser.contexts() : []) {
      for (const page of context.pages()) faults.push(...(await phoneFaults(page)))
      await context.close()
    }
    const seen = faults
    faults = []
    expect(seen, 'what went wrong unseen').toEqual([])
    expect(standIns.centre.refused(), 'calls that the centre refused').toEqual([])
  })
  afterAll(() => standIns?.close())

  async function open(
    url: string,
    options: BrowserContextOptions = {},
    variant?: string,
  ): Promise<Page> {
    browser = await startBrowser() // the former may have crashed: then the journey has another try
    const context = await browser.newContext({ viewport: SCREEN, hasTouch: true, ...options })
    if (variant) await context.addInitScript(publishAs, variant)
    context.setDefaultTimeout(20_000) // tells which step waits, before the journey itself is over
    const page = await context.newPage()
    page.on('pageerror', (error) => faults.push(String(error)))
    await page.goto(url)
    return page
  }

  /** A page of a mini-app in a window of its own, as the phone opens it. */
  async function inPhone(
    app: string,
    route: string,
    { user = '林晓雨', site = 'medran', variant = '' } = {},
  ) {
    const flags = `${route.includes('?') ? '&' : '?'}hideTopView=1&showstatusbar=0`
    const link = `MediaConvergenceVelmor-${app}#${route}${flags}`
    const query = new URLSearchParams({ site, user, open: link })
    const page = await open(`${standIns.phone}?${query}`, { viewport: windowFor() }, variant)
    return { page, app: await topWindow(page) }
  }

  return {
    inPhone,
    get port() {
      return standIns.port
    },
    get centre() {
      return standIns.centre
    },
    /** The live rooms' producer. */
    get rooms() {
      return standIns.rooms
    },
    /** The phone's home screen, or what `query` has it open at once; its screen is as large as `viewport`. */
    phone: (query = '', { viewport, ...options }: BrowserContextOptions = {}) =>
      open(`${standIns.phone}${query}`, { ...options, viewport: windowFor(viewport ?? SCREEN) }),
    /** Whatever a link leads to, in a plain browser. */
    browser: (link: string) => open(link),
    /** A mini-app as the media centre publishes it, in a plain browser. */
    web: (address: string, options?: BrowserContextOptions) =>
      open(`http://medran.localhost:${standIns.port}/h5/${address}`, options),
  }
}
