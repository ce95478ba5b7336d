import type { Browser, Page, Request } from 'playwright-core'
import { SCREEN_SIZE } from '../mock/phone/screenSize.ts'
import { findAccessibilityIssues } from './accessibility.ts'
import type { Chromium64 } from './chromium64.ts'
import { NOW } from './frozenClock.ts'
import { browserOptionsOf, createPage, type Screen } from './screens.ts'

/** Milliseconds after which a page that doesn't stop changing is captured as it is. */
const MAX_WAIT = 30_000

/**
 * Script that stops everything that changes by itself: carousels, videos, audio and the clock. The time still
 * increases by a millisecond each time it is read, because Vue compares the times of events.
 */
const freezePageScript = `{
  const { Date, setTimeout, requestAnimationFrame } = window
  let time = ${NOW.getTime()}
  const now = () => time++
  window.Date = class extends Date {
    constructor(...parts) {
      super(...(parts.length ? parts : [now()]))
    }
  }
  window.Date.now = now
  window.setTimeout = (run, delay = 0, ...more) => delay < 3000 ? setTimeout(run, delay, ...more) : 0
  window.requestAnimationFrame = (run) => requestAnimationFrame(() => run(0))
  HTMLMediaElement.prototype.play = () => Promise.reject(new DOMException('', 'NotAllowedError'))
}`

/** Script that ends all animations at once. Playwright has an option for that, Chromium 64 hasn't. */
const endAnimationsScript = `addEventListener('DOMContentLoaded', () => {
  const rules = 'animation-duration: 1ms !important; animation-delay: 0s !important;'
    + 'animation-iteration-count: 1 !important; transition-duration: 1ms !important;'
  const style = document.createElement('style')
  style.textContent = '*, ::before, ::after {' + rules + '}'
  document.head.appendChild(style)
})`

/** The mock phone's screen, without the navigation keys below it. */
const screenshotArea = { x: 0, y: 0, ...SCREEN_SIZE }

interface OpenedScreen {
  hasPendingRequests: () => boolean
  takeScreenshot: () => Promise<Buffer>
  findIssues: () => Promise<string[]>
  close: () => Promise<void>
}

/** Returns a function that returns whether the page has pending requests. */
function watchRequests(page: Page) {
  const pendingRequests = new Set<Request>()
  page.on('request', (request) => pendingRequests.add(request))
  page.on('requestfinished', (request) => pendingRequests.delete(request))
  page.on('requestfailed', (request) => pendingRequests.delete(request))
  return () => pendingRequests.size > 0
}

export type OpenScreen = (screen: Screen, port: number) => Promise<OpenedScreen>

export const openInCurrentBrowser =
  (browser: Browser): OpenScreen =>
  async (screen, port) => {
    const { context, page, url } = await createPage(browser, screen, port)
    await context.addInitScript({ content: freezePageScript })
    const hasPendingRequests = watchRequests(page)
    await page.goto(url)
    return {
      hasPendingRequests,
      takeScreenshot: () => page.screenshot({ animations: 'disabled', clip: screenshotArea }),
      findIssues: () => findAccessibilityIssues(page, screen.app),
      close: () => context.close(),
    }
  }

/** Opens screens in Chromium 64. Live streams stay black, because this build can't play MP4. */
export const openInChromium64 =
  (browser: Chromium64): OpenScreen =>
  async (screen, port) => {
    const { url, viewport, userAgent, scripts } = browserOptionsOf(screen, port)
    const page = await browser.open(url, {
      ...viewport,
      userAgent,
      scripts: [...scripts, freezePageScript, endAnimationsScript],
    })
    return {
      hasPendingRequests: page.hasPendingRequests,
      takeScreenshot: () => page.screenshot(screenshotArea),
      findIssues: async () => [], // a run without `--oldest` finds them
      close: page.close,
    }
  }

/** Opens a screen and takes a screenshot as soon as nothing has changed for 750 ms. */
export async function captureScreen(openScreen: OpenScreen, screen: Screen, port: number) {
  const openedScreen = await openScreen(screen, port)
  let image: Buffer = Buffer.alloc(0)
  let unchangedCount = 0
  const endTime = performance.now() + MAX_WAIT
  do {
    await new Promise((resolve) => setTimeout(resolve, 250))
    const nextImage = await openedScreen.takeScreenshot()
    const isUnchanged = !openedScreen.hasPendingRequests() && nextImage.equals(image)
    unchangedCount = isUnchanged ? unchangedCount + 1 : 0
    image = nextImage
  } while (unchangedCount < 3 && performance.now() < endTime)
  const issues = await openedScreen.findIssues()
  await openedScreen.close()
  return { image, issues }
}
