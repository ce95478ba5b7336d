/*
 * Checks the message list and the personal centre, above all what happens when a response fails or
 * arrives after the user has changed. The recorded requests are emptied before each test, so the
 * tests can expect exact counts and use the index 0 for the first request.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { messages } from '../../mock/server/data/practice/people.ts'
import { findTopWindow } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

declare const phone: Phone // a global variable in the browser

const { e2e, openPractice, requestsTo } = usePracticeE2e()
beforeEach(() => {
  // Empties the array in place, so whoever else holds a reference to it sees the same empty list.
  e2e.server.requests.splice(0)
})

test('messages are marked as read once they have loaded, and a tap on a message opens the page that it is about', async () => {
  e2e.server.setFaults([{ path: 'getUserMsgList', kind: 'fail', times: 1 }])
  const { page, app } = await openPractice('/msg-list')
  await app.getByText('点击重试').click()
  const cards = app.locator('.message-card')
  await cards.first().waitFor()
  // One request in all: the load that failed must not mark anything as read.
  await expect.poll(() => requestsTo('readMsg').length).toBe(1)

  /** Scrolls to the first message of a type, such as `show_pass`, and returns its button. */
  async function scrollToMessage(code: string) {
    // `aria-posinset` starts at 1, so index 4 becomes position 5. An unknown type gives -1 + 1 =
    // 0, which matches no row, and the poll times out.
    const position = messages[accounts[0]!.id]!.findIndex(({ msgCode }) => msgCode === code) + 1
    const row = app.locator(`[aria-posinset="${position}"]`)
    await expect
      .poll(async () => {
        const count = await row.count()
        // A row may not exist until the list is scrolled near it, so each attempt moves on by 500
        // pixels. It only moves down: ask for types in the order of the list.
        if (!count) await app.locator('.paged-list').evaluate((list) => list.scrollBy(0, 500))
        return count
      })
      .toBe(1)
    return row.getByRole('button')
  }
  const openMessage = async (code: string) => (await scrollToMessage(code)).click()

  await openMessage('subscribe') // its link is a script, which must not run
  await app.getByText('该消息暂未开放跳转').waitFor()
  await openMessage('forum_comment')
  await expect.poll(async () => (await findTopWindow(page)).url()).toMatch(/practice\/index\.html$/)
  await page.getByTitle('返回').last().click()
  // Waits until the list is the top window again before the next message is looked for in it.
  await expect.poll(() => findTopWindow(page)).toBe(app)

  expect(await (await scrollToMessage('volunteer_apply_pass')).count(), 'has no page to open').toBe(
    0,
  )
  await openMessage('show_pass')
  await expect.poll(async () => (await findTopWindow(page)).url()).toMatch(/show-detail\?id=\w/)
})

test("if another user logs in while messages load, the late response does not mark the new user's messages as read", async () => {
  e2e.server.setFaults([{ path: 'getUserMsgList', kind: 'late', ms: 2000, times: 1 }])
  const { page, app } = await openPractice('/msg-list')
  // The first user's request must be under way before the login, or there would be no late
  // response to ignore.
  await expect.poll(() => requestsTo('getUserMsgList').length).toBe(1)
  await page.evaluate((name) => phone.logIn(name), accounts[2]!.name)
  await app.getByText('当前暂无消息内容').waitFor()
  // Index 0 is the first user's request. The timeout leaves room for its delay of 2000 ms.
  await expect.poll(() => requestsTo('getUserMsgList')[0]!.response, { timeout: 5000 }).toBeTruthy()
  // Gives the page time to react wrongly to the late response. The one `readMsg` expected below
  // belongs to the new user's own load.
  await app.waitForTimeout(300)
  expect(requestsTo('readMsg').length).toBe(1)
})

test('the personal centre shows only the functions that the user may use, and updates them after a login', async () => {
  e2e.server.setFaults([{ path: 'getCpcUserInfo', kind: 'fail', times: 1 }])
  const { page, app } = await openPractice('/personal-center', '')
  await app.getByRole('button', { name: '志愿申请' }).waitFor()
  await page.evaluate((name) => phone.logIn(name), accounts[0]!.name)
  // The status fails to load once, so the user has to retry before the functions of a volunteer
  // can replace '志愿申请'.
  await app.getByText('点击重试').click()
  await app.getByRole('button', { name: '志愿信息' }).waitFor()
  expect(await app.getByRole('button', { name: '志愿申请' }).count()).toBe(0)
  await app.getByRole('button', { name: '志愿团队' }).click()
  await waitForWindow(page, 'volunteer-check?mode=team')
})
