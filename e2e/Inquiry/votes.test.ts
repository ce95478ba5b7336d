/*
 * Plays voting, liking and searching in the simulated phone and checks both what the page shows
 * and which calls reached the simulated centre. The tests share one stage and its call log, which
 * is emptied before each test so that counts start from nothing. Accounts are switched from
 * outside the app through the browser's `phone` object.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { approvedAdvice } from '../../mock/server/data/inquiry/advice.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const [reader, other] = accounts
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
beforeEach(() => {
  // `splice` empties the log in place, so the centre and the filter in `callsOf` go on using the
  // same array.
  stage.centre.calls.splice(0)
})

test('two readers of one phone vote, each once, and take back only what is theirs', async () => {
  const { page, app } = await stage.inPhone('Inquiry', '/pages/discuss/discuss')
  const logIn = (name: string) => page.evaluate((someone) => phone.logIn(someone), name)
  const vote = app.locator('.discuss-item').first()
  const right = vote.locator('.discuss-item-sides button').last()
  await right.waitFor()
  // Both clicks happen in one browser task, before an answer can arrive in between. Separate
  // Playwright clicks would wait for the button to be enabled and so couldn't show that the second
  // click is dropped.
  await vote.evaluate((item) => {
    for (const button of item.querySelectorAll<HTMLElement>('.discuss-item-sides button')) {
      button.click()
    }
  })
  await vote.getByText(/^已投票\(\d+%\)$/).waitFor()
  expect(callsOf('/vote/doVote').map(({ form }) => form.clickBtn)).toEqual(['button1'])
  expect(await right.isDisabled()).toBe(true)

  await logIn(other!.name)
  await vote.getByText('要石板').waitFor()
  await right.click()
  await vote.getByText('已投票').waitFor()
  await page.waitForTimeout(300) // two quick taps are one
  await right.click()
  await vote.getByText('要沥青').waitFor()

  // The other account's vote was taken back just now, and the first account's must still stand.
  await logIn(reader!.name)
  await vote.getByText('已投票').waitFor()
  expect(await right.isDisabled()).toBe(true)

  await vote.getByRole('heading').click()
  await page.locator('.screen:last-child article').waitFor()
})

test('who likes an advice still does though the answer was lost, and after coming back by another tap', async () => {
  const [advice] = approvedAdvice(site)
  const route = `/pages/adviceDetail/adviceDetail?id=${advice!.id}`
  const { page, app } = await stage.inPhone('Inquiry', route)
  const like = app.locator('.comment-bar-like')
  stage.centre.trouble([{ path: '/voxapi/like/doLike', kind: 'lost', times: 1 }])
  await like.click()
  await app.locator('.comment-bar-liked').waitFor()

  await page.evaluate(() => phone.logOut())
  await app.locator('.comment-bar-like:not(.comment-bar-liked)').waitFor()
  await like.click()
  await page.locator('.person', { hasText: reader!.name }).click()
  await app.locator('.comment-bar-liked').waitFor()
  // One call in all: after the login the page finds the like that the centre had already stored,
  // and the second tap sends no other.
  expect(callsOf('/voxapi/like/doLike')).toHaveLength(1)
})

test('advice is found by words', async () => {
  const { app } = await stage.inPhone('Inquiry', '/pages/advicePage/advicePage')
  await app.locator('.advice-item').first().waitFor()
  const field = app.getByPlaceholder('搜索民意建言')
  await field.fill('没有人写过的话')
  await field.press('Enter')
  // The empty result replaces the first list, so the hit below must come from the second search.
  await app.getByText('暂无内容').waitFor()
  // The spaces around the word must not keep it from matching the title.
  await field.fill(' 洗衣 ')
  await field.press('Enter')
  await app.getByRole('button', { name: '乡村民宿统一配洗衣和接送' }).first().click()
  await app.getByRole('heading', { name: '乡村民宿统一配洗衣和接送', level: 1 }).waitFor()
})
