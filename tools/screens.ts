import { chromium, type Browser, type Page } from 'playwright-core'
import { mockUrlOf, routes, type Route } from '../e2e/routes.ts'
import { SCREEN_SIZE, viewportFor } from '../mock/phone/screenSize.ts'
import { miniProgramUserAgent, miniProgramScript } from '../mock/weChat.ts'
import { getAppNames, buildApps } from './apps.ts'
import { BROWSER_ARGS, ensureBrowser } from './browser.ts'
import { exitWithMessage } from './exitWithMessage.ts'

/** A page of a mini-app, opened with a certain query, edition and user. */
export interface Screen {
  /** Unique name, also of the screenshot's file, e.g. `GLJF/integral-my`. */
  name: string
  app: string
  route: Route
}

/** Returns all screens of the mini-apps. */
export function screensOf(apps: string[]): Screen[] {
  const counts = new Map<string, number>()
  return apps.flatMap((app) => {
    const getRoutes = routes[app] ?? exitWithMessage(`List the pages of ${app} in e2e/routes.ts.`)
    return getRoutes().map((route) => {
      const name = `${app}/${route.path.replace('/pages/', '').replaceAll('/', '-')}`
      const count = (counts.get(name) ?? 0) + 1
      counts.set(name, count)
      return { name: count > 1 ? `${name}-${count}` : name, app, route }
    })
  })
}

/** Builds the requested mini-apps, by default all, and launches a browser. */
export async function prepareBrowser(requestedApps: string[]) {
  process.env.DIST ??= '.cache/screens'
  const executablePath = ensureBrowser()
  const apps = requestedApps.length ? requestedApps : getAppNames()
  await buildApps(apps)
  return { apps, browser: await chromium.launch({ executablePath, args: BROWSER_ARGS }) }
}

/** Returns the URL of a screen and the browser settings that it needs. */
export function browserOptionsOf({ app, route }: Screen, port: number) {
  const isWeChat = route.within === 'weChat'
  return {
    url: mockUrlOf(app, route, port),
    viewport: (route.within ?? 'phone') === 'phone' ? viewportFor() : SCREEN_SIZE,
    userAgent: isWeChat ? miniProgramUserAgent : undefined,
    /** Scripts to run before those of the page. */
    scripts: isWeChat ? [miniProgramScript] : [],
  }
}

/** Creates an empty page with the settings that a screen needs. Call `page.goto(url)` to open the screen. */
export async function createPage(browser: Browser, screen: Screen, port: number) {
  const { url, viewport, userAgent, scripts } = browserOptionsOf(screen, port)
  const context = await browser.newContext({ viewport, hasTouch: true, userAgent })
  for (const content of scripts) await context.addInitScript({ content })
  const page = await context.newPage()
  return { context, page, url }
}

/** Returns the frame of a mini-app: an iframe in the mock phone, or the page itself. */
export const findAppFrame = (page: Page, app: string) =>
  page.frames().find((frame) => new RegExp(`/${app}/`, 'i').test(frame.url()))

/** Like `Promise.all(items.map(callback))`, but at most `concurrency` callbacks run at the same time. */
export async function mapConcurrently<Item, Result>(
  items: Item[],
  concurrency: number,
  callback: (item: Item) => Promise<Result>,
) {
  const results: Result[] = []
  const entries = items.entries()
  const processEntries = async () => {
    for (const [index, item] of entries) results[index] = await callback(item)
  }
  await Promise.all(Array.from({ length: concurrency }, processEntries))
  return results
}
