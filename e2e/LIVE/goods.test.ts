/*
 * Checks the lists a live room offers, goods in a shop and vacancies on a job board, from the
 * highlighted card through searching and filtering to the page that opens for a chosen entry. The
 * streamer's side is played through the room's desk, which changes the explained item while a
 * viewer has the list open. In the mock phone the chosen page opens in a further iframe next to
 * the room's, while a plain browser is led away to the app instead. Server faults stand in for
 * failing and slow answers.
 */
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()
const [SHOP, PORTRAIT, JOBS] = [4043, 4001, 4016]

/**
 * The address contains `#` and `?`, so it is encoded; a bare `#` would cut off the phone's query.
 * `room` is bound to the first iframe and keeps pointing at the room when another page opens after
 * it, which the tests find as the last iframe.
 */
async function inApp(liveId: number) {
  const address = encodeURIComponent(`MediaConvergenceVelmor-LIVE#/?liveId=${liveId}`)
  const phone = await stage.phone(`?open=${address}`)
  return { phone, room: phone.frameLocator('.screen iframe').first() }
}
const web = (liveId: number) => stage.web(`LIVE/index.html#/?liveId=${liveId}`)

test('what the streamer explains leads the list, also while people look at it', async () => {
  const desk = stage.rooms.of(SHOP)
  // Set before the room opens, so the card has to come from the state the room finds on arrival.
  // The later change to 5 tests the update of an open room.
  desk.explainGoods(2)
  const { phone, room } = await inApp(SHOP)
  const card = room.getByRole('article', { name: '讲解中的商品' })
  await card.getByText('农家百花蜂蜜').waitFor()
  await card.getByRole('button', { name: '关闭' }).click()
  await card.waitFor({ state: 'detached' })

  await room.getByRole('button', { name: '宝贝口袋' }).click()
  const cart = room.getByRole('dialog', { name: '宝贝口袋' })
  const first = cart.getByRole('listitem').first()
  // `[^]*` also matches line breaks, which `innerText` puts between the parts of an entry. The
  // label and the name must both be in the first entry.
  await expect.poll(() => first.innerText()).toMatch(/讲解中[^]*百花蜂蜜/)
  desk.explainGoods(5)
  await expect.poll(() => first.innerText()).toMatch(/讲解中[^]*生肖灯笼/)
  // The label has to move, not spread: after the change from 2 to 5, one entry carries it.
  expect(await cart.getByText('讲解中').count()).toBe(1)
  // The viewer closed the card for the earlier item, but a newly explained one brings it back.
  await card.getByText('生肖灯笼').waitFor()
  desk.explainGoods(0)
  await cart.getByText('讲解中').waitFor({ state: 'detached' })

  await first.getByRole('button').click()
  const shop = phone.locator('.screen iframe').last()
  await expect.poll(() => shop.getAttribute('src')).toMatch(/goods\.html\?id=.+&isFullScreen=1/)
  await phone.context().close()

  const page = await web(SHOP)
  await page.getByRole('button', { name: '宝贝口袋' }).click()
  const sheet = page.getByRole('dialog', { name: '宝贝口袋' })
  await sheet.getByText('去抢购').first().waitFor()
  desk.showShop(false)
  await sheet.waitFor({ state: 'hidden' })
  // The desk's state outlasts the page, so the shop is switched on again for whoever opens this
  // room next.
  desk.showShop()
})

test('a shop that fails is no empty one, and a late answer finds nothing any more', async () => {
  stage.centre.trouble([{ path: '/goods-0-1.json', kind: 'fail' }])
  const page = await web(PORTRAIT)
  await page.getByRole('button', { name: '宝贝口袋' }).click()
  const cart = page.getByRole('dialog', { name: '宝贝口袋' })
  const retry = cart.getByRole('button', { name: '点击重试' })
  await retry.waitFor()
  // Takes the place of the failure, so that the retry can succeed. With `times: 1`, one answer is
  // held for 1500 ms and later ones come at once.
  stage.centre.trouble([{ path: '/getLiveShopList', kind: 'late', ms: 1500, times: 1 }])
  await retry.click()
  await cart.getByText('去抢购').first().waitFor()

  await cart.getByRole('button', { name: '搜索' }).click()
  const field = cart.getByRole('searchbox')
  // Spaces alone count as no keyword and lead to the hint.
  await field.fill('  ')
  await field.press('Enter')
  await page.getByText('请输入搜索关键字').waitFor()
  await field.fill('蜂蜜')
  await field.press('Enter')
  // The second search starts without waiting for the first, so the answers may arrive in the wrong
  // order.
  await field.fill('毛巾')
  await field.press('Enter')
  await cart.getByText('共计1件商品').waitFor()
  // Longer than the delay of 1500 ms, so a late answer has arrived by now. It must not replace the
  // result of the newer search.
  await page.waitForTimeout(1600)
  expect(await cart.getByText('百花蜂蜜').isVisible()).toBe(false)
  expect(await cart.getByText('纯棉毛巾').first().isVisible()).toBe(true)

  // Search and list each take one step of the browser's history: the first step back returns to
  // the full list, the second closes it.
  await page.goBack()
  await cart.getByRole('heading', { name: '宝贝口袋' }).waitFor()
  await page.goBack()
  await cart.waitFor({ state: 'hidden' })
})

test('a browser leads into the app in place of the shop', async () => {
  const page = await web(PORTRAIT)
  await page.getByRole('button', { name: '宝贝口袋' }).click()
  await page.getByRole('dialog').getByText('去抢购').first().click()
  // Where the browser ends up is left open; it has to leave the room and must not land on the page
  // of the goods.
  await page.waitForURL((address) => !address.href.includes('LIVE/index.html'))
  expect(page.url()).not.toContain('goods.html')
})

test('a vacancy is found by category, company and keyword, and applied for', async () => {
  const { phone, room } = await inApp(JOBS)
  const card = room.getByRole('article', { name: '讲解中的职位' })
  await card.getByText('新媒体编辑').waitFor()
  stage.rooms.of(JOBS).explainJob(0)
  await card.waitFor({ state: 'detached' })

  const entry = room.getByRole('button', { name: '职位列表' })
  await entry.click()
  const list = room.getByRole('dialog', { name: '职位列表（8）' })
  // Companies and hidden entries may be list items too. Requiring the apply label and visibility
  // leaves the vacancies on display.
  const jobs = list.getByRole('listitem').filter({ hasText: '投递' }).filter({ visible: true })
  await expect.poll(() => jobs.count()).toBe(8)
  await list.getByRole('button', { name: '生产制造' }).click()
  await expect.poll(() => jobs.count()).toBe(2)
  await list.getByRole('button', { name: '关闭' }).click()
  await list.waitFor({ state: 'hidden' })
  // Reopening must drop the chosen category, so the count goes from 2 back to 8.
  await entry.click()
  await expect.poll(() => jobs.count(), { message: 'it begins anew' }).toBe(8)

  await list.getByRole('tab', { name: '公司' }).click()
  await list.getByRole('button', { name: '云雾山茶业' }).click()
  // Comparing with an array of one element checks the number of entries as well as the text.
  await expect.poll(() => jobs.allInnerTexts()).toEqual([expect.stringContaining('茶叶加工学徒')])
  await list.getByRole('button', { name: '搜索' }).click()
  await list.getByRole('searchbox').fill('机械')
  await list.getByRole('searchbox').press('Enter')
  await list.getByText('共计2个职位').waitFor()

  await jobs.filter({ hasText: '厂长助理' }).getByRole('button', { name: '投递' }).click()
  const details = room.getByRole('dialog', { name: '职位详情' })
  await details.getByText('面议').waitFor()
  // Applying takes two steps: the button in the list opens the details, and the one there opens
  // the site, with `delivery=1` in its address.
  await details.getByRole('button', { name: '立即投递' }).click()
  await details.waitFor({ state: 'hidden' })
  const site = phone.locator('.screen iframe').last()
  await expect.poll(() => site.getAttribute('src')).toMatch(/post\.html\?id=.+&delivery=1/)
})
