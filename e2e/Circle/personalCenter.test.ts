/*
 * Checks what users can see and do on a personal page, their own or somebody else's, and how a
 * topic leads to a new post. Every test opens a route with `e2e.openInPhone` and works in the
 * frame it returns, while `e2e.server` can disturb a chosen request. The mock data supplies the
 * ids and titles to look for. Locators are evaluated again at each use, so one that was made
 * before a deletion or a change of tab finds what is on the page now.
 */
import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { postsBy } from '../../mock/server/data/community/posts.ts'
import { topicsOf } from '../../mock/server/data/community/topics.ts'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
/**
 * Typed as a pair so that neither name can be undefined for the compiler. With fewer than two
 * accounts, the tests would fail at the first use of `otherUser`.
 */
const [user, otherUser] = accounts as [(typeof accounts)[0], (typeof accounts)[0]]

/** Route of a user's personal page. Without an `id` in the query, it shows the logged-in user. */
const PERSONAL_CENTER = '/pages/personalCenter/personalCenter'

/** Scrolls down until the list contains a post with this text. */
async function scrollToPost(app: Frame, text: string) {
  // `:visible` leaves out posts that are in the document but hidden.
  const post = app.locator('.post-item:visible', { hasText: text })
  await expect
    .poll(async () => {
      // The count is taken before scrolling, so a post that is already there causes no movement.
      // The returned value is the one from before the scroll, and the next round sees whatever has
      // been loaded since. No match or several matches fail after the timeout of the poll.
      const count = await post.count()
      if (!count) await app.locator('.page').evaluate((page) => page.scrollBy(0, 600))
      return count
    })
    .toBe(1)
  return post
}

test('users find all their posts in the list, and can delete them, but edit only rejected ones', async () => {
  const posts = postsBy(edition, user.id)
  // State 3 is the rejected one, which offers 编辑 beside 删除. The test needs at least one such post
  // among the user's own.
  const rejectedPost = posts.find(({ state }) => state === 3)!
  const { app } = await e2e.openInPhone('Circle', PERSONAL_CENTER)
  const rejectedItem = await scrollToPost(app, rejectedPost.title)
  await rejectedItem.getByLabel('更多').click()
  await app.getByRole('button', { name: '编辑', exact: true }).waitFor()
  await app.getByRole('button', { name: '删除' }).click()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('删除成功').waitFor()
  // The success message has to come first, because `count` does not wait for the item to go.
  expect(await rejectedItem.count()).toBe(0)

  await app.locator('.post-item:visible').first().getByLabel('更多').click()
  await app.getByRole('button', { name: '删除' }).waitFor()
  expect(await app.getByRole('button', { name: '编辑', exact: true }).count()).toBe(0)
  await app.getByRole('button', { name: '取消' }).click()
  // The rejected post has just been deleted, so looking for it would time out. Every other title
  // has to turn up once, which would reveal a post skipped while the list loads more.
  for (const { title } of posts.filter((post) => post !== rejectedPost)) {
    await scrollToPost(app, title)
  }
})

test('a user marks a received comment as read with a tap, opens the commented post, and deletes a comment of their own', async () => {
  const { app } = await e2e.openInPhone('Circle', PERSONAL_CENTER)
  await app.getByRole('tab', { name: '互动' }).click()
  const receivedComment = app.locator('.comment-frame').first()
  const unreadDot = receivedComment.locator('.received-dot')
  await unreadDot.waitFor()
  await receivedComment.locator('time').click()
  // The dot has to disappear while the page stays open. Only then does the tap on the quote lead
  // away to the commented post.
  await unreadDot.waitFor({ state: 'detached' })
  await receivedComment.locator('blockquote').click()
  await app.waitForURL(/Detail\?id=/)
  await app.evaluate(() => history.back())

  await app.getByRole('tab', { name: '我发出的评论' }).click()
  const ownComments = app.locator('.comment-frame')
  await ownComments.first().getByText('待审核').waitFor()
  // Read before the tabs change, and compared after the deletion. The text of the first comment
  // changes once the next one moves up, so the first two comments must differ in their text.
  const firstCommentText = await ownComments.first().innerText()
  await app.getByRole('tab', { name: '动态' }).click()
  await app.getByRole('tab', { name: '互动' }).click()
  await ownComments.first().getByLabel('更多').click()
  await app.getByRole('button', { name: '删除' }).click()
  // The answer to the deletion gets lost once, yet the comment still has to leave the list.
  // Setting the fault earlier would gain nothing, as the request is sent after the confirmation.
  e2e.server.setFaults([{ path: 'deleteContentComment', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '确认' }).click()
  await expect.poll(() => ownComments.first().innerText()).not.toBe(firstCommentText)
})

test('a comment that a user writes below a post appears among their own comments when they go back', async () => {
  const { app } = await e2e.openInPhone('Circle', PERSONAL_CENTER)
  await app.getByRole('tab', { name: '互动' }).click()
  await app.getByRole('tab', { name: '我发出的评论' }).click()
  // The quote must contain 的帖子, so the tap opens a post with a field for comments.
  await app.locator('.comment-frame blockquote', { hasText: '的帖子' }).first().click()
  await app.getByPlaceholder('发表友好留言...').fill('回头再来看看')
  await app.getByRole('button', { name: '发送' }).click()
  await app.getByText('评论成功').waitFor()
  await app.evaluate(() => history.back())
  // No tab is tapped after going back. The page has to return to the user's own comments by
  // itself, with the new one at the top.
  await app.locator('.comment-frame').first().getByText('回头再来看看').waitFor()
})

test("the number of a user's fans changes when somebody follows or unfollows them", async () => {
  const { app } = await e2e.openInPhone('Circle', `${PERSONAL_CENTER}?id=${otherUser.id}`)
  const fanCount = app.locator('.profile-head span', { hasText: '粉丝' })
  const followButton = app.locator('.profile-head .mark-button')
  await app.getByText('跑步、修车').waitFor()
  // Taken after the profile text has appeared, so that the number belongs to a loaded profile.
  // From 7 fans, for example, the polls expect 8 and then 7 again.
  const initialFanCount = parseInt(await fanCount.innerText())
  await followButton.click()
  await expect.poll(async () => parseInt(await fanCount.innerText())).toBe(initialFanCount + 1)
  await app.waitForTimeout(300) // the button ignores a second tap within 300 ms
  await followButton.click()
  // Unfollowing asks for a confirmation, whereas following took effect with the first tap.
  await app.getByRole('button', { name: '确认' }).click()
  await expect.poll(async () => parseInt(await fanCount.innerText())).toBe(initialFanCount)
  expect(await app.getByText('待审核').count(), 'unapproved posts').toBe(0)
})

test("a user follows a topic and starts a post about it, even if the topic's name contains special characters", async () => {
  // The name contains %, & and #, which all have a meaning of their own in an address.
  const topic = topicsOf(edition).find(({ name }) => name === '100% & #1')!
  const route = `/pages/topicHome/topicHome?topicId=${topic.id}`
  const { app } = await e2e.openInPhone('Circle', route, { user: otherUser.name })
  await app.getByRole('heading', { name: '#100% & #1' }).waitFor()
  const followButton = app.locator('.topic-head .mark-button')
  const previousText = await followButton.innerText()
  await followButton.click()
  await expect.poll(() => followButton.innerText()).not.toBe(previousText)
  await app.getByLabel('参与话题').click()
  // `url.hash` reaches from the first # to the end, so the query is what follows the question mark
  // in it. Comparing the decoded value with the whole name notices both a missing and a doubled
  // encoding.
  await app.waitForURL((url) => {
    const query = new URLSearchParams(url.hash.split('?')[1])
    return url.hash.startsWith('#/pages/publish/publish') && query.get('topicName') === topic.name
  })
})
