import type { Browser } from 'playwright-core'
import { serve, type Mocks } from '../mock/serve.ts'
import type { Fault as ServerFault } from '../mock/server/server.ts'
import { findListProblems } from './listEnds.ts'
import {
  appLocator,
  describeDifference,
  findMissingLines,
  isComplete,
  readExpectedPage,
  readLines,
  waitUntil,
  type ExpectedPage,
} from './pageLines.ts'
import {
  createPage,
  findAppFrame,
  mapConcurrently,
  prepareBrowser,
  screensOf,
  type Screen,
} from './screens.ts'

// Opens every page while the servers or the host app fail. Reports pages that throw errors, are blank, have
// no retry button, or don't recover. Also scrolls every page to its end, and reports lists that show rows twice,
// end with an error or never stop loading.

type Fault = ServerFault['kind'] | 'host'

const FAULTS: Record<string, Fault> = {
  'the server responds with errors': 'fail',
  'the server never responds': 'silent',
  'the server responds with HTML': 'nonsense',
  'lists contain null': 'nulls',
  'missing fields are null': 'nullFields',
  'the host app ignores the first call': 'host',
}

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

/** Opens a page during a fault, ends the fault and retries. Returns what is wrong, if anything. */
async function findProblem(
  browser: Browser,
  screen: Screen,
  mocks: Mocks,
  fault: Fault,
  expected: ExpectedPage,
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

/**
 * Scrolls the page and its lists to the start, or by some screens. Runs in the page: must not use anything
 * outside the function.
 */
function scrollBy(screenCount: number) {
  for (const element of document.querySelectorAll('*')) {
    const isScroller = /auto|scroll/.test(getComputedStyle(element).overflowY)
    if (isScroller) element.scrollTop = element.clientHeight * screenCount
  }
}

/** Numbers of responses after which the network fails. Later, a page may already look complete. */
const RESPONSES_BEFORE_GAP = [1, 2, 4]

/** Milliseconds from the start of a page to the end of the gap. For the page, time runs faster. */
const GAP_DURATION = 3000

/**
 * Opens a page while the network fails after some responses and comes back later. Returns what is missing on
 * the page afterwards, if anything. Uses the retry buttons on the page.
 */
async function findGapProblem(
  browser: Browser,
  screen: Screen,
  mocks: Mocks,
  responseCount: number,
  expected: ExpectedPage,
) {
  const { context, page, url } = await createPage(browser, screen, mocks.port)
  await context.addInitScript({ content: shortenTimeoutsScript })
  mocks.server.setFaults([
    { path: '/pictures/', kind: 'noNulls' }, // images don't count as responses
    { path: '/portraits/', kind: 'noNulls' },
    { path: '', kind: 'lost', skip: responseCount },
  ])
  try {
    await page.goto(url)
    await page.waitForTimeout(GAP_DURATION)
    mocks.server.setFaults([{ path: '', kind: 'noNulls' }])
    const retryButton = appLocator(page, screen)
      .locator('button:visible', { hasText: /重试|重新加载/ })
      .first()
    /** All lines that the page has shown so far. Some disappear by themselves, such as those of carousels. */
    const shownLines = new Set<string>()
    let missingLines: string[] = []
    let attemptCount = 0
    const hasRecovered = async () => {
      // Parts of the page load only when they are near the visible area.
      await findAppFrame(page, screen.app)?.evaluate(scrollBy, attemptCount % 4)
      attemptCount++
      // `click` would scroll to the button, so a long list would show other rows than expected.
      if (await retryButton.isVisible()) {
        await retryButton.dispatchEvent('click', {}, { timeout: 1000 }).catch(() => {})
      }
      for (const line of await readLines(page, screen.app)) shownLines.add(line)
      missingLines = findMissingLines([...shownLines], expected.lines)
      return !missingLines.length
    }
    await waitUntil(hasRecovered, expected.timeout)
    return missingLines.length ? `lacks ${missingLines.slice(0, 3).join(' | ')}` : undefined
  } finally {
    mocks.server.setFaults([])
    await context.close()
  }
}

/** Checks a page with all faults. Returns descriptions of the problems. */
async function findAllProblems(browser: Browser, screen: Screen, mocks: Mocks) {
  const expected = await readExpectedPage(browser, screen, mocks)
  const problems: string[] = []
  for (const [description, fault] of Object.entries(FAULTS)) {
    if (fault === 'host' && screen.route.within) continue
    const problem = await findProblem(browser, screen, mocks, fault, expected)
    if (problem) problems.push(`${description}: ${problem}`)
  }
  for (const count of RESPONSES_BEFORE_GAP) {
    const problem = await findGapProblem(browser, screen, mocks, count, expected)
    if (problem) problems.push(`the network fails for a while after ${count} responses: ${problem}`)
  }
  return [...problems, ...(await findListProblems(browser, screen, mocks))]
}

const { apps, browser } = await prepareBrowser(process.argv.slice(2))
const screens = screensOf(apps)
/** Mocks that no page uses at the moment. Each page needs its own, because faults affect all requests. */
const idleMocks: Mocks[] = []
let problemCount = 0

await mapConcurrently(screens, 8, async (screen) => {
  const mocks = idleMocks.pop() ?? (await serve())
  for (const problem of await findAllProblems(browser, screen, mocks)) {
    problemCount++
    console.log(`${screen.name}, ${problem}`)
  }
  idleMocks.push(mocks)
})
console.log(`\n${screens.length} pages checked, ${problemCount} problems`)
await browser.close()
await Promise.all(idleMocks.map((mocks) => mocks.close()))
