import type { Frame } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { circlesOf, joinedBy } from '../../mock/server/data/community/circles.ts'
import { friendsOf } from '../../mock/server/data/community/follows.ts'
import { drag } from '../gestures.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const [lin, , wang] = accounts as [Account, Account, Account]
type Account = (typeof accounts)[number]

async function open(route: string, { name }: Account) {
  const query = new URLSearchParams({ user: name, open: `MediaConvergenceVelmor-Circle#${route}` })
  const page = await stage.phone(`?${query}`)
  const window = await page.waitForSelector('.screen:last-child iframe')
  return (await window.contentFrame())!
}

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
beforeEach(() => {
  stage.centre.calls.splice(0)
})

const rowOf = (app: Frame, name: string) =>
  app.locator('.follow-row:visible, .topic-item:visible', { hasText: name })
const agree = (app: Frame) => app.getByRole('dialog').getByRole('button', { name: '确认' }).click()

test('a circle that somebody joins in the list stands ahead of all, until they leave it', async () => {
  const app = await open('/pages/circleList/circleList', wang)
  const [circle] = circlesOf(site)
  const card = app.locator('.circle-with-posts', { hasText: circle!.name }).first()
  const own = app.locator('.joined-circles')

  await card.getByRole('button', { name: '加入', exact: true }).click()
  await own.getByText(circle!.name).waitFor()
  expect(joinedBy(site, wang.id)).toHaveLength(1)

  await own.getByText(circle!.name).click()
  await app.waitForURL(`**/circleHome?id=${circle!.id}`)
  await app.evaluate(() => history.back())
  await card.getByRole('button', { name: '已加入' }).click()
  await agree(app)
  await own.waitFor({ state: 'detached' })
  expect(joinedBy(site, wang.id)).toEqual([])
})

test('a finger on the latest posts scrolls the list of circles, and a tap opens the post', async () => {
  const page = await stage.web('circle/index.html#/pages/circleList/circleList')
  await page.locator('.latest-posts article').first().waitFor()
  const posts = page.locator('.latest-posts').first() // the one on show changes
  await drag(posts, { from: { x: 100, y: 40 }, down: -120 })
  const list = page.locator('.paged-list')
  await expect.poll(() => list.evaluate((list) => list.scrollTop)).toBeGreaterThan(50)

  await posts.click()
  await page.waitForURL('**/postDetail?id=*')
})

test('who is left stays in the list, each tab loads when it is first shown', async () => {
  const app = await open('/pages/personalCenter/subscribe', lin)
  const before = friendsOf(site, lin.id).size
  const person = app.locator('.follow-row').first()
  await person.getByRole('button', { name: '已关注' }).click()
  await agree(app)
  await person.getByRole('button', { name: '关注', exact: true }).waitFor()
  expect(friendsOf(site, lin.id).size).toBe(before - 1)
  expect(callsOf('getMyAttentionTopic')).toEqual([])

  await app.getByRole('tab', { name: '话题' }).click()
  const topic = app.locator('.topic-item').first()
  await topic.getByRole('button', { name: '已关注' }).click()
  await topic.getByRole('button', { name: '关注', exact: true }).waitFor()
  await topic.click()
  await app.waitForURL('**/topicHome?topicId=*')
  await app.evaluate(() => history.back())

  await app.getByRole('tab', { name: '圈子' }).click()
  await rowOf(app, '美食圈').getByText('已加入').waitFor()
  await app.getByRole('tab', { name: '用户' }).click()
  await person.getByRole('button', { name: '关注', exact: true }).click()
  await expect.poll(() => friendsOf(site, lin.id).size).toBe(before)
  expect(callsOf('getMyAttentionTopic').map(({ form }) => form.pageNum)).toEqual(['1', '2'])
})

test('a fan is followed back, with one request however often they are tapped', async () => {
  const app = await open('/pages/personalCenter/fans', lin)
  const fan = app.locator('.follow-row', { hasText: '回关' }).first()
  const name = await fan.locator('h3').innerText()
  await fan.getByRole('button').dblclick()
  await rowOf(app, name).getByText('互相关注').first().waitFor()
  expect(callsOf('/attentionUser')).toHaveLength(1)
})

test('the tap of a guest goes on after the login, and counts though its answer is lost', async () => {
  const route = '/pages/circleList/circleList'
  const { page, app } = await stage.inPhone('Circle', route, { user: '' })
  const own = joinedBy(site, lin.id)
  const cardOf = ({ name }: { name: string }) =>
    app.locator('.circle-with-posts', { hasText: name }).first()
  const other = circlesOf(site).find((circle) => !own.includes(circle))!

  stage.centre.trouble([{ path: 'plate/relatePlate', kind: 'lost', times: 1 }])
  await cardOf(other).getByRole('button').click()
  await page.getByRole('button', { name: lin.name }).click()
  await app.locator('.joined-circles').getByText(other.name).waitFor()
  await cardOf(other).getByRole('button', { name: '已加入' }).waitFor()
  expect(callsOf('relatePlate')).toHaveLength(1)
  expect(joinedBy(site, lin.id)).toHaveLength(own.length + 1)
})

test('who had joined before and taps as a guest stays a member', async () => {
  const [circle] = joinedBy(site, lin.id)
  const route = `/pages/circleHome/circleHome?id=${circle!.id}`
  const { page, app } = await stage.inPhone('Circle', route, { user: '' })
  await app.getByRole('button', { name: '加入', exact: true }).click()
  await page.getByRole('button', { name: lin.name }).click()
  await app.getByRole('button', { name: '已加入' }).waitFor()
  expect(callsOf('latePlate')).toEqual([])
})
