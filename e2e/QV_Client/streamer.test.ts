/*
 * Plays the part of streamers, guests and viewers who manage live streams in the simulated phone.
 * Routes become links that the phone opens as windows, and `topWindow` gives access to the
 * uppermost one, while controls of the phone itself are reached through `page`. The global `phone`
 * exists only in the browser, so calls to it go through `evaluate`. Many steps depend on their
 * order: a filter must fit the state a stream is in, and a user has to leave data behind before
 * the next one logs in.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { expirePlatformTokens } from '../../mock/server/routes/live/studio.ts'
import { useE2e } from '../setup.ts'
import { linkTo, topWindow } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const linkToPage = (route: string) => linkTo(`/pages/${route}?hideTopView=1`)
/**
 * The default applies only when the name is left out; an empty string is kept and opens the phone
 * for a guest.
 */
const openInPhone = (route: string, userName = accounts[0]!.name) =>
  e2e.openPhone(
    `?site=vandemir&user=${encodeURIComponent(userName)}` +
      `&open=${encodeURIComponent(linkToPage(route))}`,
  )

/**
 * The function runs in the browser and can't see variables of the test, so the link is handed over
 * as an argument.
 */
const openInNewWindow = (page: Page, route: string) =>
  page.evaluate((link) => phone.open(link), linkToPage(route))
/**
 * Changes the user while windows stay open; an empty name logs the user out.
 */
const logIn = (page: Page, userName: string) => page.evaluate((name) => phone.logIn(name), userName)

const requestsTo = (pathEnd: string) =>
  e2e.server.requests.filter(({ path }) => path.endsWith(pathEnd))

/**
 * The `%` is there on purpose: followed by a space it is no valid escape, so decoding the title
 * once too often would throw an error.
 */
const NEW_TITLE = '100% 现场：老城修灯人'
const UPCOMING_TITLE = '稻田音乐会'

/** Opens the list of live streams as a streamer. */
async function openList() {
  const page = await openInPhone('live-broadcast/list/index')
  const app = topWindow(page)
  const getCard = (title: string) => app.locator('.managed-live', { hasText: title })
  return {
    page,
    app,
    getCard,
    // A form or dialog can repeat the name of a button that is still in the document beneath it;
    // `last` takes the one that comes later.
    tapButton: (name: string) => app.getByRole('button', { name, exact: true }).last().click(),
    async setFilter(name: string, value: string) {
      await app.getByRole('button', { name }).click()
      await app.getByRole('menuitemradio', { name: value }).click()
    },
    /** Starts or ends a live stream, and waits until the filtered list no longer contains it. */
    async changeState(title: string, action: string) {
      // The wait at the end works only if the filter is set to the state that the stream leaves.
      // With 预告 set, 开始直播 removes the card; with 全部 it would stay, and the wait would time out.
      await getCard(title).getByText(action, { exact: true }).click()
      await app.getByRole('dialog').getByText('确认').click()
      await getCard(title).waitFor({ state: 'detached' })
    },
  }
}

test('a streamer creates a live stream with a cover, and starts streaming', async () => {
  const { page, app, getCard, tapButton, setFilter } = await openList()
  await tapButton('新建直播')
  // Saving an empty form must name the missing cover and keep the form open, as the next steps
  // fill it in.
  await tapButton('仅保存')
  await app.getByText('请上传列表图').waitFor()
  await app.getByLabel('直播标题').fill(NEW_TITLE)
  await app.getByText('请选择', { exact: true }).click()
  await app.getByRole('radio', { name: '城事直播' }).click()
  // Must come right before the upload. The first attempt then meets an expired token and a second
  // one follows, hence the 2 requests below.
  expirePlatformTokens()
  await app.getByLabel('上传列表图').click()
  // The picture picker belongs to the phone and not to the app's window, so it is searched from
  // `page`.
  await page.locator('.samples button').first().click()
  await app.locator('.cover-choice img').waitFor()
  expect(requestsTo('/uploadImg')).toHaveLength(2)
  await tapButton('仅保存')

  await setFilter('发布状态', '未发布')
  await setFilter('直播状态', '预告')
  await getCard(NEW_TITLE).getByText('推流', { exact: true }).click()
  await app.getByRole('button', { name: '填充' }).first().click()
  await tapButton('开始直播')
  await page.getByText('正在推流').waitFor()
  await page.locator('.screen').last().getByTitle('返回').click()
  await tapButton('返回')
  await tapButton('推流记录')
  await app.getByText('标题：主会场').waitFor()
})

test('a user whose login is rejected by the live server sees the reason', async () => {
  // The login takes place as the list opens, so the fault has to be there beforehand.
  e2e.server.setFaults([{ path: '/mbkt/login', kind: 'expired' }])
  const { app } = await openList()
  await app.getByRole('alert').getByText('登录已过期').waitFor()
})

test('a streamer can still manage a live stream that was interrupted', async () => {
  const { app, getCard, setFilter } = await openList()
  await setFilter('直播状态', '全部')
  await app.locator('.managed-live').first().waitFor()
  await expect
    .poll(async () => {
      // Bringing the last card into view makes the list load its next page, so each round of the
      // poll gets further down until the stream turns up.
      await app.locator('.managed-live').last().scrollIntoViewIfNeeded()
      return getCard('防汛演练').count()
    })
    .toBe(1)
  const actions = getCard('防汛演练').locator('.managed-live-actions button')
  expect(await actions.allInnerTexts()).toEqual(['编辑', '推流', '下线'])
})

test('viewers find a live stream from when the streamer starts it until it ends', async () => {
  const { page, setFilter, changeState } = await openList()
  /** Returns whether viewers see the live stream in their list. */
  async function isListed() {
    await openInNewWindow(page, 'live/living-page')
    // Waits for a stream that viewers see in any case. Only then is the list loaded, and a count
    // of 0 means that the other stream is absent.
    await topWindow(page).getByText('春运第一天').first().waitFor()
    const count = await topWindow(page).getByText(UPCOMING_TITLE).count()
    await topWindow(page).getByLabel('返回').click()
    // Back on the streamer's list, so that the next filter or action doesn't hit the closing
    // window.
    await topWindow(page).getByText('直播管控').waitFor()
    return count > 0
  }
  await setFilter('直播状态', '预告')
  expect(await isListed()).toBe(false)
  await changeState(UPCOMING_TITLE, '开始直播')
  expect(await isListed()).toBe(true)
  // The stream is on air by now, so the filter has to follow before it can be found and ended.
  await setFilter('直播状态', '直播中')
  await changeState(UPCOMING_TITLE, '结束直播')
  expect(await isListed()).toBe(false)
})

test('a streamer can use any characters in a title, and delete a live stream unless it is on air', async () => {
  const { app, getCard, tapButton, setFilter } = await openList()
  await getCard('春运第一天').getByText('编辑').click()
  await tapButton('删除')
  await tapButton('确认')
  // A stream on air can't be deleted: the confirmation leads to this message, and the form stays
  // open.
  await app.getByText('正在直播，请先结束直播').waitFor()
  await tapButton('取消')
  await app.getByLabel('直播标题').fill(NEW_TITLE)
  await tapButton('返回')
  // Leaving with unsaved input asks first; choosing to go on must keep the new title for the save
  // below.
  await tapButton('继续编辑')
  await tapButton('保存')
  await getCard(NEW_TITLE).getByText('编辑').click()
  await expect.poll(() => app.getByLabel('直播标题').inputValue()).toBe(NEW_TITLE)
  await tapButton('返回')

  await setFilter('直播状态', '预告')
  await getCard('新春灯会').getByText('编辑').click()
  await tapButton('删除')
  await tapButton('确认')
  await getCard('新春灯会').waitFor({ state: 'detached' })
  // Another card is still there and can be tapped, so the deletion removed one stream and left no
  // dialog on top.
  await getCard('中考体育').click({ trial: true })
})

test('a guest streams to a URL they were given, and the next user of the phone never sees it', async () => {
  const page = await openInPhone('live-broadcast/plug-flow/index', '')
  const app = topWindow(page)
  await app.getByPlaceholder('请输入推流地址').fill('rtmp://push.example/live')
  await app.getByRole('button', { name: '开始直播' }).click()
  await page.getByText('正在推流').waitFor()
  await page.evaluate(() => phone.goHome())
  await logIn(page, accounts[0]!.name)
  await openInNewWindow(page, 'live-broadcast/push-flow-record/index')
  await app.getByText('暂无推流记录').waitFor()
})

test('the next user of the phone finds no stream URLs and no input of the previous one', async () => {
  const page = await openInPhone('live-broadcast/plug-flow/index')
  const app = topWindow(page)
  await app.getByPlaceholder('请输入推流地址').fill('rtmp://push.example/live?txSecret=1')
  await app.getByRole('button', { name: '开始直播' }).click()
  await page.getByText('正在推流').waitFor()
  await page.evaluate(() => phone.goHome())
  await openInNewWindow(page, 'live-broadcast/push-flow-record/index')
  // The same user does find the URL. Without this step, its absence after the change of user would
  // prove nothing.
  await app.getByText('txSecret=1').waitFor()

  // Another user logs in while the page is open. Then the page opens again, but the host app doesn't
  // respond.
  await logIn(page, accounts[1]!.name)
  await app.getByText('暂无推流记录').waitFor()
  await page.evaluate(() => phone.goHome())
  // Set before the window opens, so the page can't learn from the host who is logged in. It must
  // show no URLs until it knows.
  await page.evaluate(() => phone.setSilent(true))
  await openInNewWindow(page, 'live-broadcast/push-flow-record/index')
  await app.getByText('推流记录').waitFor()
  expect(await app.getByText('txSecret').count()).toBe(0)
  await page.evaluate(() => phone.setSilent(false))
  await app.getByText('暂无推流记录').waitFor()
  await page.evaluate(() => phone.goHome())

  // A form in which one user is editing a live stream is empty after another user has logged in.
  await openInNewWindow(page, 'live-broadcast/list/index')
  await app.locator('.managed-live').first().getByText('编辑').click()
  // Waits until the form is filled; otherwise it might be empty at the end merely because nothing
  // had loaded.
  await expect.poll(() => app.getByLabel('直播标题').inputValue()).not.toBe('')
  await logIn(page, '')
  await app.getByText('登录后可以管理直播').last().waitFor()
  await logIn(page, accounts[2]!.name)
  await app.getByText('新建直播').last().waitFor()
  expect(await app.getByLabel('直播标题').inputValue()).toBe('')
})
