/*
 * Checks voting on questions and in the poll of a post: one vote per user, lost responses, and
 * guests who log in halfway. The tests tap in the app's frame, log in through the phone around it,
 * and then compare what is shown with the vote requests that the mock server has recorded.
 * Questions are found by the start of their title, so the mock data must contain one for every
 * start used here.
 */
import { beforeEach, expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { approvedPostsOf } from '../../mock/server/data/community/posts.ts'
import { questionsOf } from '../../mock/server/data/community/questions.ts'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
const findQuestion = (titleStart: string) =>
  questionsOf(edition).find(({ title }) => title.startsWith(titleStart))!
const questionRoute = (titleStart: string) =>
  `/pages/discussDetail/discussDetail?id=${findQuestion(titleStart).id}`

/**
 * A function, so that it reads the requests at the moment of the check. It covers votes on
 * questions, while polls in posts use `home/addVote`.
 */
const voteRequests = () =>
  e2e.server.requests.filter(({ path }) => path.endsWith('cityQuestionAndAnswerApi/save'))
beforeEach(() => {
  // Earlier votes would otherwise be counted in the checks for exactly one request or none.
  e2e.server.requests.splice(0)
})

test('a user can vote on a question only once', async () => {
  const { app } = await e2e.openInPhone('Circle', '/pages/discussSquare/discussSquare')
  const question = app.locator('article', { hasText: '共享雨伞' })
  await question.getByRole('button').first().dblclick()
  await question.getByText('已选择').waitFor()
  // The question has no other votes, so one of one makes 100%. A double click that counted for
  // both options or a late second vote would show up in the count of requests below.
  expect(await question.innerText()).toContain('100%')
  await question.getByRole('button').last().click()
  expect(voteRequests()).toHaveLength(1)

  // The option without votes stays wide enough for its text.
  const otherOption = await question.getByRole('button').last().boundingBox()
  expect(otherOption!.width).toBeGreaterThan(45)
})

test('a vote counts and is shown even if the response is lost', async () => {
  e2e.server.setFaults([{ path: 'cityQuestionAndAnswerApi/save', kind: 'lost', times: 1 }])
  const { app } = await e2e.openInPhone('Circle', questionRoute('老街'))
  await app.locator('.vote-bar button').first().click()
  await app.getByText('已选择').waitFor()
  // The vote was not sent a second time after its response got lost.
  expect(voteRequests()).toHaveLength(1)
})

test('a guest who votes in the poll of a post logs in first, and the vote counts even if the response is lost', async () => {
  const post = approvedPostsOf(edition).find((candidate) => candidate.voteOptions.length)!
  e2e.server.setFaults([{ path: 'home/addVote', kind: 'lost', times: 1 }])
  const route = `/pages/postDetail/postDetail?id=${post.id}`
  const { page, app } = await e2e.openInPhone('Circle', route, { user: '' })
  const option = app.locator('.vote-option').first()
  await option.click()
  await app.getByRole('button', { name: '提交投票' }).click()
  // After the login nothing is tapped again. The app has to remember the chosen option and submit
  // it by itself.
  await page.getByRole('button', { name: '林晓雨' }).click()
  await app.getByText('投票成功').waitFor()
  await option.locator('.icon').waitFor() // the icon marks the user's choice
})

test('a guest who logs in to vote on a question sees that they have already voted', async () => {
  const { page, app } = await e2e.openInPhone('Circle', questionRoute('公园里'), { user: '' })
  await app.locator('.vote-bar button').last().click()
  await page.getByRole('button', { name: '林晓雨' }).click()
  // The message names the option from the user's earlier vote. The tap made as a guest must not
  // send a new one, so the list of requests stays empty.
  await app.getByText('已选择"划个区域可以"').waitFor()
  expect(voteRequests()).toEqual([])
})

test('a user votes on the page of a question, and the list shows the vote to them, but not to another user', async () => {
  const { page, app } = await e2e.openInPhone('Circle', '/pages/discussSquare/discussSquare')
  const question = app.locator('article', { hasText: '小区里的快递柜' })
  await question.getByRole('link').click()
  // Keeps the search within the page of the question, as the list has texts and buttons of the
  // same kind.
  const detail = app.locator('.discuss-detail')
  await detail.locator('.vote-bar button').first().click()
  await detail.getByText('已选择').waitFor()
  await detail.getByLabel('返回').click()
  await question.getByText('已选择').waitFor()

  await page.evaluate(() => (window as unknown as { phone: Phone }).phone.logIn('王秀兰'))
  await question.getByText('已选择').waitFor({ state: 'detached' })
  // The mark would also be gone if the whole question had disappeared. This shows that the
  // question is still in the list, now without a choice.
  await question.getByText('人参与').waitFor()
})
