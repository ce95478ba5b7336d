import type { Browser, Page } from 'playwright-core'
import { serve, type Mocks } from '../mock/serve.ts'
import type { Fault as ServerFault } from '../mock/server/server.ts'
import {
  createPage,
  findAppFrame,
  mapConcurrently,
  prepareBrowser,
  screensOf,
  type Screen,
} from './screens.ts'

// Opens every page while the servers or the host app fail, and reports the pages that don't cope with it:
// blank pages, pages without a retry button, and errors that stay after a retry.

type Fault = ServerFault['kind'] | 'host'

const FAULTS: Record<string, Fault> = {
  'the server responds with errors': 'fail',
  'the server never responds': 'silent',
  'the server responds with HTML': 'nonsense',
  'lists contain null': 'nulls',
  'missing fields are null': 'nullFields',
  'the host app ignores the first call': 'host',
}

/** Minimum time, in milliseconds, that a page has to recover during a fault, and again after its end. */
const MIN_PATIENCE = 6000

/** Script that shortens all timeouts of the page by the factor `speed`. */
const shortenTimeouts = `{
  window.speed = 10
  const { setTimeout, setInterval, XMLHttpRequest } = window
  const shorten = (set) => (run, delay = 0, ...more) => set(run, delay / speed, ...more)
  window.setTimeout = shorten(setTimeout)
  window.setInterval = shorten(setInterval)
  const timeout = Object.getOwnPropertyDescriptor(XMLHttpRequest.prototype, 'timeout')
  Object.defineProperty(XMLHttpRequest.prototype, 'timeout', {
    ...timeout,
    set(delay) {
      timeout.set.call(this, delay / speed)
    },
  })
}`

/** Returns the visible lines of the mini-app, without the banner that opens the host app. */
async function readLines(page: Page, app: string) {
  const frame = findAppFrame(page, app)
  const text = (await frame?.innerText('body').catch(() => '')) ?? ''
  return text.split('\n').filter((line) => line.trim() && !line.startsWith('打开'))
}

/** Whether at least half of the expected lines are visible. */
const isComplete = (lines: string[], expectedLines: string[]) =>
  expectedLines.filter((line) => lines.includes(line)).length >= expectedLines.length / 2

/** Counts and times change by themselves, so they aren't compared. */
const withoutNumbers = (lines: string[]) =>
  lines.map((line) => line.replace(/刚刚/g, '0分钟前').replace(/\d+/g, '0'))

/** Describes how the lines of a page differ from the expected ones. `undefined` if they don't. */
function describeDifference(lines: string[], expectedLines: string[]) {
  const [actual, expected] = [withoutNumbers(lines), withoutNumbers(expectedLines)]
  const missing = expected.filter((line) => !actual.includes(line))
  const added = actual.filter((line) => !expected.includes(line))
  if (!missing.length && !added.length) return
  return `shows other texts: ${missing.slice(0, 3).join(' | ')} → ${added.slice(0, 3).join(' | ')}`
}

/** Calls `condition` until it returns `true`. Returns `false` if that takes longer than `patience` ms. */
async function waitUntil(condition: () => Promise<boolean>, patience: number) {
  const endTime = performance.now() + patience
  while (performance.now() < endTime) {
    if (await condition()) return true
    await new Promise((resolve) => setTimeout(resolve, 100))
  }
  return false
}

/** Returns a locator for the document of the mini-app: an iframe in the mock phone, or the page itself. */
const appLocator = (page: Page, { route }: Screen) =>
  route.within ? page : page.frameLocator('.screen:last-child iframe')

/** Reads a page without any fault. `patience` is the time to wait for it later, longer on a busy machine. */
async function readExpected(browser: Browser, screen: Screen, mocks: Mocks) {
  const startTime = performance.now()
  mocks.server.setFaults([{ path: '', kind: 'noNulls' }])
  const { context, page, url } = await createPage(browser, screen, mocks.port)
  await page.goto(url, { waitUntil: 'networkidle' })
  const skeleton = appLocator(page, screen).locator('.skeleton-block:visible').first()
  await skeleton.waitFor({ state: 'hidden' })
  let lines: string[] = []
  const isUnchanged = async () => {
    const previousLines = lines.join()
    lines = await readLines(page, screen.app)
    return lines.join() === previousLines
  }
  await waitUntil(isUnchanged, MIN_PATIENCE) // some parts load after others
  await context.close()
  return { lines, patience: Math.max(MIN_PATIENCE, 3 * (performance.now() - startTime)) }
}

/** Opens a page during a fault, ends the fault and retries. Returns what is wrong, if anything. */
async function findProblem(
  browser: Browser,
  screen: Screen,
  mocks: Mocks,
  fault: Fault,
  expected: Awaited<ReturnType<typeof readExpected>>,
) {
  const { context, page, url } = await createPage(browser, screen, mocks.port)
  if (fault !== 'nullFields') await context.addInitScript({ content: shortenTimeouts })
  const errors: Error[] = []
  page.on('pageerror', (error) => errors.push(error))
  if (fault !== 'host') mocks.server.setFaults([{ path: '', kind: fault }])

  try {
    const hostFault = fault === 'host' ? '&silent=first' : ''
    await page.goto(url + hostFault, { waitUntil: 'commit' })
    const currentLines = () => readLines(page, screen.app)
    const retryButton = appLocator(page, screen)
      .locator('button:visible', { hasText: /重试|重新加载/ })
      .first()
    if (fault === 'nullFields') {
      let difference: string | undefined
      const isSame = async () => {
        difference = describeDifference(await currentLines(), expected.lines)
        return !difference
      }
      await waitUntil(isSame, expected.patience)
      return errors[0] ? `throws ${errors[0].message}` : difference
    }

    const hasRecovered = async () => isComplete(await currentLines(), expected.lines)
    const hasResult = await waitUntil(
      async () => (await retryButton.isVisible()) || (await hasRecovered()),
      expected.patience,
    )
    // `main.js` is the script of the mock phone.
    const appError = errors.find(({ stack }) => !stack?.includes('/main.js'))
    if (appError) return `throws ${appError.message}`
    if (!hasResult) {
      const lines = await currentLines()
      if (!lines.length && screen.route.isPart) return
      return lines.length > 1 ? `has no retry button: ${lines.join(' ').slice(0, 60)}` : 'is blank'
    }
    if (await hasRecovered()) return

    // Timeouts have their real length again: a pending request isn't replaced before 5 s.
    await Promise.all(page.frames().map((frame) => frame.evaluate('speed = 1').catch(() => {})))
    mocks.server.setFaults([])
    for (let attempt = 0; attempt < 3; attempt++) {
      // The click fails if the button has disappeared in the meantime.
      if (await retryButton.isVisible()) await retryButton.click({ timeout: 1000 }).catch(() => {})
      if (await waitUntil(hasRecovered, expected.patience / 2)) return
    }
    return `doesn't recover after a retry: ${(await currentLines()).join(' ').slice(0, 60)}`
  } finally {
    mocks.server.setFaults([])
    await context.close()
  }
}

const { apps, browser } = await prepareBrowser(process.argv.slice(2))
const screens = screensOf(apps)
/** Mocks that no page uses at the moment. Each page needs its own, because faults affect all requests. */
const idleMocks: Mocks[] = []
let problemCount = 0

await mapConcurrently(screens, 8, async (screen) => {
  const mocks = idleMocks.pop() ?? (await serve())
  const expected = await readExpected(browser, screen, mocks)
  for (const [description, fault] of Object.entries(FAULTS)) {
    if (fault === 'host' && screen.route.within) continue
    const problem = await findProblem(browser, screen, mocks, fault, expected)
    if (!problem) continue
    problemCount++
    console.log(`${screen.name}, ${description}: ${problem}`)
  }
  idleMocks.push(mocks)
})
console.log(`\n${screens.length} pages checked, ${problemCount} problems`)
await browser.close()
await Promise.all(idleMocks.map((mocks) => mocks.close()))
