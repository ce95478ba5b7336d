import type { Browser, Page } from 'playwright-core'
import { serve, type StandIns } from '../mock/serve.ts'
import type { Trouble } from '../mock/server/server.ts'
import { frameOf, newPage, prepare, screensOf, sideBySide, type Screen } from './screens.ts'

/** What may go wrong around a page. */
const TROUBLES: Record<string, Trouble['kind'] | 'host'> = {
  'the centre fails': 'fail',
  'the centre hangs': 'silent',
  'the centre answers nonsense': 'nonsense',
  'a null among good entries': 'nulls',
  'empty fields are null': 'bare',
  'the host loses the first question': 'host',
}

/** Milliseconds for a page to get over its trouble, and again after that has ended; at least. */
const PATIENCE = 6000

/** In the pages all waiting is over sooner, so many times as `haste` says. */
const hurry = `{
  window.haste = 10
  const { setTimeout, setInterval, XMLHttpRequest } = window
  const sooner = (set) => (run, delay = 0, ...more) => set(run, delay / haste, ...more)
  window.setTimeout = sooner(setTimeout)
  window.setInterval = sooner(setInterval)
  const timeout = Object.getOwnPropertyDescriptor(XMLHttpRequest.prototype, 'timeout')
  Object.defineProperty(XMLHttpRequest.prototype, 'timeout', {
    ...timeout,
    set(delay) {
      timeout.set.call(this, delay / haste)
    },
  })
}`

/** The lines that can be read in the mini-app, without the invitation into the host app. */
async function read(page: Page, app: string) {
  const text =
    (await frameOf(page, app)
      ?.innerText('body')
      .catch(() => '')) ?? ''
  return text.split('\n').filter((line) => line.trim() && !line.startsWith('打开'))
}

/** Whether most of what a page shows on a good day can be read. */
const isWhole = (lines: string[], good: string[]) =>
  good.filter((line) => lines.includes(line)).length >= good.length / 2

/** Counts and times go on by themselves. */
const withoutNumbers = (lines: string[]) =>
  lines.map((line) => line.replace(/刚刚/g, '0分钟前').replace(/\d+/g, '0'))

/** What a page says otherwise than on a good day, though nothing is really missing. */
function difference(now: string[], good: string[]) {
  const [lines, expected] = [withoutNumbers(now), withoutNumbers(good)]
  const lost = expected.filter((line) => !lines.includes(line))
  const added = lines.filter((line) => !expected.includes(line))
  if (!lost.length && !added.length) return
  return `reads otherwise: ${lost.slice(0, 3).join(' | ')} → ${added.slice(0, 3).join(' | ')}`
}

/** Looks again and again until `done`, or until patience ends. */
async function until(done: () => Promise<boolean>, patience: number) {
  const end = performance.now() + patience
  while (performance.now() < end) {
    if (await done()) return true
    await new Promise((again) => setTimeout(again, 100))
  }
  return false
}

/** The document that the mini-app is in. */
const placeOf = (page: Page, { route }: Screen) =>
  route.within ? page : page.frameLocator('.screen:last-child iframe')

/** What a page shows when every service writes what it should, and how long a busy machine may take. */
async function readGood(browser: Browser, screen: Screen, standIns: StandIns) {
  const started = performance.now()
  standIns.centre.trouble([{ path: '', kind: 'plain' }])
  const { context, page, address } = await newPage(browser, screen, standIns.port)
  await page.goto(address, { waitUntil: 'networkidle' })
  const skeleton = placeOf(page, screen).locator('.hold:visible').first()
  await skeleton.waitFor({ state: 'hidden' })
  let lines: string[] = []
  const isStill = async () => {
    const former = lines.join()
    lines = await read(page, screen.app)
    return lines.join() === former
  }
  await until(isStill, PATIENCE) // what comes last may have had to wait for what came first
  await context.close()
  return { lines, patience: Math.max(PATIENCE, 3 * (performance.now() - started)) }
}

/** Opens a page in trouble, ends that and tries again. Tells what a reader would complain of. */
async function suffer(
  browser: Browser,
  screen: Screen,
  standIns: StandIns,
  kind: Trouble['kind'] | 'host',
  good: Awaited<ReturnType<typeof readGood>>,
) {
  const { context, page, address } = await newPage(browser, screen, standIns.port)
  if (kind !== 'bare') await context.addInitScript({ content: hurry }) // nothing to wait for there
  const errors: Error[] = []
  page.on('pageerror', (error) => errors.push(error))
  if (kind !== 'host') standIns.centre.trouble([{ path: '', kind }])

  try {
    const silence = kind === 'host' ? '&silent=first' : ''
    await page.goto(address + silence, { waitUntil: 'commit' })
    const lines = () => read(page, screen.app)
    const retry = placeOf(page, screen)
      .locator('button:visible', { hasText: /重试|重新加载/ })
      .first()
    if (kind === 'bare') {
      let found: string | undefined
      const isSame = async () => !(found = difference(await lines(), good.lines))
      await until(isSame, good.patience)
      return errors[0] ? `throws ${errors[0].message}` : found
    }
    const isGood = async () => isWhole(await lines(), good.lines)
    const isOver = await until(
      async () => (await retry.isVisible()) || (await isGood()),
      good.patience,
    )
    const thrown = errors.find(({ stack }) => !stack?.includes('/main.js')) // the phone's own
    if (thrown) return `throws ${thrown.message}`
    if (!isOver) {
      const left = await lines()
      if (!left.length && screen.route.isPart) return
      return left.length > 1 ? `offers no other try: ${left.join(' ').slice(0, 60)}` : 'is blank'
    }
    if (await isGood()) return

    // Good answers get all the time that they need: a question that hangs makes way only after 5 s.
    await Promise.all(page.frames().map((frame) => frame.evaluate('haste = 1').catch(() => {})))
    standIns.centre.trouble([])
    for (let tries = 0; tries < 3; tries++) {
      if (await retry.isVisible()) await retry.click({ timeout: 1000 }).catch(() => {}) // just gone
      if (await until(isGood, good.patience / 2)) return
    }
    return `stays like that after another try: ${(await lines()).join(' ').slice(0, 60)}`
  } finally {
    standIns.centre.trouble([])
    await context.close()
  }
}

const { apps, browser } = await prepare(process.argv.slice(2))
const screens = screensOf(apps)
const free: StandIns[] = [] // each page has a world of its own to be troubled
let found = 0

await sideBySide(screens, 8, async (screen) => {
  const standIns = free.pop() ?? (await serve())
  const good = await readGood(browser, screen, standIns)
  for (const [trouble, kind] of Object.entries(TROUBLES)) {
    if (kind === 'host' && screen.route.within) continue
    const complaint = await suffer(browser, screen, standIns, kind, good)
    if (!complaint) continue
    found++
    console.log(`${screen.name}, ${trouble}: ${complaint}`)
  }
  free.push(standIns)
})
console.log(`\n${screens.length} pages tried, ${found} complaints`)
await browser.close()
await Promise.all(free.map((standIns) => standIns.close()))
