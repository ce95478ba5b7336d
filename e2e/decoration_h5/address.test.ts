/*
 * Checks how a user picks a place and how the choice reaches the page that uses it. The picker
 * runs in a window or tab of its own and shares the choice with its opener through `localStorage`,
 * so the tests confirm in one window and read the stored place in the other. They also take away
 * the map or the position, and expect that places can still be listed and found.
 */
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

const PICKER = '/pages/chooseAddress/index'
const FIELD = '请输入要搜索的地址'
/**
 * Runs inside the page, so it can use nothing from this module. Gives null as long as no place has
 * been stored.
 */
const placeInUse = () => JSON.parse(localStorage.getItem('app_selected_location') ?? 'null')

test('a place picked in another window is the one in use', async () => {
  const { page, app } = await stage.inPhone('decoration_h5', '/?code=short', { site: 'rownel' })
  const openPicker = async () => {
    await page.evaluate(
      (link) => (window as unknown as { phone: Phone }).phone.open(link),
      `MediaConvergenceVelmor-decoration_h5#${PICKER}?hideTopView=1&showstatusbar=0`,
    )
    // The former window may still be on top right after the call, so its address is polled before
    // the frame is handed out.
    await expect.poll(async () => (await topWindow(page)).url()).toContain(PICKER)
    return topWindow(page)
  }

  const picker = await openPicker()
  await picker.getByText('当前位置', { exact: true }).waitFor()
  await picker.getByText('人民公园东门', { exact: true }).first().waitFor()

  // The answer to an older question comes last.
  stage.centre.trouble([{ path: 'v5/place/text', kind: 'late', ms: 1500, times: 1 }])
  const field = picker.getByPlaceholder(FIELD)
  await field.fill('图书馆')
  // The delay applies to one request only. If the field changed before the first question was
  // sent, the second one would be delayed instead.
  await expect
    .poll(() => stage.centre.calls.some(({ query }) => query.keywords === '图书馆'))
    .toBe(true)
  await field.fill('儿童乐园')
  const found = picker.locator('.address-search .place-row')
  await found.first().waitFor()
  // Outlasts the delay of 1500 ms, so the answer about the first word has arrived and had its
  // chance to replace the newer list.
  await page.waitForTimeout(1600)
  expect(await found.allInnerTexts()).toEqual(Array(3).fill(expect.stringContaining('儿童乐园')))

  await found.first().click()
  await picker.locator('.place-row[aria-pressed=true]', { hasText: '儿童乐园' }).waitFor()
  await picker.getByRole('button', { name: '确定' }).click()
  // Compares the frames themselves: the picker's window has closed, and the same window as before
  // is on top again, not a new copy.
  await expect.poll(() => topWindow(page)).toBe(app)
  expect(await app.evaluate(placeInUse)).toMatchObject({ name: '儿童乐园', isManualSelected: true })

  // The phone's own position counts again.
  const again = await openPicker()
  await again.locator('.choose-address-picked', { hasText: '儿童乐园' }).waitFor()
  await again.getByRole('button', { name: '定位到当前位置' }).click()
  await again.getByText('当前位置', { exact: true }).waitFor()
  await again.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => topWindow(page)).toBe(app)
  expect(await app.evaluate(placeInUse)).toMatchObject({ isManualSelected: false })
})

test('without a position or a map a place is still found by its name', async () => {
  stage.centre.trouble([{ path: 'js/map.js', kind: 'fail' }])
  const opener = await stage.web('decoration_h5/index.html#/?code=short')
  // The wait for the popup must begin before the script opens it, or the event could be missed.
  const [tab] = await Promise.all([
    opener.waitForEvent('popup'),
    opener.evaluate((route) => {
      window.open(`#${route}`)
    }, PICKER),
  ])
  await tab.getByText('加载失败，请检查网络').waitFor()
  // The search is used while the map is still broken. Only afterwards does the retry bring the
  // map, and the place must have stayed chosen.
  await tab.getByPlaceholder(FIELD).fill('体育馆')
  await tab.locator('.address-search .place-row').first().click()
  stage.centre.trouble([])
  await tab.getByText('点击重试').click()
  await tab.locator('.address-map svg').waitFor()
  await Promise.all([tab.waitForEvent('close'), tab.getByRole('button', { name: '确定' }).click()])
  expect(await opener.evaluate(placeInUse)).toMatchObject({ name: '体育馆' })
})

test('who denies the phone their position waits for nothing, and distances follow when it is told', async () => {
  const open = (route: string) =>
    `?${new URLSearchParams({ located: 'denied', site: 'rownel', open: `MediaConvergenceVelmor-decoration_h5#${route}` })}`
  const page = await stage.phone(open('/?code=near'))
  const app = await topWindow(page)
  const places = app.locator('.life-circle-item')
  // The short limit makes the test fail if the list waits long for a position that never comes.
  await places.first().waitFor({ timeout: 4000 })
  expect(await places.first().innerText(), 'nobody knows how far it is').not.toContain('距离')
  await app.getByText('开启定位').click()
  await app.getByText('定位失败').waitFor()
  // From here on the phone gives its position. The page is not reloaded, so the next tap has to
  // ask again.
  await page.evaluate(() => (window as unknown as { phone: Phone }).phone.locate(true))
  await app.getByText('开启定位').click()
  await places.first().getByText('距离').waitFor()

  // A second phone, which starts without permission again.
  const picker = await topWindow(await stage.phone(open(PICKER)))
  await picker.locator('.place-row').first().waitFor({ timeout: 4000 })
  await picker.getByRole('button', { name: '定位到当前位置' }).click()
  await picker.getByText('定位失败').waitFor()
})
