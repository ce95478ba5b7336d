import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const BELOW_CLOCK = 'hideTopView=1&showstatusbar=1'
const UNDER_CLOCK = 'hideTopView=1&showstatusbar=0'

/** The page in the window on top, as soon as it is there. */
async function topWindow(page: Page) {
  const window = await page.waitForSelector('.screen:last-child iframe')
  return (await window.contentFrame())!
}

/** Those that are closed are gone, too, and cover nothing any more. */
const windows = (page: Page, count: number) =>
  expect.poll(() => page.locator('.screen').count()).toBe(count)

async function open(site: string, route: string) {
  const address = `MediaConvergenceVelmor-QV_Client#/pages/${route}`
  const page = await stage.phone(`?site=${site}&open=${encodeURIComponent(address)}`)
  return { page, app: await topWindow(page) }
}

/** What is played is heard or seen, and moves on. No browser lets a page make a sound before a tap. */
async function plays(app: Frame) {
  const film = app.locator('video').last()
  const button = app.getByRole('button', { name: '播放', exact: true })
  if (await film.evaluate((one: HTMLVideoElement) => one.paused)) await button.click()
  await expect
    .poll(() => film.evaluate((one: HTMLVideoElement) => one.currentTime), { timeout: 15_000 })
    .toBeGreaterThan(0.5)
}

function dayBefore() {
  const day = new Date()
  day.setDate(day.getDate() - 1)
  return day
}

test("from the radio to yesterday's programme of a channel, and back to where one was", async () => {
  const { page, app } = await open('holven', 'app/holven/broadcast')
  await app.getByRole('button', { name: '禾湾交通之声' }).click()
  await app.getByRole('heading', { name: '禾湾交通之声' }).waitFor()
  await plays(app)
  await app.getByText('更多精彩').click()

  await windows(page, 3)
  const programmes = await topWindow(page)
  const first = programmes.locator('.episode-cell').first()
  await first.waitFor()
  const latest = await first.innerText()
  await programmes.locator('.programme-tile').nth(1).click()
  await expect.poll(() => first.innerText()).not.toBe(latest)

  await programmes.getByLabel('选择日期').click()
  const yesterday = dayBefore()
  const month = `${yesterday.getFullYear()}年${yesterday.getMonth() + 1}月`
  await programmes
    .locator('.van-calendar__month', { hasText: month })
    .locator('.van-calendar__day', { hasText: new RegExp(`^${yesterday.getDate()}$`) })
    .click()
  await programmes.getByText('确认').click()
  await expect.poll(() => programmes.locator('.episode-cell').count()).toBe(1)
  await plays(programmes)

  await programmes.getByLabel('返回').click()
  await windows(page, 2)
  expect(await app.locator('[aria-pressed=true]').getAttribute('aria-label')).toBe('禾湾交通之声')
})

test('all programmes of a channel stand in a panel, which the way back closes', async () => {
  const { app } = await open('medran', `television/program-page?id=12&${BELOW_CLOCK}`)
  await app.getByText('更多', { exact: true }).click()
  const choice = app.locator('.program-choice').nth(2)
  const name = await choice.innerText()
  await choice.click()
  await expect.poll(() => app.locator('.programme-chosen').innerText()).toBe(name)
  await app.evaluate(() => history.back())
  await choice.waitFor({ state: 'hidden' })
  await app.locator('.programme-chosen').waitFor()
})

test('the host app opens channels and columns, and counts the visit', async () => {
  const { page, app } = await open('lurmos', `app/lurmos/television?${UNDER_CLOCK}`)
  await app.getByRole('button', { name: '今日新闻' }).click()
  const player = page.locator('.screen').last()
  await player.getByText('今日新闻').first().waitFor()
  await player.locator('[title=返回]').click()
  await windows(page, 2)

  await app.getByRole('button', { name: '鹭港公共频道' }).click()
  await app.getByText('更多精彩').click()
  const asked = (action: string) =>
    page.evaluate(
      (action) => phone.calls.filter((call) => JSON.stringify(call).includes(action)).length,
      action,
    )
  await expect.poll(() => asked('_qvOutLink=qv&contentType=22&id=13&url=http')).toBe(1)
  expect(await asked('tv_home')).toBe(1)
})

test.each([
  ['medran', 'television/television', '云岭新闻综合频道'],
  ['lurmos', 'app/lurmos/broadcast', '鹭港新闻综合广播'],
])('channels of %s that did not come are asked for again', async (site, route, channel) => {
  stage.centre.trouble([{ path: 'getLiveList', kind: 'fail' }])
  const { app } = await open(site, route)
  const retry = app.getByText('频道加载失败，点击重试')
  await retry.waitFor()
  stage.centre.trouble([])
  await retry.click()
  await app.getByText(channel).waitFor()
})
