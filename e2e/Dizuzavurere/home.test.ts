import { expect, test } from 'vitest'
import { drag } from '../gestures.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

const HOME = { site: 'rownel' }
const open = (route: string, user = '林晓雨') =>
  stage.inPhone('Dizuzavurere/index.html/', route, { ...HOME, user })
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

test('a guest logs in from the greeting, and the home page becomes theirs', async () => {
  const { page, app } = await open('/', '')
  const tile = app.getByRole('button', { name: '活动签到' })
  await app.getByRole('button', { name: '星级阵地' }).waitFor()
  expect(await tile.count()).toBe(0)
  expect(await app.getByText('申请志愿者').count()).toBe(0)

  await app.getByRole('button', { name: '您好，请登录' }).click()
  await page.getByRole('button', { name: '林晓雨' }).click()
  await app.getByText('您好，林晓雨').waitFor()
  await tile.click()
  await expect
    .poll(async () => (await topWindow(page)).url())
    .toContain('/my-sign-history?mode=activity')
})

test('who is no volunteer may apply, unless nobody can tell', async () => {
  const { app } = await open('/', '王秀兰')
  await app.getByRole('button', { name: '申请志愿者' }).waitFor()

  stage.centre.trouble([{ path: 'getCpcUserInfo', kind: 'fail' }])
  const { app: unsure } = await open('/', '王秀兰')
  await unsure.getByText('您好，王秀兰').waitFor()
  await unsure.getByRole('listitem').first().waitFor()
  expect(await unsure.getByText('申请志愿者').count()).toBe(0)
})

test('an area has its own shows and activities, also in the next window', async () => {
  const { page, app } = await open('/')
  await app.getByRole('tab', { name: '要闻' }).waitFor()
  await app.getByRole('button', { name: '切换地区 溯川市' }).click()
  await app.getByRole('button', { name: '北梧区' }).click()
  await app.getByRole('button', { name: '发布活动show' }).waitFor()
  expect(await app.getByRole('tab').count()).toBe(0)

  await app.getByRole('button', { name: '理论宣讲' }).click()
  const list = await topWindow(page)
  const { lesseeId } = callsOf('getShowList').at(-1)!.query
  expect(lesseeId).toBeTruthy()
  const query = new URLSearchParams(list.url().split('?').pop())
  expect(Object.fromEntries(query)).toMatchObject({ mode: 'category', title: '理论宣讲', lesseeId })
})

test('news that failed are had at another try, and a finger turns to the next channel', async () => {
  const askedSlides = () => callsOf('wm_yaowen.carouseljson').length
  const before = askedSlides()
  stage.centre.trouble([{ path: 'wenmingshijian.channeljson', kind: 'fail' }])
  const { app } = await open('/')
  await app.getByText('加载失败，请稍后重试').waitFor()
  stage.centre.trouble([])
  await app.getByText('点击重试').click()
  await app.getByRole('listitem').first().waitFor()

  const isFirst = () => app.getByRole('tab', { name: '要闻', selected: true }).count()
  const slides = app.locator('.channel-carousel')
  await slides.locator('button').first().waitFor()
  expect(askedSlides() - before, 'both heads show the same').toBe(1)
  await drag(slides, { across: -160 })
  expect(await isFirst(), 'slides move alone').toBe(1)
  const news = app.getByRole('listitem').nth(1)
  await news.scrollIntoViewIfNeeded()
  await drag(news, { across: -160 })
  await app.getByRole('tab', { name: '实践动态', selected: true }).waitFor()
})

test('the earlier home page counts what an area has, and leads there', async () => {
  const { page, app } = await open('/home1')
  await app.getByRole('button', { name: /^[1-9][\d,]* ?志愿者$/ }).waitFor()
  await app.getByRole('button', { name: '文明广场' }).waitFor()
  await app.getByRole('button', { name: '溯川市 ▼' }).click()
  await app.getByRole('button', { name: '北梧区' }).click()
  await app.getByRole('button', { name: '活动show' }).waitFor()
  expect(await app.getByText('文明广场').count()).toBe(0)
  await app.getByRole('button', { name: '实践站' }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('?tab=station')
})
