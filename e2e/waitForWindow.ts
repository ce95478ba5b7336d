import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { findTopWindow } from './setup.ts'

/** Waits until the URL of the top window contains `urlPart`. Returns the frame of the window. */
export async function waitForWindow(page: Page, urlPart: string) {
  await expect.poll(async () => (await findTopWindow(page)).url()).toContain(urlPart)
  return findTopWindow(page)
}
