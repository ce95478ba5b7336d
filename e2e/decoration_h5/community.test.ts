/*
 * Tests what users do with circles, posts and questions on a composed page, and that all places
 * which show the same thing agree afterwards. Double taps, logins in the middle of an action, lost
 * responses and a change of user are the difficult cases. The screen shows what the user believes,
 * and the request log of the shared server shows what was really sent, so several tests compare
 * the two.
 */
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { drag } from '../gestures.ts'
import { useE2e } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'

const e2e = useE2e()

const requestsTo = (requestPath: string) =>
  e2e.server.requests.filter(({ path }) => path.endsWith(requestPath))

test('a user who joins a circle in one block is a member in all blocks, after a single request', async () => {
  const { app } = await e2e.openInPhone('decoration_h5', '/?code=community', { site: 'rownel' })
  const joinButtons = app.locator('.circle-card', { hasText: '跑步圈' }).getByRole('button')
  // The circle is in two blocks. Waiting for the second one ensures that both are there before the
  // tap.
  await app.locator('.interest-circle').nth(1).locator('.circle-card').first().waitFor()
  await joinButtons.first().dblclick()
  await app.getByText('加入成功').waitFor()
  // Only the first button was tapped, but the list must hold exactly two buttons, both changed.
  expect(await joinButtons.allInnerTexts()).toEqual(['已加入', '已加入'])
  expect(requestsTo('relatePlate')).toHaveLength(1)
})

test('a user likes a post in its own window, and sees the like in the list after going back', async () => {
  const { page, app } = await e2e.openInPhone('decoration_h5', '/?code=posts', { site: 'rownel' })
  // A locator is evaluated anew at each use. Once the post is liked, this one would match a
  // different post, so the button below is found by title instead.
  const post = app.locator('.interest:has([aria-pressed=false])').first()
  const title = await post.locator('h3').innerText()
  const likeButton = app.locator('.interest', { hasText: title }).first().getByLabel('点赞')
  const likeCount = Number(await likeButton.innerText())
  await post.locator('h3').click()
  const postPage = await waitForWindow(page, 'postDetail')
  await postPage.locator('.content-buttons').getByLabel('点赞').click()
  // The like must have been sent before the user goes back.
  await expect.poll(() => requestsTo('addPraise')).toHaveLength(1)
  await postPage.getByLabel('返回').first().click()
  await app
    .locator('.interest', { hasText: title })
    .locator('[aria-pressed=true]')
    .first()
    .waitFor()
  expect(Number(await likeButton.innerText())).toBe(likeCount + 1)
})

test('a guest logs in to like a post, and the like counts even if the response is lost', async () => {
  const options = { site: 'rownel', user: '' }
  const { page, app } = await e2e.openInPhone('decoration_h5', '/?code=posts', options)
  const likeButton = app.locator('.interest').first().getByLabel('点赞')
  const likeCount = Number(await likeButton.innerText())
  // The server gets the request, but the app does not get the answer.
  e2e.server.setFaults([{ path: 'addPraise', kind: 'lost' }])
  // The second tap must not take the like back, nor send another request after the login.
  await likeButton.dblclick()
  await page.getByRole('button', { name: '陈志远' }).click()
  await expect.poll(() => requestsTo('addPraise')).toHaveLength(1)
  await expect.poll(() => likeButton.getAttribute('aria-pressed')).toBe('true')
  // Gives the app time to undo the like by mistake. Checked at once, a count that falls back a
  // moment later would go unnoticed.
  await app.waitForTimeout(500)
  expect([
    await likeButton.getAttribute('aria-pressed'),
    Number(await likeButton.innerText()),
  ]).toEqual(['true', likeCount + 1])
  expect(await app.getByText('请稍后').count(), 'no error message').toBe(0)
})

test('a guest logs in to vote on a question, and the vote counts only once after a double tap', async () => {
  const options = { site: 'rownel', user: '' }
  const { page, app } = await e2e.openInPhone('decoration_h5', '/?code=tabs', options)
  await app.getByRole('tab', { name: '社区' }).click()
  const findQuestion = (title: string) => app.locator('.discuss-item', { hasText: title })
  await findQuestion('老街').locator('.vote-bar button').last().dblclick()
  // The login belongs to the host app, so its button is in the page and not in the app's frame.
  // The vote is then completed without another tap.
  await page.getByRole('button', { name: '林晓雨' }).click()
  await findQuestion('老街').getByText('已选择“不要，保持原样”').waitFor()
  expect(requestsTo('cityQuestionAndAnswerApi/save')).toHaveLength(1)
  // The page also shows on which other questions the user has voted before.
  await findQuestion('公园里').getByText('已选择“划个区域可以”').waitFor()

  await findQuestion('老街').getByRole('link').click()
  await waitForWindow(page, 'discussDetail')
})

test('the next user of the phone does not see the votes of the previous one, even if the questions fail to load', async () => {
  const { page, app } = await e2e.openInPhone('decoration_h5', '/?code=tabs', { site: 'rownel' })
  await app.getByRole('tab', { name: '社区' }).click()
  const vote = app.locator('.discuss').getByText('已选择“划个区域可以”')
  await vote.waitFor()
  // The questions cannot load for the next user, so the old votes have to vanish because of the
  // login itself and not because new data replaced them.
  e2e.server.setFaults([{ path: 'queryPage', kind: 'fail' }])
  await page.evaluate(() => (window as unknown as { phone: Phone }).phone.logIn('陈志远'))
  await vote.waitFor({ state: 'detached' })
  e2e.server.setFaults([])
  // The list returns without a reload or a tap once the server answers again.
  await app.locator('.discuss-item').first().waitFor()
  expect(await vote.count()).toBe(0)
})

test('a swipe on a row scrolls the row, and changes the tab only at the end of the row', async () => {
  const { app } = await e2e.openInPhone('decoration_h5', '/?code=tabs', { site: 'rownel' })
  const selectedTab = app.getByRole('tab', { selected: true })
  await app.getByRole('tab', { name: '社区' }).click()
  const questions = app.locator('.discuss')
  const getScrollLeft = () => questions.evaluate((row) => row.scrollLeft)
  await questions.locator('.discuss-item').nth(1).waitFor()
  await questions.scrollIntoViewIfNeeded()

  // A negative distance moves the finger to the left. The row still has room to scroll, so it
  // takes the swipe and the tab stays.
  await drag(questions, { across: -150 })
  expect(await selectedTab.innerText()).toBe('社区')
  await expect.poll(getScrollLeft).toBeGreaterThan(0)
  // The browser limits the value to the largest possible one, which is the end of the row. The
  // same swipe as before then has nothing left to scroll and goes to the tabs.
  await questions.evaluate((row) => {
    row.scrollLeft = row.scrollWidth
  })
  await drag(questions, { across: -150 })
  await expect.poll(() => selectedTab.innerText()).toBe('已选')
})
