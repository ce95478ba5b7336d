import type { Frame, FrameLocator, Page } from 'playwright-core'

/** The mini-app in a browser tab, or in a window of the mock phone. */
export type App = Page | Frame | FrameLocator

/** Returns a link that makes the host app open a page of QV_Client. */
export const linkTo = (route: string) => `MediaConvergenceVelmor-QV_Client#${route}`

/** Locates the mini-app in the window that is currently on top in the mock phone. */
export const topWindow = (phone: Page) => phone.frameLocator('.screen:last-child iframe')

/** Locates the visible page of the mini-app. The pages that it covers stay in the document. */
export const topPage = (app: App) => app.locator('.page:not(.page-covered)')

/** Opens the page of a route on top of the visible page. */
export const openRoute = (app: Page | Frame, route: string) =>
  app.evaluate((newHash) => {
    location.hash = newHash
  }, `#${route}`)

/** Switches a page that `openWebPage` has opened to another edition, and optionally to another route. */
export function switchEdition(page: Page, subdomain: string, route?: string) {
  const url = page.url().replace('//medran.', `//${subdomain}.`)
  return page.goto(route === undefined ? url : url.replace(/#.*|$/, `#${route}`))
}
