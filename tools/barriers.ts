import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { AxeResults } from 'axe-core'
import type { Page } from 'playwright-core'
import { frameOf } from './screens.ts'

const axe = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')

/** What keeps people from reading or reaching something on a screen, by the rules of WCAG 2 A and AA. */
export async function findBarriers(page: Page, app: string): Promise<string[]> {
  const frame = frameOf(page, app)
  if (!frame) return []
  await frame.evaluate(axe)
  const { violations } = await frame.evaluate<AxeResults>(
    "axe.run({ runOnly: ['wcag2a', 'wcag2aa'], resultTypes: ['violations'] })",
  )
  return violations.flatMap(({ id, nodes }) =>
    nodes.map(({ target, any }) => {
      const { fgColor, bgColor, contrastRatio } = any[0]?.data ?? {}
      const colours = contrastRatio ? ` (${fgColor} on ${bgColor}: ${contrastRatio})` : ''
      return `${target.join(' ')}: ${id}${colours}`
    }),
  )
}
