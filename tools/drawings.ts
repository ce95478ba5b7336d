import type { Browser, Page, Request } from 'playwright-core'
import { SCREEN } from '../mock/phone/screen.ts'
import { findBarriers } from './barriers.ts'
import type { OldestBrowser } from './oldestBrowser.ts'
import { needsOf, newPage, type Screen } from './screens.ts'

/** Every screen is drawn at this moment, so that two pictures of it can be compared. */
export const NOW = new Date(2026, 2, 12, 10)
/** Milliseconds after which a screen that goes on changing is taken as it is. */
const LONGEST = 30_000

/**
 * In the pages the clock all but stands (Vue tells events apart by their times), and so does what
 * goes on by itself: slides, films and sound.
 */
const holdStill = `{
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

/** Whatever moves is at its end at once: today's tools see to that by themselves. */
const endAnimations = `addEventListener('DOMContentLoaded', () => {
  const rules = 'animation-duration: 1ms !important; animation-delay: 0s !important;'
    + 'animation-iteration-count: 1 !important; transition-duration: 1ms !important;'
  const style = document.createElement('style')
  style.textContent = '*, ::before, ::after {' + rules + '}'
  document.head.appendChild(style)
})`

/** The page's part of the window: the phone has its keys below. */
const clip = { x: 0, y: 0, ...SCREEN }

/** A screen that is open to be drawn. */
interface Drawing {
  /** Whether it waits for something from the servers. */
  isWaiting: () => boolean
  draw: () => Promise<Buffer>
  /** What keeps somebody from using it. */
  barriers: () => Promise<string[]>
  close: () => Promise<void>
}

function watchRequests(page: Page) {
  const pending = new Set<Request>()
  page.on('request', (request) => pending.add(request))
  page.on('requestfinished', (request) => pending.delete(request))
  page.on('requestfailed', (request) => pending.delete(request))
  return () => pending.size > 0
}

export type Open = (screen: Screen, port: number) => Promise<Drawing>

export const inToday =
  (browser: Browser): Open =>
  async (screen, port) => {
    const { context, page, address } = await newPage(browser, screen, port)
    await context.addInitScript({ content: holdStill })
    const isWaiting = watchRequests(page)
    await page.goto(address)
    return {
      isWaiting,
      draw: () => page.screenshot({ animations: 'disabled', clip }),
      barriers: () => findBarriers(page, screen.app),
      close: () => context.close(),
    }
  }

/** Its build plays no MP4, as phones do: streams stay dark there. */
export const inOldest =
  (browser: OldestBrowser): Open =>
  async (screen, port) => {
    const { address, viewport, userAgent, scripts } = needsOf(screen, port)
    const page = await browser.open(address, {
      ...viewport,
      userAgent,
      scripts: [...scripts, holdStill, endAnimations],
    })
    return {
      isWaiting: page.isWaiting,
      draw: () => page.screenshot(clip),
      barriers: async () => [], // today's browser finds them
      close: page.close,
    }
  }

/** The screen when nothing changes there any more. */
export async function take(open: Open, screen: Screen, port: number) {
  const drawing = await open(screen, port)
  let picture: Buffer = Buffer.alloc(0)
  let still = 0
  const end = performance.now() + LONGEST
  do {
    await new Promise((later) => setTimeout(later, 250))
    const next = await drawing.draw()
    still = !drawing.isWaiting() && next.equals(picture) ? still + 1 : 0
    picture = next
  } while (still < 3 && performance.now() < end)
  const barriers = await drawing.barriers()
  await drawing.close()
  return { picture, barriers }
}
