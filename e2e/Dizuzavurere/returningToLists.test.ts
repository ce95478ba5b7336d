/*
 * Tests that lists stay consistent when a user leaves them for a detail page or a form and then
 * returns. Meanwhile the tests modify the mock data directly, for example `shows` and
 * `teamApplications`, as another user or a reviewer would. The list must pick up changes to the
 * entries that it already shows, without moving them or mixing them up. `usePracticeE2e` opens the
 * pages and gives access to the recorded requests.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { APPROVED } from '../../mock/server/data/practice/activities.ts'
import { teamApplications } from '../../mock/server/data/practice/applications.ts'
import { areas } from '../../mock/server/data/practice/areas.ts'
import { shows } from '../../mock/server/data/practice/contents.ts'
import { setRoles } from '../../mock/server/data/practice/people.ts'
import { findTopWindow } from '../setup.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { openPractice, requestsTo } = usePracticeE2e()
const [, chen] = accounts

/** Id of the largest area, which is the whole city. */
const { lesseeId } = areas[0]!
const SHOW_LIST = `/show-list?lesseeId=${lesseeId}`

test('a user who returns to a list finds it at the same scroll position, even if there are new entries', async () => {
  const { page, app } = await openPractice(SHOW_LIST)
  await app.locator('.show-card').first().waitFor()
  const row = app.locator('[aria-posinset="20"] .show-card') // the last row of the second page of results
  // A row that has not been rendered has no bounding box. Infinity keeps the comparison with 400
  // false until it appears.
  const getTop = async () => ((await row.count()) ? (await row.boundingBox())!.y : Infinity)
  await expect
    .poll(async () => {
      // The poll has a side effect: each attempt scrolls down by 200 pixels before it measures.
      await app.locator('.paged-list').evaluate((list) => list.scrollBy(0, 200))
      return getTop()
    })
    .toBeLessThan(400)
  await app.waitForTimeout(500) // until the next page has loaded
  // Measured after the last page has loaded, because the same pixel value is expected after the
  // return.
  const previousTop = await getTop()
  const previousFooter = await row.locator('footer').innerText()

  await row.getByRole('button').first().click()
  const detail = await findTopWindow(page)
  await detail.getByRole('button', { name: '点赞' }).click()
  await detail.getByText('点赞成功').waitFor()
  // `likerIds` gets a new Set because the spread would otherwise copy the reference, and likes of
  // one show would count for both.
  shows.unshift({ ...shows[0]!, id: 'new', title: '刚刚发布', likerIds: new Set() })
  await detail.getByRole('button', { name: '返回' }).click()

  // The like changes the footer, so this waits until the list has refreshed the row. Checking the
  // position earlier could pass before anything had happened.
  await expect.poll(() => row.locator('footer').innerText()).not.toBe(previousFooter)
  expect(await getTop()).toEqual(previousTop)
  // The new show is first in the mock data, but the user's place matters more, so it must not
  // appear yet.
  expect(await app.getByText('刚刚发布').count()).toBe(0)
})

test('two applications of the same person are reviewed separately', async () => {
  const [firstApplication, secondApplication] = teamApplications
  // Makes both applications belong to one volunteer, so `vtId` no longer identifies an
  // application.
  secondApplication!.vtId = firstApplication!.vtId
  const { page, app } = await openPractice('/volunteer-check?mode=team&tab=pending')
  const card = app.locator('[aria-posinset="2"]')
  await card.getByRole('button', { name: secondApplication!.userName }).click()
  const applicantPage = await findTopWindow(page)
  // Taken before the user goes back, so the poll proves that the return itself causes a new
  // request for the list.
  const requestCount = requestsTo('getVtGroupApplyList').length
  await applicantPage.getByRole('button', { name: '返回' }).click()
  await expect.poll(() => requestsTo('getVtGroupApplyList').length).toBeGreaterThan(requestCount)
  // Needs `exact` because role names match substrings, and 不通过 on the same card contains 通过.
  await card.getByRole('button', { name: '通过', exact: true }).click()
  await app.getByRole('button', { name: '确定' }).click()
  await app.getByText('操作成功').waitFor()
  // Approving the second card must leave the first application at 1 and set the second to 2.
  expect([firstApplication!.state, secondApplication!.state]).toEqual([1, 2])

  await app.getByRole('button', { name: '不通过' }).first().click()
  // Simulates another reviewer who finishes first, after this user has opened the dialog but
  // before they submit it.
  firstApplication!.state = 2
  const opinion = app.getByPlaceholder('请输入审核意见')
  await opinion.fill('名额已满')
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByText('该申请已被其他人审核').waitFor()
  await opinion.waitFor({ state: 'detached' }) // the text must not be sent for the next application
})

test('a user who publishes shows sees them in the list, even while they wait for review', async () => {
  // Must happen before the page is opened, so that the user already has the role when the list
  // offers to publish.
  setRoles(chen!.id, 'leader')
  const { page, app } = await openPractice(SHOW_LIST, chen!.name)
  const card = app.locator('.show-card').first()
  // Two rounds are needed to see that the list keeps an earlier unreviewed show when a later one
  // is added above it.
  for (const title of ['河边的早晨', '山里的傍晚']) {
    await app.getByRole('button', { name: '发布活动show' }).click()
    const form = await findTopWindow(page)
    await form.getByLabel('标题').fill(title)
    await form.getByLabel('描述信息').fill('水清了')
    await form.getByRole('button', { name: '发布', exact: true }).click()
    await form.getByRole('button', { name: '确定' }).click()
    // `card` is the first card at the time of each call, so this also checks that the newest show
    // is on top.
    await card.getByText(title).waitFor()
    await card.getByText('待审核').waitFor()
  }
  await app.getByText('河边的早晨').waitFor()

  // Changes the state on the server side alone. The label 待审核 can disappear from the card only if
  // the list updates after the return.
  shows.find(({ title }) => title === '山里的傍晚')!.state = APPROVED
  await card.getByRole('button').first().click()
  await (await findTopWindow(page)).getByRole('button', { name: '返回' }).click()
  await card.getByText('待审核').waitFor({ state: 'detached' })
  // Guards against a duplicate: once approved, the show might be listed both as the user's own and
  // as a public one.
  expect(await app.getByText('山里的傍晚').count()).toBe(1)
})
