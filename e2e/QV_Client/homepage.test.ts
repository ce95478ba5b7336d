import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts, newcomer } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { postsBy } from '../../mock/server/data/community/posts.ts'
import { mediaAccountsOf } from '../../mock/server/data/mediaAccounts.ts'
import { people } from '../../mock/server/data/people.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const reader = accounts[0]!

/** The page in the window on top, as soon as it is there. */
async function topWindow(page: Page) {
  const window = await page.waitForSelector('.screen:last-child iframe')
  return (await window.contentFrame())!
}

async function open(query: string, user = reader.name) {
  const address = `MediaConvergenceVelmor-QV_Client#/pages/media-account/media-mix-homepage?${query}&hideTopView=1&showstatusbar=0`
  const page = await stage.phone(
    `?site=medran&user=${encodeURIComponent(user)}&open=${encodeURIComponent(address)}`,
  )
  return { page, app: await topWindow(page) }
}

/** Scrolls what scrolls around the posts, until a condition holds. */
async function scrollUntil(app: Frame, way: number, holds: () => Promise<boolean>) {
  await expect
    .poll(async () => {
      await app
        .locator('.homepage')
        .evaluate(({ parentElement }, way) => parentElement!.scrollBy(0, way), way)
      return holds()
    })
    .toBe(true)
}

test('a vote keeps its shares when its post is scrolled away and back', async () => {
  const author = people.find(
    ({ id }) =>
      id !== reader.id &&
      postsBy(site, id)
        .slice(0, 3)
        .some(({ votes }) => votes.length),
  )!
  const { app } = await open(`id=${author.id}&type=circle`)
  const box = app.locator('.vote-box').first()
  await box.waitFor()
  const question = await box.locator('h4').innerText()
  const before = await box.innerText()
  await box.locator('.vote-option').first().click()
  await app.getByText('提交投票').click()
  await app.getByText('投票成功').waitFor()
  const after = await box.innerText()
  expect(after).not.toBe(before)

  const same = app.locator('.vote-box', { hasText: question })
  await scrollUntil(app, 600, async () => (await same.count()) === 0)
  await scrollUntil(app, -600, async () => (await same.count()) === 1)
  expect(await same.innerText()).toBe(after)
  await same.locator('.vote-option').last().click()
  expect(await app.getByText('提交投票').count(), 'a second vote').toBe(0)
})

test('authors delete a post of their own, and open others', async () => {
  const { page, app } = await open(`id=${reader.id}&type=circle`)
  await app.getByRole('tab', { name: '社区' }).click()
  const post = app.locator('.post-item').nth(1)
  const text = await post.locator('.post-text').innerText()
  const remove = async () => {
    await post.getByLabel('更多').click()
    await app.getByRole('button', { name: '删除' }).click()
  }
  await remove()
  await app.getByRole('button', { name: '取消' }).last().click()
  expect(await post.locator('.post-text').innerText()).toBe(text)
  await remove()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('删除成功').waitFor()
  expect(await post.locator('.post-text').innerText()).not.toBe(text)

  await post.locator('.post-text').click()
  await expect.poll(() => page.locator('.screen').count()).toBe(3)
})

test('a media account that is followed stays followed, also when its page comes late', async () => {
  const account = mediaAccountsOf(site).find(({ userId }) => userId !== reader.id)!
  stage.centre.trouble([{ path: 'getMediaInfoV3', kind: 'fail' }])
  const { app } = await open(`id=${account.id}`)
  const retry = app.getByText('点击重试')
  await retry.waitFor()
  stage.centre.trouble([])
  await retry.click()
  await app.getByRole('heading', { name: account.name }).waitFor()

  await app.getByRole('button', { name: '关注', exact: true }).click()
  await app.getByRole('button', { name: '已关注' }).waitFor()
  await app.evaluate(() => location.reload())
  await app.getByRole('button', { name: '已关注' }).waitFor()
})

test('where nobody in the community stands behind an account, nothing is listed as theirs', async () => {
  const account = mediaAccountsOf(site).find(({ userId }) => !userId)!
  const { app } = await open(`id=${account.id}`)
  for (const name of ['社区', '拍拍', '话题']) {
    await app.getByRole('tab', { name }).click()
    await app.getByText('暂无内容').waitFor() // the reader has posts and topics
  }

  await app.getByRole('tab', { name: '文章' }).click()
  await app.locator('.news-list-item').first().waitFor()
})

test('who never used the community has a page there, and nobody has none', async () => {
  const { app } = await open(`id=${newcomer.id}&type=circle`)
  await app.getByRole('tab', { name: '社区' }).waitFor()
  await app.getByText('暂无内容').waitFor()

  const { app: another } = await open('id=&type=circle')
  await another.getByText('该账号不存在或已停用').waitFor()
})

test('a post is gone though the answer to its deletion was lost', async () => {
  const { app } = await open(`id=${reader.id}&type=circle`)
  await app.getByRole('tab', { name: '社区' }).click()
  const post = app.locator('.post-item').first()
  const text = await post.locator('.post-text').innerText()
  stage.centre.trouble([
    { path: 'deleteContent', kind: 'lost', times: 1 },
    { path: 'getUserCityContentList', kind: 'fail', times: 1 }, // nor can it be looked up at once
  ])
  await post.getByLabel('更多').click()
  await app.getByRole('button', { name: '删除' }).click()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('操作失败，请稍后重试').waitFor()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('删除成功').waitFor()
  expect(await post.locator('.post-text').innerText()).not.toBe(text)
})
