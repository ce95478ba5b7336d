/*
 * Drives the Inquiry app in a phone simulated in the browser and checks that what belongs to one
 * user stays with that user: replies, likes, search words, pending records and tips. A test opens
 * a page through `e2e`, may set faults on the mock server, and then compares up to three things:
 * what the page shows, which requests the server recorded, and what the mock data holds. The
 * expected records are looked up in that data while the tests run, so no ids are written down
 * here. The request log is shared by the tests and is emptied before each of them, so a count
 * covers a single test.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { adviceOf, approvedAdviceOf } from '../../mock/server/data/inquiry/advice.ts'
import { commentsOf } from '../../mock/server/data/inquiry/comments.ts'
import { questionsOf } from '../../mock/server/data/inquiry/questions.ts'
import { findTopWindow, useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/**
 * The `!` only satisfies the type checker. Without an edition for this subdomain, the value would
 * be undefined, and the error would appear later, in the data lookups.
 */
const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
/**
 * The order of the accounts matters: pages opened without a `user` option run as the first
 * account, and the second one serves as the next person to log in.
 */
const [user, otherUser] = accounts
/**
 * Compares the end of the path, so callers may leave out the prefix. The result is a new array for
 * each call, which is why polls call the function again instead of keeping its result.
 */
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))
beforeEach(() => {
  // Empties the array in place, so the server goes on recording into the same array.
  e2e.server.requests.splice(0)
})

test('a user sends a reply to a comment again after an error, and takes back a like', async () => {
  const [advice] = approvedAdviceOf(edition)
  // Takes a top-level comment, one without `firstId`. The assertion on `commentId` below holds
  // only if this comment is also the first one on the page.
  const comment = commentsOf(edition).find(
    ({ linkId, firstId, status }) => linkId === advice!.id && !firstId && status === 1,
  )!
  const route = `/pages/commentPages/commentPages?id=${advice!.id}&type=1`
  const { page, app } = await e2e.openInPhone('Inquiry', route)
  // A locator is resolved again on each use, so this means whichever comment is first at that
  // moment.
  const firstComment = app.locator('.comment-item').first()
  await firstComment.locator('.comment-item-author').click()

  // With `times: 1` only the first attempt fails, so the second tap on the same button gets
  // through.
  e2e.server.setFaults([{ path: '/voxapi/comment/comment', kind: 'fail', times: 1 }])
  const replyField = app.getByRole('textbox')
  const sendButton = app.getByRole('button', { name: '发送' })
  await replyField.fill('说得对')
  await sendButton.click()
  await expect.poll(() => requestsTo('/voxapi/comment/comment').length).toBe(1)
  // The failed attempt must leave the text in the field. The next tap sends it without filling it
  // in again.
  expect(await replyField.inputValue()).toBe('说得对')
  await sendButton.click()
  await app.getByText('评论成功').waitFor()
  // `at(-1)` is the second attempt, as the first request is still in the log. The form values
  // arrive as text, hence '3' in quotes.
  expect(requestsTo('/voxapi/comment/comment').at(-1)!.form).toMatchObject({
    linkId: advice!.id,
    commentId: comment.id,
    content: '说得对',
    type: '3',
  })

  await firstComment.locator('.comment-item-author').click()
  // Here the server stores the reply but its response doesn't reach the app. The app has to find
  // out by itself that the reply arrived, as a plain retry would store a second copy.
  e2e.server.setFaults([{ path: '/voxapi/comment/comment', kind: 'lost', times: 1 }])
  await replyField.fill('后来呢')
  await sendButton.click()
  // The field goes away once the app regards the reply as sent, so the copies are counted after
  // that.
  await replyField.waitFor({ state: 'detached' })
  const copies = commentsOf(edition).filter(({ content }) => content === '后来呢')
  expect(copies, 'sent only once although the response was lost').toHaveLength(1)

  const likeButton = firstComment.getByLabel('点赞')
  // The state is read instead of assumed, because the mock data may already contain a like by this
  // user.
  const initialState = await likeButton.getAttribute('aria-pressed')
  e2e.server.setFaults([{ path: '/voxapi/like/doLike', kind: 'lost', times: 1 }])
  await likeButton.click()
  // The button has to change although the response is lost. Otherwise the second tap would send
  // the same wish again instead of taking it back.
  await expect.poll(() => likeButton.getAttribute('aria-pressed')).not.toBe(initialState)
  await page.waitForTimeout(300) // the button ignores a second tap within 300 ms
  await likeButton.click()
  await expect.poll(() => requestsTo('/voxapi/like/doLike').length).toBe(2)
  expect(await likeButton.getAttribute('aria-pressed'), 'the second tap removes the like').toBe(
    initialState,
  )

  await firstComment.getByText('条回复').click()
  await app.getByText('全部回复').waitFor()
  await app.locator('.reply-item', { hasText: '说得对' }).waitFor()
  // The log has been empty since the start of the test, so this covers both the comments page and
  // the page with all replies: neither may call this endpoint.
  expect(requestsTo('/commonapi/comment/getComments')).toEqual([])
})

test('a comment that never arrives is not reported as sent, even if the user has just sent the same words', async () => {
  const [advice] = approvedAdviceOf(edition)
  const route = `/pages/commentPages/commentPages?id=${advice!.id}&type=1`
  const { app } = await e2e.openInPhone('Inquiry', route)
  // Reads the data of the server at each call, so it shows what was stored and not what the page
  // claims.
  const countOnServer = () => commentsOf(edition).filter(({ content }) => content === '同意').length
  const field = app.getByRole('textbox')
  // Doesn't wait for the outcome, because the callers expect different ones: a closed field or an
  // error message.
  async function send() {
    await app.getByText('我也来说两句').click()
    await field.fill('同意')
    await app.getByRole('button', { name: '发送' }).click()
  }
  await send()
  await field.waitFor({ state: 'detached' })

  // One comment with these words is already stored. An app that looked for the words alone after a
  // failure would find that older comment and report success by mistake.
  e2e.server.setFaults([{ path: '/voxapi/comment/comment', kind: 'fail', times: 1 }])
  await send()
  await app.getByText('操作失败').waitFor()
  expect(await field.inputValue()).toBe('同意')
  await app.getByRole('button', { name: '发送' }).click()
  await field.waitFor({ state: 'detached' })
  // The first comment counts one, the failed attempt none and the retry one, which makes two.
  expect(countOnServer()).toBe(2)
})

test('a comment that is still being sent when another user logs in keeps its author', async () => {
  const [advice] = approvedAdviceOf(edition)
  const route = `/pages/commentPages/commentPages?id=${advice!.id}&type=1`
  const { page, app } = await e2e.openInPhone('Inquiry', route)
  await app.getByText('我也来说两句').click()
  await app.getByRole('textbox').fill('我一个人说的')
  e2e.server.setFaults([{ path: 'getMyComment', kind: 'silent' }]) // delays the comment by a second
  await app.getByRole('button', { name: '发送' }).click()
  // The sending must have begun before the other user logs in, or the test would not cover the
  // overlap.
  await expect.poll(() => requestsTo('getMyComment').length).toBe(1)
  await page.evaluate(() => phone.open('MediaConvergenceVelmor-GLJF'))
  // Longer than the delay of one second, so the delay has run out while the other app is in front.
  await page.waitForTimeout(1500)
  await page.evaluate((name) => phone.logIn(name), otherUser!.name)
  await page.locator('.screen').last().locator('.bar button').first().click() // back to the comments
  const findComment = () => commentsOf(edition).find(({ content }) => content === '我一个人说的')
  // The poll also covers the time in which the comment isn't stored yet and `findComment` returns
  // undefined.
  await expect.poll(findComment).toMatchObject({ userId: user!.id })
})

test.each(['expert', 'advicePage', 'collectActivity'])(
  'the search words on the page %s disappear when another user logs in, and the whole list is back',
  async (name) => {
    const { page, app } = await e2e.openInPhone('Inquiry', `/pages/${name}/${name}`)
    const searchField = app.getByRole('searchbox')
    // Words that match nothing empty the list. The list items that appear after the login
    // therefore prove that the filter is gone, and not just the text in the field.
    await searchField.fill('我的秘密')
    await searchField.press('Enter')
    await app.getByText('暂无内容').waitFor()
    await page.evaluate((userName) => phone.logIn(userName), otherUser!.name)
    await app.getByRole('listitem').first().waitFor()
    expect(await searchField.inputValue()).toBe('')
  },
)

test('a user finds their own advice and comments, and after another user has logged in, only the advice of that user', async () => {
  // Changes the record in the mock data before the page opens, so that the list of sent comments
  // contains one with the mark for pending approval.
  commentsOf(edition).find(
    ({ contentType, userId }) => contentType === 'advice' && userId === user!.id,
  )!.status = 0
  const { page, app } = await e2e.openInPhone('Inquiry', '/pages/mine/mine')
  // Takes the first match, so the result is the newest advice only while `adviceOf` lists the
  // newest first.
  const newestAdviceOf = ({ id }: { id: string }) =>
    adviceOf(edition).find(({ userId }) => userId === id)!
  await app
    .getByRole('button', { name: newestAdviceOf(user!).title })
    .first()
    .waitFor()

  await app.getByRole('tab', { name: '互动' }).click()
  await app.getByText('评论了你的内容：').first().waitFor()
  await app.getByText('发出的评论').click()
  await app.getByText('【待审核】').first().waitFor()
  // Leaves the tab and comes back. The single request counted below shows that the comments were
  // kept and not loaded again.
  await app.getByRole('tab', { name: '咨询' }).click()
  await app.locator('.consult-item').first().waitFor()
  await app.getByRole('tab', { name: '互动' }).click()
  await app.getByText('【待审核】').first().waitFor()
  expect(requestsTo('comment/getMyComment')).toHaveLength(1)

  await page.evaluate((name) => phone.logIn(name), otherUser!.name)
  await app.locator('.reader-head', { hasText: otherUser!.name }).waitFor()
  await app.getByRole('tab', { name: '建言' }).click()
  await app.getByRole('button', { name: newestAdviceOf(otherUser!).title }).waitFor()
  // The number depends on the mock data of the second account. Items left over from the first user
  // would raise it.
  expect(await app.locator('.advice-item').count()).toBe(2)
})

test.each([
  ['qaDetail', questionsOf(edition)],
  ['adviceDetail', adviceOf(edition)],
])(
  'on the page %s, content that waits for review disappears when another user logs in, even if the server is slow',
  async (name, records) => {
    // `!reviewStatus` selects a record that is still pending, which its author may see and the
    // next user may not.
    const pendingRecord = records.find(
      ({ userId, reviewStatus }) => userId === user!.id && !reviewStatus,
    )!
    const route = `/pages/${name}/${name}?id=${pendingRecord.id}`
    const { page, app } = await e2e.openInPhone('Inquiry', route)
    const title = app.getByText(pendingRecord.title)
    await title.waitFor()
    // Set only after the title is shown, so that it hits the loading after the login and not the
    // first one.
    e2e.server.setFaults([{ path: 'questionDetails', kind: 'late', times: 1 }])
    await page.evaluate((userName) => phone.logIn(userName), otherUser!.name)
    // Waiting for the loading sign makes sure that the checks below run while the response is
    // still outstanding. The old title and the share button must be gone by then.
    await app.getByLabel('加载中').waitFor()
    expect(await title.count()).toBe(0)
    expect(await app.getByRole('button', { name: '分享' }).count()).toBe(0)
    await app.getByText('重新加载').waitFor()
  },
)

test('a user finds their tips, even rejected ones, and the form for a new tip uses the category of the page', async () => {
  const { app } = await e2e.openInPhone('Inquiry', '/pages/provide/provide?classify=jiaoyu')
  await app.locator('.questions-item').first().waitFor()
  // The second tab must not load its list before it is opened.
  expect(requestsTo('home/latestReply')).toEqual([])
  await app.getByRole('tab', { name: '最新回复' }).click()
  // The `?.` covers the first rounds of the poll, when no request has been recorded yet.
  await expect.poll(() => requestsTo('home/latestReply')[0]?.query.classify).toBe('jiaoyu')

  await app.getByText('我的报料').click()
  const ownQuestions = questionsOf(edition).filter(({ userId }) => userId === user!.id)
  await app.getByRole('button', { name: ownQuestions[0]!.title }).first().waitFor()
  await app.locator('.questions-item', { hasText: '已驳回' }).first().waitFor()
  // The page underneath may still be in the document with its own back button, so the last one is
  // taken.
  await app.getByRole('button', { name: '返回' }).last().click()
  await app.getByRole('button', { name: '我要提问' }).click()
  await expect.poll(() => app.url()).toMatch(/publishQa\?classify=jiaoyu/)
})

test('a video appears only once, even if it is in the published file and in a later response', async () => {
  const { page, app } = await e2e.openInPhone('Inquiry', '/pages/yangGuang/index')
  const list = app.locator('.paged-list:visible')
  await list.locator('.one-video').first().waitFor()
  // Each round scrolls to the end, which makes the list load more, and then reads the position of
  // the last item. A video listed twice would push that position above 25.
  await expect
    .poll(() =>
      list.evaluate((element) => {
        element.scrollTop = element.scrollHeight
        return [...element.querySelectorAll('[role=listitem]')].pop()?.getAttribute('aria-posinset')
      }),
    )
    .toBe('25')
  const pages = requestsTo('content/getContentList').map(({ query }) => query.pageNum)
  // Page 1 is not requested because its content comes from the published file. The server is asked
  // from page 2 on.
  expect(pages).toEqual(['2', '3'])

  await app.getByRole('tab', { name: '现场实景' }).click()
  await app.locator('.two-video').first().click()
  // Opening a video puts another window on top, so the top window is no longer the frame of the
  // app.
  await expect.poll(async () => (await findTopWindow(page)) !== app).toBe(true)
})
