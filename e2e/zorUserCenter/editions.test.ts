/*
 * Compares the personal tab across editions of the host app. `getSections` turns the tab into one
 * line of section titles, and `SECTIONS_OF_EDITIONS` holds the expected line for each edition, in
 * the order of the screen. The tests for reviewers derive their expectation from the same table,
 * so a changed section has to be updated there once. The remaining tests cover the header while
 * scrolling and the card of the civilisation practice, whose server responses are replaced by
 * faults.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

/**
 * `settings` is inserted in the middle of the query string, so it has to start with `&`, e.g.
 * `&review=1`.
 */
const openTab = (site: string, settings = '') =>
  e2e.openPhone(`?site=${site}&user=林晓雨${settings}&open=MediaConvergenceVelmor-zorUserCenter`)
const personalTab = (page: Page) => page.frameLocator('.place iframe')

/** Returns the title of each section of the tab, or its class name if it has no title. */
const getSections = (page: Page) =>
  personalTab(page)
    .locator('.user-center')
    .evaluate((root) =>
      [...root.children]
        .filter((section) => !section.matches('header, .status-bar-background, [class*=van-]'))
        .map((section) => section.querySelector('h2')?.textContent ?? section.classList[0]!)
        .map((title) => (title.includes('签到') ? '签到' : title))
        .join(' '),
    )

/** Sections that the tab hides while an app store reviews the host app. */
const HIDDEN_IN_REVIEW = ['签到', '我的权益', '我的钱包', '我的订单', 'person-two-unit']

/**
 * `Object.entries` gives pairs of edition and sections, which `test.each` passes as two arguments.
 * Titles are separated by single spaces, so a title must not contain one.
 */
const SECTIONS_OF_EDITIONS = Object.entries({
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
  wexley: '签到 常用工具 更多服务', // orders are disabled
  brisco: '签到 更多服务', // this user may not use any of its tools
})

test.each(SECTIONS_OF_EDITIONS)(
  'the personal tab of the edition %s shows its own sections',
  async (site, sections) => {
    const page = await openTab(site)
    // Polls because sections can appear one after the other while the tab loads.
    await expect.poll(() => getSections(page)).toBe(sections)
    await personalTab(page).getByText('充值优惠').waitFor()
  },
)

// The first edition has a header image, the second a header in the theme colour, the third a light header.
test.each(['pelsor', 'kelwyn', 'ferrin'])(
  'in %s the area behind the status bar never changes while the user scrolls',
  async (site) => {
    const page = await openTab(site)
    await personalTab(page).getByText('充值优惠').waitFor()
    // Takes a screenshot of the status bar between the clock and the battery.
    const takeScreenshot = () => page.screenshot({ clip: { x: 80, y: 0, width: 150, height: 40 } })
    const initialScreenshot = await takeScreenshot()
    // The wheel scrolls what is under the pointer, so the pointer has to be over the tab first.
    await page.mouse.move(180, 500)
    // The distances add up to 30, 100 and 400 pixels, so the header is compared shortly after
    // scrolling starts and far down the page.
    for (const distance of [30, 70, 300]) {
      await page.mouse.wheel(0, distance)
      await page.waitForTimeout(100)
      // `equals` compares the bytes of the two images, so a single pixel of another colour fails
      // the test.
      expect((await takeScreenshot()).equals(initialScreenshot)).toBe(true)
    }
  },
)

const REVIEWED_EDITIONS = ['orbeln', 'kelwyn', 'talvyn', 'ferrin']

test.each(SECTIONS_OF_EDITIONS.filter(([site]) => REVIEWED_EDITIONS.includes(site)))(
  'an app store reviewer sees fewer sections in %s',
  async (site, sections) => {
    const page = await openTab(site, '&review=1')
    // For `orbeln`, 我的钱包, 签到 and 我的订单 are removed, which leaves `常用工具 更多服务`. The order of the
    // other sections stays the same.
    const visibleSections = sections
      .split(' ')
      .filter((section) => !HIDDEN_IN_REVIEW.includes(section))
    await expect.poll(() => getSections(page)).toBe(visibleSections.join(' '))
    for (const text of ['充值优惠', '幸运抽奖', '我的积分']) {
      // `count()` does not wait, so this check is only meaningful after the sections above have
      // appeared.
      expect(await personalTab(page).getByText(text).count(), text).toBe(0)
    }
  },
)

test('in an older host app, the personal tab shows no civilisation practice', async () => {
  // The expected line is the one of `ferrin` in the table without 文明实践.
  const page = await openTab('ferrin', '&version=2.0.0')
  await expect
    .poll(() => getSections(page))
    .toBe('collectible-card 签到 我的订单 常用工具 更多服务')
})

test('a user without any role in the civilisation practice, for whom the server sends nothing, can become a volunteer', async () => {
  // Set before the tab opens, because the tab requests the user's roles while it loads.
  e2e.server.setFaults([{ path: 'getCpcUserInfo', kind: 'empty' }])
  const page = await openTab('ferrin')
  await personalTab(page).getByRole('button', { name: '成为志愿者' }).waitFor()
})

test('the card with the civilisation practice shows errors with a retry button, and keeps its height while it loads', async () => {
  e2e.server.setFaults([{ path: 'getCpcUserInfo', kind: 'fail' }])
  const page = await openTab('ferrin')
  const card = personalTab(page).locator('section', { hasText: '文明实践' })
  await card.getByText('加载失败，请稍后重试').waitFor()
  // The buttons that do not depend on the failed request stay available next to the error.
  await card.getByRole('button', { name: '点单' }).waitFor()
  // Each fault is replaced before the retry, so one card passes through a failure, an expired
  // login and a success. The different messages show that the retry really sent a new request.
  e2e.server.setFaults([{ path: 'getCpcUserInfo', kind: 'expired' }])
  await card.getByRole('button', { name: '点击重试' }).click()
  await card.getByText('登录已过期').waitFor()
  e2e.server.setFaults([])
  await card.getByRole('button', { name: '点击重试' }).click()
  // This button appears only with the loaded data, so the height below is that of the complete
  // card.
  await card.getByRole('button', { name: '我的队伍' }).waitFor()
  const { height } = (await card.boundingBox())!

  // Without a response the card stays in its loading state, and the skeleton can be measured
  // without a race.
  e2e.server.setFaults([{ path: 'getCpcUserInfo', kind: 'silent' }])
  await page.reload()
  await card.locator('.skeleton-block').first().waitFor()
  // The heights must be exactly equal, otherwise the sections below the card would jump when the
  // data arrives.
  expect((await card.boundingBox())!.height).toBe(height)
})
