import type { Frame, Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { drag } from '../gestures.ts'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

/** URL of a window that the page opened, or the record that it sent to the host app to open. */
type OpenedItem = string | { id?: string; alias?: string; title?: string }

interface OpenedPage {
  app: Frame | Page
  getOpenedItems: () => Promise<OpenedItem[]>
}

const OPEN_ACTIONS = ['openWindow', 'openNewsDetail', 'openMiniProgram', 'openChannel']

async function openInHost(code: string) {
  const { page, app } = await e2e.openInPhone('decoration_h5', `/?code=${code}`)
  const getOpenedItems = () =>
    page.evaluate(
      (actions) =>
        (window as unknown as { phone: Phone }).phone.calls
          .filter(({ action }) => actions.includes(action))
          .map((call) => {
            const parameters = call.parameters as { url?: string; data?: object }
            return (parameters.url ?? parameters.data ?? parameters) as OpenedItem
          }),
      OPEN_ACTIONS,
    )
  return { page, app, getOpenedItems }
}

async function openInBrowser(code: string): Promise<OpenedPage> {
  const app = await e2e.openWebPage(`decoration_h5/index.html#/?code=${code}`)
  const urls: string[] = []
  await app.exposeFunction('recordUrl', (url: string) => {
    urls.push(url)
  })
  await app.evaluate(() => {
    const { recordUrl } = window as unknown as { recordUrl: (url: unknown) => void }
    window.open = (url) => {
      recordUrl(url)
      return window
    }
  })
  return { app, getOpenedItems: async () => urls }
}

const findBlock = ({ app }: OpenedPage, index: number) => app.locator('.composed-block').nth(index)

/**
 * Scrolls to a block, whose content is only rendered near the viewport. Returns the first element in the
 * block that matches `selector`.
 */
async function scrollToElement(openedPage: OpenedPage, index: number, selector: string) {
  const target = findBlock(openedPage, index).locator(selector).first()
  await expect
    .poll(async () => {
      await findBlock(openedPage, index).evaluate((block) =>
        block.scrollIntoView({ block: 'center' }),
      )
      return target.count()
    })
    .toBe(1)
  return target
}

/** Clicks an element and returns what it opens. */
async function clickAndGetItem(openedPage: OpenedPage, target: Locator) {
  const previousCount = (await openedPage.getOpenedItems()).length
  await target.dispatchEvent('click')
  await expect.poll(async () => (await openedPage.getOpenedItems()).length).toBe(previousCount + 1)
  return (await openedPage.getOpenedItems())[previousCount]
}

/** Returns the articles that the server has sent to the page in the list `file`. */
const articlesOf = (file: string) => {
  const { response } = e2e.server.requests.find(({ path }) => path.endsWith(file))!
  return (response as { list: { id: string }[] }).list
}

const HEADER = 'header button'
const IMAGE = 'button:not(header button)'
const CLIENT_ONLY = '请在客户端打开'

/**
 * Index of a block, selector of an element in the block, and what a click on the element opens: a URL, or
 * the first article of a list.
 */
const IMAGE_LINKS: [number, string, RegExp | string][] = [
  [0, IMAGE, 'toutiao.carouseljson'],
  [1, IMAGE, /from=0/],
  [2, IMAGE, 'wenlv.carouseljson'],
  [4, IMAGE, 'tiyu.carouseljson'],
  [5, '.image-cell:last-child', /from=2/],
  [6, HEADER, /journey\.html\?userId/],
  [6, IMAGE, /from=0/],
  [8, '.big-image button', 'xiangcun.carouseljson'],
  [8, '.small-images button:last-child', /from=1/],
  [9, '.image-card', 'wenlv/list.json'],
  [10, '.image-card', /from=0/],
  [11, '.img-scroll-row:last-child button:last-child', /from=5/],
  [12, '.light-card:nth-child(3)', /from=1/],
  [13, IMAGE, /from=0/],
]

test.each([
  ['host', openInHost],
  ['browser', openInBrowser],
])('images open links, and in the host app also articles: %s', async (environment, openPage) => {
  const openedPage = await openPage('pictures')
  const targets: Locator[] = []
  for (const [index, selector] of IMAGE_LINKS) {
    targets.push(await scrollToElement(openedPage, index, selector))
  }

  for (const [index, [, , expected]] of IMAGE_LINKS.entries()) {
    if (typeof expected !== 'string') {
      expect(await clickAndGetItem(openedPage, targets[index]!)).toMatch(expected)
    } else if (environment === 'host') {
      expect(await clickAndGetItem(openedPage, targets[index]!)).toMatchObject({
        id: articlesOf(expected)[0]!.id,
      })
    } else {
      await targets[index]!.dispatchEvent('click')
      await openedPage.app.getByText(CLIENT_ONLY).waitFor()
    }
  }

  // Channels have pages only in the host app.
  const moreButton = findBlock(openedPage, 9).locator(HEADER)
  if (environment === 'host') {
    expect(await clickAndGetItem(openedPage, moreButton)).toMatchObject({ alias: 'wenlv' })
  } else {
    expect(await moreButton.count()).toBe(0)
  }
})

test.each([
  ['host', openInHost],
  ['browser', openInBrowser],
])('each grid opens its services and links in: %s', async (environment, openPage) => {
  const openedPage = await openPage('navigation')
  const findCell = async (index: number, label: string) => {
    await scrollToElement(openedPage, index, '.nav-cell')
    return findBlock(openedPage, index).locator('.nav-cell', { hasText: label })
  }
  for (const index of [0, 1, 5]) {
    const service = await clickAndGetItem(openedPage, await findCell(index, '公交实时查询'))
    if (environment === 'host') expect(service).toMatchObject({ title: '公交实时查询' })
    else expect(service).toMatch(/\/services\/\w+\.html/)
  }
  expect(await clickAndGetItem(openedPage, await findCell(3, '右'))).toContain('journey.html')

  const moreButton = await findCell(0, '更多')
  if (environment === 'host') {
    expect(await clickAndGetItem(openedPage, moreButton)).toContain('cyxAllServices')
    return
  }
  await moreButton.dispatchEvent('click')
  await openedPage.app.getByText(CLIENT_ONLY).waitFor()
})

test('a user swipes a carousel from its first card back to the last one and forward again, and opens the right article', async () => {
  const openedPage = await openInHost('pictures')
  const activeCard = await scrollToElement(openedPage, 14, '.light-card-active')

  await openedPage.app.waitForTimeout(300)
  const titles = await findBlock(openedPage, 14).locator('.light-card').allInnerTexts()
  // Waits until the carousel shows its first card. On a slow machine, this may take a whole round.
  await expect.poll(() => activeCard.innerText(), { timeout: 20_000 }).toBe(titles[1])
  await drag(activeCard, { from: { x: 80, y: 40 }, across: 60 })
  await expect.poll(() => activeCard.innerText()).toBe(titles[0])
  // The carousel shows a copy of its last card now, and soon replaces it with the real one.
  await openedPage.app.waitForTimeout(500)
  await drag(activeCard, { from: { x: 80, y: 40 }, across: -60 })
  await expect.poll(() => activeCard.innerText()).toBe(titles[1])
  expect(await clickAndGetItem(openedPage, activeCard)).toMatchObject({
    id: articlesOf('wenlv.carouseljson')[0]!.id,
  })
})
