/*
 * Opens the video and column pages of several editions, in the host app through inHost and in a
 * browser through onWeb, and checks what a tap does in each. inHost returns both the frame of the
 * page and the outer window, because some of what a tap opens, such as the player, is found
 * outside the frame. Expected titles come from the mock data through filmsOf, and requests and
 * troubles go through the shared stage.
 */
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { rowsOf } from '../../mock/server/data/lists.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

/** A page of an edition in the host app, in a window without the host's own title. */
async function inHost(site: string, route: string) {
  const address = `MediaConvergenceVelmor-QV_Client#/pages/${route}?hideTopView=1&showstatusbar=0`
  const page = await stage.phone(`?site=${site}&open=${encodeURIComponent(address)}`)
  // The frame belongs to this very iframe and does not follow to a window opened later; for that a
  // test uses `page`.
  const window = await page.waitForSelector('.screen:last-child iframe')
  return { page, app: (await window.contentFrame())! }
}

/** The same in a plain browser. */
async function onWeb(site: string, route: string) {
  const page = await stage.web('QV_Client/index.html#/pages/search/search')
  // The slashes and the dot confine the first replacement to the host name. The second one swaps
  // everything from '#' on, so '#/pages/search/search' becomes '#/pages/channel/video3_4' for that
  // route.
  await page.goto(page.url().replace('//medran.', `//${site}.`).replace(/#.*/, `#/pages/${route}`))
  return page
}

/**
 * An unknown host or channel makes the test throw rather than run with an empty list.
 */
const filmsOf = (host: string, channel: string) =>
  rowsOf(
    editions.find((site) => site.host === host)!,
    channel,
  )!

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.includes(path))

test.each([
  { route: 'app/pelsor/lumo-video', site: 'pelsor', channel: 'LumoShiPin' },
  { route: 'channel/video3_4', site: 'pvtr', channel: 'ysp' },
])('a tap in $route plays all videos from there on', async ({ route, site, channel }) => {
  const { page, app } = await inHost(site, route)
  const films = filmsOf(site, channel)
  // The short title wins and an empty one falls back to the title. The quote entities are turned
  // into characters because hasText compares with the rendered text.
  const titleOf = ({ data }: (typeof films)[0]) =>
    String(data.shorttitle || data.title).replace(/&[lr]dquo;/g, (mark) =>
      mark === '&ldquo;' ? '“' : '”',
    )
  await app
    .locator('button', { hasText: titleOf(films[4]!) })
    .first()
    .click()
  // nth counts from 0, so this waits until at least 40 videos are in the player, not just the one
  // that was tapped.
  await page.locator('.short-videos video').nth(39).waitFor({ state: 'attached' })
  // Each video is as high as the strip, so the quotient is its index: 2800 px down at a height of
  // 700 px gives 4. Halfway through a scroll it is a fraction, and the poll goes on.
  const inView = () =>
    page.locator('.short-videos .strip').evaluate((strip) => strip.scrollTop / strip.clientHeight)
  await expect.poll(inView).toBe(4)
  await expect
    .poll(() =>
      page
        .locator('.short-videos video')
        .nth(4)
        .evaluate((film) => !(film as HTMLVideoElement).paused),
    )
    .toBe(true)
})

test('in a browser the videos of a channel are only looked at', async () => {
  const page = await onWeb('pelsor', 'app/video-channel')
  await page.locator('.video-card').first().waitFor()
  // Without buttons the cards cannot be tapped; the wait above makes sure that cards are there at
  // all.
  expect(await page.locator('.video-columns button').count()).toBe(0)
  const list = page.locator('.video-columns')
  await list.evaluate((element) => {
    element.scrollTop = element.scrollHeight
  })
  await expect
    .poll(() => callsOf('getContentList').map((call) => call.query.pageNum))
    .toContain('5')
})

test('how often videos were played may fail or never come', async () => {
  // Set before the page opens, so the counts are still unanswered while the titles are already
  // drawn.
  stage.centre.trouble([{ path: 'getStatisticsCountBatch', kind: 'silent' }])
  const page = await onWeb('pvtr', 'channel/video3_4')
  await page.locator('.upright-text').first().waitFor()
  expect(await page.getByText('次播放').count()).toBe(0)
})

test('the video tab: one or two in a row, an empty channel, and a late answer for another', async () => {
  const page = await onWeb('brastel', 'video/index')
  const tab = (name: string) => page.getByRole('tab', { name })
  // Resolved at each use, so it also serves the channels chosen later. It counts the cards of the
  // first row alone, hence one or two.
  const cards = page.locator('.channel-videos-row').first().locator('button')
  await cards.first().waitFor()
  expect(await cards.count()).toBe(1)

  // The answer for the first tab takes 500 ms while the second tab is chosen at once; waiting 700
  // ms lets it arrive and show that it adds no cards.
  stage.centre.trouble([{ path: 'hangpai/list.json', kind: 'late', ms: 500 }])
  await tab('航拍').click()
  await tab('预告').click()
  await page.getByText('暂无内容').waitFor()
  await page.waitForTimeout(700)
  expect(await cards.count()).toBe(0)

  // Fails once, so the retry succeeds without the trouble being cleared.
  stage.centre.trouble([{ path: 'xiaopian/list.json', kind: 'fail', times: 1 }])
  await tab('小片').click()
  await page.getByText('点击重试').click()
  await cards.first().waitFor()
  expect(await cards.count()).toBe(2)
  await cards.nth(1).click()
  await page.waitForURL(/short-video/)
})

test('from the video tab the bottom bar leads to the other tabs', async () => {
  const page = await onWeb('brastel', 'video/index')
  await page.locator('.tab', { hasText: '集团报' }).click()
  await page.waitForURL(/newspaper\/index/)
  await page.goBack()
  await page.locator('.tab', { hasText: '首页' }).click()
  await page.waitForURL(/pages\/index\/index/)
})

test('a column without news still shows, and one that is tapped opens in the host app', async () => {
  stage.centre.trouble([{ path: 'shengsheng/list.json', kind: 'fail' }])
  const { page, app } = await inHost('pelsor', 'app/pelsor/civox/index')
  const columns = app.locator('.civox section')
  // Waiting for another column to fill shows that the answers have come in, so that 0 items in the
  // first column means failure rather than loading.
  await columns.nth(3).locator('.civox-item').nth(1).waitFor()
  expect(await columns.first().locator('.civox-item').count()).toBe(0)
  await columns.first().locator('.civox-banner').click()
  await page.getByRole('heading', { name: '频道' }).waitFor()
})
