import { beforeEach, expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { approvedOf } from '../../mock/server/data/community/posts.ts'
import { questionsOf } from '../../mock/server/data/community/questions.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const questionOf = (beginning: string) =>
  questionsOf(site).find(({ title }) => title.startsWith(beginning))!
const detailOf = (beginning: string) =>
  `/pages/discussDetail/discussDetail?id=${questionOf(beginning).id}`

const votes = () =>
  stage.centre.calls.filter(({ path }) => path.endsWith('cityQuestionAndAnswerApi/save'))
beforeEach(() => {
  stage.centre.calls.splice(0)
})

test('a question takes one vote, however often and wherever it is tapped', async () => {
  const { app } = await stage.inPhone('Circle', '/pages/discussSquare/discussSquare')
  const question = app.locator('article', { hasText: '共享雨伞' })
  await question.getByRole('button').first().dblclick()
  await question.getByText('已选择').waitFor()
  expect(await question.innerText()).toContain('100%')
  await question.getByRole('button').last().click()
  expect(votes()).toHaveLength(1)

  // The other answer keeps room for its words.
  const narrow = await question.getByRole('button').last().boundingBox()
  expect(narrow!.width).toBeGreaterThan(45)
})

test('a vote whose answer is lost counts, and shows', async () => {
  stage.centre.trouble([{ path: 'cityQuestionAndAnswerApi/save', kind: 'lost', times: 1 }])
  const { app } = await stage.inPhone('Circle', detailOf('老街'))
  await app.locator('.vote-bar button').first().click()
  await app.getByText('已选择').waitFor()
  expect(votes()).toHaveLength(1)
})

test('a vote in a post counts likewise, also for who had to log in', async () => {
  const post = approvedOf(site).find((one) => one.votes.length)!
  stage.centre.trouble([{ path: 'home/addVote', kind: 'lost', times: 1 }])
  const route = `/pages/postDetail/postDetail?id=${post.id}`
  const { page, app } = await stage.inPhone('Circle', route, { user: '' })
  const option = app.locator('.vote-option').first()
  await option.click()
  await app.getByRole('button', { name: '提交投票' }).click()
  await page.getByRole('button', { name: '林晓雨' }).click()
  await app.getByText('投票成功').waitFor()
  await option.locator('.icon').waitFor() // it is marked as the reader's
})

test('who logs in to vote and had voted before sees that', async () => {
  const { page, app } = await stage.inPhone('Circle', detailOf('公园里'), { user: '' })
  await app.locator('.vote-bar button').last().click()
  await page.getByRole('button', { name: '林晓雨' }).click()
  await app.getByText('已选择"划个区域可以"').waitFor()
  expect(votes()).toEqual([])
})

test('a vote shows on the page below, and to its reader alone', async () => {
  const { page, app } = await stage.inPhone('Circle', '/pages/discussSquare/discussSquare')
  const question = app.locator('article', { hasText: '小区里的快递柜' })
  await question.getByRole('link').click()
  const detail = app.locator('.discuss-detail')
  await detail.locator('.vote-bar button').first().click()
  await detail.getByText('已选择').waitFor()
  await detail.getByLabel('返回').click()
  await question.getByText('已选择').waitFor()

  await page.evaluate(() => (window as unknown as { phone: Phone }).phone.logIn('王秀兰'))
  await question.getByText('已选择').waitFor({ state: 'detached' })
  await question.getByText('人参与').waitFor()
})
