/*
 * Follows a user who picks a place in a separate window, and checks what the opening page then
 * finds in localStorage. The picker saves the choice when it is confirmed and closes, and the page
 * that opened it reads the same storage. The tests also cover answers that arrive in the wrong
 * order, a map that does not load and a position that is denied. In each of these the user must
 * still be able to see or find places.
 */
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'

const e2e = useE2e()

const PICKER_PAGE = '/pages/chooseAddress/index'
const SEARCH_PLACEHOLDER = '请输入要搜索的地址'
/**
 * This runs inside the page through evaluate, so it can use nothing from the test file. If nothing
 * was picked, it gives null.
 */
const readSelectedPlace = () => JSON.parse(localStorage.getItem('app_selected_location') ?? 'null')

test('a page uses the place that its user has picked in another window', async () => {
  const { page, app } = await e2e.openInPhone('decoration_h5', '/?code=short', { site: 'rownel' })
  const openPicker = async () => {
    await page.evaluate(
      (link) => (window as unknown as { phone: Phone }).phone.open(link),
      `MediaConvergenceVelmor-decoration_h5#${PICKER_PAGE}?hideTopView=1&showstatusbar=0`,
    )
    return waitForWindow(page, PICKER_PAGE)
  }

  const picker = await openPicker()
  await picker.getByText('当前位置', { exact: true }).waitFor()
  await picker.getByText('人民公园东门', { exact: true }).first().waitFor()

  // The response to the first search arrives after the response to the second.
  e2e.server.setFaults([{ path: 'v5/place/text', kind: 'late', ms: 1500, times: 1 }])
  const field = picker.getByPlaceholder(SEARCH_PLACEHOLDER)
  await field.fill('图书馆')
  // The first search must have left before the second is typed. Otherwise the one late answer
  // would fall to the second search, and the order would not be tested.
  await expect
    .poll(() => e2e.server.requests.some(({ query }) => query.keywords === '图书馆'))
    .toBe(true)
  await field.fill('儿童乐园')
  const results = picker.locator('.address-search .location-row')
  await results.first().waitFor()
  // This is a little longer than the delay of 1500 ms, so the late answer has arrived and had its
  // chance to replace the newer results.
  await page.waitForTimeout(1600)
  // There must be exactly three rows, each with the second search term.
  expect(await results.allInnerTexts()).toEqual(Array(3).fill(expect.stringContaining('儿童乐园')))

  await results.first().click()
  await picker.locator('.location-row[aria-pressed=true]', { hasText: '儿童乐园' }).waitFor()
  await picker.getByRole('button', { name: '确定' }).click()
  // The same frame is on top again, so the picker has closed and the page below it was not opened
  // anew.
  await expect.poll(() => findTopWindow(page)).toBe(app)
  expect(await app.evaluate(readSelectedPlace)).toMatchObject({
    name: '儿童乐园',
    isManualSelected: true,
  })

  // The user switches back to the position of the phone.
  const reopenedPicker = await openPicker()
  // The picker starts from the stored choice, which shows that going back to the phone's position
  // really changes something.
  await reopenedPicker.locator('.choose-address-picked', { hasText: '儿童乐园' }).waitFor()
  await reopenedPicker.getByRole('button', { name: '定位到当前位置' }).click()
  await reopenedPicker.getByText('当前位置', { exact: true }).waitFor()
  await reopenedPicker.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => findTopWindow(page)).toBe(app)
  expect(await app.evaluate(readSelectedPlace)).toMatchObject({ isManualSelected: false })
})

test('a user can find a place by its name even if their position and the map are unavailable', async () => {
  e2e.server.setFaults([{ path: 'js/map.js', kind: 'fail' }])
  const opener = await e2e.openWebPage('decoration_h5/index.html#/?code=short')
  // The wait for the new window starts before it is opened, or the event could pass unnoticed.
  const [tab] = await Promise.all([
    opener.waitForEvent('popup'),
    opener.evaluate((route) => {
      // The braces keep the window from being returned, as evaluate would try to send it back to
      // the test.
      window.open(`#${route}`)
    }, PICKER_PAGE),
  ])
  await tab.getByText('加载失败，请检查网络').waitFor()
  await tab.getByPlaceholder(SEARCH_PLACEHOLDER).fill('体育馆')
  await tab.locator('.address-search .location-row').first().click()
  // The search has worked without the map. With the fault lifted, the retry must now draw the map
  // in the same window.
  e2e.server.setFaults([])
  await tab.getByText('点击重试').click()
  await tab.locator('.address-map svg').waitFor()
  // The button closes its own window, so the wait for that has to begin together with the click.
  await Promise.all([tab.waitForEvent('close'), tab.getByRole('button', { name: '确定' }).click()])
  expect(await opener.evaluate(readSelectedPlace)).toMatchObject({ name: '体育馆' })
})

test('a user who denies access to their position still sees places, and their distances after allowing it', async () => {
  // Encoding keeps the "#" and "?" of the route inside the open parameter, so the phone does not
  // read them as parts of its own address.
  const phoneQuery = (route: string) =>
    `?${new URLSearchParams({ located: 'denied', site: 'rownel', open: `MediaConvergenceVelmor-decoration_h5#${route}` })}`
  const page = await e2e.openPhone(phoneQuery('/?code=near'))
  const app = await findTopWindow(page)
  const places = app.locator('.life-circle-item')
  // The short limit makes sure that places do not wait long for a position that will not come.
  await places.first().waitFor({ timeout: 4000 })
  expect(await places.first().innerText(), 'the distance is unknown').not.toContain('距离')
  await app.getByText('开启定位').click()
  await app.getByText('定位失败').waitFor()
  // The first tap failed because access was still denied. Now the phone has a position, and the
  // same button must bring the distances.
  await page.evaluate(() => (window as unknown as { phone: Phone }).phone.setLocation('home'))
  await app.getByText('开启定位').click()
  await places.first().getByText('距离').waitFor()

  // A new phone is opened from the same query, so access is denied again and the picker is tested
  // without a position.
  const picker = await findTopWindow(await e2e.openPhone(phoneQuery(PICKER_PAGE)))
  await picker.locator('.location-row').first().waitFor({ timeout: 4000 })
  await picker.getByRole('button', { name: '定位到当前位置' }).click()
  await picker.getByText('定位失败').waitFor()
})
