/*
 * Covers joining circles and following users and topics, including lost responses, double taps and
 * logins halfway. `openAs` starts the phone for a given account; guests are opened with an empty
 * user name. The tests compare three things: the rows in the app, the relations stored by the mock
 * server, and the requests it received. The log of requests is emptied before each test, so counts
 * refer to that test alone.
 */
import type { Frame } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { circlesOf, joinedCirclesOf } from '../../mock/server/data/community/circles.ts'
import { followedUserIdsOf } from '../../mock/server/data/community/follows.ts'
import { people } from '../../mock/server/data/people.ts'
import { drag } from '../gestures.ts'
import { findTopWindow, useE2e } from '../setup.ts'

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
/**
 * The gap skips the second account. The cast spares the tests a check for `undefined`, and
 * requires at least three accounts.
 */
const [lin, , wang] = accounts as [Account, Account, Account]
type Account = (typeof accounts)[number]

async function openAs(route: string, { name }: Account) {
  const query = new URLSearchParams({ user: name, open: `MediaConvergenceVelmor-Circle#${route}` })
  const page = await e2e.openPhone(`?${query}`)
  return findTopWindow(page)
}

/**
 * Compares the end of the path, so a name may be given without the prefix of its endpoint.
 */
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))
beforeEach(() => {
  // Empties the array in place. Whoever holds a reference to it goes on using the same array.
  e2e.server.requests.splice(0)
})

/**
 * Users and circles or topics have different kinds of rows. `:visible` leaves out the tabs in the
 * background.
 */
const findRow = (app: Frame, name: string) =>
  app.locator('.follow-row:visible, .topic-item:visible', { hasText: name })
const confirmDialog = (app: Frame) =>
  app.getByRole('dialog').getByRole('button', { name: '确认' }).click()

test('a circle that a user joins appears at the top of the list until they leave the circle', async () => {
  const app = await openAs('/pages/circleList/circleList', wang)
  const [circle] = circlesOf(edition)
  const card = app.locator('.circle-with-posts', { hasText: circle!.name }).first()
  const joinedCircles = app.locator('.joined-circles')

  // Names match as substrings by default, so without `exact` 加入 would also find the button 已加入.
  await card.getByRole('button', { name: '加入', exact: true }).click()
  await joinedCircles.getByText(circle!.name).waitFor()
  // This user must not belong to any circle at the start, or the length would be greater than 1.
  expect(joinedCirclesOf(edition, wang.id)).toHaveLength(1)

  await joinedCircles.getByText(circle!.name).click()
  await app.waitForURL(`**/circleHome?id=${circle!.id}`)
  await app.evaluate(() => history.back())
  await card.getByRole('button', { name: '已加入' }).click()
  await confirmDialog(app)
  // The section disappears together with its last circle, instead of remaining empty.
  await joinedCircles.waitFor({ state: 'detached' })
  expect(joinedCirclesOf(edition, wang.id)).toEqual([])
})

test('a swipe over the latest posts scrolls the list of circles, and a tap opens the post', async () => {
  const page = await e2e.openWebPage('circle/index.html#/pages/circleList/circleList')
  await page.locator('.latest-posts article').first().waitFor()
  const posts = page.locator('.latest-posts').first() // shows several posts in turn
  // A negative `down` moves the finger upwards, which scrolls the list forwards. The check below
  // asks for 50 of the 120 px, as part of the way may be lost before the scroll begins.
  await drag(posts, { from: { x: 100, y: 40 }, down: -120 })
  const list = page.locator('.paged-list')
  await expect.poll(() => list.evaluate((list) => list.scrollTop)).toBeGreaterThan(50)

  // The swipe must not have opened a post; this tap must.
  await posts.click()
  await page.waitForURL('**/postDetail?id=*')
})

test('a user can unfollow others and follow them again in the same list, and each tab loads when it is first opened', async () => {
  const app = await openAs('/pages/personalCenter/subscribe', lin)
  // Keeps the number, not the set, because the set changes as the user unfollows and follows.
  const followedCount = followedUserIdsOf(edition, lin.id).size
  const userRow = app.locator('.follow-row').first()
  await userRow.getByRole('button', { name: '已关注' }).click()
  await confirmDialog(app)
  // The row stays in place with a changed button, so `userRow` still means the same user further
  // down.
  await userRow.getByRole('button', { name: '关注', exact: true }).waitFor()
  expect(followedUserIdsOf(edition, lin.id).size).toBe(followedCount - 1)
  // The tab of topics has not been opened yet, so nothing may have asked for its content.
  expect(requestsTo('getMyAttentionTopic')).toEqual([])

  await app.getByRole('tab', { name: '话题' }).click()
  const topic = app.locator('.topic-item').first()
  await topic.getByRole('button', { name: '已关注' }).click()
  await topic.getByRole('button', { name: '关注', exact: true }).waitFor()
  await topic.click()
  await app.waitForURL('**/topicHome?topicId=*')
  await app.evaluate(() => history.back())

  await app.getByRole('tab', { name: '圈子' }).click()
  await findRow(app, '美食圈').getByText('已加入').waitFor()
  await app.getByRole('tab', { name: '用户' }).click()
  await userRow.getByRole('button', { name: '关注', exact: true }).click()
  await expect.poll(() => followedUserIdsOf(edition, lin.id).size).toBe(followedCount)
  // Two pages, once each: neither the visit to a topic nor the changes of tab loaded the list
  // again.
  expect(requestsTo('getMyAttentionTopic').map(({ form }) => form.pageNum)).toEqual(['1', '2'])
})

test('a user follows a fan back, and a double tap sends only one request', async () => {
  const app = await openAs('/pages/personalCenter/fans', lin)
  const fan = app.locator('.follow-row', { hasText: '回关' }).first()
  // Read before the tap: once the button no longer says 回关, `fan` stops matching this row, and the
  // row has to be found by name.
  const name = await fan.locator('h3').innerText()
  await fan.getByRole('button').dblclick()
  await findRow(app, name).getByText('互相关注').first().waitFor()
  // The second tap comes while the first may still be in progress, and must not send a request of
  // its own.
  expect(requestsTo('/attentionUser')).toHaveLength(1)
})

test('a guest who joins a circle logs in first, and becomes a member even if the response is lost', async () => {
  const route = '/pages/circleList/circleList'
  const { page, app } = await e2e.openInPhone('Circle', route, { user: '' })
  const joinedCircles = joinedCirclesOf(edition, lin.id)
  const cardOf = ({ name }: { name: string }) =>
    app.locator('.circle-with-posts', { hasText: name }).first()
  // `includes` compares by identity, which works because both functions return the same circle
  // objects.
  const newCircle = circlesOf(edition).find((circle) => !joinedCircles.includes(circle))!

  // The server carries out the request, but the app never receives the answer and has to find out
  // about the membership in another way.
  e2e.server.setFaults([{ path: 'plate/relatePlate', kind: 'lost', times: 1 }])
  await cardOf(newCircle).getByRole('button').click()
  // The login belongs to the phone, so its button is in `page` and not in the frame of the app.
  await page.getByRole('button', { name: lin.name }).click()
  await app.locator('.joined-circles').getByText(newCircle.name).waitFor()
  await cardOf(newCircle).getByRole('button', { name: '已加入' }).waitFor()
  // A single request shows that the app did not simply send the lost one again.
  expect(requestsTo('relatePlate')).toHaveLength(1)
  expect(joinedCirclesOf(edition, lin.id)).toHaveLength(joinedCircles.length + 1)
})

test('a guest who taps "join" and turns out to be a member after the login stays a member', async () => {
  // A circle to which the user already belongs. Before the login the app cannot know this, and so
  // offers 加入.
  const [circle] = joinedCirclesOf(edition, lin.id)
  const route = `/pages/circleHome/circleHome?id=${circle!.id}`
  const { page, app } = await e2e.openInPhone('Circle', route, { user: '' })
  await app.getByRole('button', { name: '加入', exact: true }).click()
  await page.getByRole('button', { name: lin.name }).click()
  await app.getByRole('button', { name: '已加入' }).waitFor()
  // This ending also matches 'relatePlate'. After the login, the tap must neither join again nor
  // undo the membership.
  expect(requestsTo('latePlate')).toEqual([])
})

test('a user who unfollows somebody before scrolling on still finds everybody else in the list', async () => {
  const followedUserIds = followedUserIdsOf(edition, wang.id)
  // Adds to the set that the server itself uses, so the list spans several pages. The user is left
  // out, as nobody follows themselves.
  people.filter(({ id }) => id !== wang.id).forEach(({ id }) => followedUserIds.add(id))
  const initialCount = followedUserIds.size
  const app = await openAs('/pages/personalCenter/subscribe', wang)
  // Unfollowing shortens the server's list and moves later users up. With ten rows to a page, for
  // example, the eleventh user would move to page 1, and a plain request for page 2 would miss
  // them.
  await app.locator('.follow-row').first().getByRole('button', { name: '已关注' }).click()
  await confirmDialog(app)
  await expect.poll(() => followedUserIds.size).toBe(initialCount - 1)

  const endText = app.getByText('没有更多了')
  await expect
    .poll(async () => {
      // Loads page after page; the closing text appears once there is nothing left to load.
      await app.locator('.paged-list').evaluate((list) => list.scrollBy(0, 600))
      return endText.count()
    })
    .toBe(1)
  const rowCount = await app.getByRole('listitem').last().getAttribute('aria-setsize')
  // If 30 users were followed, the server now has 29, but the app still shows 30 rows, because the
  // unfollowed one keeps its place.
  expect(Number(rowCount), 'including the row of the unfollowed user').toBe(initialCount)
})
