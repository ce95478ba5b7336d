/*
 * Walks through the circles of the community app: joining, the tabs of posts, praises and
 * activities. `open` starts the phone with a user and a route and returns the frame of the top
 * window, whereas the last test uses a plain web page. Expected values are read from the mock
 * server's own data, which lives in the same process, so a test can compare the page with what is
 * stored. Joining changes that data, so the member count is taken beforehand and later compared
 * with its successor.
 */
import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { activitiesOf } from '../../mock/server/data/community/activities.ts'
import { circlesOf, countMembers } from '../../mock/server/data/community/circles.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const circleOf = (code: string) => circlesOf(site).find((circle) => circle.code === code)!
const homeOf = (code: string) => `#/pages/circleHome/circleHome?id=${circleOf(code).id}`

async function open(route: string, user: string) {
  // URLSearchParams encodes the '#', '?' and '=' of the route. Unencoded, the '#' would end the
  // query, and the phone would not receive the route as part of `open`.
  const query = new URLSearchParams({ user, open: `MediaConvergenceVelmor-Circle${route}` })
  const page = await stage.phone(`?${query}`)
  const window = await page.waitForSelector('.screen:last-child iframe')
  return (await window.contentFrame())!
}

/** How many pixels lie between the tabs and the first post of the one that is shown. */
const gapOf = (app: Page | Frame) =>
  app.evaluate(() => {
    // Cards of a hidden tab stay in the document with an `offsetWidth` of 0, so the first match is
    // not always the one on the screen.
    const boxOf = (selector: string) =>
      Array.from(document.querySelectorAll(selector))
        .find((element) => (element as HTMLElement).offsetWidth)!
        .getBoundingClientRect()
    return boxOf('.post-tabs .post-card').top - boxOf('.post-tabs .tab-strip').bottom
  })

const scroll = (app: Page | Frame, way?: number) =>
  app.locator('.page').evaluate((page, to) => {
    // Compares with `undefined` because 0 is a valid target. The browser limits the value: 1000 on
    // a page that can scroll by 600 returns 600.
    if (to !== undefined) page.scrollTop = to
    return page.scrollTop
  }, way)

test('who wants to post in a circle joins it on the way', async () => {
  const circle = circleOf('meishi')
  const before = countMembers(circle)
  const app = await open(homeOf('meishi'), '王秀兰')
  await app.getByText(`${before}位成员`).waitFor()

  await app.getByLabel('发布').click()
  await app.getByText('加入我们吧').waitFor()
  // The position is near the left edge, since a click in the centre, Playwright's default, might
  // hit the panel instead of the overlay.
  await app.locator('.van-overlay').click({ position: { x: 20, y: 700 } })
  await app.getByText('残忍离开').click()
  await app.getByText('加入我们吧').waitFor({ state: 'hidden' })
  expect(countMembers(circle)).toBe(before)

  await app.getByLabel('发布').click()
  await app.getByText('立即加入').click()
  await app.waitForURL(`**/publish/publish?interestId=${circle.id}`)
  expect(countMembers(circle)).toBe(before + 1)
  // The home of the circle must show the new membership after a step back, without being opened
  // afresh.
  await app.evaluate(() => history.back())
  await app.getByText('已加入').waitFor()
  await app.getByText(`${before + 1}位成员`).waitFor()
})

test('each tab of posts is found again where it was left, a new one begins below the bar', async () => {
  const app = await open(homeOf('paipai'), '林晓雨')
  await app.locator('.post-card').first().waitFor()
  await app.waitForTimeout(300) // a page that has just come takes no tap, and is scrolled to find out why
  // Until enough posts have loaded, the page is too short for 1000, so the scroll is repeated.
  await expect.poll(() => scroll(app, 1000)).toBe(1000)

  await app.getByRole('tab', { name: '最热' }).click()
  await app.locator('.post-card:visible').first().waitFor()
  // The other tab was left at 1000. If the new one took over that position, its first card would
  // lie above the strip, and the gap would be negative.
  await expect.poll(() => gapOf(app)).toBe(12)
  await scroll(app, 700)

  const paths = () => stage.centre.calls.map(({ path }) => path)
  const questions = () => paths().filter((path) => !path.endsWith('.svg')) // pictures may come late
  // Taken once both tabs have loaded. Equality at the end proves that switching between them
  // requests no data.
  const asked = questions()
  await app.getByRole('tab', { name: '最新' }).click()
  await expect.poll(() => scroll(app)).toBe(1000)
  await app.getByRole('tab', { name: '最热' }).click()
  await expect.poll(() => scroll(app)).toBe(700)
  expect(questions()).toEqual(asked)
})

test('a praise counts on every card of the post', async () => {
  const app = await open(homeOf('paipai'), '陈志远')
  const title = await app.locator('.post-card h3').first().innerText()
  // `:visible` is evaluated at each use, so after a change of tab the same locator finds the card
  // of this post in the other tab.
  const praises = app.locator('.post-card:visible', { hasText: title }).getByLabel('点赞')
  const before = Number(await praises.innerText())

  await app.getByRole('tab', { name: '最热' }).click()
  await praises.click()
  await expect.poll(async () => Number(await praises.innerText())).toBe(before + 1)
  await app.getByRole('tab', { name: '最新' }).click()
  expect(Number(await praises.innerText())).toBe(before + 1)
  expect(await praises.getAttribute('aria-pressed')).toBe('true')
})

test('from the activities to one of them, its rules and its posts, in a browser', async () => {
  const [activity] = activitiesOf(site)
  const page = await stage.web('circle/index.html#/pages/activeList/activeList')
  expect(await page.locator('.active-item', { hasText: '今天截止' }).innerText()).toContain(
    '进行中',
  )
  expect(await page.locator('.active-item', { hasText: '雨天里' }).innerText()).toContain('已结束')

  await page.getByText(activity!.title).click()
  await page.locator('.post-card').first().waitFor()
  await page.getByText('规则').click()
  await page.getByText('作品须为本人拍摄').waitFor()
  // The rules have their own history entry, so this closes them and leaves the activity open for
  // the next tap.
  await page.goBack()
  await page.getByText('作品须为本人拍摄').waitFor({ state: 'hidden' })
  await page.getByRole('tab', { name: '精品' }).click()
  await page.locator('.page:last-child').getByLabel('返回').click()
  await page.locator('.active-item').first().waitFor()
})
