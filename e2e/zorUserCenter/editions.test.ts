import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()

const open = (site: string, more = '') =>
  stage.phone(`?site=${site}&user=林晓雨${more}&open=MediaConvergenceVelmor-zorUserCenter`)
const tab = (page: Page) => page.frameLocator('.place iframe')

/** What stands on the tab below its header, in order: titles, or what has none by its kind. */
const outline = (page: Page) =>
  tab(page)
    .locator('.user-center')
    .evaluate((root) =>
      [...root.children]
        .filter((part) => !part.matches('header, .clock-band, [class*=van-]'))
        .map((part) => part.querySelector('h2')?.textContent ?? part.classList[0]!)
        .map((title) => (title.includes('签到') ? '签到' : title))
        .join(' '),
    )

/** What belongs to a reader, and who runs the app: no app store sees either. */
const OWN = ['签到', '我的权益', '我的钱包', '我的订单', 'person-two-unit']

const TABS = Object.entries({
  lurmos: '我的权益 签到 我的订单 常用工具 更多服务 person-two-unit',
  nordal: '签到 task-carousel 我的订单 常用工具 更多服务',
  orbeln: '我的钱包 签到 我的订单 常用工具 更多服务',
  torvan: 'banner-card 常用工具 services-list',
  harvek: '签到 我的订单 常用工具 更多服务',
  vande: '我的订单 常用工具 更多服务',
  pelsor: '签到 我的订单 常用工具 更多服务',
  kelwyn: 'banner-card 常用工具 services-list',
  galder: '签到 常用工具 我的订单 更多服务',
  santel: '我的订单 常用工具 更多服务',
  ostrel: '签到 我的订单 常用工具 更多服务',
  talvyn: '签到 我的订单 工会服务 常用工具 更多服务',
  cobrin: '签到 我的订单 常用工具 更多服务',
  dorvel: '签到 我的订单 工会服务 常用工具 更多服务',
  umbris: '签到 我的钱包 我的订单 常用工具 更多服务',
  ferrin: 'collectible-card 签到 我的订单 常用工具 文明实践 更多服务',
  wexley: '签到 常用工具 更多服务', // its orders are switched off
  brisco: '签到 更多服务', // all its tools are for others
})

test.each(TABS)('%s shows its own tab', async (site, parts) => {
  const page = await open(site)
  await expect.poll(() => outline(page)).toBe(parts)
  await tab(page).getByText('充值优惠').waitFor()
})

// One with a picture behind its head, one in the host's colour, and one with a light head.
test.each(['pelsor', 'kelwyn', 'ferrin'])('%s keeps the phone’s clock free', async (site) => {
  const page = await open(site)
  await tab(page).getByText('充值优惠').waitFor()
  // Nothing moves between it and the battery while the tab scrolls.
  const top = () => page.screenshot({ clip: { x: 80, y: 0, width: 150, height: 40 } })
  const before = await top()
  await page.mouse.move(180, 500)
  for (const way of [30, 70, 300]) {
    await page.mouse.wheel(0, way)
    await page.waitForTimeout(100)
    expect((await top()).equals(before)).toBe(true)
  }
})

const REVIEWED = ['orbeln', 'kelwyn', 'talvyn', 'ferrin']

test.each(TABS.filter(([site]) => REVIEWED.includes(site)))(
  'an app store sees less of %s',
  async (site, parts) => {
    const page = await open(site, '&review=1')
    const others = parts.split(' ').filter((part) => !OWN.includes(part))
    await expect.poll(() => outline(page)).toBe(others.join(' '))
    for (const hidden of ['充值优惠', '幸运抽奖', '我的积分']) {
      expect(await tab(page).getByText(hidden).count(), hidden).toBe(0)
    }
  },
)

test('an older host has no civilisation practice on the tab', async () => {
  const page = await open('ferrin', '&version=2.0.0')
  await expect.poll(() => outline(page)).toBe('collectible-card 签到 我的订单 常用工具 更多服务')
})

test('services that wait for what the reader is there keep their place, and say so when it fails', async () => {
  stage.centre.trouble([{ path: 'getCpcUserInfo', kind: 'fail' }])
  const page = await open('ferrin')
  const card = tab(page).locator('section', { hasText: '文明实践' })
  await card.getByText('加载失败，请稍后重试').waitFor()
  await card.getByRole('button', { name: '点单' }).waitFor()
  stage.centre.trouble([{ path: 'getCpcUserInfo', kind: 'expired' }])
  await card.getByRole('button', { name: '点击重试' }).click()
  await card.getByText('登录已过期').waitFor()
  stage.centre.trouble([])
  await card.getByRole('button', { name: '点击重试' }).click()
  await card.getByRole('button', { name: '我的队伍' }).waitFor()
  const { height } = (await card.boundingBox())!

  stage.centre.trouble([{ path: 'getCpcUserInfo', kind: 'silent' }])
  await page.reload()
  await card.locator('.hold').first().waitFor()
  expect((await card.boundingBox())!.height).toBe(height)
})
