import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { activitiesOf } from '../../mock/server/data/community/activities.ts'
import { circlesOf } from '../../mock/server/data/community/circles.ts'
import { postsBy } from '../../mock/server/data/community/posts.ts'
import { topWindow, useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const author = accounts[0]!
const written = (title: string) => postsBy(site, author.id).filter((post) => post.title === title)

async function open(route: string) {
  const address = `MediaConvergenceVelmor-Circle#/pages/publish/${route}`
  const page = await stage.phone(`?${new URLSearchParams({ user: author.name, open: address })}`)
  const window = await page.waitForSelector('.screen:last-child iframe')
  return { page, app: (await window.contentFrame())! }
}

const samples = (page: Page) => page.locator('.samples button')

async function publish(app: Frame) {
  await app.getByText('发布', { exact: true }).click()
  await app.page().locator('.screen iframe').waitFor({ state: 'detached' })
}

/** Writes a post with one picture. */
async function write(page: Page, app: Frame, title: string) {
  await app.getByText('选择图片').click()
  await samples(page).nth(0).click()
  await page.getByText('完成').click()
  await app.getByLabel('标题').fill(title)
  await app.getByLabel('内容', { exact: true }).fill('楼下的桂花开了。')
}

test('a post whose answer is lost stands there once, and keeps its vote when it is changed', async () => {
  const title = `早市真热闹 ${Date.now()}`
  const { page, app } = await open('publish')
  await app.getByText('选择图片').click()
  await samples(page).nth(0).click()
  await samples(page).nth(1).click()
  await page.getByText('完成').click()

  await app.getByLabel('标题').fill(title)
  await app.getByLabel('内容', { exact: true }).fill('豆角三块一斤\n<b>番茄</b>两块')
  await app.locator('.topic-offers button').first().click()
  await app.getByText('添加定位').click()
  await app.getByPlaceholder('搜索附近位置').fill('没有这个地方')
  await app.getByPlaceholder('搜索附近位置').press('Enter')
  await app.getByText('暂无定位点周边信息').waitFor()
  await app.getByPlaceholder('搜索附近位置').fill('')
  await app.getByPlaceholder('搜索附近位置').press('Enter')
  await app.locator('.place-row').first().click()
  await app.getByText('投票', { exact: true }).click()
  await app.getByLabel('投票内容').fill('几点去最好？')
  await app.getByLabel('选项1').fill('六点,赶早')
  await app.getByText('确认').click()
  await app.getByText('请输入选项2内容').waitFor()
  await app.getByLabel('选项2').fill('八点')
  await app.getByText('确认').click()
  await app.locator('.chosen-vote').waitFor()

  stage.centre.trouble([{ path: 'saveOrdinaryContentJSON', kind: 'lost', times: 1 }])
  await publish(app)
  const [post, ...copies] = written(title)
  expect(copies).toEqual([])
  expect(post!.files).toHaveLength(2)
  expect(post!.topicIds).toHaveLength(1)
  expect(post!.address).not.toBe('')
  expect(post!.votes.map(({ optionName }) => optionName)).toEqual(['六点，赶早', '八点'])

  const { app: again } = await open(`publish?id=${post!.id}`)
  await again.getByText('几点去最好？').waitFor()
  await again.getByLabel('标题').fill(`${title}！`)
  const votes = post!.votes
  await publish(again)
  const [changed] = written(`${title}！`)
  expect(changed).toMatchObject({ id: post!.id, content: post!.content, files: post!.files, votes })
})

test('a corrected post still tells where it is from, unless its author keeps that to themselves', async () => {
  const title = `河边散步 ${Date.now()}`
  const { page, app } = await open('publish')
  await write(page, app, title)
  await publish(app)
  const [post] = written(title)
  const here = post!.latitude
  expect(here).toBeGreaterThan(0)

  async function correct(change = async (_form: Frame) => {}) {
    const address = `MediaConvergenceVelmor-Circle#/pages/publish/publish?id=${post!.id}`
    await page.evaluate((link) => phone.open(link), address)
    const form = await topWindow(page)
    await form.getByLabel('内容', { exact: true }).fill(`傍晚的风很舒服。${Math.random()}`)
    await change(form)
    await publish(form)
    return post!.latitude
  }
  expect(await correct()).toBe(here)
  const hide = async (form: Frame) => {
    await form.getByText('添加定位').click()
    await form.getByRole('button', { name: '不显示位置' }).click()
  }
  expect(await correct(hide)).toBe('')
  expect(await correct()).toBe('')
})

test('a film for an activity is sent again after a failure, and is not lost by going back', async () => {
  const activity = activitiesOf(site)[0]!
  const { page, app } = await open(`activePublish?activeId=${activity.id}&activeName=100%25`)
  await app.getByText('100%').first().waitFor()
  await app.getByLabel('标题').fill('湖边的清晨')
  await app.getByLabel('内容', { exact: true }).fill('雾散得很慢，人也不急。')
  await app.getByText('发布', { exact: true }).click()
  await app.getByText('未上传视频哦～').waitFor()

  stage.centre.trouble([{ path: 'uploadFile', kind: 'fail', times: 1 }])
  await app.getByText('选择视频').click()
  await samples(page).first().click()
  await app.getByText('上传失败').click()
  await app.getByLabel('播放视频').waitFor()

  await app.evaluate(() => history.back())
  await app.getByText('继续编辑').click()
  await app.getByText('继续编辑').waitFor({ state: 'hidden' })
  await app.evaluate(() => history.back())
  await app.getByText('继续编辑').click()
  await publish(app)
  const [post] = written('湖边的清晨')
  expect(post!.activityId).toBe(activity.id)
  expect(post!.plateId).toBe(circlesOf(site).find(({ code }) => code === 'paipai')!.id)
  expect(post!.files).toMatchObject([{ fileType: 2, coverImg: expect.stringContaining('uploads') }])
})

test.each([
  ['/pages/circleHome/circleHome', '最热'],
  ['/pages/personalCenter/personalCenter', '互动'],
  ['/pages/index/index', '动态'],
  ['/', '动态'],
  ['/', '广场'],
])('who comes back from publishing to %s finds the post there', async (path, tab) => {
  const title = `桂花开了 ${tab} ${path.length}`
  const circle = circlesOf(site).find(({ code }) => code === 'paipai')!
  const route = path.includes('circleHome') ? `${path}?id=${circle.id}` : path
  circle.name = '随手拍' // posts for the one that is named otherwise need an activity
  const { page, app } = await stage.inPhone('Circle', route)
  await app.getByRole('tab', { name: tab }).click()
  await page.mouse.move(180, 500)
  await page.mouse.wheel(0, 1500)
  await app.getByLabel('发布').click()
  await app.page().waitForTimeout(500) // the form may have a window of its own
  const form = await topWindow(page)
  await write(page, form, title)
  await form.getByText('发布', { exact: true }).click()
  const post = app.locator('.post-card:visible, .post-item:visible', { hasText: title })
  await post.getByText('待审核').waitFor()
  expect(await post.count()).toBe(1)
  const BAR = 88
  await expect.poll(async () => (await post.boundingBox())!.y).toBeGreaterThan(BAR)
  expect((await post.boundingBox())!.y).toBeLessThan(812)
  expect(written(title)).toHaveLength(1)
})

test('who read on before they went to another tab finds their post on a busy phone, too', async () => {
  const circle = circlesOf(site).find(({ code }) => code === 'paipai')!
  circle.name = '随手拍'
  const route = `/pages/circleHome/circleHome?id=${circle.id}`
  const { page } = await stage.inPhone('Circle', route)
  await page.context().addInitScript(() => {
    window.ResizeObserver = class extends ResizeObserver {
      constructor(run: ResizeObserverCallback) {
        super((...told) => setTimeout(run, 1000, ...told))
      }
    }
  })
  await page.reload()
  const app = await topWindow(page)
  await app.locator('.post-card').first().waitFor()
  await app.locator('.page').evaluate((scroller) => scroller.scrollBy(0, 900))
  await page.waitForTimeout(1500)
  await app.getByRole('tab', { name: '最热' }).click()
  await app.getByLabel('发布').click()
  await page.waitForTimeout(500)
  const form = await topWindow(page)
  await write(page, form, '读到一半的桂花')
  await form.getByText('发布', { exact: true }).click()
  const post = app.locator('.post-card:visible', { hasText: '读到一半的桂花' })

  await post.getByText('待审核').waitFor()
  await page.waitForTimeout(1500)
  expect((await post.boundingBox())!.y).toBeGreaterThan(88)
})

test('a guest is offered the login, and what they begin then is nothing to the next reader', async () => {
  const { page, app } = await stage.inPhone('Circle', '/pages/publish/publish', { user: '' })
  await app.getByRole('button', { name: '去登录' }).click()
  await page.getByRole('button', { name: author.name }).click()
  await write(page, app, '只有我看得见')
  await app.getByLabel('返回').click()
  await app.getByText('继续编辑').waitFor()
  await page.evaluate((user) => phone.logIn(user), accounts[1]!.name)
  await expect.poll(() => app.getByLabel('标题').inputValue()).toBe('')
  await app.getByText('继续编辑').waitFor({ state: 'hidden' })
  expect(await app.getByLabel('删除').count()).toBe(0)
})
