import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { settings } from '../../mock/settings.ts'
import { weChatAgent, weChatScript } from '../../mock/weChat.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

const [lin, chen] = accounts as [(typeof accounts)[0], (typeof accounts)[0]]

beforeEach(() => {
  stage.centre.calls.splice(0)
})

async function openInPhone(route: string) {
  const link = encodeURIComponent(`MediaConvergenceVelmor-QV_Client#${route}`)
  const page = await stage.phone(`?site=medran&open=${link}`)
  return { page, app: page.frameLocator('.screen:last-child iframe') }
}

test('a mini program reaches the host app with all that its record holds', async () => {
  const { page, app } = await openInPhone('/pages/service/miniprogram')
  await app.getByRole('button', { name: '地铁线路图' }).click()
  const shown = page.locator('.screen:last-child')
  for (const field of [
    '"name": "地铁线路图"',
    '"miniAppId": "mini1004"',
    '"path": "pages/index/index"',
  ]) {
    await shown.getByText(field).waitFor()
  }
})

test('a service that is a web page opens as one', async () => {
  stage.centre.trouble([{ path: '/serviceapi/', kind: 'fail', times: 1 }])
  const page = await stage.web('QV_Client/index.html#/pages/service/service')
  await page.getByText('点击重试').click()
  await page.getByRole('button', { name: '汽车客运购票' }).click()
  await page.frameLocator('.web iframe').getByText('这项服务在网页上办理').waitFor()
})

/** The app goes to the background and comes back. */
const lookAway = (page: Page) =>
  page.evaluate(() => {
    for (const value of [true, false]) {
      Object.defineProperty(document, 'hidden', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  })

test('an order goes to the pay program, and whoever comes back is asked whether it is paid', async () => {
  const order = { orderId: '100%', returnUrl: 'https://www.velmor.example/paid?id=1&from=pay' }
  const params = encodeURIComponent(JSON.stringify(order))
  const page = await stage.web('QV_Client/index.html#/pages/search/search', {
    userAgent: weChatAgent,
  })
  await page.addInitScript({ content: weChatScript })
  await page.reload()
  const open = () =>
    page.evaluate((hash) => {
      location.hash = hash
    }, `#/pages/zeb_home/pay/index?params=${params}`)
  await open()

  const question = page.getByText('是否支付完成？')
  const button = page.getByRole('button', { name: '去购买' })
  let asked = ''
  let agrees = false
  page.on('dialog', (dialog) => {
    asked = dialog.message()
    return agrees ? dialog.accept() : dialog.dismiss()
  })
  await button.click() // and declines to leave
  await lookAway(page)
  await page.waitForTimeout(500)
  expect(await question.count()).toBe(0)

  agrees = true
  await button.click()
  await question.waitFor()
  const [, program, version, path] = asked.split('\n')
  expect([program, version]).toEqual([settings.VITE_PAY_PROGRAM, 'trial'])
  const handed = new URL(path!, 'https://program').searchParams.get('params')!
  expect(JSON.parse(handed)).toEqual({ ...order, lesseeCode: 'vandemir' })

  await page.getByRole('button', { name: '取消' }).click()
  await expect.poll(() => page.url()).toContain('/pages/search/search')
  await open()
  await button.click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect
    .poll(() => page.url())
    .toContain(`/pages/web/web?url=${encodeURIComponent(order.returnUrl)}`)
})

const BOOKED = '/pages/user-center/live-appointment'

const bookers = () =>
  stage.centre.calls.flatMap(({ path, json }) =>
    path.endsWith('/getUserBookingLive') ? String(json.userId) : [],
  )

test('in the phone everybody finds the lives that they have booked themselves', async () => {
  const { page, app } = await openInPhone(`${BOOKED}?userId=${lin.id}&ticket=ticket-${lin.id}`)
  const lives = app.locator('.planned-live time')

  await app.getByRole('button', { name: '去登录' }).click()
  expect(bookers()).toEqual([])
  await page.locator('.screen').getByText(lin.name).click()
  await lives.nth(1).waitFor()
  const first = await lives.count()
  await app.getByRole('tab', { name: '已开始' }).click()
  await app.getByText('回放').first().waitFor()

  await page.evaluate(
    (name) => (window as unknown as { phone: Phone }).phone.logIn(name),
    chen.name,
  )
  await app.getByRole('tab', { name: '未开始' }).click()
  await expect.poll(() => new Set(bookers())).toEqual(new Set([lin.id, chen.id]))
  await expect.poll(() => lives.count()).toBeLessThan(first)
  expect(stage.centre.calls.filter(({ path }) => path.includes('loginExchange'))).toEqual([])
})

test('what is cancelled or booked in a room changes the list below it', async () => {
  const query = {
    site: 'medran',
    user: lin.name,
    open: `MediaConvergenceVelmor-QV_Client#${BOOKED}`,
  }
  const page = await stage.phone(`?${new URLSearchParams(query)}`, { locale: 'zh-CN' })
  const list = await topWindow(page)
  const lives = list.locator('.planned-live button')
  const title = (await lives.first().textContent())!.trim()
  const room = page.frameLocator('.screen:last-child iframe')
  const toggle = async (was: string, is: string) => {
    await room.getByRole('button', { name: was }).click()
    await room.getByRole('button', { name: is }).waitFor()
    await room.getByRole('button', { name: '返回' }).click()
  }

  await lives.first().click()
  await room.getByRole('button', { name: '预约成功' }).waitFor()
  const address = (await topWindow(page)).url()
  await toggle('预约成功', '预约直播')
  await lives.getByText(title).waitFor({ state: 'detached' })

  await page.evaluate((url) => (window as unknown as { phone: Phone }).phone.open(url), address)
  await toggle('预约直播', '预约成功')
  await lives.getByText(title).waitFor()
})

test('in a browser the ticket tells whose bookings are shown, whoever the link names', async () => {
  const page = await stage.web(`QV_Client/index.html#${BOOKED}?userId=${lin.id}`)
  await page.getByText('链接已失效').waitFor()
  expect(bookers()).toEqual([])

  stage.centre.trouble([{ path: '/loginExchangeDH', kind: 'fail', times: 1 }])
  await page.evaluate((hash) => {
    location.hash = hash
  }, `#${BOOKED}?userId=${lin.id}&ticket=ticket-${chen.id}`)
  await page.getByText('点击重试').click()
  await page.getByRole('tab', { name: '已开始' }).click()
  await expect.poll(() => bookers().length).toBeGreaterThan(1)
  expect(new Set(bookers())).toEqual(new Set([chen.id]))
})
