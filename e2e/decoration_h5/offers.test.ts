import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

/** What is tapped among the offers, and what stands in the address of the window that it opens. */
const TAPS: [block: number, what: string, address: RegExp][] = [
  [0, '.goods-tile', /e-commerce\/goods\/goodsDetail\/index\?goodsSn=[^&]+&merchantId=\d/],
  [0, '.header-title button', /e-commerce\/selection\/goodsList\?groupId=7001/],
  [1, '.goods-tile >> nth=1', /special\/journey\.html\?goods=\d/],
  [2, '.goods-tile', /\/goods\/goodsDetail\/goodsDetail\?goodsId=\d+&goodsSn=/],
  [4, '.goods-tile', /merchantDetail\?mId=\d/],
  [5, '.coupon-card', /couponDetail\?couponId=\d/],
  [5, '.coupon-centre', /couponCenter\/couponCenter\?/],
  [6, '.coupon-card', /couponDetail\?couponId=\d/],
  [8, '.goods-tile', /e-commerce\/goods\/goodsDetail\/index\?goodsSn=/],
  [10, '.goods-tile', /\/goods\/goodsDetail\/goodsDetail\?goodsId=\d+&goodsSn=/],
  [11, '.masonry-card .goods-card', /e-commerce\/goods\/goodsDetail\/index\?goodsSn=/],
  [11, '.live-box button', /^https?:/],
  [12, '.masonry-card .goods-card', /\/goods\/goodsDetail\/goodsDetail\?goodsId=\d+&goodsSn=/],
  [13, '.merchant-box', /merchantDetail\?mId=\d/],
  [14, '.goods-tile', /e-commerce\/goods\/goodsDetail\/index\?goodsSn=/],
]

/** Notes what windows the page opens, in the host or in a browser, and keeps it in sight. */
function noteWindows() {
  const opened: string[] = []
  const { qvAppJSBridge: host } = window as unknown as {
    qvAppJSBridge?: { JSCallNative: (text: string) => void }
  }
  const send = host?.JSCallNative
  if (host) {
    host.JSCallNative = (text) => {
      const { actionName, parameters } = JSON.parse(text)
      if (actionName === 'qvOpenWindow') opened.push(parameters.url)
      else send!.call(host, text)
    }
  }
  Object.assign(window, { opened, open: (address: string) => opened.push(address) })
}
const openedIn = (app: Frame) =>
  app.evaluate(() => (window as unknown as { opened: string[] }).opened)

test.each(['host', 'browser'])('all that is on offer leads to its page: %s', async (place) => {
  const page = 'decoration_h5/index.html#/?code=offers'
  const app =
    place === 'browser'
      ? (await stage.web(page)).mainFrame()
      : await topWindow(
          await stage.phone(`?${new URLSearchParams({ open: `MediaConvergenceVelmor-${page}` })}`),
        )
  const blocks = app.locator('.composed-block')
  await blocks.first().locator('.goods-tile').first().waitFor()
  await app.evaluate(noteWindows)

  for (const [index, [block, what, address]] of TAPS.entries()) {
    const tapped = blocks.nth(block).locator(what).first()
    await blocks.nth(block).evaluate((element) => element.scrollIntoView())
    await tapped.click()
    await expect.poll(async () => (await openedIn(app))[index], { message: what }).toMatch(address)
  }
  expect(await blocks.nth(8).innerText(), 'ends in 26 hours').toMatch(/1天 0[12]:\d\d:\d\d/)
  expect(await blocks.nth(9).innerText(), 'is over').toContain('00:00:00')
})

/** The tabs of local life, and the cards in which each shows its entries. */
const TABS = {
  团购: '.goods-card',
  商家: '.merchant-box',
  帖子: '.interest',
  身边: '.life-circle-item',
  文旅: '.news-waterfall',
  要闻: '.news-cell',
  社区: '.interest-circle-home',
}

test('local life shows all its kinds, and goes on where a page failed', async () => {
  const { app } = await stage.inPhone('decoration_h5', '/?code=rownel')
  const life = app.locator('.composed-block').last()
  const calls = () =>
    stage.centre.calls.filter(
      ({ path, json }) => path.includes('mall/goods') && json.pageSize === 20,
    )
  const pages = () =>
    calls().flatMap(({ answer, json }) =>
      (answer as { status?: number }).status === 200 ? json.pageNum : [],
    )
  const scroll = (toStart: boolean) =>
    life.evaluate((element, start) => element.scrollIntoView(start), toStart)

  await scroll(true)
  await life.locator('.goods-card').first().waitFor()
  stage.centre.trouble([{ path: 'mall/goods', kind: 'fail' }])
  await scroll(false)
  await expect.poll(() => calls().length).toBeGreaterThan(1)
  expect(pages()).toEqual([1])
  stage.centre.trouble([])
  await expect
    .poll(async () => {
      await scroll(true)
      await scroll(false)
      return pages().slice(0, 3)
    })
    .toEqual([1, 2, 3])
  await scroll(true)

  for (const [name, card] of Object.entries(TABS)) {
    await life.getByRole('tab', { name }).click()
    await life.locator(card).first().waitFor()
  }
})
