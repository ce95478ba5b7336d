import type { Frame, FrameLocator, Page } from 'playwright-core'

/** The mini-app in a browser tab, or in a window of the mock phone. */
export type App = Page | Frame | FrameLocator

/** Returns a link that makes the host app open a page of QV_Client. */
export const linkTo = (route: string) => `MediaConvergenceVelmor-QV_Client#${route}`

/** The mini-app in the top window of the mock phone, whichever that is at the time. */
export const topWindow = (phone: Page) => phone.frameLocator('.screen:last-child iframe')

/** The visible page of the mini-app. The pages below it stay in the document. */
export const topPage = (app: App) => app.locator('.page:not(.page-covered)')

/** Opens a route above the visible page. */
export const openRoute = (app: Page | Frame, route: string) =>
  app.evaluate((newHash) => {
    location.hash = newHash
  }, `#${route}`)

/** Opens the page of another edition, optionally at another route. `openWebPage` opens that of `medran`. */
export function switchEdition(page: Page, subdomain: string, route?: string) {
  const url = page.url().replace('//medran.', `//${subdomain}.`)
  return page.goto(route === undefined ? url : url.replace(/#.*|$/, `#${route}`))
}
