/*
 * Checks in the Inquiry app that comments, likes and lists belong to the right reader, also when
 * the centre fails, answers late or loses an answer. The tests share one stage, whose record of
 * calls is emptied before each test, so counts cover only the test at hand. Expected items are
 * looked up in the centre's own data, and some tests log in another person while a page is open to
 * see what changes and what disappears.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { adviceOf, approvedAdvice } from '../../mock/server/data/inquiry/advice.ts'
import { commentsOf } from '../../mock/server/data/inquiry/comments.ts'
import { questionsOf } from '../../mock/server/data/inquiry/questions.ts'
import { topWindow, useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const [reader, other] = accounts
/**
 * Filters the calls afresh each time, so it can be polled while requests are still coming in.
 */
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
beforeEach(() => {
  // Removes the entries from the existing array instead of assigning a new one, so everything that
  // holds this array sees it empty.
  stage.centre.calls.splice(0)
})

test('a comment on an advice is answered after a first try that failed', async () => {
  const [advice] = approvedAdvice(site)
  // Looks for an approved comment directly on the advice, not a reply to another one. It has to be
  // the one that the page lists first, because the test taps the first item.
  const comment = commentsOf(site).find(
    ({ linkId, firstId, status }) => linkId === advice!.id && !firstId && status === 1,
  )!
  const route = `/pages/commentPages/commentPages?id=${advice!.id}&type=1`
  const { page, app } = await stage.inPhone('Inquiry', route)
  const first = app.locator('.comment-item').first()
  await first.locator('.comment-item-author').click()

  stage.centre.trouble([{ path: '/voxapi/comment/comment', kind: 'fail', times: 1 }])
  const text = app.getByRole('textbox')
  const send = app.getByRole('button', { name: '发送' })
  await text.fill('说得对')
  await send.click()
  // Waits for the failed call before looking at the field. Otherwise the text could be found
  // simply because nothing had been sent yet.
  await expect.poll(() => callsOf('/voxapi/comment/comment').length).toBe(1)
  expect(await text.inputValue()).toBe('说得对')
  await send.click()
  await app.getByText('评论成功').waitFor()
  // The id of the tapped comment must go along, or the text would not be tied to that comment as
  // its answer.
  expect(callsOf('/voxapi/comment/comment').at(-1)!.form).toMatchObject({
    linkId: advice!.id,
    commentId: comment.id,
    content: '说得对',
    type: '3',
  })

  await first.locator('.comment-item-author').click()
  // The centre stores this answer but its response gets lost. The field must close all the same,
  // and the text must not be sent a second time.
  stage.centre.trouble([{ path: '/voxapi/comment/comment', kind: 'lost', times: 1 }])
  await text.fill('后来呢')
  await send.click()
  await text.waitFor({ state: 'detached' })
  const copies = commentsOf(site).filter(({ content }) => content === '后来呢')
  expect(copies, 'sent once, though its answer was lost').toHaveLength(1)

  const like = first.getByLabel('点赞')
  // The data may hold a like already, so the test compares with the state found here and not with
  // a fixed value.
  const before = await like.getAttribute('aria-pressed')
  stage.centre.trouble([{ path: '/voxapi/like/doLike', kind: 'lost', times: 1 }])
  await like.click()
  await expect.poll(() => like.getAttribute('aria-pressed')).not.toBe(before)
  await page.waitForTimeout(300) // two quick taps are one
  await like.click()
  await expect.poll(() => callsOf('/voxapi/like/doLike').length).toBe(2)
  // The answer to the first like was lost, yet the app must know that it counted. Otherwise the
  // second tap would like again instead of undoing it.
  expect(await like.getAttribute('aria-pressed'), 'taken back, not done again').toBe(before)

  await first.getByText('条回复').click()
  await app.getByText('全部回复').waitFor()
  await app.locator('.reply-item', { hasText: '说得对' }).waitFor()
  expect(callsOf('/commonapi/comment/getComments')).toEqual([])
})

test('each reader finds what is their own', async () => {
  // Puts one of the reader's own comments back to waiting before the app opens, so that the mark
  // 【待审核】 has something to appear on.
  commentsOf(site).find(
    ({ subject, userId }) => subject === 'advice' && userId === reader!.id,
  )!.status = 0
  const { page, app } = await stage.inPhone('Inquiry', '/pages/mine/mine')
  // Takes the first match, so it relies on the order in which adviceOf returns the entries. It
  // fails if a person has written none.
  const newestOf = ({ id }: { id: string }) => adviceOf(site).find(({ userId }) => userId === id)!
  await app
    .getByRole('button', { name: newestOf(reader!).title })
    .first()
    .waitFor()

  await app.getByRole('tab', { name: '互动' }).click()
  await app.getByText('评论了你的内容：').first().waitFor()
  await app.getByText('发出的评论').click()
  await app.getByText('【待审核】').first().waitFor()
  await app.getByRole('tab', { name: '咨询' }).click()
  await app.locator('.consult-item').first().waitFor()
  await app.getByRole('tab', { name: '互动' }).click()
  await app.getByText('【待审核】').first().waitFor()
  // The list of own comments was shown twice with another tab in between, but fetched once: coming
  // back must keep both the list and the chosen part of it.
  expect(callsOf('comment/getMyComment')).toHaveLength(1)

  await page.evaluate((name) => phone.logIn(name), other!.name)
  // The name at the top shows that the page has changed its reader. Only then can the lists below
  // be attributed to the other person.
  await app.locator('.reader-head', { hasText: other!.name }).waitFor()
  await app.getByRole('tab', { name: '建言' }).click()
  await app.getByRole('button', { name: newestOf(other!).title }).waitFor()
  expect(await app.locator('.advice-item').count()).toBe(2)
})

// Each row names a page and the entries among which its waiting one is sought. The same rule is
// tested for questions and for advice.
test.each([
  ['qaDetail', questionsOf(site)],
  ['adviceDetail', adviceOf(site)],
])(
  'at %s what waits for review goes with its writer, however slow the centre is',
  async (name, all) => {
    // Takes an entry by the reader whose review status is 0 or missing, which its writer can open
    // but the other person must not see.
    const waiting = all.find(({ userId, reviewStatus }) => userId === reader!.id && !reviewStatus)!
    const route = `/pages/${name}/${name}?id=${waiting.id}`
    const { page, app } = await stage.inPhone('Inquiry', route)
    const title = app.getByText(waiting.title)
    await title.waitFor()
    // The late answer keeps the page loading after the change of user. In that time neither the
    // title nor the share button may remain from the previous reader.
    stage.centre.trouble([{ path: 'questionDetails', kind: 'late', times: 1 }])
    await page.evaluate((person) => phone.logIn(person), other!.name)
    await app.getByLabel('加载中').waitFor()
    expect(await title.count()).toBe(0)
    expect(await app.getByRole('button', { name: '分享' }).count()).toBe(0)
    // When the answer arrives, the other person gets an offer to reload instead of the entry.
    await app.getByText('重新加载').waitFor()
  },
)

test('a tip-off keeps its category on the way to the form, and own questions are all there', async () => {
  const { app } = await stage.inPhone('Inquiry', '/pages/provide/provide?classify=jiaoyu')
  await app.locator('.questions-item').first().waitFor()
  expect(callsOf('home/latestReply')).toEqual([])
  await app.getByRole('tab', { name: '最新回复' }).click()
  // The call may not exist yet when the poll starts, hence the optional access. The category from
  // the address must be in the very first request of this tab.
  await expect.poll(() => callsOf('home/latestReply')[0]?.query.classify).toBe('jiaoyu')

  await app.getByText('我的报料').click()
  const own = questionsOf(site).filter(({ userId }) => userId === reader!.id)
  await app.getByRole('button', { name: own[0]!.title }).first().waitFor()
  // Rejected questions are part of the reader's own list, although other readers would not be
  // shown them as published.
  await app.locator('.questions-item', { hasText: '已驳回' }).first().waitFor()
  await app.getByRole('button', { name: '返回' }).last().click()
  await app.getByRole('button', { name: '我要提问' }).click()
  // The category must survive the detour through the own questions and reach the address of the
  // form.
  await expect.poll(() => app.url()).toMatch(/publishQa\?classify=jiaoyu/)
})

test('films that were published and come again stand there once', async () => {
  const { page, app } = await stage.inPhone('Inquiry', '/pages/yangGuang/index')
  // Only the list of the open tab is meant, as lists of other tabs may be in the page but hidden.
  const list = app.locator('.paged-list:visible')
  await list.locator('.one-video').first().waitFor()
  // Every attempt scrolls to the end, which loads more, and then reads the position of the last
  // item. A film that came twice and was listed twice would push this number beyond 25.
  await expect
    .poll(() =>
      list.evaluate((box) => {
        box.scrollTop = box.scrollHeight
        return [...box.querySelectorAll('[role=listitem]')].pop()?.getAttribute('aria-posinset')
      }),
    )
    .toBe('25')
  const pages = callsOf('content/getContentList').map(({ query }) => query.pageNum)
  // Further pages are asked for in order and once each, so the list neither skips a page nor loads
  // one again while the test keeps scrolling.
  expect(pages).toEqual(['2', '3'])

  await app.getByRole('tab', { name: '现场实景' }).click()
  await app.locator('.two-video').first().click()
  // The film opens in a window of its own, so the top window is no longer the app that was opened
  // first.
  await expect.poll(async () => (await topWindow(page)) !== app).toBe(true)
})
