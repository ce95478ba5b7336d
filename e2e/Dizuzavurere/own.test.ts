/*
 * Checks the pages about the reader themselves: their messages and their personal centre. Both
 * have to cope with a first request that fails and with a login while the page is open. The tests
 * count the calls recorded by the mock server, so the log is emptied before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { messages } from '../../mock/server/data/practice/people.ts'
import { topWindow, useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()
beforeEach(() => {
  // Empties the array in place instead of replacing it, so whoever holds it goes on with the same
  // one.
  stage.centre.calls.splice(0)
})

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
const practice = (route: string, user?: string) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })

test('messages count as read once they are here, and lead to what they are about', async () => {
  stage.centre.trouble([{ path: 'getUserMsgList', kind: 'fail', times: 1 }])
  const { page, app } = await practice('/msg-list')
  await app.getByText('点击重试').click()
  const cards = app.locator('.message-card')
  await cards.first().waitFor()
  await expect.poll(() => callsOf('readMsg').length).toBe(1)

  /** Scrolls on to the message of that code. */
  async function find(code: string) {
    // `aria-posinset` counts from 1, so the message at index 0 is looked up as 1. An unknown code
    // gives -1 + 1 = 0, and the poll below fails because no row has that place.
    const place = messages[accounts[0]!.id]!.findIndex(({ msgCode }) => msgCode === code) + 1
    const row = app.locator(`[aria-posinset="${place}"]`)
    await expect
      .poll(async () => {
        const isThere = await row.count()
        // Rows further down don't exist until the list is scrolled to them. Each attempt counts
        // first and scrolls on by 500 pixels if the row is missing. It never scrolls back up.
        if (!isThere) await app.locator('.paged-list').evaluate((list) => list.scrollBy(0, 500))
        return isThere
      })
      .toBe(1)
    return row.getByRole('button')
  }
  const tap = async (code: string) => (await find(code)).click()

  await tap('subscribe') // its link is a script
  await app.getByText('该消息暂未开放跳转').waitFor()
  await tap('forum_comment')
  await expect.poll(async () => (await topWindow(page)).url()).toMatch(/practice\/index\.html$/)
  await page.getByTitle('返回').last().click()
  // Compares the frame itself, so the list must still be the same window and not a new one.
  await expect.poll(() => topWindow(page)).toBe(app)

  expect(await (await find('volunteer_apply_pass')).count(), 'there is no more to see').toBe(0)
  await tap('show_pass')
  await expect.poll(async () => (await topWindow(page)).url()).toMatch(/show-detail\?id=\w/)
})

test('messages that come too late for one reader leave those of the next unread', async () => {
  stage.centre.trouble([{ path: 'getUserMsgList', kind: 'late', ms: 2000, times: 1 }])
  const { page, app } = await practice('/msg-list')
  // The first reader's request has to be under way before the account changes. Otherwise the delay
  // would hit the request of the second reader.
  await expect.poll(() => callsOf('getUserMsgList').length).toBe(1)
  await page.evaluate((name) => phone.logIn(name), accounts[2]!.name)
  await app.getByText('当前暂无消息内容').waitFor()
  // The answer takes 2000 ms, so the poll gets 5000 ms. The pause after it leaves the page time
  // for a wrong `readMsg`, which would make two calls instead of one.
  await expect.poll(() => callsOf('getUserMsgList')[0]!.answer, { timeout: 5000 }).toBeTruthy()
  await app.waitForTimeout(300)
  expect(callsOf('readMsg').length).toBe(1)
})

test('the personal centre shows what concerns the reader, also after a login', async () => {
  stage.centre.trouble([{ path: 'getCpcUserInfo', kind: 'fail', times: 1 }])
  const { page, app } = await practice('/personal-center', '')
  await app.getByRole('button', { name: '志愿申请' }).waitFor()
  // The page stays open during the login and has to replace what it showed to the guest. The entry
  // for applying gives way to the volunteer's own information.
  await page.evaluate((name) => phone.logIn(name), accounts[0]!.name)
  await app.getByText('点击重试').click()
  await app.getByRole('button', { name: '志愿信息' }).waitFor()
  expect(await app.getByRole('button', { name: '志愿申请' }).count()).toBe(0)
  await app.getByRole('button', { name: '志愿团队' }).click()
  await expect
    .poll(async () => (await topWindow(page)).url())
    .toContain('volunteer-check?mode=team')
})
