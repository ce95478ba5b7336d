/*
 * Tests how a room starts: with files that fail or stay silent, in each state a live can be in,
 * with and without a known viewer, and with a packet in the link. `open` uses a web page, while
 * `openInApp` puts the room into the phone page with a user logged in. Many checks read the
 * server's record of calls through `asked`. This record grows over time, so tests compare with a
 * count taken before, or filter by id.
 */
import type { BrowserContextOptions } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { settings } from '../../mock/settings.ts'
import { useStage } from '../setup.ts'

const stage = useStage()
/**
 * Paired by position, so both lists must keep the same order.
 */
const [GREAT, PORTRAIT, FILM, ENDED, ELSEWHERE, UNPUBLISHED] = [4043, 4001, 4002, 4008, 4010, 4011]

/**
 * `more` is appended as it is and has to begin with `&`, as in `&out=1`.
 */
const room = (liveId: number, more = '') =>
  `LIVE/index.html#/pages/index/index?liveId=${liveId}${more}`
/**
 * `options` comes last, so a test can replace the locale as well.
 */
const open = (liveId: number, more = '', options?: BrowserContextOptions) =>
  stage.web(room(liveId, more), { locale: 'zh-CN', ...options })

/** The room in the host app, with somebody logged in. */
async function openInApp(liveId: number, more = '') {
  const user = encodeURIComponent('林晓雨')
  // Encoded as a whole. Otherwise the `&` of `more` would end the value of `open`, and the rest
  // would become a parameter of the phone page.
  const address = encodeURIComponent(`MediaConvergenceVelmor-${room(liveId, more)}`)
  const phone = await stage.phone(`?user=${user}&open=${address}`, { locale: 'zh-CN' })
  return { phone, room: phone.frameLocator('.screen iframe') }
}

const asked = (path: string) => stage.centre.calls.filter((call) => call.path.includes(path))

/** The packets for which the server was asked. */
const claimed = () =>
  asked('/liveRedpack/receive').map(({ json, form }) => ({ ...json, ...form }).batchNo)

test.each(['/live.json', '/liveConfig.json'])(
  'a room without its %s offers another try, and never says that there is none',
  async (path) => {
    // Has no `times`, so the file keeps failing until the list is emptied below. That must happen
    // before the tap, or the second try would fail like the first.
    stage.centre.trouble([{ path, kind: 'fail' }])
    const page = await open(GREAT)
    await page.getByText('加载失败，请稍后重试').waitFor()
    expect(await page.getByText('直播不存在').count()).toBe(0)
    stage.centre.trouble([])
    await page.getByText('点击重试').click()
    await page.getByText('聊天', { exact: true }).waitFor()
  },
)

test('what else is missing or silent holds nobody up, and comes later', async () => {
  // Only the menu has `times: 1` and so recovers after one failure. The picture and the chat must
  // show although the other three files don't arrive.
  stage.centre.trouble([
    { path: '/globalConfig.json', kind: 'silent' },
    { path: '/site.sitejson', kind: 'silent' },
    { path: '/customMenu.json', kind: 'fail', times: 1 },
    { path: '/getTime', kind: 'silent' },
  ])
  const page = await open(GREAT)
  await page.locator('.live-picture').waitFor()
  await page.getByText('聊天', { exact: true }).waitFor()
})

test('the bar and the chat come at another try when their code did not arrive', async () => {
  const page = await open(GREAT)
  // Aborts the first two matching requests, and later ones pass. That is why the same page can
  // load the code at another try.
  await page.route(/\/(WideBar|StageTabs)-[^/]+\.js/, (route) => route.abort(), { times: 2 })
  await page.reload()
  await page.locator('.wide-picture-bar').waitFor({ state: 'attached' })
  await page.getByText('点击重试').click()
  await page.getByText('聊天', { exact: true }).waitFor()
})

test('a live that is not there, not published or over says so', async () => {
  const unknown = await open(9999)
  await unknown.getByText('直播不存在').waitFor()

  const app = await openInApp(UNPUBLISHED)
  await app.room.getByText('直播未发布').waitFor()
  await app.room.getByRole('button', { name: '返回' }).click()
  // The way back closes the window of the room, so no iframe is left in the phone.
  await expect.poll(() => app.phone.locator('.screen iframe').count()).toBe(0)

  // The same unpublished room opens with these parameters, but under a notice that it is a
  // preview.
  const preview = await open(UNPUBLISHED, '&preview=1&status=3')
  await preview.getByText('预览内容 请勿分享').waitFor()
  const ended = await open(ENDED)
  await ended.getByText('直播已结束').waitFor()
})

test('a room that goes offline ends whatever went on in it', async () => {
  const desk = stage.rooms.of(PORTRAIT)
  const page = await open(PORTRAIT)
  await expect.poll(desk.guests).toBe(1)
  desk.configure({ title: '灯会直播' })
  await expect.poll(() => page.title()).toBe('灯会直播')
  desk.goOffline()
  await page.getByText('直播已下线').waitFor()
  // The page has to end its connection itself, not just cover the room with a message.
  await expect.poll(desk.guests).toBe(0)
  expect(await page.locator('video').count()).toBe(0)
})

test('an edition with an app of its own counts the visit before anybody says who watches', async () => {
  const visits = () => asked('/saveAudienceCount').length
  const before = visits()
  const { phone, room: page } = await openInApp(GREAT, `&siteId=${settings.VITE_MEDIA_ID_MEDRAN}`)
  await expect.poll(visits).toBe(before + 1)
  // The room must be visibly there first, or the zero below would prove nothing.
  await page.locator('.wide-entry').first().waitFor()
  const questions = () =>
    phone.evaluate(() => {
      // The record of calls belongs to the window of the phone page, so the question is put there
      // and not in the room's frame. Only the number comes back.
      const { calls } = (window as { phone?: Phone }).phone!
      return calls.filter(({ action }) => action === 'getUserInfo').length
    })
  expect(await questions()).toBe(0)
  await page.getByRole('button', { name: '更多', exact: true }).click()
  await page.getByRole('button', { name: '我的红包' }).click()
  await page.getByText('全部红包').waitFor()
  // The packets belong to a user, so opening them is the moment at which the app has to be asked.
  expect(await questions()).toBeGreaterThan(0)
})

test('viewers of an outside link have all of the menu in the app, each their own', async () => {
  const { phone, room: page } = await openInApp(GREAT, '&out=1')
  const more = page.getByRole('button', { name: '更多', exact: true })
  const packetsOf = async () => {
    const before = asked('/recentlyRcdList').length
    await more.click()
    await page.getByRole('button', { name: '我的红包' }).click()
    // Makes sure that the last request, read below, is the one that this tap caused.
    await expect.poll(() => asked('/recentlyRcdList').length).toBe(before + 1)
    // Closes the dialog, so that the menu can be opened again for the next user.
    await page.locator('body').press('Escape')
    const { json, form } = asked('/recentlyRcdList').at(-1)!
    return { ...json, ...form }.userId
  }
  const first = await packetsOf()
  // Changes the user while the room stays open. A room that kept the first id would send it again.
  await phone.evaluate(() => (window as { phone?: Phone }).phone!.logIn('陈志远'))
  expect(await packetsOf()).not.toBe(first)
  await more.click()
  await page.getByRole('button', { name: '举报' }).click()
  await page.getByText('举报理由').waitFor()
})

test('a live whose page lies elsewhere leads there', async () => {
  const page = await open(ELSEWHERE)
  await page.waitForURL(/journey\.html/)
})

test('whom WeChat leaves unknown is asked only once, and no key leaves the room', async () => {
  // Opens a page first, because the route has to be in place before the room loads, and the
  // address below needs the page's origin.
  const page = await stage.web('', {
    userAgent: 'Mozilla/5.0 (Linux; Android 10) Chrome/103 Mobile MicroMessenger/8.0.49',
  })
  const logins = () => asked('/isWxLogin')
  const before = asked('/live.json').length
  const visits = () => asked('/live.json').length - before
  // Plays a login that learns nothing: it leads straight back to the address in `back`, without
  // naming a user.
  await page.route('**/wxLogin?*', (route) => {
    const back = new URL(route.request().url()).searchParams.get('back')!
    return route.fulfill({ status: 302, headers: { location: back } })
  })
  await page.goto(new URL(`/h5/${room(GREAT, '&mbktToken=stolen')}`, page.url()).href)
  // The redirect loads the room afresh, so the page must remember that it has already asked.
  // Otherwise it would go round in circles.
  await expect.poll(() => logins().length).toBe(1)
  expect(JSON.stringify(logins()[0]!.form)).not.toContain('stolen')
  await expect.poll(visits).toBe(2) // WeChat has led back
  await page.reload()
  // The third load is the reload. Together with the single login below it shows that the answer is
  // remembered beyond one load.
  await expect.poll(visits).toBe(3)
  await page.getByText('聊天', { exact: true }).waitFor()
  expect(logins()).toHaveLength(1)
})

test('who catches a packet in the rain gets that one, once', async () => {
  const desk = stage.rooms.of(FILM)
  const { phone, room: page } = await openInApp(FILM)
  await expect.poll(desk.guests).toBe(1)
  // Replaces the timers before the rain is announced, so that `runFor` can move its countdown and
  // its fall forward.
  await phone.clock.install()
  const { batchNo } = desk.sendRain({}, { amount: 8.88 })
  await page.getByText('红包雨即将来临').waitFor()
  await phone.clock.runFor(6000)
  const canvas = page.locator('.packet-rain canvas')
  await canvas.waitFor()
  // The box is measured from the main page, even for an element in an iframe, so it fits
  // `phone.mouse`.
  const { x, y, width } = (await canvas.boundingBox())!
  desk.announcePacket(600) // another one comes meanwhile
  while (await canvas.count()) {
    // Taps a row at intervals of 60 px. With a width of 390 that makes six taps, at 32, 92, 152,
    // 212, 272 and 332.
    for (let column = 32; column < width; column += 60) {
      await phone.mouse.click(x + column, y + 300)
    }
    // Lets the packets fall for half a second before the next row of taps. The loop ends when the
    // canvas is gone.
    await phone.clock.runFor(500)
  }
  await page.getByText('8.88').waitFor()
  // Many taps, but one claim, and not for the packet that was announced meanwhile.
  expect(claimed()).toEqual([batchNo])
})

test('who comes from a browser with a packet opens it once, however often the room loads', async () => {
  // Sent before the room opens, so the viewer gets it through the number in the link and not
  // through a live message.
  const { batchNo } = stage.rooms.of(GREAT).sendPacket({}, { amount: 6.66 })
  const { phone, room: page } = await openInApp(GREAT, `&batchNo=${batchNo}`)
  await page.getByText('6.66').waitFor()
  await phone.reload()
  await page.getByRole('button', { name: '红包已领取' }).waitFor()
  // The filter drops claims for other packets, so the number holds whatever was claimed before.
  expect(claimed().filter((one) => one === batchNo)).toHaveLength(1)
})
