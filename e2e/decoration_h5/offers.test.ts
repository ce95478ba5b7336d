/*
 * Opens the page of offers and checks where taps on its products, coupons and merchants lead, then
 * how two other pages behave when product requests fail. The first test swaps the functions that
 * open windows for recorders, so the page stays in place and one run can click through the whole
 * table of links. The other two change the server's faults while the page is open and watch the
 * page recover. They read the server's request log or the visible text, since a failed request
 * leaves no other trace.
 */
import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { findTopWindow, useE2e } from '../setup.ts'

const e2e = useE2e()

/** Index of a block, selector of an element in the block, and the URL that a click on the element opens. */
const OFFER_LINKS: [block: number, selector: string, url: RegExp][] = [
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

/** Records the URLs that the page opens, in the host app or in a browser, instead of opening them. */
function recordOpenedUrls() {
  const openedUrls: string[] = []
  const { qvAppJSBridge: host } = window as unknown as {
    qvAppJSBridge?: { JSCallNative: (text: string) => void }
  }
  // The original function is kept before it is replaced. Calling host.JSCallNative from inside the
  // replacement would call the replacement itself without end.
  const callHost = host?.JSCallNative
  if (host) {
    host.JSCallNative = (text) => {
      const { actionName, parameters } = JSON.parse(text)
      // Only the request to open a window is swallowed. Other actions go on to the host with their
      // text unchanged, because the page may still need the answers.
      if (actionName === 'qvOpenWindow') openedUrls.push(parameters.url)
      else callHost!.call(host, text)
    }
  }
  // The array is put on window so that getOpenedUrls can read it in a later evaluate call. It
  // belongs to the current document, so a reload would lose both the records and the recorders.
  Object.assign(window, { openedUrls, open: (url: string) => openedUrls.push(url) })
}
const getOpenedUrls = (app: Frame) =>
  app.evaluate(() => (window as unknown as { openedUrls: string[] }).openedUrls)

test.each(['host', 'browser'])('each offer opens its page in: %s', async (environment) => {
  const page = 'decoration_h5/index.html#/?code=offers'
  const app =
    environment === 'browser'
      ? (await e2e.openWebPage(page)).mainFrame()
      : await findTopWindow(
          await e2e.openPhone(
            `?${new URLSearchParams({ open: `MediaConvergenceVelmor-${page}` })}`,
          ),
        )
  const blocks = app.locator('.composed-block')
  // Waiting for a drawn product makes sure that the app has started before its window functions
  // are replaced.
  await blocks.first().locator('.goods-tile').first().waitFor()
  await app.evaluate(recordOpenedUrls)

  // The index of a link is also the index of its URL in the record. The entry for '.coupon-centre'
  // is the seventh, so its URL is expected at openedUrls[6]. A click that opened nothing, or two
  // pages, would shift the entries that follow.
  for (const [index, [block, selector, url]] of OFFER_LINKS.entries()) {
    const element = blocks.nth(block).locator(selector).first()
    await blocks.nth(block).evaluate((element) => element.scrollIntoView())
    await element.click()
    // The URL may be recorded some time after the click. Until then the entry is undefined, the
    // match fails and the poll tries again.
    await expect
      .poll(async () => (await getOpenedUrls(app))[index], { message: selector })
      .toMatch(url)
  }
  // 26 hours are 1 day and 2 hours. The clock has already run for a moment, so it usually reads
  // 01:59:59 or less, and the pattern takes both 01 and 02.
  expect(await blocks.nth(8).innerText(), 'ends in 26 hours').toMatch(/1天 0[12]:\d\d:\d\d/)
  // A countdown whose end has passed stays at zero instead of going negative.
  expect(await blocks.nth(9).innerText(), 'has ended').toContain('00:00:00')
})

test('on a page without a tenant, blocks that the shops reject are hidden, but after an error they offer a retry', async () => {
  e2e.server.setFaults([{ path: 'customGoodsSearch', kind: 'fail' }])
  const { app } = await e2e.openInPhone('decoration_h5', '/?code=untenanted')
  const firstBlock = app.locator('.composed-block').first()
  const retryButton = firstBlock.getByRole('button', { name: '加载失败，点击重试' })
  await retryButton.waitFor()
  // The fault is lifted before the click, or the retry would fail in the same way and the button
  // would stay.
  e2e.server.setFaults([])
  await retryButton.click()
  // The retry now gets a proper answer, and the block gives up its text, button included. The next
  // step shows that the rest of the page is still there.
  await expect.poll(() => firstBlock.innerText()).toBe('')
  await app.getByText('编辑选的').waitFor()
})

/** Names of the tabs in the last block, "local life", each with a selector for its cards. */
const TABS = {
  团购: '.goods-card',
  商家: '.merchant-box',
  帖子: '.interest',
  身边: '.life-circle-item',
  文旅: '.news-waterfall',
  要闻: '.news-cell',
  社区: '.interest-circle-home',
}

test('a user scrolls on after a page of products has failed to load, and sees the content of all other tabs', async () => {
  const { app } = await e2e.openInPhone('decoration_h5', '/?code=rownel')
  const localLife = app.locator('.composed-block').last()
  // The page size of 20 picks out the requests of this list from others that go to the same path.
  const getGoodsRequests = () =>
    e2e.server.requests.filter(
      ({ path, json }) => path.includes('mall/goods') && json.pageSize === 20,
    )
  // Failed answers add nothing, so the result holds the numbers of the pages that arrived, in the
  // order of their requests.
  const getLoadedPages = () =>
    getGoodsRequests().flatMap(({ response, json }) =>
      (response as { status?: number }).status === 200 ? json.pageNum : [],
    )
  // The flag is handed over as an argument because the callback runs in the page and cannot see
  // variables of the test. True aligns the top of the block with the top of the view, false its
  // bottom with the bottom.
  const scroll = (toStart: boolean) =>
    localLife.evaluate((element, start) => element.scrollIntoView(start), toStart)

  await scroll(true)
  await localLife.locator('.goods-card').first().waitFor()
  e2e.server.setFaults([{ path: 'mall/goods', kind: 'fail' }])
  await scroll(false)
  // More than one request means that the next page was asked for while the fault was on. The list
  // of loaded pages must still be just [1].
  await expect.poll(() => getGoodsRequests().length).toBeGreaterThan(1)
  expect(getLoadedPages()).toEqual([1])
  e2e.server.setFaults([])
  await expect
    .poll(async () => {
      // Each try moves away from the end of the list and back to it, as a user would, until the
      // missing page is asked for again. The result [1, 2, 3] shows that page 2 was neither
      // skipped nor loaded twice; later pages are cut off by the slice.
      await scroll(true)
      await scroll(false)
      return getLoadedPages().slice(0, 3)
    })
    .toEqual([1, 2, 3])
  await scroll(true)

  for (const [name, card] of Object.entries(TABS)) {
    await localLife.getByRole('tab', { name }).click()
    await localLife.locator(card).first().waitFor()
  }
})
