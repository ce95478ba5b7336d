/*
 * Opens discussion, advice and search pages in the simulated phone and compares the visible state
 * with the requests that the mock server recorded. Votes and likes belong to an account, not to
 * the phone, so the tests switch or end the login while the page stays open. The request log is
 * shared within the file and is cleared before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { approvedAdviceOf } from '../../mock/server/data/inquiry/advice.ts'
import { useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
const [user, otherUser] = accounts
/**
 * Filters anew on each call, so a result covers just the requests recorded up to that moment.
 */
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))
beforeEach(() => {
  e2e.server.requests.splice(0)
})

test('two users of one phone vote once each, and can take back only their own vote', async () => {
  const { page, app } = await e2e.openInPhone('Inquiry', '/pages/discuss/discuss')
  const logIn = (name: string) => page.evaluate((userName) => phone.logIn(userName), name)
  const vote = app.locator('.discuss-item').first()
  const secondOption = vote.locator('.discuss-item-sides button').last()
  await secondOption.waitFor()
  // Clicks both options without a pause, first to last. The second click comes before the page can
  // have the response to the first, and the expected list `['button1']` shows that it sends
  // nothing.
  await vote.evaluate((item) => {
    for (const button of item.querySelectorAll<HTMLElement>('.discuss-item-sides button')) {
      button.click()
    }
  })
  await vote.getByText(/^已投票\(\d+%\)$/).waitFor()
  expect(requestsTo('/vote/doVote').map(({ form }) => form.clickBtn)).toEqual(['button1'])
  // The first user's choice locks the other option for them. It is open again for the second user
  // below.
  expect(await secondOption.isDisabled()).toBe(true)

  await logIn(otherUser!.name)
  await vote.getByText('要石板').waitFor()
  await secondOption.click()
  await vote.getByText('已投票').waitFor()
  await page.waitForTimeout(300) // the button ignores a second tap within 300 ms
  await secondOption.click()
  // The option has its label back, which shows that the second tap withdrew the vote.
  await vote.getByText('要沥青').waitFor()

  await logIn(user!.name)
  await vote.getByText('已投票').waitFor()
  expect(await secondOption.isDisabled()).toBe(true)

  await vote.getByRole('heading').click()
  await page.locator('.screen:last-child article').waitFor()
})

test('a user likes advice even if the response is lost, and keeps the like if they log out, tap it again and log in', async () => {
  const [advice] = approvedAdviceOf(edition)
  const route = `/pages/adviceDetail/adviceDetail?id=${advice!.id}`
  const { page, app } = await e2e.openInPhone('Inquiry', route)
  const likeButton = app.locator('.comment-bar-like')
  // `times: 1` limits the fault to the first like. The server still records that request, which is
  // why the final count includes it.
  e2e.server.setFaults([{ path: '/voxapi/like/doLike', kind: 'lost', times: 1 }])
  await likeButton.click()
  await app.locator('.comment-bar-liked').waitFor()

  await page.evaluate(() => phone.logOut())
  // The liked state has to vanish on logout first. Otherwise the last wait could be met by the old
  // state.
  await app.locator('.comment-bar-like:not(.comment-bar-liked)').waitFor()
  await likeButton.click()
  await page.locator('.person', { hasText: user!.name }).click()
  await app.locator('.comment-bar-liked').waitFor()
  expect(requestsTo('/voxapi/like/doLike')).toHaveLength(1)
})

test('a user finds advice by keyword', async () => {
  const { app } = await e2e.openInPhone('Inquiry', '/pages/advicePage/advicePage')
  await app.locator('.advice-item').first().waitFor()
  const field = app.getByPlaceholder('搜索民意建言')
  await field.fill('没有人写过的话')
  await field.press('Enter')
  // Waiting for the empty list proves that the earlier items are gone before the next search.
  await app.getByText('暂无内容').waitFor()
  await field.fill(' 洗衣 ')
  await field.press('Enter')
  await app.getByRole('button', { name: '乡村民宿统一配洗衣和接送' }).first().click()
  await app.getByRole('heading', { name: '乡村民宿统一配洗衣和接送', level: 1 }).waitFor()
})
