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

// Opens every page while the servers or the host app fail. Reports pages that throw errors, are blank, have
// no retry button, or don't recover after a retry.

type Fault = ServerFault['kind'] | 'host'

const FAULTS: Record<string, Fault> = {
  'the server responds with errors': 'fail',
  'the server never responds': 'silent',
  'the server responds with HTML': 'nonsense',
  'lists contain null': 'nulls',
  'missing fields are null': 'nullFields',
  'the host app ignores the first call': 'host',
}

/** Milliseconds after which the command stops waiting for a page. On a busy machine, it waits longer. */
const MIN_TIMEOUT = 6000

/** Script that shortens all timeouts of the page by the factor `speed`. */
const shortenTimeoutsScript = `{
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

/** Replaces all numbers by 0, because counts and times change by themselves. */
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

/** Calls `condition` until it returns `true`. Returns `false` if that takes longer than `timeout` ms. */
async function waitUntil(condition: () => Promise<boolean>, timeout: number) {
  const endTime = performance.now() + timeout
  while (performance.now() < endTime) {
    if (await condition()) return true
    await new Promise((resolve) => setTimeout(resolve, 100))
  }
  return false
}

/** Returns a locator for the document of the mini-app: an iframe in the mock phone, or the page itself. */
const appLocator = (page: Page, { route }: Screen) =>
  route.within ? page : page.frameLocator('.screen:last-child iframe')

/**
 * Reads the lines that a page shows without a fault. Also returns the `timeout` for later visits in ms, which
 * is longer on a busy machine.
 */
async function readExpectedPage(browser: Browser, screen: Screen, mocks: Mocks) {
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
  await waitUntil(isUnchanged, MIN_TIMEOUT) // some parts load after others
  await context.close()
  return { lines, timeout: Math.max(MIN_TIMEOUT, 3 * (performance.now() - startTime)) }
}

/** Opens a page during a fault, ends the fault and retries. Returns what is wrong, if anything. */
async function findProblem(
  browser: Browser,
  screen: Screen,
  mocks: Mocks,
  fault: Fault,
  expected: Awaited<ReturnType<typeof readExpectedPage>>,
) {
  const { context, page, url } = await createPage(browser, screen, mocks.port)
  if (fault !== 'nullFields') await context.addInitScript({ content: shortenTimeoutsScript })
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
      await waitUntil(isSame, expected.timeout)
      return errors[0] ? `throws ${errors[0].message}` : difference
    }

    const hasRecovered = async () => isComplete(await currentLines(), expected.lines)
    const hasResult = await waitUntil(
      async () => (await retryButton.isVisible()) || (await hasRecovered()),
      expected.timeout,
    )
    // Errors in `main.js`, the script of the mock phone, don't count.
    const appError = errors.find(({ stack }) => !stack?.includes('/main.js'))
    if (appError) return `throws ${appError.message}`
    if (!hasResult) {
      const lines = await currentLines()
      if (!lines.length && screen.route.isPart) return
      return lines.length > 1 ? `has no retry button: ${lines.join(' ').slice(0, 60)}` : 'is blank'
    }
    if (await hasRecovered()) return

    // From here on, timeouts have their real length.
    await Promise.all(page.frames().map((frame) => frame.evaluate('speed = 1').catch(() => {})))
    mocks.server.setFaults([])
    // A click on "retry" may have no effect while an earlier request is less than 5 s old.
    for (let attempt = 0; attempt < 3; attempt++) {
      // The click fails if the button has disappeared in the meantime.
      if (await retryButton.isVisible()) await retryButton.click({ timeout: 1000 }).catch(() => {})
      if (await waitUntil(hasRecovered, expected.timeout / 2)) return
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
  const expected = await readExpectedPage(browser, screen, mocks)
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
