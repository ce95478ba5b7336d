/*
 * Checks the life of a user's post in the Inquiry app: creating, editing, deleting, liking,
 * sharing and commenting. The tests pick a post from the mock data by its properties, in some
 * cases change that record directly to create the situation they need, and then open its page.
 * Results are checked on the page and in the data, since a lost response makes the two differ for
 * a while. States of a post used here are 1 for pending approval, 2 for posts open to others and 3
 * for rejected.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { commentsOf } from '../../mock/server/data/inquiry/comments.ts'
import { findPost, postsOf, topicsOf } from '../../mock/server/data/inquiry/posts.ts'
import { likedIds } from '../../mock/server/data/reactions.ts'
import { useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
const [author, otherUser] = accounts
const topic = topicsOf(edition)[0]!
const topicRoute = `/pages/topicHome/topicHome?topicId=${topic.id}`

const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))

test('a rejected post keeps its topics, images and location when its author edits it', async () => {
  // More than one topic is needed, because a form that restored just the first one would otherwise
  // pass.
  const post = postsOf(edition).find(({ topicIds }) => topicIds.length > 1)!
  // Edits the live record, so it has to happen before the page loads the post.
  Object.assign(post, { state: 3, reason: '图片不清晰' })
  const { topicIds, files, address } = post
  const route = `/pages/postDetail/postDetail?id=${post.id}`
  const { app } = await e2e.openInPhone('Inquiry', route)
  await app.getByText('原因 : 图片不清晰').waitFor()
  // Loading the post into the form fails once. After the retry, the form must still be filled with
  // the stored values and not with empty ones.
  e2e.server.setFaults([{ path: 'getContentDetail', kind: 'fail', times: 1 }])
  await app.getByText('编辑').click()
  await app.getByText(/重新加载|点击重试/).click()
  const topics = app.locator('.topic-field-value')
  const selectedTopics = await topics.innerText()
  expect(selectedTopics.split(',')).toHaveLength(2)
  await topics.click()
  // `nth(1)` is the second pressed choice, so this waits until both topics are marked in the
  // picker. Confirming without a change must then keep them.
  await app.locator('.topic-choice[aria-pressed=true]').nth(1).waitFor()
  await app.getByText('确定').click()
  expect(await topics.innerText()).toBe(selectedTopics)

  await app.getByLabel('标题', { exact: true }).fill('换了清楚的照片')
  // The double click stands for an impatient user. The count below shows that it led to a single
  // request.
  await app.getByText('提 交').dblclick()
  await app.getByText('确认', { exact: true }).click()
  await app.getByRole('heading', { name: '换了清楚的照片' }).waitFor()
  expect(requestsTo('saveOrUpdateMyContent')).toHaveLength(1)
  // Topics, files and address must equal the values from before the edit, while the state goes
  // from 3 back to 1, as an edited post has to be approved again.
  expect(findPost(edition, post.id)).toMatchObject({ topicIds, files, address, state: 1 })
})

test('only the author can delete a post that waits for review, and it is deleted even if the response is lost', async () => {
  const post = postsOf(edition).find(({ state }) => state === 1)!
  const route = `/pages/postDetail/postDetail?id=${post.id}`
  const { page, app } = await e2e.openInPhone('Inquiry', route, { user: otherUser!.name })
  // `count()` doesn't wait, so the heading has to be there first. Otherwise zero buttons might
  // just mean that the page is still empty.
  await app.getByRole('heading', { name: post.title }).waitFor()
  expect(await app.getByText('删除').count()).toBe(0)

  await page.evaluate((name) => phone.logIn(name), author!.name)
  e2e.server.setFaults([{ path: 'delContent', kind: 'lost', times: 1 }])
  await app.getByText('删除').click()
  await app.getByText('确认', { exact: true }).click()
  // The page closes itself after the deletion, although the app got no response to it.
  await page.locator('.screen iframe').waitFor({ state: 'detached' })
  expect(findPost(edition, post.id)).toBeUndefined()
})

test('a post on a topic needs an image, and after a lost response the user decides whether to send it again', async () => {
  const { page, app } = await e2e.openInPhone('Inquiry', topicRoute)
  const submit = async () => {
    await app.getByText('提 交').click()
    await app.getByText('确认', { exact: true }).click()
  }
  await app.getByText('我要参与').click()
  expect(await app.locator('.topic-field-value').innerText()).toBe(topic.title)
  // Two spaces count as no title.
  await app.getByLabel('标题', { exact: true }).fill('  ')
  // The button is tapped directly because a missing title is reported before the confirmation. The
  // missing image is reported after it, so that step uses `submit`.
  await app.getByText('提 交').click()
  await app.getByText('请输入标题', { exact: true }).waitFor()
  await app.getByLabel('标题', { exact: true }).fill('门口的新路灯')
  await app.getByLabel('描述', { exact: true }).fill('第一行\n第二行')
  await submit()
  await app.getByText('请至少传一张照片').waitFor()

  await app.getByText('选择图片').click()
  // The picker for images belongs to the phone around the app, hence `page` and not `app`.
  await page.locator('.samples button').first().click()
  await page.getByText('完成').click()
  // The form must show the uploaded image before it is submitted, or the complaint about the
  // missing photo could come again.
  await app.locator('.upload-tile img').waitFor()
  e2e.server.setFaults([{ path: 'saveOrUpdateMyContent', kind: 'lost', times: 1 }])
  await submit()
  await app.getByText('没有收到答复，可能已经提交成功').waitFor()
  await app.getByText('提 交').click()
  await app.getByText('是否再次提交').waitFor()
  await app.getByText('取消', { exact: true }).click()
  // The server stored the post when its response was lost. The user cancels the second attempt, so
  // there is exactly one.
  expect(postsOf(edition).filter(({ title }) => title === '门口的新路灯')).toHaveLength(1)
})

test('a guest who logs in to like a post keeps an earlier like of the same post, and each tab keeps its posts', async () => {
  const { page, app } = await e2e.openInPhone('Inquiry', topicRoute, { user: '' })
  const likeButton = app.getByLabel('点赞').first()
  await likeButton.waitFor()
  // `pop` works on the filtered copy, so the request stays in the log.
  const { response } = requestsTo('getContentByTopic').pop()!
  const [firstPost] = (response as { list: { id: string }[] }).list
  // Adds the like on the server after the guest's list has loaded, so the page can't know of it
  // when the guest taps.
  likedIds(edition, author!.id).add(firstPost!.id)
  await likeButton.click()
  await page.locator('.person', { hasText: author!.name }).click()
  await expect.poll(() => likeButton.getAttribute('aria-pressed')).toBe('true')
  // The tap was meant as a like. Treating it as a toggle after the login would have removed the
  // earlier like.
  expect(requestsTo('delPraise')).toEqual([])
  // Two quick taps remove the like once. If both counted, the like would be back or a second
  // request would be in the log.
  await likeButton.dblclick()
  await expect.poll(() => likeButton.getAttribute('aria-pressed')).toBe('false')
  expect(requestsTo('delPraise')).toHaveLength(1)

  await app.getByRole('tab', { name: '热门' }).click()
  // The lists of other tabs stay in the document, so hidden buttons have to be filtered out.
  await app.getByLabel('点赞').filter({ visible: true }).first().waitFor()
  // Only requests for page 1 show that a tab was loaded anew. Scrolling may add requests for later
  // pages.
  const firstPageRequests = () =>
    requestsTo('getContentByTopic').filter(({ form }) => form.pageNum === '1')
  const requestCount = firstPageRequests().length
  await app.getByRole('tab', { name: '最新' }).click()
  await likeButton.waitFor()
  expect(firstPageRequests()).toHaveLength(requestCount)
})

test('HTML tags that a user typed are shown as text, also when the post is shared', async () => {
  // The title starts with 'x<y', which a careless conversion to HTML could cut off at the '<'.
  const post = postsOf(edition).find(({ title, state }) => state === 2 && title.startsWith('x<y'))!
  const route = `/pages/postDetail/postDetail?id=${post.id}`
  const { page, app } = await e2e.openInPhone('Inquiry', route)
  await app.getByText('<b>不是标记</b>').waitFor()
  await app.getByRole('button', { name: '分享' }).click()
  const cardTexts = await page.locator('.card').locator('b, small').allTextContents()
  expect(cardTexts).toEqual([post.title, post.content])
})

test('a post that allows no comments has no comment field, neither on its own page nor on the page with all comments', async () => {
  const getComments = (post: { id: string }) =>
    commentsOf(edition).filter(({ linkId }) => linkId === post.id)
  // More than five comments are needed so that a sixth exists, which `nth(5)` waits for below.
  const post = postsOf(edition).find(
    (candidate) => candidate.state === 2 && getComments(candidate).length > 5,
  )!
  // Set after the choice and before the page opens. The comments that exist stay readable, but no
  // new ones may be written.
  post.isOpenComment = 0
  const { app } = await e2e.openInPhone('Inquiry', `/pages/postDetail/postDetail?id=${post.id}`)
  await app.getByText('查看更多').click()
  await app.getByText('全部评论').waitFor()
  await app.locator('.paged-list .comment-item').nth(5).waitFor()
  expect(await app.getByText('我也来说两句').count()).toBe(0)
})
