import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { drag } from '../gestures.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

/** The page that the reader sees. */
const shown = (page: Page) => page.locator('.page:visible')
const tap = (page: Page, text: string) => shown(page).getByText(text, { exact: true }).click()
const see = (page: Page, text: string) => shown(page).getByText(text).first().waitFor()

test('a page that was left for another is found as it was', async () => {
  const page = await stage.web('playground/index.html')
  await page.fill('textarea', '写了一半')
  await tap(page, '打开列表')
  await see(page, '第 2 页')
  const places = () =>
    shown(page).evaluate((list) => [list.scrollTop, list.querySelector('ol')!.scrollTop])
  await shown(page).evaluate((list) => {
    list.querySelector('ol')!.scrollTop = 300
    list.scrollTop = 900
    list.querySelector('button')!.click()
  })
  await see(page, '第 3 页')
  expect(await places()).toEqual([0, 0])
  await shown(page).getByText('200', { exact: true }).waitFor()

  await page.goBack()
  await see(page, '第 2 页')
  expect(await places()).toEqual([900, 300])
  await page.goBack()
  expect(await page.inputValue('textarea:visible')).toBe('写了一半')

  await page.goForward()
  await see(page, '第 2 页')
  expect(await places()).toEqual([0, 0])
})

test('a page takes the place of another, or only its own query changes', async () => {
  const page = await stage.web('playground/index.html')
  await tap(page, '打开列表')
  await shown(page).locator('input').fill('写了一半')
  await tap(page, '备注')
  await see(page, '第 2 页，100%')
  expect(await shown(page).locator('input').inputValue()).toBe('写了一半')

  await tap(page, '换一段')
  await see(page, '第 2 页，没有备注')
  expect(await shown(page).locator('input').inputValue()).toBe('')
  await page.goBack()
  await see(page, '首页')
})

test('after a reload the way back is still there', async () => {
  const page = await stage.web('playground/index.html')
  await tap(page, '打开列表')
  await tap(page, '下一段')
  await tap(page, '下一段')
  await see(page, '第 4 页')
  await page.reload()
  await see(page, '第 4 页')

  await page.goBack()
  await see(page, '第 3 页')
  await tap(page, '回到开头')
  await see(page, '首页')
})

test.each(['', '#', '#/', '#/?from=host', '#pages/home', '#/pages/home'])(
  'the address "%s" opens the first page',
  async (address) => {
    await see(await stage.web(`playground/index.html${address}`), '首页')
  },
)

test('an address typed by hand opens above the page that is shown', async () => {
  const page = await stage.web('playground/index.html')
  await page.fill('textarea', '写了一半')
  const type = (route: string) =>
    page.evaluate((hash) => {
      location.hash = hash
    }, route)
  await type('/pages/nowhere')
  await see(page, '页面不存在')
  await type('/pages/rows?from=1&note=50%25')
  await see(page, '第 3 页，50%')
  await page.goBack()
  await page.goBack()
  expect(await page.inputValue('textarea:visible')).toBe('写了一半')
})

test('going back closes what lies over a page, the latest first, and the page stays', async () => {
  const page = await stage.web('playground/index.html')
  await page.evaluate(() => {
    location.hash = '/pages/overlays'
  })
  await shown(page).locator('textarea').fill('写了一半')
  const isOpen = (text: string) => shown(page).getByText(text, { exact: true }).isVisible()
  await tap(page, '打开面板')
  await tap(page, '打开对话框')
  await see(page, '确定并离开')

  await page.goBack()
  await expect.poll(() => isOpen('确定并离开')).toBe(false)
  expect(await isOpen('关闭面板')).toBe(true)
  await tap(page, '从面板打开列表')
  await see(page, '第 3 页')
  await page.goBack()
  await see(page, '关闭面板') // it was open when the page was left
  await page.goBack()
  await expect.poll(() => isOpen('关闭面板')).toBe(false)
  expect(await shown(page).locator('textarea').inputValue()).toBe('写了一半')
  await page.goBack()
  await see(page, '首页')
})

test('what was closed by a tap leaves no step behind', async () => {
  const page = await stage.web('playground/index.html')
  await page.evaluate(() => {
    location.hash = '/pages/overlays'
  })
  await tap(page, '打开面板')
  await tap(page, '关闭面板')
  await tap(page, '打开面板')
  await tap(page, '换成对话框')
  await tap(page, '确定并离开')
  await see(page, '第 3 页')
  await tap(page, '返回')
  await see(page, '打开面板')
  await page.goBack()
  await see(page, '首页')

  await page.goForward()
  await tap(page, '打开面板')
  await page.keyboard.press('Escape')
  await expect.poll(() => shown(page).getByText('关闭面板').count()).toBe(0)
  await tap(page, '打开面板')
  await page.reload()
  await see(page, '打开面板')
  await page.goBack()
  await see(page, '首页')
})

test('before the first page lies the site that led to it; a tab that began with it has the start page', async () => {
  const page = await stage.web('playground/index.html')
  const address = page.url().replace(/#.*|$/, '#/pages/rows?from=1')
  await page.goto('data:text/html;charset=utf-8,别的网站')
  await page.goto(address)
  await tap(page, '下一段')
  await see(page, '第 2 页')
  await tap(page, '离开')
  await see(page, '第 1 页')
  await page.reload()
  await tap(page, '离开')
  await page.getByText('别的网站').waitFor()

  const opened = page.waitForEvent('popup')
  await page.evaluate((url) => {
    window.open(url)
  }, address)
  const tab = await opened
  await tap(tab, '下一段')
  await see(tab, '第 2 页')
  await tab.reload()
  await tap(tab, '离开')
  await see(tab, '第 1 页')
  await tap(tab, '离开')
  await see(tab, '首页')
})

test('a page whose code cannot be fetched offers another try', async () => {
  const page = await stage.web('playground/index.html')
  await page.route('**/rows-*.js', (route) => route.abort())
  await tap(page, '打开列表')
  await see(page, '加载失败')
  await page.unroute('**/rows-*.js')
  await tap(page, '点击重试')
  await see(page, '第 2 页')
})

test('a page that cannot be set up says so, and the others go on', async () => {
  const page = await stage.web('playground/index.html')
  await page.evaluate(() => {
    location.hash = '/pages/frame-broken?record={'
  })
  await see(page, '加载失败')
  await page.goBack()
  await tap(page, '打开列表')
  await see(page, '第 2 页')
})

test('a double tap opens one page, and goes back one', async () => {
  const page = await stage.web('playground/index.html#/pages/rows?from=1')
  async function tapTwice(text: string) {
    const button = shown(page).getByText(text)
    await button.click({ trial: true })
    const { x, y } = (await button.boundingBox())!
    for (let n = 0; n < 2; n++) await page.touchscreen.tap(x + 9, y + 9)
  }

  await tapTwice('下一段')
  await see(page, '第 2 页')
  await tap(page, '下一段')
  await see(page, '第 3 页')
  await tapTwice('返回')
  await see(page, '第 2 页')
  await tap(page, '下一段')
  await see(page, '第 3 页')
})

test('a page hears when it is seen and when not', async () => {
  const page = await stage.web('playground/index.html#/pages/frame-hooks')
  const told = () => page.textContent('.told')
  const background = (hidden: boolean) =>
    page.evaluate((value) => {
      Object.defineProperty(document, 'hidden', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, hidden)

  await see(page, '应用出现 页面出现')
  await background(true)
  await background(false)
  expect(await told()).toBe('应用出现 页面出现 应用离开 页面离开 应用出现 页面出现')

  await tap(page, '打开列表')
  await see(page, '第 2 页')
  await background(true)
  await background(false)
  await page.goBack()
  await see(page, '应用出现')
  expect((await told())!.split(' ').slice(6)).toEqual([
    '页面离开',
    '应用离开',
    '应用出现',
    '页面出现',
  ])
})

test('a finger scrolls to more rows and pulls down to refresh', async () => {
  const page = await stage.web('playground/index.html#/pages/frame-hooks')
  await see(page, '页面出现')
  const pull = (from: number, to: number) =>
    drag(page.locator('body'), { from: { x: 180, y: from }, down: to - from })

  await pull(700, 200)
  await pull(700, 200)
  await page.locator('.row').nth(99).waitFor()
  expect(Number(await page.textContent('.top'))).toBeGreaterThan(300)

  await pull(200, 400)
  expect(await page.textContent('.told')).not.toContain('刷新')
  await shown(page).evaluate((element) => {
    element.scrollTop = 0
  })
  await pull(200, 400)
  await see(page, '刷新')
})

test('sizes measured at run time agree with those of the style sheet', async () => {
  const page = await stage.web('playground/index.html#/pages/frame-sizes')
  const device = await page.context().newCDPSession(page)
  const read = async () => {
    await tap(page, '再量一次')
    return JSON.parse((await page.textContent('pre'))!)
  }
  const drawn = () => page.locator('.half').evaluate((box) => box.getBoundingClientRect().width)

  const phone = await read()
  expect(phone).toMatchObject({ half: 187, whole: 375, windowWidth: 375, windowHeight: 812 })
  expect(await drawn()).toBe(187.5)

  await device.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 44, bottom: 34 } })
  expect((await read()).safeArea).toMatchObject({ top: 44, bottom: 812 - 34 })

  await page.setViewportSize({ width: 1280, height: 800 })
  expect(await read()).toMatchObject({ half: 187, whole: 1280, deviceId: phone.deviceId })
  expect(await drawn()).toBe(187.5)
})
