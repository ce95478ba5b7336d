/*
 * Checks that comments survive errors, a change of user and a move to another video. The tests
 * write in the app and then look into the mock server's data, where author, parent and number of
 * copies can be seen. Faults are set just before the request they concern. Some tests also edit
 * the stored posts, and do so before the app loads them. The user is the first account unless a
 * test names another.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { commentsOn } from '../../mock/server/data/community/comments.ts'
import { approvedPostsOf } from '../../mock/server/data/community/posts.ts'
import { useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()
const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
const postIdOf = (title: string) =>
  approvedPostsOf(edition).find((post) => post.title === title)!.id

test('a comment can be sent again after an error, and another user can reply to it', async () => {
  const id = postIdOf('谁家的鸽子停在我窗台上')
  const route = `/pages/postDetail/postDetail?id=${id}`
  const { app: authorApp } = await e2e.openInPhone('Circle', route)
  const commentField = authorApp.getByPlaceholder('发表友好留言...')
  // With `times: 1` the fault is used up by the first attempt, so the second tap on 发送 succeeds.
  e2e.server.setFaults([{ path: 'addContentComment', kind: 'fail', times: 1 }])
  await commentField.fill('脚环是红色的吗？')
  await authorApp.getByRole('button', { name: '发送' }).click()
  await authorApp.getByText('操作失败').waitFor()
  expect(await commentField.inputValue()).toBe('脚环是红色的吗？')
  await authorApp.getByRole('button', { name: '发送' }).click()
  // Looks inside an article, because the text typed into the field is no proof that the comment
  // was published.
  await authorApp.getByRole('article').getByText('脚环是红色的吗？').waitFor()

  const { app: otherApp } = await e2e.openInPhone('Circle', route, { user: '陈志远' })
  await otherApp.getByText('脚环是红色的吗？').click()
  await otherApp.getByLabel('回复 @林晓雨').fill('是的，还有编号')
  // Here the server stores the reply but its answer is lost. The app must still show the reply,
  // and the checks at the end allow one copy of it.
  e2e.server.setFaults([{ path: 'addContentComment', kind: 'lost', times: 1 }])
  await otherApp.getByRole('button', { name: '发送' }).click()
  const comment = otherApp.locator('article', { hasText: '脚环是红色的吗？' })
  await comment.getByRole('button', { name: '回复1' }).click()
  await otherApp.getByRole('dialog').getByText('是的，还有编号').waitFor()

  const [comments, replies] = ['脚环是红色的吗？', '是的，还有编号'].map((text) =>
    commentsOn(edition, id).filter(({ content }) => content === text),
  )
  expect(comments).toHaveLength(1)
  // Matching against an array also compares the length, so a second copy of the reply would fail.
  // `pid` ties the reply to its comment.
  expect(replies).toMatchObject([{ pid: comments![0]!.id, userId: accounts[1]!.id }])
})

test('a comment that is still being sent when another user logs in keeps its author', async () => {
  const id = postIdOf('谁家的鸽子停在我窗台上')
  const { page, app } = await e2e.openInPhone('Circle', `/pages/postDetail/postDetail?id=${id}`)
  await app.getByPlaceholder('发表友好留言...').fill('我一个人说的')
  e2e.server.setFaults([{ path: 'getMyCommentList', kind: 'silent' }]) // delays the comment by a second
  await app.getByRole('button', { name: '发送' }).click()
  await page.evaluate(() => phone.open('MediaConvergenceVelmor-GLJF'))
  await page.waitForTimeout(1500)
  await page.evaluate((name) => phone.logIn(name), accounts[1]!.name)
  await page.keyboard.press('Escape') // back to the post
  const findComment = () =>
    commentsOn(edition, id).find(({ content }) => content === '我一个人说的')
  // The first account wrote the comment, and the second is logged in by now. The stored author
  // shows which of them the request was sent for.
  await expect.poll(findComment).toMatchObject({ userId: accounts[0]!.id })
})

test('an unsent comment on a video is kept while the user watches other videos', async () => {
  // This is the server's own object, not a copy, so the changes below take effect when the app
  // loads the feed.
  const firstPost = approvedPostsOf(edition).find((post) => post.title === '湖面起雾的那十分钟')!
  firstPost.topicIds = [] // a video without topics is followed by all videos of its circle
  const postWithoutVideo = approvedPostsOf(edition).filter(
    ({ plateId }) => plateId === firstPost.plateId,
  )[2]!
  postWithoutVideo.files = [] // the list of videos must continue after this post
  const route = `/pages/video-page/video-page?id=${firstPost.id}`
  const { app, page } = await e2e.openInPhone('Circle', route)
  const feed = app.locator('.film-feed')
  // Each video fills the height of the feed: a `scrollTop` of 1400 at a height of 700 is index 2.
  // Rounding absorbs positions during a movement.
  const getVideoIndex = () =>
    feed.evaluate((element) => Math.round(element.scrollTop / element.clientHeight))
  /** Scrolls to the video at `targetIndex`, one video at a time, as a finger does. */
  async function swipeTo(targetIndex: number) {
    const startIndex = await getVideoIndex()
    const step = Math.sign(targetIndex - startIndex)
    // From 2 to 9 the index runs through 3 to 9 and stops at 10; from 3 to 2 it takes the value 2
    // and stops at 1. If the video is already shown, `step` is 0 and the loop does not run.
    for (let index = startIndex + step; index !== targetIndex + step; index += step) {
      await feed.evaluate(
        (element, step) => element.scrollBy({ top: step * element.clientHeight }),
        step,
      )
      // The next step is relative to the current position, so it has to wait until this one has
      // arrived.
      await expect.poll(getVideoIndex).toBe(index)
    }
  }
  const openComments = async () => {
    const index = await getVideoIndex()
    await app
      .locator('.film-feed > section')
      .nth(index)
      .getByRole('button', { name: '评论' })
      .click()
  }

  // Index 9, the last target below, needs at least ten sections.
  await expect.poll(() => feed.locator('> section').count()).toBeGreaterThan(9)
  await swipeTo(2)
  await openComments()
  const commentField = app.getByPlaceholder('发表友好留言...')
  await commentField.fill('第三个最好看')
  await page.keyboard.press('Escape')
  // Otherwise the locator could still find this field after the swipe and read the wrong draft.
  await commentField.waitFor({ state: 'detached' })
  await swipeTo(3)
  await openComments()
  expect(await commentField.inputValue()).toBe('')
  await page.keyboard.press('Escape')
  await commentField.waitFor({ state: 'detached' })

  await swipeTo(2)
  await openComments()
  // Nothing is typed here, so the text that is sent can only be the draft kept for this video.
  await commentField.press('Enter')
  await app.getByRole('article').getByText('第三个最好看').waitFor()

  await page.keyboard.press('Escape')
  await swipeTo(9)
  // The feed has ten or more sections by now, but just a few near the current one may hold a video
  // element.
  expect(await app.locator('video').count()).toBeLessThanOrEqual(5)
})
