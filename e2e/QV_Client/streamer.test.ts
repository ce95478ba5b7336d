import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { expireTokens } from '../../mock/server/routes/live/production.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const PAGES = 'MediaConvergenceVelmor-QV_Client#/pages'
const address = (route: string) => `${PAGES}/${route}?hideTopView=1`
const user = encodeURIComponent(accounts[0]!.name)
const open = (route: string, who = user) =>
  stage.phone(`?site=vandemir&user=${who}&open=${encodeURIComponent(address(route))}`)

const top = (page: Page) => page.locator('.screen').last()
const view = (page: Page) => top(page).frameLocator('iframe')
const callsOf = (name: string) => stage.centre.calls.filter(({ path }) => path.endsWith(name))

const TITLE = '100% 现场：老城修灯人'
const PLANNED = '稻田音乐会'

/** The list of lives, and what people do there. */
async function openList() {
  const page = await open('live-broadcast/list/index')
  const app = view(page)
  const card = (title: string) => app.locator('.managed-live', { hasText: title })
  return {
    page,
    app,
    card,
    press: (name: string) => app.getByRole('button', { name, exact: true }).last().click(),
    async narrow(filter: string, choice: string) {
      await app.getByRole('button', { name: filter }).click()
      await app.getByRole('menuitemradio', { name: choice }).click()
    },
    async change(title: string, action: string) {
      await card(title).getByText(action, { exact: true }).click()
      await app.getByRole('dialog').getByText('确认').click()
      await card(title).waitFor({ state: 'detached' })
    },
  }
}

test('a streamer creates a live with a cover and films it', async () => {
  const { page, app, card, press, narrow } = await openList()
  await press('新建直播')
  await press('仅保存')
  await app.getByText('请上传列表图').waitFor()
  await app.getByLabel('直播标题').fill(TITLE)
  await app.getByText('请选择', { exact: true }).click()
  await app.getByRole('radio', { name: '城事直播' }).click()
  expireTokens()
  await app.getByLabel('上传列表图').click()
  await page.locator('.samples button').first().click()
  await app.locator('.cover-choice img').waitFor()
  expect(callsOf('/uploadImg')).toHaveLength(2)
  await press('仅保存')

  await narrow('发布状态', '未发布')
  await narrow('直播状态', '预告')
  await card(TITLE).getByText('推流', { exact: true }).click()
  await app.getByRole('button', { name: '填充' }).first().click()
  await press('开始直播')
  await page.getByText('正在推流').waitFor()
  await top(page).getByTitle('返回').click()
  await press('返回')
  await press('推流记录')
  await app.getByText('标题：主会场').waitFor()
})

test('whom the lives refuse reads why', async () => {
  stage.centre.trouble([{ path: '/mbkt/login', kind: 'expired' }])
  const { app } = await openList()
  await app.getByRole('alert').getByText('登录已过期').waitFor()
})

test('a live in a state of its own can be managed', async () => {
  const { app, card, narrow } = await openList()
  await narrow('直播状态', '全部')
  await app.locator('.managed-live').first().waitFor()
  await expect
    .poll(async () => {
      await app.locator('.managed-live').last().scrollIntoViewIfNeeded()
      return card('防汛演练').count()
    })
    .toBe(1)
  const actions = card('防汛演练').locator('.managed-live-actions button')
  expect(await actions.allInnerTexts()).toEqual(['编辑', '推流', '下线'])
})

test('viewers see a live from its start to its end', async () => {
  const { page, narrow, change } = await openList()
  async function isSeen() {
    await page.evaluate((list) => phone.open(list), address('live/living-page'))
    await view(page).getByText('春运第一天').first().waitFor()
    const count = await view(page).getByText(PLANNED).count()
    await view(page).getByLabel('返回').click()
    await view(page).getByText('直播管控').waitFor()
    return count > 0
  }
  await narrow('直播状态', '预告')
  expect(await isSeen()).toBe(false)
  await change(PLANNED, '开始直播')
  expect(await isSeen()).toBe(true)
  await narrow('直播状态', '直播中')
  await change(PLANNED, '结束直播')
  expect(await isSeen()).toBe(false)
})

test('a live takes any sign in its title, and is deleted unless it is on air', async () => {
  const { app, card, press, narrow } = await openList()
  await card('春运第一天').getByText('编辑').click()
  await press('删除')
  await press('确认')
  await app.getByText('正在直播，请先结束直播').waitFor()
  await press('取消')
  await app.getByLabel('直播标题').fill(TITLE)
  await press('返回')
  await press('继续编辑')
  await press('保存')
  await card(TITLE).getByText('编辑').click()
  await expect.poll(() => app.getByLabel('直播标题').inputValue()).toBe(TITLE)
  await press('返回')

  await narrow('直播状态', '预告')
  await card('新春灯会').getByText('编辑').click()
  await press('删除')
  await press('确认')
  await card('新春灯会').waitFor({ state: 'detached' })
  await card('中考体育').click({ trial: true })
})

test('whoever was given an address can film to it, and finds it again when they have logged in', async () => {
  const page = await open('live-broadcast/plug-flow/index', '')
  const app = view(page)
  await app.getByPlaceholder('请输入推流地址').fill('rtmp://push.example/live')
  await app.getByRole('button', { name: '开始直播' }).click()
  await page.getByText('正在推流').waitFor()
  await page.evaluate(() => phone.goHome())
  await page.evaluate((name) => phone.logIn(name), accounts[0]!.name)
  await page.evaluate((link) => phone.open(link), address('live-broadcast/push-flow-record/index'))
  await app.getByText('rtmp://push.example/live').waitFor()
})

test('the next reader on the phone finds nothing of the streamer before them', async () => {
  const page = await open('live-broadcast/plug-flow/index')
  const app = view(page)
  const field = (name: string) => app.getByPlaceholder(`请输入${name}`)
  const show = (route: string) => page.evaluate((link) => phone.open(link), address(route))
  const follow = (name: string) => page.evaluate((next) => phone.logIn(next), name)

  await field('推流地址').fill('rtmp://push.example/live?txSecret=1')
  await app.getByRole('button', { name: '开始直播' }).click()
  await page.getByText('正在推流').waitFor()
  await page.evaluate(() => phone.goHome())
  await show('live-broadcast/push-flow-record/index')
  await app.getByText('txSecret=1').waitFor()

  // Another account, while the page is open and in a new window, which the host keeps waiting.
  await follow(accounts[1]!.name)
  await app.getByText('暂无推流记录').waitFor()
  await page.evaluate(() => phone.goHome())
  await page.evaluate(() => phone.silence(true))
  await show('live-broadcast/push-flow-record/index')
  await app.getByText('推流记录').waitFor()
  expect(await app.getByText('txSecret').count()).toBe(0)
  await page.evaluate(() => phone.silence(false))
  await app.getByText('暂无推流记录').waitFor()
  await page.evaluate(() => phone.goHome())

  // A live that was opened to be changed, and what was typed.
  await show('live-broadcast/list/index')
  await app.locator('.managed-live').first().getByText('编辑').click()
  await expect.poll(() => app.getByLabel('直播标题').inputValue()).not.toBe('')
  await follow('')
  await app.getByText('登录后可以管理直播').last().waitFor()
  await follow(accounts[2]!.name)
  await app.getByText('新建直播').last().waitFor()
  expect(await app.getByLabel('直播标题').inputValue()).toBe('')
})
