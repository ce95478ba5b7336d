/*
 * Runs axe inside a mini-app's frame and turns its violations into text. The library is read once
 * as source, because it has to be evaluated within the frame before `axe.run` can be called there.
 */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { AxeResults } from 'axe-core'
import type { Page } from 'playwright-core'
import { findAppFrame } from './screens.ts'

const axeScript = readFileSync(
  createRequire(import.meta.url).resolve('axe-core/axe.min.js'),
  'utf8',
)

/** Checks a page of a mini-app against WCAG 2 A and AA. Returns a line of text for each violation. */
export async function findAccessibilityIssues(page: Page, app: string): Promise<string[]> {
  const frame = findAppFrame(page, app)
  // Without a frame the result is empty, just as for a page without violations.
  if (!frame) return []
  await frame.evaluate(axeScript)
  const { violations } = await frame.evaluate<AxeResults>(
    "axe.run({ runOnly: ['wcag2a', 'wcag2aa'], resultTypes: ['violations'] })",
  )
  return violations.flatMap(({ id, nodes }) =>
    nodes.map(({ target, any }) => {
      // Only contrast checks carry these values; for other rules the ratio is undefined and the
      // colour suffix stays empty.
      const { fgColor, bgColor, contrastRatio } = any[0]?.data ?? {}
      const colors = contrastRatio ? ` (${fgColor} on ${bgColor}: ${contrastRatio})` : ''
      return `${target.join(' ')}: ${id}${colors}`
    }),
  )
}
