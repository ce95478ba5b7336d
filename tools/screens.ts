import { chromium, type Browser, type Page } from 'playwright-core'
import { addressOf, routes, type Route } from '../e2e/routes.ts'
import { SCREEN, windowFor } from '../mock/phone/screen.ts'
import { weChatAgent, weChatScript } from '../mock/weChat.ts'
import { appNames, buildApps } from './apps.ts'
import { ensureBrowser, FRUGAL } from './browser.ts'
import { fail } from './fail.ts'

/** A page of a mini-app on a phone of its own. */
export interface Screen {
  /** Such as `GLJF/integral-my`. */
  name: string
  app: string
  route: Route
}

/** All pages of the mini-apps. */
export function screensOf(apps: string[]): Screen[] {
  const taken = new Map<string, number>()
  return apps.flatMap((app) => {
    const list = routes[app] ?? fail(`List the pages of ${app} in e2e/routes.ts.`)
    return list().map((route) => {
      const name = `${app}/${route.path.replace('/pages/', '').replaceAll('/', '-')}`
      const nth = (taken.get(name) ?? 0) + 1
      taken.set(name, nth)
      return { name: nth > 1 ? `${name}-${nth}` : name, app, route }
    })
  })
}

/** Builds the named mini-apps, or all, and gives a browser and the stand-ins to try them with. */
export async function prepare(named: string[]) {
  process.env.DIST ??= '.cache/screens'
  const executablePath = ensureBrowser()
  const apps = named.length ? named : appNames()
  await buildApps(apps)
  return { apps, browser: await chromium.launch({ executablePath, args: FRUGAL }) }
}

/** What a browser has to know to show a screen. */
export function needsOf({ app, route }: Screen, port: number) {
  const isWeChat = route.within === 'weChat'
  return {
    address: addressOf(app, route, port),
    viewport: (route.within ?? 'phone') === 'phone' ? windowFor() : SCREEN,
    userAgent: isWeChat ? weChatAgent : undefined,
    /** Run before the page's own. */
    scripts: isWeChat ? [weChatScript] : [],
  }
}

/** A page that is about to open a screen: `goto` does. */
export async function newPage(browser: Browser, screen: Screen, port: number) {
  const { address, viewport, userAgent, scripts } = needsOf(screen, port)
  const context = await browser.newContext({ viewport, hasTouch: true, userAgent })
  for (const content of scripts) await context.addInitScript({ content })
  const page = await context.newPage()
  return { context, page, address }
}

/** The mini-app's own document, which the phone shows in a frame. */
export const frameOf = (page: Page, app: string) =>
  page.frames().find((one) => new RegExp(`/${app}/`, 'i').test(one.url()))

/** Does the same with every item, several at a time. */
export async function sideBySide<Item, Result>(
  items: Item[],
  several: number,
  run: (item: Item) => Promise<Result>,
) {
  const results: Result[] = []
  const entries = items.entries()
  const work = async () => {
    for (const [at, item] of entries) results[at] = await run(item)
  }
  await Promise.all(Array.from({ length: several }, work))
  return results
}
