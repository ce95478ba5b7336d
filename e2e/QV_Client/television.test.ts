/*
 * Tests the radio and television pages of three editions in the simulated phone: playback, choice
 * of programme and date, sharing, visit counting and retry. `openInPhone` returns the phone page
 * together with the frame of the window it opened, and tests keep that frame while further windows
 * lie above it. Since windows take time to open and close, tests count the screens before they
 * look for the new top window or go back to the old one. What the app asked of its host is read
 * from `phone.calls`.
 */
import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { linkTo } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/**
 * Waits until the phone has `count` screens: its home screen, and one for each window that is open or still
 * closing.
 */
const waitForScreenCount = (page: Page, count: number) =>
  expect.poll(() => page.locator('.screen').count()).toBe(count)

async function openInPhone(site: string, route: string) {
  const link = encodeURIComponent(linkTo(`/pages/${route}`))
  const page = await e2e.openPhone(`?site=${site}&open=${link}`)
  return { page, app: await findTopWindow(page) }
}

/** Waits until the programme is playing. Taps the play button first if the browser requires that. */
async function waitForPlayback(app: Frame) {
  const player = app.locator('video').last()
  const playButton = app.getByRole('button', { name: '播放', exact: true })
  if (await player.evaluate((video: HTMLVideoElement) => video.paused)) await playButton.click()
  // A time beyond half a second shows that the recording really advances; a video that is still
  // loading can be unpaused and stand at 0.
  await expect
    .poll(() => player.evaluate((video: HTMLVideoElement) => video.currentTime), {
      timeout: 15_000,
    })
    .toBeGreaterThan(0.5)
}

function getYesterday() {
  const date = new Date()
  // On the first of a month this sets day 0, which `Date` turns into the last day of the month
  // before: 1 May becomes 30 April.
  date.setDate(date.getDate() - 1)
  return date
}

test("a listener plays yesterday's recording of a radio programme, and returns to the same channel", async () => {
  const { page, app } = await openInPhone('holven', 'app/holven/broadcast')
  await app.getByRole('button', { name: '禾湾交通之声' }).click()
  await app.getByRole('heading', { name: '禾湾交通之声' }).waitFor()
  await waitForPlayback(app)
  await app.getByText('更多精彩').click()

  // The home screen, the radio page and the new window make 3. Without this wait, `findTopWindow`
  // could still return the radio page.
  await waitForScreenCount(page, 3)
  const programmesWindow = await findTopWindow(page)
  const firstEpisode = programmesWindow.locator('.episode-cell').first()
  await firstEpisode.waitFor()
  const textBefore = await firstEpisode.innerText()
  await programmesWindow.locator('.programme-tile').nth(1).click()
  // Another programme must bring other episodes, so a changed text shows that the list has been
  // replaced.
  await expect.poll(() => firstEpisode.innerText()).not.toBe(textBefore)

  await programmesWindow.getByLabel('选择日期').click()
  const yesterday = getYesterday()
  // `getMonth` counts from 0, so April is 3 and needs the 1 added.
  const month = `${yesterday.getFullYear()}年${yesterday.getMonth() + 1}月`
  // The calendar holds several months with the same day numbers, so the month is narrowed down
  // first. The anchored pattern makes day 1 match only "1", not "10" or "21".
  await programmesWindow
    .locator('.van-calendar__month', { hasText: month })
    .locator('.van-calendar__day', { hasText: new RegExp(`^${yesterday.getDate()}$`) })
    .click()
  await programmesWindow.getByText('确认').click()
  await expect.poll(() => programmesWindow.locator('.episode-cell').count()).toBe(1)
  await waitForPlayback(programmesWindow)

  await programmesWindow.getByLabel('返回').click()
  // Closing windows still count as screens; 2 means that only the home screen and the radio page
  // are left.
  await waitForScreenCount(page, 2)
  expect(await app.locator('[aria-pressed=true]').getAttribute('aria-label')).toBe('禾湾交通之声')
})

test('a viewer shares a channel with the button of the player, which is below the title bar', async () => {
  const route = 'app/holven/television?hideTopView=1&showstatusbar=0'
  const { page, app } = await openInPhone('holven', route)
  const title = await app.locator('.channel-tiles h2').innerText()
  await app.getByRole('button', { name: '返回' }).waitFor()
  // A click fails if another element lies over its target, so this step also proves that the title
  // bar doesn't cover the button.
  await app.getByRole('button', { name: '分享' }).click()
  const getSharedCards = () =>
    page.evaluate(() =>
      phone.calls
        .filter(({ action }) => action === 'showShareMenu')
        .map(({ parameters }) => parameters),
    )
  // The array must hold exactly one card, which may have more fields than the title.
  await expect.poll(getSharedCards).toMatchObject([{ title }])
})

test('a user picks a programme from the full list, and closes the list with the back button', async () => {
  const route = 'television/program-page?id=12&hideTopView=1&showstatusbar=1'
  const { app } = await openInPhone('medran', route)
  await app.getByText('更多', { exact: true }).click()
  const programmeButton = app.locator('.program-choice').nth(2)
  const name = await programmeButton.innerText()
  await programmeButton.click()
  await expect.poll(() => app.locator('.programme-chosen').innerText()).toBe(name)
  // Goes back within the app's own frame. This may close only the list: the page and the chosen
  // programme must remain.
  await app.evaluate(() => history.back())
  await programmeButton.waitFor({ state: 'hidden' })
  await app.locator('.programme-chosen').waitFor()
})

test('a user opens a programme and a channel in the host app, and the visit is counted', async () => {
  const route = 'app/lurmos/television?hideTopView=1&showstatusbar=0'
  const { page, app } = await openInPhone('lurmos', route)
  await app.getByRole('button', { name: '今日新闻' }).click()
  const programmeScreen = page.locator('.screen').last()
  await programmeScreen.getByText('今日新闻').first().waitFor()
  await programmeScreen.locator('[title=返回]').click()
  // The closed programme must be gone from the phone before the next tap goes to the page beneath
  // it.
  await waitForScreenCount(page, 2)

  await app.getByRole('button', { name: '鹭港公共频道' }).click()
  await app.getByText('更多精彩').click()
  // Searches the whole call as JSON text, so it doesn't matter which parameter contains the part.
  const countHostCalls = (text: string) =>
    page.evaluate(
      (part) => phone.calls.filter((call) => JSON.stringify(call).includes(part)).length,
      text,
    )
  // Polls because the call follows the tap with some delay. A count of exactly 1 also rules out
  // that the window is opened twice.
  await expect.poll(() => countHostCalls('_qvOutLink=qv&contentType=22&id=13&url=http')).toBe(1)
  expect(await countHostCalls('tv_home')).toBe(1)
})

// Each row gives the edition, the route and a channel that must appear after the retry; the first
// value fills the `%s`.
test.each([
  ['medran', 'television/television', '云岭新闻综合频道'],
  ['lurmos', 'app/lurmos/broadcast', '鹭港新闻综合广播'],
])(
  'in the edition %s, a user can retry if the channels fail to load',
  async (site, route, channel) => {
    e2e.server.setFaults([{ path: 'getLiveList', kind: 'fail' }])
    const { app } = await openInPhone(site, route)
    const retryButton = app.getByText('频道加载失败，点击重试')
    await retryButton.waitFor()
    // Cleared only after the error is on screen, so that the tap, and not a later automatic
    // request, is what loads the channels.
    e2e.server.setFaults([])
    await retryButton.click()
    await app.getByText(channel).waitFor()
  },
)
