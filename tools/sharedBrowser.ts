import { chromium } from 'playwright-core'
import type { TestProject } from 'vitest/node'
import { findBrowser, FRUGAL } from './browser.ts'

declare module 'vitest' {
  interface ProvidedContext {
    browser: string
  }
}

/** One browser for all journeys, in which each file of them has contexts of its own. */
export default async function share(project: TestProject) {
  const browser = await chromium.launchServer({ executablePath: findBrowser(), args: FRUGAL })
  project.provide('browser', browser.wsEndpoint())
  return () => browser.close()
}
