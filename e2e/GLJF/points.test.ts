/*
 * Plays through the points app in a simulated phone: earning points, scrolling the log, changing
 * users, switching editions and recovering from errors. The phone stacks windows, and the app runs
 * in an iframe inside one of them, so the helpers look up the last window anew each time they are
 * used. That lets the same locator follow the user into a task and back again. Most expected
 * numbers are compared with what another page shows, while the mock server supplies faults and a
 * record of its requests.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/**
 * A newly opened window is added after the others, so the last one is on top. The locator is
 * evaluated at each use and may therefore point to another window later.
 */
const topWindow = (page: Page) => page.locator('.screen').last()
/** Locates the mini-app in the top window. */
const topFrame = (page: Page) => topWindow(page).frameLocator('iframe')
/** Locates the visible page in the top window, not the pages that it covers. */
const visiblePage = (page: Page) => topFrame(page).locator('.page:not(.page-covered)')
/**
 * The back button belongs to the phone's window and not to the mini-app, so it is sought outside
 * the iframe.
 */
const clickBack = (page: Page) => topWindow(page).locator('[title=返回]').click()
const openApp = (user = '', site = 'medran') =>
  e2e.openPhone(`?open=MediaConvergenceVelmor-GLJF&site=${site}&user=${encodeURIComponent(user)}`)

/**
 * While the balance still shows "--", Number gives NaN. A poll for a number therefore goes on
 * until the real balance is there.
 */
const getBalance = async (page: Page) =>
  Number(await visiblePage(page).locator('.balance strong').innerText())
const findTask = (page: Page, name: string) => topFrame(page).locator('.task', { hasText: name })

/** Selects the previous month in the list of earned points. */
async function selectPreviousMonth(page: Page) {
  const now = new Date()
  // In January, getMonth() - 1 is -1, which Date turns into December of the year before. Leaving
  // out the day means the first of the month, so a 31st can't spill over into the next month.
  const month = new Date(now.getFullYear(), now.getMonth() - 1)
  const number = String(month.getMonth() + 1)
  await topFrame(page).locator('.log-month').click()
  // The first column holds the years and the last one the months. The picker writes months with
  // two digits, such as "03", while the heading of the log shows "3".
  const column = topFrame(page).locator('.van-picker-column')
  await column.first().getByText(String(month.getFullYear())).click()
  await column.last().getByText(number.padStart(2, '0')).click()
  await topFrame(page).getByText('确认').click()
  // The pattern is anchored because hasText also matches parts of a text: "1" would otherwise be
  // found in "11" too.
  await topFrame(page)
    .locator('.log-month b', { hasText: new RegExp(`^${number}$`) })
    .waitFor()
}

test('a user opens a task from the list, earns points there, and sees them on all pages', async () => {
  const page = await openApp('林晓雨')
  // Makes sure that the task is still open before the balance is read. If it were already done,
  // the balance could not grow by 5.
  await findTask(page, '每日签到').getByText('0/1').waitFor()
  const initialBalance = await getBalance(page)
  await findTask(page, '每日签到').getByText('去看看').click()
  await topWindow(page).getByRole('heading', { name: '每日签到' }).waitFor()
  await topWindow(page).getByText('完成一次').click()
  // The list is found again only when its window is back on top, so this also waits for the task's
  // window to close.
  await findTask(page, '每日签到').getByText('已完成').waitFor()
  await visiblePage(page).getByText('今日已累计5分').waitFor()
  await expect.poll(() => getBalance(page)).toBe(initialBalance + 5)

  await topFrame(page).getByText('积分图表').click()
  await topFrame(page).locator('.timeline-row', { hasText: '每日签到' }).waitFor()
  const dayPoints = topFrame(page).locator('.day-sum dd').first()
  expect(await dayPoints.innerText()).toBe('5')
  // Picks the third bar from the end and reads its label before the tap. The total shown for that
  // day must then equal the label.
  const busyDay = topFrame(page).locator('.day-bars button').nth(-3)
  const points = await busyDay.locator('b').innerText()
  await busyDay.click()
  await topFrame(page).locator('.timeline-row').first().waitFor()
  expect(await dayPoints.innerText()).toBe(points)
  await clickBack(page)

  await topFrame(page).getByText('积分明细').click()
  await topFrame(page).locator('.log-row', { hasText: '每日签到' }).first().waitFor()
})

test('a user scrolls through all points earned in a month, even after an error, and then sees those spent this month', async () => {
  const page = await openApp('王秀兰')
  await topFrame(page).getByText('积分明细').click()
  await selectPreviousMonth(page)
  await topFrame(page).locator('.log-row time').first().waitFor()
  // Set only after the first rows have appeared, so the failure hits a later request while the
  // user scrolls. It is used up after one request, which lets the retry succeed.
  e2e.server.setFaults([{ path: 'log/day', kind: 'fail', times: 1 }])
  await expect
    .poll(async () => {
      // If a page of the list fails to load, scrolling up and down again retries it.
      for (const distance of [-1500, 4500]) {
        // The distance is passed as an argument because this function runs in the browser, where
        // variables of the test don't exist.
        await visiblePage(page).evaluate(
          (element, distance) => element.scrollBy(0, distance),
          distance,
        )
        await page.waitForTimeout(50)
      }
      return topFrame(page).getByText('本月无更多数据').isVisible()
    })
    .toBe(true)
  // Collects the page numbers of list requests that were answered with a list. Failed ones add
  // nothing, and Object() keeps the "in" check from throwing when a response is null or not an
  // object.
  const loadedPages = e2e.server.requests.flatMap(({ path, query, response }) =>
    path.endsWith('/log/day') && query.pageNum && 'list' in Object(response)
      ? Number(query.pageNum)
      : [],
  )
  // Shows that no page was skipped. Pages 1, 2 and 3 give a size of 3 and a maximum of 3, but
  // without page 2 the size would be 2. Repeated requests don't matter, since a set counts them
  // once.
  expect(new Set(loadedPages).size).toBe(Math.max(...loadedPages))

  await topFrame(page).getByText('已使用').click()
  const month = String(new Date().getMonth() + 1)
  // The previous month was selected before, so this proves that the list of spent points starts
  // from the current month.
  await expect.poll(() => topFrame(page).locator('.log-month b').innerText()).toBe(month)
  expect(e2e.server.requests.at(-1)!.query).toMatchObject({ pointType: '2', pageNum: '1' })
})

test('if another user logs in, all pages show their points', async () => {
  const page = await openApp('林晓雨')
  await topFrame(page).locator('.task').first().waitFor()
  const firstBalance = await getBalance(page)
  await topFrame(page).getByText('积分图表').click()
  const yearTotal = topFrame(page).locator('.day-sum dd').last()
  await expect.poll(() => yearTotal.innerText()).toBe(String(firstBalance))

  await page.evaluate(() => phone.logIn('陈志远'))
  // Rejects both the first user's total and the placeholder "--", so the poll ends only when a new
  // number is shown.
  await expect.poll(() => yearTotal.innerText()).not.toMatch(new RegExp(`^(${firstBalance}|--)$`))
  const secondBalance = Number(await yearTotal.innerText())
  await clickBack(page)
  // The balance page was covered while the user changed, and it must show the new points as well
  // when it is uncovered.
  await expect.poll(() => getBalance(page)).toBe(secondBalance)
})

test('one edition has its own name for points, and another one gives points for inviting friends', async () => {
  const coinsPage = await openApp('林晓雨', 'vantor')
  await topWindow(coinsPage).getByRole('heading', { name: '我的澄星币' }).waitFor()
  await topFrame(coinsPage).getByText('澄星币规则').click()
  await topFrame(coinsPage).getByText('怎样获得积分').waitFor()
  await topFrame(coinsPage).getByText('确认').click()

  const page = await openApp('林晓雨', 'lurmos')
  await findTask(page, '邀请好友').getByText('去看看').click()
  await topWindow(page).frameLocator('iframe').getByText('你的邀请码').waitFor()
})

test('after an error the page shows a retry button, and loads when the user taps the button', async () => {
  // Without a number of times, the fault lasts until setFaults([]) removes it. The tap on the
  // retry button must therefore come after that call.
  e2e.server.setFaults([{ path: 'integral', kind: 'fail' }])
  const page = await openApp('林晓雨')
  await topFrame(page).getByText('加载失败').waitFor()
  expect(await topFrame(page).locator('.balance strong').innerText()).toBe('--')
  e2e.server.setFaults([])
  await topFrame(page).getByText('点击重试').click()
  await topFrame(page).locator('.task').first().waitFor()
  expect(await getBalance(page)).toBeGreaterThan(0)
})

test('a retry after an error also repeats other requests that have not been answered yet', async () => {
  // Each fault is used up by one request, so whatever the retry sends again gets a normal answer.
  // The silent request would never end by itself.
  e2e.server.setFaults([
    { path: 'day/count', kind: 'silent', times: 1 },
    { path: 'log/day', kind: 'fail', times: 1 },
  ])
  const { app } = await e2e.openInPhone('GLJF', '/pages/integral/chart')
  await app.getByText('点击重试').click()
  await app.locator('.day-bars button').first().waitFor()
})

test.each([
  ['my', '.balance strong'],
  ['detail', '.log-row'],
  ['chart', '.day-bars button'],
])(
  'if the host app sends no data at first, a user can load the page "%s" with a retry',
  async (name, content) => {
    const page = await e2e.openPhone(`?user=${encodeURIComponent('林晓雨')}`)
    const methods = ['getUserInfo', 'getSystemInfo', 'getSiteJson', 'getClientSign']
    // The phone is opened without an app so that the overrides are in place before the app starts
    // and asks the host for its data.
    await page.evaluate(
      (methods) => methods.forEach((method) => phone.overrideResponse(method, null)),
      methods,
    )
    await page.evaluate((link) => {
      phone.open(link)
    }, `MediaConvergenceVelmor-GLJF#/pages/integral/${name}`)
    const retryButton = topFrame(page).getByText('点击重试').last()
    await retryButton.waitFor()
    // Without a second argument the override ends, whereas null above is itself the answer that
    // the app receives.
    await page.evaluate(
      (methods) => methods.forEach((method) => phone.overrideResponse(method)),
      methods,
    )
    await retryButton.click()
    await topFrame(page).locator(content).first().waitFor()
  },
)
