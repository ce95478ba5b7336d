/*
 * Opens homepages of users and media accounts as the first mock user and checks what an owner, a
 * visitor and the next user of the phone may see and do. openHomepage returns the outer page,
 * needed for phone.logIn and for counting screens, and the frame of the homepage. That frame stays
 * the same while other windows open above it, so a test can edit in a second window and then look
 * at the homepage again. Expected authors and accounts are picked from the mock data by their
 * properties, not by fixed ids.
 */
import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts, newcomer } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { postsBy } from '../../mock/server/data/community/posts.ts'
import { mediaAccountsOf } from '../../mock/server/data/mediaAccounts.ts'
import { people } from '../../mock/server/data/people.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { linkTo } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const site = editions.find(({ subdomain }) => subdomain === 'medran')!
const user = accounts[0]!

/** Opens the homepage of a user or media account. The first user of the mock phone is logged in. */
async function openHomepage(query: string) {
  const route = `/pages/media-account/media-mix-homepage?${query}&hideTopView=1&showstatusbar=0`
  const page = await e2e.openPhone(
    `?site=medran&user=${encodeURIComponent(user.name)}&open=${encodeURIComponent(linkTo(route))}`,
  )
  return { page, app: await findTopWindow(page) }
}

/** Scrolls in steps of `distance` px until `isDone` returns `true`. */
async function scrollUntil(app: Frame, distance: number, isDone: () => Promise<boolean>) {
  // Scrolls before each check, so at least one step is made even if the condition already holds. A
  // negative distance goes up, and the parent is moved because it is the scrolling element.
  await expect
    .poll(async () => {
      await app
        .locator('.homepage')
        .evaluate(({ parentElement }, top) => parentElement!.scrollBy(0, top), distance)
      return isDone()
    })
    .toBe(true)
}

test('a user votes in a poll and still sees the vote after scrolling away and back, but the next user does not', async () => {
  // Looks for somebody else with a poll among their first three posts, so that it is near the top
  // of the page without scrolling.
  const author = people.find(
    ({ id }) =>
      id !== user.id &&
      postsBy(site, id)
        .slice(0, 3)
        .some(({ voteOptions }) => voteOptions.length),
  )!
  const { page, app } = await openHomepage(`id=${author.id}&type=circle`)
  const firstVote = app.locator('.vote-box').first()
  await firstVote.waitFor()
  const title = await firstVote.locator('h4').innerText()
  const textBefore = await firstVote.innerText()
  await firstVote.locator('.vote-option').first().click()
  await app.getByText('提交投票').click()
  await app.getByText('投票成功').waitFor()
  const textAfter = await firstVote.innerText()
  expect(textAfter).not.toBe(textBefore)

  // Found by title, because .first() would name another poll as soon as this one leaves the
  // document.
  const sameVote = app.locator('.vote-box', { hasText: title })
  // Rows far out of view are removed, so the poll is really drawn again on the way back and cannot
  // just keep its old elements.
  await scrollUntil(app, 600, async () => (await sameVote.count()) === 0)
  await scrollUntil(app, -600, async () => (await sameVote.count()) === 1)
  expect(await sameVote.innerText()).toBe(textAfter)
  // Tapping a different option after the vote must not offer to submit again.
  await sameVote.locator('.vote-option').last().click()
  expect(await app.getByText('提交投票').count(), 'buttons to vote a second time').toBe(0)

  const chosenOption = app.locator('.vote-option .icon')
  expect(await chosenOption.count()).toBe(1)
  await page.evaluate((nextUser) => phone.logIn(nextUser), accounts[1]!.name)
  // The icon marks the chosen option. It also vanishes while the list is being replaced, so the
  // count is repeated once a poll is back on the page.
  await chosenOption.waitFor({ state: 'detached' })
  await firstVote.waitFor()
  expect(await chosenOption.count()).toBe(0)
})

test('an author deletes one of their posts after a confirmation, and opens another one', async () => {
  const { page, app } = await openHomepage(`id=${user.id}&type=circle`)
  await app.getByRole('tab', { name: '社区' }).click()
  // Names a position, not a post: after the deletion the next post moves up into it, which is why
  // the tests below compare its text.
  const post = app.locator('.post-item').nth(1)
  const text = await post.locator('.post-text').innerText()
  const tapDelete = async () => {
    await post.getByLabel('更多').click()
    await app.getByRole('button', { name: '删除' }).click()
  }
  await tapDelete()
  // More than one button may carry this name, so the last in the document is taken.
  await app.getByRole('button', { name: '取消' }).last().click()
  expect(await post.locator('.post-text').innerText()).toBe(text)
  await tapDelete()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('删除成功').waitFor()
  expect(await post.locator('.post-text').innerText()).not.toBe(text)

  await post.locator('.post-text').click()
  await expect.poll(() => page.locator('.screen').count()).toBe(3)
})

test('an author edits their introduction, and cannot subscribe to their own videos', async () => {
  const { page, app } = await openHomepage(`id=${user.id}&type=circle`)
  await app.locator('.news-item-video').first().waitFor()
  // Meaningful because a video is already shown; before that the button would be missing in any
  // case.
  expect(await app.getByRole('button', { name: '订阅' }).count()).toBe(0)

  await app.getByRole('button', { name: '编辑' }).click()
  // Without this wait findTopWindow could still return the homepage instead of the editor.
  await expect.poll(() => page.locator('.screen').count()).toBe(3)
  const editor = await findTopWindow(page)
  await editor.locator('textarea').fill('爱做饭，也爱拍照。')
  await editor.getByRole('button', { name: '保存' }).click()
  // `app` is still the homepage beneath, which has to take over the saved text without being
  // reloaded by the test.
  await app.getByText('爱做饭，也爱拍照。').waitFor()
})

test('a user retries a homepage that failed to load, and follows its media account', async () => {
  // Any account that is not the logged-in user's own will do, as the owner's page is a different
  // case.
  const account = mediaAccountsOf(site).find(({ userId }) => userId !== user.id)!
  // Has to be set before the homepage opens, since its first request is the one that should fail.
  e2e.server.setFaults([{ path: 'getMediaInfoV3', kind: 'fail' }])
  const { app } = await openHomepage(`id=${account.id}`)
  const retryButton = app.getByText('点击重试')
  await retryButton.waitFor()
  e2e.server.setFaults([])
  await retryButton.click()
  await app.getByRole('heading', { name: account.name }).waitFor()

  // Without `exact` the name would also match '已关注', which contains it.
  await app.getByRole('button', { name: '关注', exact: true }).click()
  await app.getByRole('button', { name: '已关注' }).waitFor()
  // Loading the page anew shows that the subscription was stored and not merely displayed.
  await app.evaluate(() => location.reload())
  await app.getByRole('button', { name: '已关注' }).waitFor()
})

test('a media account that belongs to no user lists its articles, but no posts of the community', async () => {
  // Relies on the mock data having an account without a userId; find() would otherwise give
  // undefined and the next line would throw.
  const account = mediaAccountsOf(site).find(({ userId }) => !userId)!
  const { app } = await openHomepage(`id=${account.id}`)
  for (const name of ['社区', '拍拍', '话题']) {
    await app.getByRole('tab', { name }).click()
    await app.getByText('暂无内容').waitFor() // not the posts and topics of the logged-in user
  }

  await app.getByRole('tab', { name: '文章' }).click()
  await app.locator('.news-list-item').first().waitFor()
})

test('a user without posts has an empty homepage, and a link without a user id shows an error', async () => {
  // Newcomer has an id but no posts, so the page and its tabs appear with an empty list, unlike
  // the missing id below, which gives an error.
  const { app } = await openHomepage(`id=${newcomer.id}&type=circle`)
  await app.getByRole('tab', { name: '社区' }).waitFor()
  await app.getByText('暂无内容').waitFor()

  const { app: errorPage } = await openHomepage('id=&type=circle')
  await errorPage.getByText('该账号不存在或已停用').waitFor()
})

test('an author can delete a post with a second tap if the first response was lost', async () => {
  const { app } = await openHomepage(`id=${user.id}&type=circle`)
  await app.getByRole('tab', { name: '社区' }).click()
  const post = app.locator('.post-item').first()
  const text = await post.locator('.post-text').innerText()
  // As the list also fails to load, the page can't find out whether the post was deleted.
  e2e.server.setFaults([
    { path: 'deleteContent', kind: 'lost', times: 1 },
    { path: 'getUserCityContentList', kind: 'fail', times: 1 },
  ])
  await post.getByLabel('更多').click()
  await app.getByRole('button', { name: '删除' }).click()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('操作失败，请稍后重试').waitFor()
  // The dialog is still open after the failure, so the test confirms again without going through
  // the menu. Both faults were limited to one use, so this attempt gets its answer.
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('删除成功').waitFor()
  // The first position now holds the following post, so a different text means that the deleted
  // one has left the list.
  expect(await post.locator('.post-text').innerText()).not.toBe(text)
})
