import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, expect } from 'vitest'
import type { Phone } from '../mock/phone/main.ts'
import { SCREEN_SIZE, viewportFor } from '../mock/phone/screenSize.ts'
import { serve, type Mocks } from '../mock/serve.ts'
import { findBrowser, BROWSER_ARGS } from '../tools/browser.ts'

/** Returns the invalid calls to the host app that the mock phone has recorded. */
const readInvalidCalls = (page: Page) =>
  page.evaluate(() => {
    const { phone } = window as { phone?: Phone }
    return phone?.errors.map(({ action, note }) => `${action}: ${note}`) ?? []
  })

/** Runs in the page before the app. Sets the app's variant on `<html>`, as the published `index.html` does. */
const setVariant = (variant: string) =>
  new MutationObserver(() => {
    document.documentElement.dataset.variant = variant
  }).observe(document, { childList: true })

/** Waits for the top window of the mock phone and returns its frame, which contains the mini-app. */
export async function findTopWindow(page: Page) {
  const window = await page.waitForSelector('.screen:last-child iframe')
  return (await window.contentFrame())!
}

/** The browser is stored globally, because each test file loads this module again. */
const globals = globalThis as { browser?: Browser }

/** Returns the browser of this process. Launches it for the first test, and again after a crash. */
async function startBrowser() {
  if (!globals.browser?.isConnected()) {
    globals.browser = await chromium.launch({ executablePath: findBrowser(), args: BROWSER_ARGS })
  }
  return globals.browser
}

/**
 * Starts new mocks for a test file and opens pages in a browser. After each test it closes them and fails if
 * a page threw an error, made an invalid call to the host app, or sent a request that the server rejected.
 *
 * @example
 * const e2e = useE2e()
 * test('a user opens their points', async () => {
 *   const { app } = await e2e.openInPhone('GLJF', '/pages/integral/my')
 *   await app.getByText('积分明细').click()
 * })
 */
export function useE2e() {
  let mocks: Mocks
  let browser: Browser
  let errors: string[] = []

  beforeAll(async () => {
    mocks = await serve()
    browser = await startBrowser()
  })
  afterEach(async () => {
    mocks.server.setFaults([])
    mocks.liveRooms.setSocketFault()
    for (const context of browser.isConnected() ? browser.contexts() : []) {
      for (const page of context.pages()) errors.push(...(await readInvalidCalls(page)))
      await context.close()
    }
    const testErrors = errors
    errors = []
    expect(testErrors, 'errors of the pages').toEqual([])
    expect(mocks.server.rejectedRequests(), 'requests that the server rejected').toEqual([])
  })
  afterAll(() => mocks?.close())

  async function open(
    url: string,
    options: BrowserContextOptions = {},
    variant?: string,
  ): Promise<Page> {
    browser = await startBrowser() // starts another one if it crashed in an earlier test
    const context = await browser.newContext({ viewport: SCREEN_SIZE, hasTouch: true, ...options })
    if (variant) await context.addInitScript(setVariant, variant)
    context.setDefaultTimeout(20_000) // less than the test's own timeout, so that the error names the step
    const page = await context.newPage()
    page.on('pageerror', (error) => errors.push(String(error)))
    await page.goto(url)
    return page
  }

  /**
   * Opens a page of a mini-app in a window of the mock phone. Returns `page`, the browser tab with the
   * phone, and `app`, the frame of the mini-app.
   */
  async function openInPhone(
    app: string,
    route: string,
    { user = '林晓雨', site = 'medran', variant = '' } = {},
  ) {
    const flags = `${route.includes('?') ? '&' : '?'}hideTopView=1&showstatusbar=0`
    const link = `MediaConvergenceVelmor-${app}#${route}${flags}`
    const query = new URLSearchParams({ site, user, open: link })
    const page = await open(`${mocks.phoneUrl}?${query}`, { viewport: viewportFor() }, variant)
    return { page, app: await findTopWindow(page) }
  }

  return {
    openInPhone,
    get port() {
      return mocks.port
    },
    get server() {
      return mocks.server
    },
    /** Controls the live rooms as a producer does: changes them and sends messages to their viewers. */
    get liveRooms() {
      return mocks.liveRooms
    },
    /**
     * Opens the mock phone. It shows its home screen, or a mini-app if `query` contains `open=<link>`.
     * `viewport` is the size of the phone's screen.
     */
    openPhone: (query = '', { viewport, ...options }: BrowserContextOptions = {}) =>
      open(`${mocks.phoneUrl}${query}`, {
        ...options,
        viewport: viewportFor(viewport ?? SCREEN_SIZE),
      }),
    /** Opens a URL in an ordinary browser. */
    openInBrowser: (link: string) => open(link),
    /** Opens the published web page of a mini-app in an ordinary browser, e.g. `GLJF/index.html#/`. */
    openWebPage: (path: string, options?: BrowserContextOptions) =>
      open(`http://medran.localhost:${mocks.port}/h5/${path}`, options),
  }
}
