import type { Browser, Frame } from 'playwright-core'
import type { Mocks } from '../mock/serve.ts'
import type { Fault } from '../mock/server/server.ts'
import { createPage, findAppFrame, type Screen } from './screens.ts'

/** Faults of servers that only matter when the user scrolls to the end of a list. */
const LIST_FAULTS: Record<string, Fault['kind']> = {
  'entries are published while the user scrolls': 'newEntries',
  'lists claim to be longer than they are': 'largeTotal',
}

/** Maximum number of further requests for pages of the same list, compared with a server without faults. */
const MAX_EXTRA_REQUESTS = 10

/**
 * Scrolls everything on a page to its end, until nothing more is loaded. Returns the texts of all list rows,
 * by list, and the error messages. Runs in the page: must not use anything outside the function.
 */
async function scrollToEnd() {
  const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
  const lists = new Map<Element | null, Map<string, string>>()
  const readRows = () => {
    for (const row of document.querySelectorAll<HTMLElement>('[aria-posinset]')) {
      const images = [...row.querySelectorAll('img')].map(({ src }) => src)
      const rows = lists.get(row.parentElement) ?? new Map<string, string>()
      lists.set(row.parentElement, rows.set(row.ariaPosInSet!, row.innerText + images.join()))
    }
  }
  const isScroller = (element: Element) =>
    element.scrollHeight > element.clientHeight + 1 &&
    (element === document.documentElement ||
      /auto|scroll/.test(getComputedStyle(element).overflowY))

  let previousState = ''
  let unchangedCount = 0
  for (let step = 0; step < 400 && unchangedCount < 20; step++) {
    readRows()
    const scrollers = [...document.querySelectorAll('*')].filter(isScroller)
    for (const scroller of scrollers) scroller.scrollTop += scroller.clientHeight * 0.9
    await wait(40)
    const state = scrollers.map(({ scrollTop, scrollHeight }) => [scrollTop, scrollHeight]).join()
    unchangedCount = state === previousState ? unchangedCount + 1 : 0
    previousState = state
  }
  return {
    lists: [...lists.values()].map((rows) => [...rows.values()]),
    error: /.*(加载失败|重试).*/.exec(document.body.innerText)?.[0],
  }
}

const countRepeatedRows = (lists: string[][]) =>
  lists.reduce((sum, rows) => sum + rows.length - new Set(rows).size, 0)

/** Returns the most frequent path of some requests, and how often it was requested. */
function findMostFrequentPath(paths: string[]) {
  const counts = new Map<string, number>()
  for (const path of paths) counts.set(path, (counts.get(path) ?? 0) + 1)
  const [entry] = [...counts].sort(([, a], [, b]) => b - a)
  return { path: entry?.[0] ?? '', count: entry?.[1] ?? 0 }
}

async function scrollPage(browser: Browser, screen: Screen, mocks: Mocks, fault: Fault['kind']) {
  mocks.server.setFaults([{ path: '', kind: fault }])
  const { context, page, url } = await createPage(browser, screen, mocks.port)
  await page.goto(url, { waitUntil: 'networkidle' })
  const frame = findAppFrame(page, screen.app) as Frame
  // The compiler of this script adds calls of `__name` to functions.
  await frame.evaluate('globalThis.__name = (value) => value')
  const earlierRequests = new Set(mocks.server.requests)
  const { lists, error } = await frame.evaluate(scrollToEnd)
  const paths = mocks.server.requests
    .filter((request) => !earlierRequests.has(request) && !request.path.startsWith('/native/'))
    .map(({ path }) => path)
  await context.close()
  mocks.server.setFaults([])
  return { repeatedRows: countRepeatedRows(lists), error, ...findMostFrequentPath(paths) }
}

/** Scrolls a page to its end while servers send lists as real ones do. Returns what is wrong. */
export async function findListProblems(browser: Browser, screen: Screen, mocks: Mocks) {
  const expected = await scrollPage(browser, screen, mocks, 'noNulls')
  const problems = expected.error ? [`shows an error at the end: ${expected.error}`] : []
  for (const [description, fault] of Object.entries(LIST_FAULTS)) {
    const { repeatedRows, error, path, count } = await scrollPage(browser, screen, mocks, fault)
    const repeatedByFault = repeatedRows - expected.repeatedRows
    if (error) problems.push(`${description}: shows an error at the end: ${error}`)
    if (repeatedByFault > 0) problems.push(`${description}: shows ${repeatedByFault} rows twice`)
    if (count > expected.count + MAX_EXTRA_REQUESTS) {
      problems.push(`${description}: requests ${path} ${count} times instead of ${expected.count}`)
    }
  }
  return problems
}
