/*
 * Tests what users do in circles: join one to post, switch between tabs, like a post, read about
 * an activity. Phone tests call `openAs`, which passes user and route to the mock phone and hands
 * back its top window, and the test for browsers opens the web page directly. The functions
 * imported from the mock data read the same objects that the server changes, so memberships can be
 * checked without a request. The log of requests shows whether a tab has loaded its posts again.
 */
import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { activitiesOf } from '../../mock/server/data/community/activities.ts'
import { circlesOf, countMembers } from '../../mock/server/data/community/circles.ts'
import { findTopWindow, useE2e } from '../setup.ts'

const e2e = useE2e()

/**
 * The `!` here and in `circleOf` only silences the compiler. An unknown subdomain or code fails at
 * the first access to a property.
 */
const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
const circleOf = (code: string) => circlesOf(edition).find((circle) => circle.code === code)!
const circleRoute = (code: string) => `#/pages/circleHome/circleHome?id=${circleOf(code).id}`

async function openAs(route: string, user: string) {
  // The route contains '#' and '?', so it has to be encoded to arrive as one parameter. A raw '#'
  // would cut the query off in front of the route.
  const query = new URLSearchParams({ user, open: `MediaConvergenceVelmor-Circle${route}` })
  const page = await e2e.openPhone(`?${query}`)
  return findTopWindow(page)
}

/** Returns the distance between the tabs and the first post of the visible tab, in px. */
const getGapBelowTabs = (app: Page | Frame) =>
  app.evaluate(() => {
    // Both tabs keep their cards in the document. The hidden ones have no width, and measuring one
    // of them would yield a box of zeros.
    const boxOf = (selector: string) =>
      Array.from(document.querySelectorAll(selector))
        .find((element) => (element as HTMLElement).offsetWidth)!
        .getBoundingClientRect()
    return boxOf('.post-tabs .post-card').top - boxOf('.post-tabs .tab-strip').bottom
  })

/** Scrolls to `position`, if it is given. Returns the scroll position. */
const scrollPage = (app: Page | Frame, position?: number) =>
  app.locator('.page').evaluate((page, scrollTop) => {
    // A plain truth test would ignore a position of 0. The position returned may be smaller than
    // the one asked for, if the page is not long enough.
    if (scrollTop !== undefined) page.scrollTop = scrollTop
    return page.scrollTop
  }, position)

test('a user who starts a post in a circle is asked to join the circle first', async () => {
  const circle = circleOf('meishi')
  const memberCount = countMembers(circle)
  const app = await openAs(circleRoute('meishi'), '王秀兰')
  await app.getByText(`${memberCount}位成员`).waitFor()

  await app.getByLabel('发布').click()
  await app.getByText('加入我们吧').waitFor()
  // Clicks near the edge, because the panel may cover the centre of the overlay.
  await app.locator('.van-overlay').click({ position: { x: 20, y: 700 } })
  await app.getByText('残忍离开').click()
  await app.getByText('加入我们吧').waitFor({ state: 'hidden' })
  // Declining must leave the membership as it was. The next tap on 发布 therefore asks again.
  expect(countMembers(circle)).toBe(memberCount)

  await app.getByLabel('发布').click()
  await app.getByText('立即加入').click()
  await app.waitForURL(`**/publish/publish?interestId=${circle.id}`)
  // The user has been added by the time the form opens, so the count needs no polling.
  expect(countMembers(circle)).toBe(memberCount + 1)
  await app.evaluate(() => history.back())
  await app.getByText('已加入').waitFor()
  await app.getByText(`${memberCount + 1}位成员`).waitFor()
})

test('each tab of a circle keeps its posts and scroll position, and starts at the first post when it is first opened', async () => {
  const app = await openAs(circleRoute('paipai'), '林晓雨')
  await app.locator('.post-card').first().waitFor()
  // A new page ignores taps for a moment. Playwright would retry them, and scroll the page each time.
  await app.waitForTimeout(300)
  // Polling repeats the scroll while posts are still loading and the page cannot reach 1000 yet.
  await expect.poll(() => scrollPage(app, 1000)).toBe(1000)

  await app.getByRole('tab', { name: '最热' }).click()
  await app.locator('.post-card:visible').first().waitFor()
  // Example: with the strip ending at 88 px and the first card starting at 100 px, the gap is 12.
  // A card scrolled out under the strip gives a negative number.
  await expect.poll(() => getGapBelowTabs(app)).toBe(12)
  // A position other than 1000, so the checks below can tell a restored position from one that the
  // tabs share.
  await scrollPage(app, 700)

  const getRequestPaths = () => e2e.server.requests.map(({ path }) => path)
  // Paths of all requests except those for images, which may load late.
  const getDataPaths = () => getRequestPaths().filter((path) => !path.endsWith('.svg'))
  // Both tabs have loaded by now, so any path added after this point would be a repeated request.
  const previousPaths = getDataPaths()
  await app.getByRole('tab', { name: '最新' }).click()
  await expect.poll(() => scrollPage(app)).toBe(1000)
  await app.getByRole('tab', { name: '最热' }).click()
  await expect.poll(() => scrollPage(app)).toBe(700)
  expect(getDataPaths()).toEqual(previousPaths)
})

test('a user likes a post in one tab, and the other tab shows the like, too', async () => {
  const app = await openAs(circleRoute('paipai'), '陈志远')
  const title = await app.locator('.post-card h3').first().innerText()
  // Bound to the title and to visible cards, not to a tab: the locator follows the post from one
  // tab to the other.
  const likeButton = app.locator('.post-card:visible', { hasText: title }).getByLabel('点赞')
  const likeCount = Number(await likeButton.innerText())

  await app.getByRole('tab', { name: '最热' }).click()
  await likeButton.click()
  await expect.poll(async () => Number(await likeButton.innerText())).toBe(likeCount + 1)
  await app.getByRole('tab', { name: '最新' }).click()
  expect(Number(await likeButton.innerText())).toBe(likeCount + 1)
  expect(await likeButton.getAttribute('aria-pressed')).toBe('true')
})

test('in a browser, a user opens an activity from the list and reads its rules and posts', async () => {
  const [activity] = activitiesOf(edition)
  const page = await e2e.openWebPage('circle/index.html#/pages/activeList/activeList')
  // An activity that ends today still counts as running.
  expect(await page.locator('.active-item', { hasText: '今天截止' }).innerText()).toContain(
    '进行中',
  )
  expect(await page.locator('.active-item', { hasText: '雨天里' }).innerText()).toContain('已结束')

  await page.getByText(activity!.title).click()
  await page.locator('.post-card').first().waitFor()
  await page.getByText('规则').click()
  await page.getByText('作品须为本人拍摄').waitFor()
  // Going back closes the rules but not the activity, whose tab is clicked next.
  await page.goBack()
  await page.getByText('作品须为本人拍摄').waitFor({ state: 'hidden' })
  await page.getByRole('tab', { name: '精品' }).click()
  // Takes the button of the topmost page, since the list below it may have one of its own.
  await page.locator('.page:last-child').getByLabel('返回').click()
  await page.locator('.active-item').first().waitFor()
})
