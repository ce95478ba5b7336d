/*
 * Tests the shop and the job list of a live room from the viewer's side. A room opens either in an
 * iframe of the phone page or as a web page of its own, because a tap on a product leads to
 * different places there. Meanwhile the test plays the producer through the room's desk, or makes
 * server requests fail or arrive late. The viewer's page follows such changes with a delay, so the
 * checks wait or poll where a change must first arrive.
 */
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'
import { DEFAULT_ROOM, JOBS_ROOM, linkToRoom, PORTRAIT_ROOM } from './rooms.ts'

const e2e = useE2e()

async function openInPhone(liveId: number) {
  // Encoded, because the link has its own `#`, `?` and `=`. For room 4043 it ends in
  // `LIVE%23%2F%3FliveId%3D4043` and so stays one value of `open`.
  const phone = await e2e.openPhone(`?open=${encodeURIComponent(linkToRoom(liveId))}`)
  return { phone, room: phone.frameLocator('.screen iframe').first() }
}
const openInBrowser = (liveId: number) => e2e.openWebPage(`LIVE/index.html#/?liveId=${liveId}`)

test('a viewer sees the product that the streamer is explaining first in the shop, even when it changes', async () => {
  const desk = e2e.liveRooms.getDesk(DEFAULT_ROOM)
  desk.explainProduct(2)
  const { phone, room } = await openInPhone(DEFAULT_ROOM)
  const card = room.getByRole('article', { name: '讲解中的商品' })
  await card.getByText('农家百花蜂蜜').waitFor()
  await card.getByRole('button', { name: '关闭' }).click()
  await card.waitFor({ state: 'detached' })

  await room.getByRole('button', { name: '宝贝口袋' }).click()
  const cart = room.getByRole('dialog', { name: '宝贝口袋' })
  const firstProduct = cart.getByRole('listitem').first()
  // `[^]*` also matches line breaks between the label and the product name, which `.*` would not.
  await expect.poll(() => firstProduct.innerText()).toMatch(/讲解中[^]*百花蜂蜜/)
  desk.explainProduct(5)
  await expect.poll(() => firstProduct.innerText()).toMatch(/讲解中[^]*生肖灯笼/)
  // The label has to move, not multiply: the product that was explained before must have lost it.
  expect(await cart.getByText('讲解中').count()).toBe(1)
  await card.getByText('生肖灯笼').waitFor()
  desk.explainProduct(0)
  await cart.getByText('讲解中').waitFor({ state: 'detached' })

  await firstProduct.getByRole('button').click()
  // The product opens in a further iframe after that of the room, so the last one is the newest.
  const shopWindow = phone.locator('.screen iframe').last()
  await expect
    .poll(() => shopWindow.getAttribute('src'))
    .toMatch(/goods\.html\?id=.+&isFullScreen=1/)
  await phone.context().close()

  const page = await openInBrowser(DEFAULT_ROOM)
  await page.getByRole('button', { name: '宝贝口袋' }).click()
  const browserCart = page.getByRole('dialog', { name: '宝贝口袋' })
  await browserCart.getByText('去抢购').first().waitFor()
  desk.setShopVisible(false)
  await browserCart.waitFor({ state: 'hidden' })
  desk.setShopVisible()
})

test('a viewer can retry after the shop failed to load, and sees only the result of the last search', async () => {
  e2e.server.setFaults([{ path: '/goods-0-1.json', kind: 'fail' }])
  const page = await openInBrowser(PORTRAIT_ROOM)
  await page.getByRole('button', { name: '宝贝口袋' }).click()
  const cart = page.getByRole('dialog', { name: '宝贝口袋' })
  const retryButton = cart.getByRole('button', { name: '点击重试' })
  await retryButton.waitFor()
  // Replaces the failure above, so the retry succeeds. The delay hits one search request only: the
  // answer for 蜂蜜 comes after that for 毛巾.
  e2e.server.setFaults([{ path: '/getLiveShopList', kind: 'late', ms: 1500, times: 1 }])
  await retryButton.click()
  await cart.getByText('去抢购').first().waitFor()

  await cart.getByRole('button', { name: '搜索' }).click()
  const searchField = cart.getByRole('searchbox')
  await searchField.fill('  ')
  await searchField.press('Enter')
  await page.getByText('请输入搜索关键字').waitFor()
  await searchField.fill('蜂蜜')
  await searchField.press('Enter')
  await searchField.fill('毛巾')
  await searchField.press('Enter')
  await cart.getByText('共计1件商品').waitFor()
  // Longer than the delay of 1500 ms, so the late answer has had time to arrive. Without this wait
  // the next two checks could pass before it could do harm.
  await page.waitForTimeout(1600)
  expect(await cart.getByText('百花蜂蜜').isVisible()).toBe(false)
  expect(await cart.getByText('纯棉毛巾').first().isVisible()).toBe(true)

  // The first step back leaves the search, and the second one closes the shop.
  await page.goBack()
  await cart.getByRole('heading', { name: '宝贝口袋' }).waitFor()
  await page.goBack()
  await cart.waitFor({ state: 'hidden' })
})

test('a viewer who taps a product in a browser is sent to the host app', async () => {
  const page = await openInBrowser(PORTRAIT_ROOM)
  await page.getByRole('button', { name: '宝贝口袋' }).click()
  await page.getByRole('dialog').getByText('去抢购').first().click()
  await page.waitForURL((url) => !url.href.includes('LIVE/index.html'))
  expect(page.url()).not.toContain('goods.html')
})

test('a viewer finds a job by category, company and keyword, and applies for it', async () => {
  const { phone, room } = await openInPhone(JOBS_ROOM)
  const card = room.getByRole('article', { name: '讲解中的职位' })
  await card.getByText('新媒体编辑').waitFor()
  e2e.liveRooms.getDesk(JOBS_ROOM).explainJob(0)
  await card.waitFor({ state: 'detached' })

  const jobsButton = room.getByRole('button', { name: '职位列表' })
  await jobsButton.click()
  const list = room.getByRole('dialog', { name: '职位列表（8）' })
  // Counts only visible entries with the text 投递, so that hidden entries don't change the numbers.
  const jobs = list.getByRole('listitem').filter({ hasText: '投递' }).filter({ visible: true })
  await expect.poll(() => jobs.count()).toBe(8)
  await list.getByRole('button', { name: '生产制造' }).click()
  await expect.poll(() => jobs.count()).toBe(2)
  await list.getByRole('button', { name: '关闭' }).click()
  await list.waitFor({ state: 'hidden' })
  await jobsButton.click()
  await expect
    .poll(() => jobs.count(), { message: 'the category is reset when the list closes' })
    .toBe(8)

  await list.getByRole('tab', { name: '公司' }).click()
  await list.getByRole('button', { name: '云雾山茶业' }).click()
  // The array has one matcher, so this checks the number of jobs as well as the text.
  await expect.poll(() => jobs.allInnerTexts()).toEqual([expect.stringContaining('茶叶加工学徒')])
  await list.getByRole('button', { name: '搜索' }).click()
  await list.getByRole('searchbox').fill('机械')
  await list.getByRole('searchbox').press('Enter')
  // Two hits, though the selected company had one job: the search isn't limited to that company.
  await list.getByText('共计2个职位').waitFor()

  await jobs.filter({ hasText: '厂长助理' }).getByRole('button', { name: '投递' }).click()
  const details = room.getByRole('dialog', { name: '职位详情' })
  await details.getByText('面议').waitFor()
  await details.getByRole('button', { name: '立即投递' }).click()
  await details.waitFor({ state: 'hidden' })
  const jobWindow = phone.locator('.screen iframe').last()
  await expect.poll(() => jobWindow.getAttribute('src')).toMatch(/post\.html\?id=.+&delivery=1/)
})
