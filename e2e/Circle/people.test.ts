/*
 * Opens the personal page and a topic page of the Circle app in a phone and compares them with the
 * mock data. Each test gets its frame from `stage.inPhone`, taps what a user would tap, and waits
 * for texts, counts or a new address. Expected posts, topics and accounts are read straight from
 * the mock modules. Since `count` answers at once, it follows a wait that shows the page has got
 * that far.
 */
import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { postsBy } from '../../mock/server/data/community/posts.ts'
import { topicsOf } from '../../mock/server/data/community/topics.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
/**
 * The cast spares both names a check for undefined. It checks nothing at run time, so the mock
 * must hold at least two accounts.
 */
const [reader, other] = accounts as [(typeof accounts)[0], (typeof accounts)[0]]

/** The reader's own page; with an id it is somebody else's. */
const CENTRE = '/pages/personalCenter/personalCenter'

/** Scrolls the page on until something comes into it. */
async function find(app: Frame, text: string) {
  const post = app.locator('.post-item:visible', { hasText: text })
  // Each round counts first and scrolls by 600 pixels only if nothing matched, which gives the
  // list time to grow between rounds. Exactly one match ends the poll. `hasText` also matches
  // parts of a text, so a title contained in another title would count twice and time out.
  await expect
    .poll(async () => {
      const found = await post.count()
      if (!found) await app.locator('.page').evaluate((page) => page.scrollBy(0, 600))
      return found
    })
    .toBe(1)
  return post
}

test('a rejected post can be changed or deleted, any other only deleted, and none is passed over', async () => {
  const posts = postsBy(site, reader.id)
  const rejected = posts.find(({ state }) => state === 3)!
  const { app } = await stage.inPhone('Circle', CENTRE)
  const row = await find(app, rejected.title)
  await row.getByLabel('更多').click()
  // `exact` is needed because names otherwise match in part, and this page also has a button 编辑简介.
  await app.getByRole('button', { name: '编辑', exact: true }).waitFor()
  await app.getByRole('button', { name: '删除' }).click()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('删除成功').waitFor()
  expect(await row.count()).toBe(0)

  await app.locator('.post-item:visible').first().getByLabel('更多').click()
  // Waiting for 删除 proves that the menu is open. Without it, the count of zero below could just
  // mean that the menu had not appeared yet.
  await app.getByRole('button', { name: '删除' }).waitFor()
  expect(await app.getByRole('button', { name: '编辑', exact: true }).count()).toBe(0)
  await app.getByRole('button', { name: '取消' }).click()
  for (const { title } of posts.filter((post) => post !== rejected)) await find(app, title)
})

test('what others said is marked as read, and leads to what it was said about', async () => {
  const { app } = await stage.inPhone('Circle', CENTRE)
  await app.getByRole('tab', { name: '互动' }).click()
  const received = app.locator('.comment-frame').first()
  const dot = received.locator('.received-dot')
  await dot.waitFor()
  // The tap goes to the time because a tap on the quote leaves for the post.
  await received.locator('time').click()
  await dot.waitFor({ state: 'detached' })
  await received.locator('blockquote').click()
  await app.waitForURL(/Detail\?id=/)
  await app.evaluate(() => history.back())

  await app.getByRole('tab', { name: '我发出的评论' }).click()
  const sent = app.locator('.comment-frame')
  await sent.first().getByText('待审核').waitFor()
  // Kept to notice the deletion later. The tabs are then changed and changed back without tapping
  // 我发出的评论 again, so the page has to remember that choice.
  const text = await sent.first().innerText()
  await app.getByRole('tab', { name: '动态' }).click()
  await app.getByRole('tab', { name: '互动' }).click()
  await sent.first().getByLabel('更多').click()
  await app.getByRole('button', { name: '删除' }).click()
  // Set just before the confirming tap, so that it meets this deletion. With `times: 1`, a further
  // request gets a normal answer.
  stage.centre.trouble([{ path: 'deleteContentComment', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '确认' }).click()
  await expect.poll(() => sent.first().innerText()).not.toBe(text)
})

test('who follows somebody is counted among their fans', async () => {
  const { app } = await stage.inPhone('Circle', `${CENTRE}?id=${other.id}`)
  const fans = app.locator('.profile-head span', { hasText: '粉丝' })
  const follow = app.locator('.profile-head .mark-button')
  await app.getByText('跑步、修车').waitFor()
  // `parseInt` stops at the first character that is not a digit, so "12粉丝" gives 12. The number
  // has to come first in the text.
  const before = parseInt(await fans.innerText())
  await follow.click()
  await expect.poll(async () => parseInt(await fans.innerText())).toBe(before + 1)
  await app.waitForTimeout(300) // sooner it would be a double tap
  await follow.click()
  await app.getByRole('button', { name: '确认' }).click()
  await expect.poll(async () => parseInt(await fans.innerText())).toBe(before)
  expect(await app.getByText('待审核').count(), 'what is not approved').toBe(0)
})

test('a topic is followed, and a post about it is begun with its whole name', async () => {
  const topic = topicsOf(site).find(({ name }) => name === '100% & #1')!
  const route = `/pages/topicHome/topicHome?topicId=${topic.id}`
  const { app } = await stage.inPhone('Circle', route, { user: other.name })
  await app.getByRole('heading', { name: '#100% & #1' }).waitFor()
  const follow = app.locator('.topic-head .mark-button')
  const before = await follow.innerText()
  await follow.click()
  await expect.poll(() => follow.innerText()).not.toBe(before)
  await app.getByLabel('参与话题').click()
  // The route and its query are in the hash. An encoded name such as `100%25%20%26%20%231` decodes
  // to "100% & #1", while a bare & would cut it to "100% ".
  await app.waitForURL((url) => {
    const query = new URLSearchParams(url.hash.split('?')[1])
    return url.hash.startsWith('#/pages/publish/publish') && query.get('topicName') === topic.name
  })
})
