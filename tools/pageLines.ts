import type { Browser, Page } from 'playwright-core'
import type { Mocks } from '../mock/serve.ts'
import { createPage, findAppFrame, type Screen } from './screens.ts'

/** Milliseconds after which the command stops waiting for a page. On a busy machine, it waits longer. */
const MIN_TIMEOUT = 6000

/** Returns the visible lines of the mini-app, without the banner that opens the host app. */
export async function readLines(page: Page, app: string) {
  const frame = findAppFrame(page, app)
  const text = (await frame?.innerText('body').catch(() => '')) ?? ''
  return text.split('\n').filter((line) => line.trim() && !line.startsWith('打开'))
}

/** Whether at least half of the expected lines are visible. */
export const isComplete = (lines: string[], expectedLines: string[]) =>
  expectedLines.filter((line) => lines.includes(line)).length >= expectedLines.length / 2

/** Replaces all numbers by 0, because counts and times change by themselves. */
const withoutNumbers = (lines: string[]) =>
  lines.map((line) => line.replace(/刚刚/g, '0分钟前').replace(/\d+/g, '0'))

/** Returns the expected lines that aren't among `lines`. */
export function findMissingLines(lines: string[], expectedLines: string[]) {
  const actualLines = withoutNumbers(lines)
  return withoutNumbers(expectedLines).filter((line) => !actualLines.includes(line))
}

/** Describes how the lines of a page differ from the expected ones. `undefined` if they don't. */
export function describeDifference(lines: string[], expectedLines: string[]) {
  const missing = findMissingLines(lines, expectedLines)
  const added = findMissingLines(expectedLines, lines)
  if (!missing.length && !added.length) return
  return `shows other texts: ${missing.slice(0, 3).join(' | ')} → ${added.slice(0, 3).join(' | ')}`
}

/** Calls `condition` until it returns `true`. Returns `false` if that takes longer than `timeout` ms. */
export async function waitUntil(condition: () => Promise<boolean>, timeout: number) {
  const endTime = performance.now() + timeout
  while (performance.now() < endTime) {
    if (await condition()) return true
    await new Promise((resolve) => setTimeout(resolve, 100))
  }
  return false
}

/** Returns a locator for the document of the mini-app: an iframe in the mock phone, or the page itself. */
export const appLocator = (page: Page, { route }: Screen) =>
  route.within ? page : page.frameLocator('.screen:last-child iframe')

/**
 * Reads the lines that a page shows without a fault. Also returns the `timeout` for later visits in ms, which
 * is longer on a busy machine.
 */
export async function readExpectedPage(browser: Browser, screen: Screen, mocks: Mocks) {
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

export type ExpectedPage = Awaited<ReturnType<typeof readExpectedPage>>
