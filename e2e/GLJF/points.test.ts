import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const top = (page: Page) => page.locator('.screen').last()
const view = (page: Page) => top(page).frameLocator('iframe')
/** The page of the window that is shown, of those that stand in it. */
const shown = (page: Page) => view(page).locator('.page:not(.page-covered)')
const back = (page: Page) => top(page).locator('[title=返回]').click()
const open = (user = '', site = 'medran') =>
  stage.phone(`?open=MediaConvergenceVelmor-GLJF&site=${site}&user=${encodeURIComponent(user)}`)

const balance = async (page: Page) =>
  Number(await shown(page).locator('.balance strong').innerText())
const task = (page: Page, name: string) => view(page).locator('.task', { hasText: name })

/** Chooses the month before this one. */
async function chooseLastMonth(page: Page) {
  const now = new Date()
  const month = new Date(now.getFullYear(), now.getMonth() - 1)
  const number = String(month.getMonth() + 1)
  await view(page).locator('.log-month').click()
  const column = view(page).locator('.van-picker-column')
  await column.first().getByText(String(month.getFullYear())).click()
  await column.last().getByText(number.padStart(2, '0')).click()
  await view(page).getByText('确认').click()
  await view(page)
    .locator('.log-month b', { hasText: new RegExp(`^${number}$`) })
    .waitFor()
}

test('a task leads to its page and brings points, which everything then tells', async () => {
  const page = await open('林晓雨')
  await task(page, '每日签到').getByText('0/1').waitFor()
  const before = await balance(page)
  await task(page, '每日签到').getByText('去看看').click()
  await top(page).getByRole('heading', { name: '每日签到' }).waitFor()
  await top(page).getByText('完成一次').click()
  await task(page, '每日签到').getByText('已完成').waitFor()
  await shown(page).getByText('今日已累计5分').waitFor()
  await expect.poll(() => balance(page)).toBe(before + 5)

  await view(page).getByText('积分图表').click()
  await view(page).locator('.log-moment', { hasText: '每日签到' }).waitFor()
  const dayPoints = view(page).locator('.day-sum dd').first()
  expect(await dayPoints.innerText()).toBe('5')
  const busiest = view(page).locator('.day-bars button').nth(-3)
  const points = await busiest.locator('b').innerText()
  await busiest.click()
  await view(page).locator('.log-moment').first().waitFor()
  expect(await dayPoints.innerText()).toBe(points)
  await back(page)

  await view(page).getByText('积分明细').click()
  await view(page).locator('.log-row', { hasText: '每日签到' }).first().waitFor()
})

test('the log of a month has every page, one that failed too; then the other kind', async () => {
  const page = await open('王秀兰')
  await view(page).getByText('积分明细').click()
  await chooseLastMonth(page)
  await view(page).locator('.log-row time').first().waitFor()
  stage.centre.trouble([{ path: 'log/day', kind: 'fail', times: 1 }])
  await expect
    .poll(async () => {
      // Up and down again: coming back to a page that failed is another try.
      for (const way of [-1500, 4500]) {
        await shown(page).evaluate((element, way) => element.scrollBy(0, way), way)
        await page.waitForTimeout(50)
      }
      return view(page).getByText('本月无更多数据').isVisible()
    })
    .toBe(true)
  const answered = stage.centre.calls.flatMap(({ path, query, answer }) =>
    path.endsWith('/log/day') && query.pageNum && 'list' in Object(answer)
      ? Number(query.pageNum)
      : [],
  )
  expect(new Set(answered).size).toBe(Math.max(...answered))

  await view(page).getByText('已使用').click()
  const month = String(new Date().getMonth() + 1)
  await expect.poll(() => view(page).locator('.log-month b').innerText()).toBe(month)
  expect(stage.centre.calls.at(-1)!.query).toMatchObject({ pointType: '2', pageNum: '1' })
})

test('with another account, every page tells of that one', async () => {
  const page = await open('林晓雨')
  await view(page).locator('.task').first().waitFor()
  const first = await balance(page)
  await view(page).getByText('积分图表').click()
  const year = view(page).locator('.day-sum dd').last()
  await expect.poll(() => year.innerText()).toBe(String(first))

  await page.evaluate(() => phone.logIn('陈志远'))
  await expect.poll(() => year.innerText()).not.toMatch(new RegExp(`^(${first}|--)$`))
  const second = Number(await year.innerText())
  await back(page)
  await expect.poll(() => balance(page)).toBe(second)
})

test('an edition has its own word for points, another one rewards invitations', async () => {
  const coins = await open('林晓雨', 'vantor')
  await top(coins).getByRole('heading', { name: '我的澄星币' }).waitFor()
  await view(coins).getByText('澄星币规则').click()
  await view(coins).getByText('怎样获得积分').waitFor()
  await view(coins).getByText('确认').click()

  const page = await open('林晓雨', 'lurmos')
  await task(page, '邀请好友').getByText('去看看').click()
  await top(page).frameLocator('iframe').getByText('你的邀请码').waitFor()
})

test('after a failure the indicator ends, and the page can be tried again', async () => {
  stage.centre.trouble([{ path: 'integral', kind: 'fail' }])
  const page = await open('林晓雨')
  await view(page).getByText('加载失败').waitFor()
  expect(await view(page).locator('.balance strong').innerText()).toBe('--')
  stage.centre.trouble([])
  await view(page).getByText('点击重试').click()
  await view(page).locator('.task').first().waitFor()
  expect(await balance(page)).toBeGreaterThan(0)
})

test("another try for a day's log is one for the days that are still on their way", async () => {
  stage.centre.trouble([
    { path: 'day/count', kind: 'silent', times: 1 },
    { path: 'log/day', kind: 'fail', times: 1 },
  ])
  const { app } = await stage.inPhone('GLJF', '/pages/integral/chart')
  await app.getByText('点击重试').click()
  await app.locator('.day-bars button').first().waitFor()
})

test.each([
  ['my', '.balance strong'],
  ['detail', '.log-row'],
  ['chart', '.day-bars button'],
])('a host that knows nothing at first: another try shows %s', async (name, shown) => {
  const page = await stage.phone(`?user=${encodeURIComponent('林晓雨')}`)
  const questions = ['getUserInfo', 'getSystemInfo', 'getSiteJson', 'getClientSign']
  await page.evaluate((all) => all.forEach((one) => phone.spoil(one, null)), questions)
  await page.evaluate((link) => {
    phone.open(link)
  }, `MediaConvergenceVelmor-GLJF#/pages/integral/${name}`)
  const retry = view(page).getByText('点击重试').last()
  await retry.waitFor()
  await page.evaluate((all) => all.forEach((one) => phone.spoil(one)), questions)
  await retry.click()
  await view(page).locator(shown).first().waitFor()
})
