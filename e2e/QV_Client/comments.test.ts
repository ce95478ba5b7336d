/*
 * Tests comments, likes and favourites of articles, as a guest in a plain browser and as a user of
 * the simulated phone. Most tests open the start page first, take article ids from a channel list
 * and then go to the route under test. `e2e.server` is shared by all of them: `setFaults` prepares
 * failing answers, and `requestsTo` reads the log to show how often something was really sent. In
 * the phone, `phone` plays the host app, which switches users, posts comments and publishes them.
 * Checks that something is absent come after a wait for something that is present.
 */
import type { Frame, Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { linkTo, topPage, topWindow } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const user = accounts[0]!

/**
 * Later calls of `goto` change only the part after `#`, which doesn't load the document again.
 * Tests that need a fresh start call `reload` as well.
 */
const openStartPage = () => e2e.openWebPage('QV_Client/index.html#/pages/index/index')

/** Returns the ids of the articles in a news channel. */
async function fetchArticleIds(page: Page) {
  // The leading slash replaces the path and the fragment of the page, so only its origin is kept.
  const listUrl = new URL('/json/channel/ss_xw/list.json', page.url()).href
  const { list } = await page.evaluate(async (url) => (await fetch(url)).json(), listUrl)
  return (list as { id: string; contentType: number }[])
    .filter(({ contentType }) => contentType === 1)
    .map(({ id }) => id)
}

/**
 * The text may be anywhere in the cell, so a comment is also found by a reply shown inside it.
 * Case is ignored, and a line break counts as a space.
 */
const findComment = (parent: Locator, text: string) =>
  parent.locator('.comment-cell', { hasText: text })

async function writeComment(app: Page | Frame, text: string) {
  await app.getByLabel('评论内容').fill(text)
  // Without `exact`, longer texts that contain this word would match too.
  await app.getByText('发布', { exact: true }).click()
}

async function logIn(loginPage: Locator) {
  await loginPage.getByLabel('手机号').fill(user.phone)
  await loginPage.getByLabel('验证码').fill('123456')
  await loginPage.getByRole('checkbox').check()
  await loginPage.getByText('登录', { exact: true }).click()
}

/**
 * Only the end of the path counts, so `/addComment` doesn't include calls to `/addCommentPraise`,
 * nor `/collect` those to `/deleteCollect`.
 */
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))

test('a guest can scroll through all comments, even if the server sends `null` for some', async () => {
  const page = await openStartPage()
  const [id] = await fetchArticleIds(page)
  e2e.server.setFaults([{ path: '/getFirstCommentList', kind: 'nulls' }])
  await page.goto(page.url().replace(/#.*/, `#/pages/comment/comment-page?contentId=${id}`))
  // `last()` is evaluated at each use, so every poll scrolls to the row that is last by then, and
  // more rows can load. A missing attribute gives 0, and the poll goes on.
  const lastRow = topPage(page).locator('.paged-list-row').last()
  await expect
    .poll(async () => {
      await lastRow.scrollIntoViewIfNeeded()
      return Number(await lastRow.getAttribute('aria-posinset'))
    })
    .toBeGreaterThan(10)
})

test('a guest replies to a comment, logs in to send the reply, and likes it', async () => {
  const page = await openStartPage()
  const [id] = await fetchArticleIds(page)
  await page.goto(page.url().replace(/#.*/, `#/pages/news-detail/index?id=${id}&contentType=1`))
  const visiblePage = topPage(page)
  const hotComments = visiblePage.locator('.hot-comment')
  await expect.poll(() => hotComments.locator('.comment-cell').count()).toBe(5)

  await hotComments.getByText('回复', { exact: true }).first().click()
  // The line break and the tag have to survive as typed. A guest's tap on the send button leads to
  // the login page first, and the draft must still be there after going back.
  await writeComment(page, '说得好\n<b>顶一个</b>')
  await visiblePage.getByLabel('返回').click()
  expect(await page.getByLabel('评论内容').inputValue()).toBe('说得好\n<b>顶一个</b>')
  // Two quick taps may send the reply only once, which the number of requests shows after the
  // login.
  await page.getByText('发布', { exact: true }).dblclick()
  await logIn(visiblePage)
  await page.getByText('评论成功').waitFor()
  expect(requestsTo('/addComment')).toHaveLength(1)

  await visiblePage.getByText('查看更多>>').click()
  const comment = findComment(visiblePage, '<b>顶一个</b>')
  const likeButton = comment.getByLabel('点赞')
  // The first like fails, so the button has to stay unpressed. The second one goes through, which
  // makes two requests in all.
  e2e.server.setFaults([{ path: '/addCommentPraise', kind: 'fail', times: 1 }])
  await likeButton.click()
  await page.getByText('操作失败').waitFor()
  expect(await likeButton.getAttribute('aria-pressed')).toBe('false')
  await page.waitForTimeout(300) // the button ignores a second tap within 300 ms
  await likeButton.click()
  await expect.poll(() => requestsTo('/addCommentPraise').length).toBe(2)
  // The like has to outlast a new start of the page. The locator stays usable, because it searches
  // the new document.
  await page.reload()
  await comment.locator('[aria-label=点赞][aria-pressed=true]').waitFor()

  await comment.getByText('查看全部回复').click()
  // The anchors demand an element with nothing but the count, such as `1条回复`.
  await visiblePage.getByText(/^\d+条回复$/).waitFor()
  await findComment(visiblePage, '说得好\n<b>顶一个</b>').waitFor()
})

test('a comment appears once even if the response to it was lost', async () => {
  const page = await openStartPage()
  const id = (await fetchArticleIds(page))[1]
  await page.goto(page.url().replace(/#.*/, `#/pages/comment/comment-page?contentId=${id}`))
  await topPage(page).getByText('写评论…').click()
  // The request leaves only after the login, but the fault is already in place by then. It costs
  // the page the answer, not the server the comment, as the list shows after the reload.
  e2e.server.setFaults([{ path: '/addComment', kind: 'lost', times: 1 }])
  await writeComment(page, '路上信号不好')
  await logIn(topPage(page))
  await page.getByText('评论已提交').waitFor()
  await page.reload()
  await findComment(topPage(page), '路上信号不好').waitFor()
  expect(await findComment(topPage(page), '路上信号不好').count()).toBe(1)

  // A comment with a phone number has to be reviewed first, so the page can't find out whether it arrived.
  const text = '详情请打 0599-1234567'
  await topPage(page).getByText('写评论…').click()
  e2e.server.setFaults([{ path: '/addComment', kind: 'lost', times: 1 }])
  await writeComment(page, text)
  await page.getByText('没有收到答复，可能已经提交成功').waitFor()
  // The draft has to stay in the field as long as it is unknown whether the comment arrived.
  expect(await page.getByLabel('评论内容').inputValue()).toBe(text)
})

test('a forged link cannot show a comment that nobody has written', async () => {
  const page = await openStartPage()
  const [id] = await fetchArticleIds(page)
  await page.goto(page.url().replace(/#.*/, `#/pages/comment/comment-page?contentId=${id}`))
  const commentWithReplies = topPage(page)
    .locator('.comment-cell', { hasText: '查看全部回复' })
    .first()
  const text = await commentWithReplies.locator('.comment-text').innerText()
  await commentWithReplies.getByText('查看全部回复').click()
  await page.waitForURL(/comment-reply/)
  // The query is part of the fragment, so `searchParams` of the address would be empty. `obj`
  // holds the comment as JSON, and `get` has already decoded it.
  const comment = JSON.parse(new URLSearchParams(page.url().split('?')[1]).get('obj')!)

  const openForgedLink = async (forgedFields: object) => {
    // The forged fields come last and so replace the real ones. With only `id` and `txt` forged,
    // for instance, everything else is still genuine.
    const obj = encodeURIComponent(JSON.stringify({ ...comment, ...forgedFields }))
    await page.goto(page.url().replace(/#.*/, `#/pages/comment/comment-reply?obj=${obj}`))
    // `goto` changes only the fragment, so the reload makes the app start from the forged link
    // without anything it had in memory.
    await page.reload()
  }
  await openForgedLink({ txt: '假话', username: '市长' })
  // The real text has to be there first, or the count of the forged words would be zero merely
  // because nothing is shown yet.
  await findComment(topPage(page), text).first().waitFor()
  expect(await page.getByText(/假话|市长/).count()).toBe(0)
  await openForgedLink({ txt: '假话', id: 'invented' })
  await page.getByText('评论不存在').waitFor()
})

test('a guest logs in to add an article to their favourites, and it stays there if it was there before', async () => {
  // In the second round, the account already has the article from the first one, but the guest's
  // button can't show it before the login.
  for (const countBefore of [0, 1]) {
    const page = await openStartPage()
    const [id] = await fetchArticleIds(page)
    await page.goto(page.url().replace(/#.*/, `#/pages/news-detail/index?id=${id}&contentType=1`))
    const favouriteButton = topPage(page).getByLabel('收藏')
    expect(await favouriteButton.getAttribute('aria-pressed')).toBe('false')
    await favouriteButton.click()
    await logIn(topPage(page))
    await expect.poll(() => favouriteButton.getAttribute('aria-pressed')).toBe('true')
    // The total is one in both rounds: the first adds the article, and the second must neither add
    // it again nor remove it.
    await expect.poll(() => requestsTo('/collect').length).toBe(1)
    expect(requestsTo('/deleteCollect'), `added ${countBefore} times before`).toEqual([])
  }
})

test("a comment written in the host app's own input field appears at once, and only once after it is published", async () => {
  // This page only supplies the article ids. The test itself takes place in the phone.
  const browserPage = await openStartPage()
  const [id, otherId] = await fetchArticleIds(browserPage)
  const route = `/pages/comment/comment-page?contentId=${id}&hideTopView=1&showstatusbar=0`
  const page = await e2e.openPhone(
    `?site=medran&user=${encodeURIComponent(user.name)}&open=${encodeURIComponent(linkTo(route))}`,
    { viewport: { width: 1400, height: 900 } },
  )
  const postComment = (contentId: string, text: string, replyId?: string) =>
    page.evaluate(
      ([articleId, commentText, parentId]) => phone.postComment(articleId!, commentText!, parentId),
      [contentId, text, replyId],
    )

  let frame = await findTopWindow(page)
  await topPage(frame).locator('.comment-cell time').first().waitFor()
  // The comment on the other article is posted first. When the second one has appeared, the first
  // would have had its chance too, so its absence means something.
  await postComment(otherId!, '写给另一篇')
  const { id: commentId } = await postComment(id!, '客户端里的评论')
  await findComment(topPage(frame), '客户端里的评论').getByText('审核中').waitFor()
  expect(await findComment(topPage(frame), '写给另一篇').count()).toBe(0)

  // The comment is published before the reply to it is posted, and the reply needs a second call
  // to be published.
  await page.evaluate(() => phone.publishComments())
  await postComment(id!, '客户端里的回复', commentId)
  await page.evaluate(() => phone.publishComments())
  await page.reload()
  // The reload replaces the iframe, so the old frame can't be used any more.
  frame = await findTopWindow(page)
  const publishedComment = findComment(topPage(frame), '客户端里的评论')
  await publishedComment.getByText('客户端里的回复').waitFor()
  expect(await publishedComment.getByText('客户端里的回复').count()).toBe(1)
  // The published comment comes from the server now, and no copy from the time of the review may
  // stand beside it.
  expect(await publishedComment.count()).toBe(1)
  expect(await publishedComment.getByText('审核中').count()).toBe(0)

  await publishedComment.getByText('查看全部回复').click()
  await topPage(frame).getByText('1条回复').waitFor()
  await topPage(frame).getByLabel('返回').click()
  // The page with the comments has to notice new ones even after the replies were open on top of
  // it.
  await postComment(id!, '看完回复又写的')
  await findComment(topPage(frame), '看完回复又写的').waitFor()

  // The replies also open if the host app stops responding.
  await page.locator('fieldset', { hasText: '客户端的回答' }).getByText('沉默').click()
  await publishedComment.getByText('查看全部回复').click()
  await findComment(topPage(frame), '客户端里的回复').waitFor({ timeout: 5000 })
})

test.each(['news-detail/index?contentType=1&id=', 'comment/comment-page?contentId='])(
  'in %s, each user of the phone sees only their own likes of comments',
  async (route) => {
    const browserPage = await openStartPage()
    const ids = await fetchArticleIds(browserPage)
    // Each route gets an article of its own: `news-detail` the first, `comment` the second. So
    // likes from one run don't disturb the other.
    const id = ids[route.startsWith('news') ? 0 : 1]!
    // The first account is skipped, so at least three are needed. The phone starts with the second
    // one, `nextUser`.
    const [, nextUser, firstUser] = accounts.map(({ name }) => name)
    const page = await e2e.openPhone(`?site=medran&user=${encodeURIComponent(nextUser!)}`)
    const app = topWindow(page)
    const likeButtons = topPage(app).locator('.comment-praise')
    const logInOnPhone = (name = '') => page.evaluate((newName) => phone.logIn(newName), name)
    async function openPage() {
      await page.evaluate(() => phone.goHome())
      await page.evaluate((link) => phone.open(link), linkTo(`/pages/${route}${id}`))
    }
    // Compares only the first two buttons. While fewer are shown, the arrays differ in length, so
    // this also waits for the list.
    const expectLikes = (...likes: boolean[]) =>
      expect
        .poll(() =>
          likeButtons.evaluateAll((buttons) =>
            buttons.slice(0, 2).map((button) => button.ariaPressed === 'true'),
          ),
        )
        .toEqual(likes)

    // The log may already hold likes from the run with the other route, so only the increase
    // counts.
    const likeCount = requestsTo('/addCommentPraise').length
    await openPage()
    await likeButtons.nth(1).click()
    await expect.poll(() => requestsTo('/addCommentPraise').length).toBe(likeCount + 1)
    await logInOnPhone(firstUser)
    await openPage()
    await expectLikes(false, false)
    await likeButtons.nth(0).click()
    await expectLikes(true, false)

    // From here on the page stays open while the user changes, so it has to update the likes by
    // itself. `nextUser` liked the second comment and `firstUser` the first, and after a logout
    // neither is marked.
    await logInOnPhone(nextUser)
    await expectLikes(false, true)
    await logInOnPhone()
    await expectLikes(false, false)
    await logInOnPhone(nextUser)
    await expectLikes(false, true)

    // The host app returns the user only after the page has loaded. Meanwhile the user removes the like.
    await page.evaluate(() => phone.delayResponse('getUserInfo', 1000))
    await openPage()
    await expectLikes(false, true)
    await likeButtons.nth(1).click()
    await expectLikes(false, false)
    // The poll above ends at the first match, perhaps before the delayed answer. After this
    // second, the answer has had time to arrive, and it must not bring the like back.
    await page.waitForTimeout(1000)
    await expectLikes(false, false)
  },
)

test('the next user of the phone sees no comments of the previous one that are under review', async () => {
  const browserPage = await openStartPage()
  const [, , id] = await fetchArticleIds(browserPage)
  const link = linkTo(`/pages/comment/comment-page?contentId=${id}`)
  const page = await e2e.openPhone(
    `?site=medran&user=${encodeURIComponent(user.name)}&open=${encodeURIComponent(link)}`,
  )
  const visiblePage = topPage(topWindow(page))
  await visiblePage.locator('.comment-cell time').first().waitFor()
  await page.evaluate((articleId) => phone.postComment(articleId, '还没审核'), id!)
  const comment = findComment(visiblePage, '还没审核')
  await comment.waitFor()
  await page.evaluate((name) => phone.logIn(name), accounts[1]!.name)
  await comment.waitFor({ state: 'detached' })
  // The comment also vanishes while the list loads again, so the count is taken only when comments
  // are shown once more.
  await visiblePage.locator('.comment-cell time').first().waitFor()
  expect(await comment.count()).toBe(0)
})
