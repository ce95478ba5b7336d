import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { circlesOf } from '../../mock/server/data/community/circles.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!

async function open(user: string) {
  const query = new URLSearchParams({ user, open: 'MediaConvergenceVelmor-Circle#/' })
  const page = await stage.phone(`?${query}`)
  return { page, app: await topWindow(page) }
}

async function topWindow(page: Page) {
  const window = await page.waitForSelector('.screen:last-child iframe')
  return (await window.contentFrame())!
}

const choose = (app: Page | Frame, name: string) => app.getByRole('tab', { name }).click()

/** Scrolls the tab that is shown, and tells how far it is. */
const scroll = (app: Page | Frame, way?: number) =>
  app.locator('.cloud-tab > *').evaluate((list, to) => {
    if (to !== undefined) list.scrollTop = to
    return list.scrollTop
  }, way)

test('the posts stand though one of their sources keeps silent, with the cards of the others', async () => {
  stage.centre.trouble([{ path: 'jzh.json', kind: 'silent' }])
  const app = await stage.web('circle/index.html')
  await app.locator('.post-card').first().waitFor()
  await app.getByText('热议话题').waitFor()
  await expect.poll(() => scroll(app, 1200)).toBe(1200)
  await app.getByText('节目推荐').first().waitFor()
  expect(await app.getByText('记者发现').count()).toBe(0)
})

test('lives that come late stand below what people read by then', async () => {
  stage.centre.trouble([{ path: '/liveapi/live', kind: 'late', ms: 2500 }])
  const { page, app } = await open('林晓雨')
  const post = app.locator('.post-card').first()
  const placeOf = async () => (await post.boundingBox())!.y
  await post.waitFor()
  const place = await placeOf()
  await page.waitForTimeout(3000)
  expect(await placeOf()).toBe(place)
  const goOn = async () => {
    await scroll(app, (await scroll(app)) + 400)
    return app.getByAltText('直播中').count()
  }
  await expect.poll(goOn).toBeGreaterThan(0)
})

test.each([
  ['/', ''],
  ['/pages/index/index', ''],
  ['/', 'older'],
])('who comes to %s (%s) from another app finds the way back', async (route, variant) => {
  const { page, app } = await stage.inPhone('Circle', route, { variant })
  await app.getByLabel('返回').click()
  await page.locator('.screen iframe').waitFor({ state: 'detached' })
})

test('a window that has a title bar shows no second way back', async () => {
  const { app } = await open('林晓雨')
  await app.locator('.post-card').first().waitFor()
  expect(await app.getByLabel('返回').count()).toBe(0)
})

test('a praise given in the window of a post is counted in the list, too', async () => {
  const { page, app } = await open('陈志远')
  const card = app.locator('.post-card', { hasText: '孩子第一次上台' })
  const before = Number(await card.getByLabel('点赞').innerText())
  await card.locator('h3').click()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(2)
  const post = await topWindow(page)
  await post.getByLabel('点赞').first().click()
  await expect.poll(() => post.getByLabel('点赞').first().innerText()).toBe(String(before + 1))
  await post.getByLabel('返回').click()
  await expect.poll(() => card.getByLabel('点赞').innerText()).toBe(String(before + 1))
})

test('each tab is found again where it was left, without a request', async () => {
  const { app } = await open('林晓雨')
  await app.locator('.post-card').first().waitFor()
  await expect.poll(() => scroll(app, 700)).toBe(700)
  await choose(app, '广场')
  await app.getByText('城市生活').first().waitFor()
  await expect.poll(() => scroll(app, 150)).toBe(150)
  await choose(app, '拍拍')
  await app.locator('.snapshot').first().waitFor()
  expect(await scroll(app)).toBe(0)

  const asked = stage.centre.calls.length
  await choose(app, '动态')
  await expect.poll(() => scroll(app)).toBe(700)
  await choose(app, '广场')
  await expect.poll(() => scroll(app)).toBe(150)
  const calls = stage.centre.calls.slice(asked).map(({ path }) => path)
  expect(calls.filter((path) => !path.startsWith('/pictures/'))).toEqual([]) // those may be late
})

test('who follows nobody finds circles to join, and sees them joined among all circles', async () => {
  const { app } = await open('王秀兰')
  await choose(app, '关注')
  const circle = app.locator('.circle-item').first()
  const name = await circle.locator('h3').innerText()
  await circle.getByRole('button').click()
  await circle.getByText('已关注').waitFor()
  expect(circlesOf(site).find((one) => one.name === name)!.members).toContain(accounts[2]!.id)

  await choose(app, '广场')
  await app.locator('article', { hasText: name }).getByText('已加入', { exact: true }).waitFor()
})

test.each([
  ['话题', 'publish'],
  ['拍拍', 'activePublish'],
])('on the tab "%s" the button for new posts leads to %s', async (tab, form) => {
  const { page, app } = await open('陈志远')
  await choose(app, tab)
  await app.getByLabel('发布').click()
  await expect
    .poll(async () => (await topWindow(page)).url())
    .toContain(`#/pages/publish/${form}?hideTopView=1&showstatusbar=0`)
})
