/*
 * Checks how the playground's pages behave as a stack on top of the browser history: what they
 * keep while covered, what going back closes or leaves, and how they recover from reloads and
 * failures. Covered pages stay in the document, so the helpers search the visible page. The
 * heading 第 N 页 shows a page's place in the stack, which lets the tests detect an entry too many
 * or too few. Later tests cover visibility events, touch gestures and measured sizes.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { drag } from '../gestures.ts'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

/** Locates the visible page. The pages that it covers stay in the document. */
const visiblePage = (page: Page) => page.locator('.page:visible')
/**
 * The exact match keeps a short label from also matching longer text that contains it.
 */
const tap = (page: Page, text: string) => visiblePage(page).getByText(text, { exact: true }).click()
/**
 * Matches parts of a text, so 第 2 页 also finds 第 2 页，100%. Several matches are fine, as the first
 * one is awaited.
 */
const waitForText = (page: Page, text: string) =>
  visiblePage(page).getByText(text).first().waitFor()

test('a page keeps its input and scroll positions while another page covers it', async () => {
  const page = await e2e.openWebPage('playground/index.html')
  await page.fill('textarea', '写了一半')
  await tap(page, '打开列表')
  await waitForText(page, '第 2 页')
  const getScrollPositions = () =>
    visiblePage(page).evaluate((pageElement) => [
      pageElement.scrollTop,
      pageElement.querySelector('ol')!.scrollTop,
    ])
  // Clicks from inside the page, because a click by Playwright may scroll the button into view and
  // so change the positions that were just set.
  await visiblePage(page).evaluate((pageElement) => {
    pageElement.querySelector('ol')!.scrollTop = 300
    pageElement.scrollTop = 900
    pageElement.querySelector('button')!.click()
  })
  await waitForText(page, '第 3 页')
  expect(await getScrollPositions()).toEqual([0, 0])
  await visiblePage(page).getByText('200', { exact: true }).waitFor()

  await page.goBack()
  await waitForText(page, '第 2 页')
  // The page scrolls by itself and also holds a list that scrolls. Both positions must be
  // restored.
  expect(await getScrollPositions()).toEqual([900, 300])
  await page.goBack()
  expect(await page.inputValue('textarea:visible')).toBe('写了一半')

  await page.goForward()
  await waitForText(page, '第 2 页')
  // Going back had removed the page, so going forward creates it anew, with both positions at the
  // top.
  expect(await getScrollPositions()).toEqual([0, 0])
})

test('a page keeps its input when only its query changes, but not when another page replaces it', async () => {
  const page = await e2e.openWebPage('playground/index.html')
  await tap(page, '打开列表')
  await visiblePage(page).locator('input').fill('写了一半')
  // Changes just the query. The page must show the new note, including its percent sign, and still
  // be the same page with the same input.
  await tap(page, '备注')
  await waitForText(page, '第 2 页，100%')
  expect(await visiblePage(page).locator('input').inputValue()).toBe('写了一半')

  await tap(page, '换一段')
  await waitForText(page, '第 2 页，没有备注')
  expect(await visiblePage(page).locator('input').inputValue()).toBe('')
  // The replaced page has left no history entry, so a single step back reaches the start page.
  await page.goBack()
  await waitForText(page, '首页')
})

test('a user can still go back to earlier pages after a reload', async () => {
  const page = await e2e.openWebPage('playground/index.html')
  await tap(page, '打开列表')
  await tap(page, '下一段')
  await tap(page, '下一段')
  await waitForText(page, '第 4 页')
  // After the reload, the earlier pages exist only as history entries and have to be built again
  // when the user returns to them.
  await page.reload()
  await waitForText(page, '第 4 页')

  await page.goBack()
  await waitForText(page, '第 3 页')
  await tap(page, '回到开头')
  await waitForText(page, '首页')
})

// These include no hash at all, a hash without its slash, and a query without a route.
test.each(['', '#', '#/', '#/?from=host', '#pages/home', '#/pages/home'])(
  'the URL "%s" opens the start page',
  async (hash) => {
    await waitForText(await e2e.openWebPage(`playground/index.html${hash}`), '首页')
  },
)

test('a route that is typed into the address bar opens on top of the current page', async () => {
  const page = await e2e.openWebPage('playground/index.html')
  await page.fill('textarea', '写了一半')
  const typeRoute = (route: string) =>
    page.evaluate((hash) => {
      // Changes the address without the app's own navigation, as typing does. The app only learns
      // of it from the browser.
      location.hash = hash
    }, route)
  await typeRoute('/pages/nowhere')
  await waitForText(page, '页面不存在')
  await typeRoute('/pages/rows?from=1&note=50%25')
  // The start page, the unknown route and this page make three. The note 50%25 in the URL decodes
  // to 50%.
  await waitForText(page, '第 3 页，50%')
  // Two steps are needed, because the page for the unknown route takes up an entry as well.
  await page.goBack()
  await page.goBack()
  expect(await page.inputValue('textarea:visible')).toBe('写了一半')
})

test('going back closes overlays before it leaves the page, the latest overlay first, and the page keeps its input', async () => {
  const page = await e2e.openWebPage('playground/index.html')
  await page.evaluate(() => {
    location.hash = '/pages/overlays'
  })
  await visiblePage(page).locator('textarea').fill('写了一半')
  const isOpen = (text: string) => visiblePage(page).getByText(text, { exact: true }).isVisible()
  await tap(page, '打开面板')
  await tap(page, '打开对话框')
  await waitForText(page, '确定并离开')

  await page.goBack()
  await expect.poll(() => isOpen('确定并离开')).toBe(false)
  expect(await isOpen('关闭面板')).toBe(true)
  await tap(page, '从面板打开列表')
  // Third after the start page and the overlays page: the open panel doesn't count as a page.
  await waitForText(page, '第 3 页')
  await page.goBack()
  await waitForText(page, '关闭面板') // the panel was open when the user left the page
  await page.goBack()
  await expect.poll(() => isOpen('关闭面板')).toBe(false)
  expect(await visiblePage(page).locator('textarea').inputValue()).toBe('写了一半')
  await page.goBack()
  await waitForText(page, '首页')
})

test('overlays that were closed with a tap leave no entries in the history', async () => {
  const page = await e2e.openWebPage('playground/index.html')
  await page.evaluate(() => {
    location.hash = '/pages/overlays'
  })
  await tap(page, '打开面板')
  await tap(page, '关闭面板')
  await tap(page, '打开面板')
  // Swaps one overlay for another, and then leaves the page from within the dialog. Neither step
  // may leave an entry behind.
  await tap(page, '换成对话框')
  await tap(page, '确定并离开')
  await waitForText(page, '第 3 页')
  await tap(page, '返回')
  await waitForText(page, '打开面板')
  // One step back must reach the start page. An entry left by a closed overlay would use up that
  // step and keep the user here.
  await page.goBack()
  await waitForText(page, '首页')

  await page.goForward()
  await tap(page, '打开面板')
  await page.keyboard.press('Escape')
  await expect.poll(() => visiblePage(page).getByText('关闭面板').count()).toBe(0)
  await tap(page, '打开面板')
  // The reload closes the panel, but happens while the panel is open. One step back must still be
  // enough to leave the page.
  await page.reload()
  await waitForText(page, '打开面板')
  await page.goBack()
  await waitForText(page, '首页')
})

test('going back from the first page leads to the previous website, or to the start page in a new tab', async () => {
  const page = await e2e.openWebPage('playground/index.html')
  // Replaces the hash, or adds one at the end if the URL has none: the pattern matches from the #
  // onwards, or else the empty end of the string.
  const url = page.url().replace(/#.*|$/, '#/pages/rows?from=1')
  await page.goto('data:text/html;charset=utf-8,别的网站')
  await page.goto(url)
  await tap(page, '下一段')
  await waitForText(page, '第 2 页')
  await tap(page, '离开')
  await waitForText(page, '第 1 页')
  // After the reload, the app must still know that no page of its own comes before this one, and
  // so go back to the other website.
  await page.reload()
  await tap(page, '离开')
  await page.getByText('别的网站').waitFor()

  // Starts to listen before the window opens, as the event could otherwise be missed.
  const popup = page.waitForEvent('popup')
  await page.evaluate((url) => {
    window.open(url)
  }, url)
  const tab = await popup
  await tap(tab, '下一段')
  await waitForText(tab, '第 2 页')
  await tab.reload()
  await tap(tab, '离开')
  await waitForText(tab, '第 1 页')
  // The new tab has no earlier website to return to, so the start page opens instead.
  await tap(tab, '离开')
  await waitForText(tab, '首页')
})

test('a page whose code failed to load can be retried', async () => {
  const page = await e2e.openWebPage('playground/index.html')
  // Blocks the script of the rows page, which is requested when that page is first opened.
  await page.route('**/rows-*.js', (route) => route.abort())
  await tap(page, '打开列表')
  await waitForText(page, '加载失败')
  await page.unroute('**/rows-*.js')
  await tap(page, '点击重试')
  await waitForText(page, '第 2 页')
})

test('if a page fails to render, it shows an error and the other pages still work', async () => {
  const page = await e2e.openWebPage('playground/index.html')
  await page.evaluate(() => {
    location.hash = '/pages/frame-broken?record={'
  })
  await waitForText(page, '加载失败')
  await page.goBack()
  await tap(page, '打开列表')
  await waitForText(page, '第 2 页')
})

test('a double tap opens only one page, and goes back only one page', async () => {
  const page = await e2e.openWebPage('playground/index.html#/pages/rows?from=1')
  async function tapTwice(text: string) {
    const button = visiblePage(page).getByText(text)
    // A trial click waits until the button is ready and at rest but doesn't press it, so the
    // position measured next is the final one.
    await button.click({ trial: true })
    const { x, y } = (await button.boundingBox())!
    // Raw taps don't wait for the button, so the second lands while the first is still taking
    // effect.
    for (let tapCount = 0; tapCount < 2; tapCount++) await page.touchscreen.tap(x + 9, y + 9)
  }

  await tapTwice('下一段')
  await waitForText(page, '第 2 页')
  await tap(page, '下一段')
  await waitForText(page, '第 3 页')
  await tapTwice('返回')
  await waitForText(page, '第 2 页')
  // Reaching page 3 again shows that the double tap went back by one page, and that the app
  // accepts taps afterwards.
  await tap(page, '下一段')
  await waitForText(page, '第 3 页')
})

test('a page is notified when it becomes visible and when it becomes hidden', async () => {
  const page = await e2e.openWebPage('playground/index.html#/pages/frame-hooks')
  const getLog = () => page.textContent('.log')
  const setHidden = (hidden: boolean) =>
    page.evaluate((value) => {
      // Without `configurable`, the second call could not redefine the property and would throw.
      Object.defineProperty(document, 'hidden', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, hidden)

  await waitForText(page, '应用出现 页面出现')
  await setHidden(true)
  await setHidden(false)
  expect(await getLog()).toBe('应用出现 页面出现 应用离开 页面离开 应用出现 页面出现')

  await tap(page, '打开列表')
  await waitForText(page, '第 2 页')
  await setHidden(true)
  await setHidden(false)
  await page.goBack()
  await waitForText(page, '应用出现')
  // Skips the six words checked above. While the page is covered, the app's events still arrive
  // but the page's don't: it hears that it is hidden when the list opens, and that it is visible
  // after the return.
  expect((await getLog())!.split(' ').slice(6)).toEqual([
    '页面离开',
    '应用离开',
    '应用出现',
    '页面出现',
  ])
})

test('scrolling to the end loads more rows, and pulling down refreshes the page', async () => {
  const page = await e2e.openWebPage('playground/index.html#/pages/frame-hooks')
  await waitForText(page, '页面出现')
  // A start below the end gives a negative distance: from 700 to 200 the finger moves up by 500
  // pixels, which scrolls towards the end.
  const pull = (startY: number, endY: number) =>
    drag(page.locator('body'), { from: { x: 180, y: startY }, down: endY - startY })

  await pull(700, 200)
  await pull(700, 200)
  await page.locator('.row').nth(99).waitFor()
  expect(Number(await page.textContent('.top'))).toBeGreaterThan(300)

  // The page isn't at its top, so this pull has to scroll and not refresh. The same gesture
  // refreshes once `scrollTop` is 0.
  await pull(200, 400)
  expect(await page.textContent('.log')).not.toContain('刷新')
  await visiblePage(page).evaluate((element) => {
    element.scrollTop = 0
  })
  await pull(200, 400)
  await waitForText(page, '刷新')
})

test('sizes measured by scripts match those in the style sheets', async () => {
  const page = await e2e.openWebPage('playground/index.html#/pages/frame-sizes')
  const device = await page.context().newCDPSession(page)
  const measure = async () => {
    await tap(page, '再量一次')
    return JSON.parse((await page.textContent('pre'))!)
  }
  const getWidth = () =>
    page.locator('.half').evaluate((element) => element.getBoundingClientRect().width)

  const sizes = await measure()
  // Half of 375 is 187.5. The script reports whole pixels, rounded down, while the style sheet
  // keeps the fraction.
  expect(sizes).toMatchObject({ half: 187, whole: 375, windowWidth: 375, windowHeight: 812 })
  expect(await getWidth()).toBe(187.5)

  await device.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 44, bottom: 34 } })
  // The bottom of the safe area is a position measured from the top of the window, not the height
  // of the inset: 812 - 34 = 778.
  expect((await measure()).safeArea).toMatchObject({ top: 44, bottom: 812 - 34 })

  await page.setViewportSize({ width: 1280, height: 800 })
  // On a wide window the full width follows the window, but sizes from the design stay as they
  // were on the phone. The device id must not change between measurements.
  expect(await measure()).toMatchObject({ half: 187, whole: 1280, deviceId: sizes.deviceId })
  expect(await getWidth()).toBe(187.5)
})
