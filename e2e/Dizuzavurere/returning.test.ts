/*
 * Checks what a list shows after somebody has opened a window above it, changed something there
 * and come back. The tests change the mock's arrays, such as `shows` and `joinings`, while that
 * window is open, to imitate what other people do meanwhile. On return the changed row must be up
 * to date, while the rest of the list keeps its order and scroll position.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { APPROVED } from '../../mock/server/data/practice/activities.ts'
import { joinings } from '../../mock/server/data/practice/applications.ts'
import { areas } from '../../mock/server/data/practice/areas.ts'
import { shows } from '../../mock/server/data/practice/contents.ts'
import { become } from '../../mock/server/data/practice/people.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()
const [, chen] = accounts

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
const practice = (route: string, user?: string) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })

/** The whole city's. */
const { lesseeId } = areas[0]!
const LIST = `/show-list?lesseeId=${lesseeId}`

test('who comes back to a list finds their place, however much is new there', async () => {
  const { page, app } = await practice(LIST)
  await app.locator('.show-card').first().waitFor()
  const row = app.locator('[aria-posinset="20"] .show-card') // the last one of its page
  // Infinity stands for a row that is not rendered yet, so the poll below goes on scrolling until
  // the row exists and has come higher than 400 pixels.
  const place = async () => ((await row.count()) ? (await row.boundingBox())!.y : Infinity)
  await expect
    .poll(async () => {
      // Each round of the poll scrolls 200 pixels further, which lets the list load its pages on
      // the way.
      await app.locator('.paged-list').evaluate((list) => list.scrollBy(0, 200))
      return place()
    })
    .toBeLessThan(400)
  await app.waitForTimeout(500) // what follows is loaded
  const before = await place()
  const praises = await row.locator('footer').innerText()

  await row.getByRole('button').first().click()
  const detail = await topWindow(page)
  await detail.getByRole('button', { name: '点赞' }).click()
  await detail.getByText('点赞成功').waitFor()
  // The spread is shallow, so without a Set of its own the copy would share `praisers` with the
  // show it was made from.
  shows.unshift({ ...shows[0]!, id: 'new', title: '刚刚发布', praisers: new Set() })
  await detail.getByRole('button', { name: '返回' }).click()

  // A changed footer proves that the row was refreshed, so the two checks below look at the list
  // after its update and not before.
  await expect.poll(() => row.locator('footer').innerText()).not.toBe(praises)
  // `row` is found by its position in the list. Had the new show been put in at the top, another
  // card would stand at position 20.
  expect(await place()).toEqual(before)
  expect(await app.getByText('刚刚发布').count()).toBe(0)
})

test('two applications of one person stay two', async () => {
  const [first, second] = joinings
  // With the same `vtId` on both, a page that tells applications apart by person would mix them
  // up.
  second!.vtId = first!.vtId
  const { page, app } = await practice('/volunteer-check?mode=team&tab=pending')
  const card = app.locator('[aria-posinset="2"]')
  await card.getByRole('button', { name: second!.userName }).click()
  const person = await topWindow(page)
  // Counted while the person's page is open, so that the wait below is met by a request made after
  // that.
  const asked = callsOf('getVtGroupApplyList').length
  await person.getByRole('button', { name: '返回' }).click()
  await expect.poll(() => callsOf('getVtGroupApplyList').length).toBeGreaterThan(asked)
  // Without `exact`, the name would also match 不通過, which contains it.
  await card.getByRole('button', { name: '通过', exact: true }).click()
  await app.getByRole('button', { name: '确定' }).click()
  await app.getByText('操作成功').waitFor()
  // The first application is still pending with 1, and the second has gone to 2.
  expect([first!.state, second!.state]).toEqual([1, 2])

  await app.getByRole('button', { name: '不通过' }).first().click()
  // Somebody else decides on the first application while the form for the opinion is already open.
  first!.state = 2
  const opinion = app.getByPlaceholder('请输入审核意见')
  await opinion.fill('名额已满')
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByText('该申请已被其他人审核').waitFor()
  await opinion.waitFor({ state: 'detached' }) // it would seem to be about the next one
})

test('what somebody has published stands in the list, also while it is reviewed', async () => {
  // The role is set before the list opens, since the page offers the button for publishing to this
  // user below.
  become(chen!.id, 'leader')
  const { page, app } = await practice(LIST, chen!.name)
  // The locator is evaluated anew at each use, so it means whichever card is on top: the new show
  // after each round.
  const card = app.locator('.show-card').first()
  for (const title of ['河边的早晨', '山里的傍晚']) {
    await app.getByRole('button', { name: '发布活动show' }).click()
    const form = await topWindow(page)
    await form.getByLabel('标题').fill(title)
    await form.getByLabel('描述信息').fill('水清了')
    await form.getByRole('button', { name: '发布', exact: true }).click()
    await form.getByRole('button', { name: '确定' }).click()
    await card.getByText(title).waitFor()
    await card.getByText('待审核').waitFor()
  }
  // The second show must not push the first one out, though both are still under review.
  await app.getByText('河边的早晨').waitFor()

  // Approved behind the page's back; going into the show and back has to bring the new state to
  // the card.
  shows.find(({ title }) => title === '山里的傍晚')!.state = APPROVED
  await card.getByRole('button').first().click()
  await (await topWindow(page)).getByRole('button', { name: '返回' }).click()
  await card.getByText('待审核').waitFor({ state: 'detached' })
  // An approved show could come both as the user's own and as part of the public list, but may
  // stand there once.
  expect(await app.getByText('山里的傍晚').count()).toBe(1)
})
