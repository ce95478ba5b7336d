/*
 * Opens pages that are composed of blocks and checks them from the first skeleton to a refresh, in
 * several hosts and in a browser. Many blocks are added, rendered and filled only as the user gets
 * near them, so tests scroll to a block or poll for it before they judge it. Faults on the server,
 * blocked code files and an offline browser interrupt the loading at different stages. In most of
 * these cases the page must recover without a tap.
 */
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { drag } from '../gestures.ts'
import { findTopWindow, useE2e } from '../setup.ts'

const e2e = useE2e()

const BLOCKS = '.composed-block'

test.each(['host', 'weChat', 'alipay', 'browser'])(
  'a composed page opens in: %s',
  async (environment) => {
    const route = 'index.html#/?code=all'
    const page = await (environment === 'browser'
      ? e2e.openWebPage(`decoration_h5/${route}`)
      : e2e.openPhone(
          `?${new URLSearchParams({ app: environment, open: `MediaConvergenceVelmor-decoration_h5/${route}` })}`,
        ))
    // In a browser the app is the page itself, while in a host it is a frame within it. Both offer
    // the same methods, so the checks below fit both.
    const app = environment === 'browser' ? page.mainFrame() : await findTopWindow(page)
    await app.getByText('公交实时查询').waitFor()
    expect(await app.title()).toBe('乐享生活')
    await expect.poll(() => app.locator(BLOCKS).count()).toBe(22) // blocks further down are added later

    const [leftBlock, rightBlock] = await Promise.all(
      [3, 4].map((index) => app.locator(BLOCKS).nth(index).boundingBox()),
    )
    expect(rightBlock!.y, 'two blocks of half the width share a row').toBe(leftBlock!.y)
    // Each block has a wrapper from the start. One whose wrapper has no children has its place on
    // the page but no content yet.
    const renderedCount = await app
      .locator(BLOCKS)
      .evaluateAll(
        (blocks) => blocks.filter((block) => block.firstElementChild!.childElementCount).length,
      )
    expect(renderedCount, 'blocks far below are not rendered yet').toBeLessThan(12)
  },
)

test('a skeleton as wide as the page is shown while the page loads', async () => {
  // The delay keeps the skeleton on the screen long enough to be measured.
  e2e.server.setFaults([{ path: 'assembly_content', kind: 'late', ms: 1500 }])
  const { app } = await e2e.openInPhone('decoration_h5', '/?code=all')
  const skeleton = await app.getByRole('status', { name: '加载中' }).boundingBox()
  expect(skeleton!.width).toBe(375)
  await app.getByText('公交实时查询').waitFor()
})

test('a block whose code failed to load keeps its height, and loads as soon as the code is available', async () => {
  // The phone starts without an app, so that the code files are blocked before the app asks for
  // them.
  const page = await e2e.openPhone()
  const codeFiles = '**/assets/{ImgDouble,NewsRecommend}-*.js'
  await page.route(codeFiles, (route) => route.abort())
  await page.evaluate(
    (link) => (window as unknown as { phone: Phone }).phone.open(link),
    'MediaConvergenceVelmor-decoration_h5/index.html#/?code=all',
  )
  const app = await findTopWindow(page)
  await app.getByText('公交实时查询').waitFor()
  await page.waitForTimeout(1000)
  const blocks = [3, 5].map((index) => app.locator(BLOCKS).nth(index))
  for (const block of blocks) {
    expect(await block.locator('img').count()).toBe(0)
    // A block that collapsed would make the content below it jump, both now and when its code
    // arrives.
    expect((await block.boundingBox())!.height).toBeGreaterThan(100)
  }
  // There is no reload or tap after this, so the blocks must try again by themselves.
  await page.unroute(codeFiles)
  for (const block of blocks) await block.locator('img').first().waitFor()
})

test('a user who pulls the page down while offline keeps its content, and new blocks load when the network is back', async () => {
  const page = await e2e.openWebPage('decoration_h5/index.html#/?code=all')
  await page.getByText('公交实时查询').waitFor()
  await page.waitForTimeout(1500) // until the page has preloaded its code
  await page.context().setOffline(true)
  await drag(page.locator('body'), { from: { x: 180, y: 300 }, down: 200 })
  await page.getByText('页面加载失败').waitFor()

  const liveBlock = page.locator(BLOCKS).nth(17)
  // The block comes into view only while offline. Its heading can appear because the code is
  // already there, but its items need a request, which fails.
  await liveBlock.evaluate((block) => block.scrollIntoView())
  await liveBlock.getByText('正在直播').waitFor()
  await liveBlock.getByRole('status', { name: '加载中' }).waitFor()
  await page.waitForTimeout(500) // until its request has failed
  await page.context().setOffline(false)
  await liveBlock.getByText('直播带岗').waitFor()
})

test('lists and services load by themselves after a gap in the network, and also if the user was already offered a retry', async () => {
  const requests = ['customGoodsSearch', 'appListByClassId']
  // Each of the two requests gets its own fault, so with 3 as the number, both are lost three
  // times.
  const setFaults = (kind: 'lost' | 'fail', times?: number) =>
    e2e.server.setFaults(requests.map((path) => ({ path, kind, times })))
  const options = { site: 'rownel' }

  setFaults('lost', 3)
  const { app } = await e2e.openInPhone('decoration_h5', '/?code=all', options)
  await app.getByText('公交实时查询').waitFor()
  // The first part never touches a retry button: the app has to bridge the lost answers alone.
  const { app: listPage } = await e2e.openInPhone('decoration_h5', '/?code=wall', options)
  await listPage.locator('.goods-card').first().waitFor()

  setFaults('fail')
  const { app: failedPage } = await e2e.openInPhone('decoration_h5', '/?code=all', options)
  const services = failedPage.locator(BLOCKS).nth(1)
  await services.getByText('加载失败，点击重试').waitFor()
  const localLife = failedPage.locator(BLOCKS).nth(21)
  // Blocks are added step by step, so the last one may not exist yet and could not be scrolled to.
  await expect.poll(() => localLife.count()).toBe(1)
  await localLife.scrollIntoViewIfNeeded()
  await localLife.getByText('加载失败，点击重试').waitFor()
  // The retry is on offer in both blocks, but nobody taps it. Both must still fill up now that the
  // server answers.
  e2e.server.setFaults([])
  await localLife.locator('.goods-card').first().waitFor()
  await services.getByText('公交实时查询').waitFor()
})

test('a page keeps its height while the user refreshes it', async () => {
  const { page, app } = await e2e.openInPhone('decoration_h5', '/?code=all')
  // A trial click does not click. It waits until the element is visible, at rest and not covered,
  // which means the page is ready.
  await app.getByText('公交实时查询').click({ trial: true })
  await app.locator(BLOCKS).nth(3).locator('img').first().waitFor()
  const getHeight = () => app.locator('.composed-page').evaluate((content) => content.clientHeight)
  const previousHeight = await getHeight()
  // Keeps the services loading while the height is measured, as the answer takes a second.
  e2e.server.setFaults([{ path: 'appListByClassId', kind: 'late', ms: 1000 }])
  const countRequests = () =>
    e2e.server.requests.filter(({ path }) => path.includes('appListByClassId')).length
  const previousCount = countRequests()
  await drag(page.locator('body'), { from: { x: 180, y: 300 }, down: 200 })
  await app.getByText('刷新成功').waitFor()
  // Proves that the refresh has really asked again. Otherwise the height would be that of a page
  // which never changed.
  await expect.poll(countRequests).toBeGreaterThan(previousCount)
  // Allows for small changes: a page of 2000 px must stay above 1800 px.
  expect(await getHeight()).toBeGreaterThan(previousHeight * 0.9)
  await app.getByText('公交实时查询').waitFor()
})

test('a page opens even if the host app responds only to the second call', async () => {
  const link = 'MediaConvergenceVelmor-decoration_h5/index.html#/?code=all'
  const page = await e2e.openPhone(`?${new URLSearchParams({ silent: 'first', open: link })}`)
  await (await findTopWindow(page)).getByText('公交实时查询').waitFor()
})

test('a page with malicious content runs no scripts, and covers nothing outside its blocks', async () => {
  const page = await e2e.openWebPage('decoration_h5/index.html#/?code=hostile')
  const dialogsAndPopups: string[] = []
  page.on('dialog', async (dialog) => {
    // With a listener in place, Playwright leaves dialogs to it, and the page would hang until one
    // is dismissed.
    dialogsAndPopups.push(dialog.message())
    await dialog.dismiss()
  })
  page.on('popup', (popup) => dialogsAndPopups.push(popup.url()))
  // The braces must appear as they were written. If the text were compiled as a template, it would
  // read 49.
  await page.getByText('{{ 7 * 7 }}').waitFor()
  // The tap gives a script behind the button its chance to run, and the pause after it lets a
  // dialog or popup show up.
  await page.locator(`${BLOCKS} >> nth=0`).locator('button').last().click()
  await page.waitForTimeout(300)
  expect(dialogsAndPopups).toEqual([])
  expect(await page.title()).toBe('不安全的页面')

  // Looks at computed styles, so it does not matter whether a position comes from an attribute or
  // a style sheet.
  const fixedCount = await page
    .locator(`${BLOCKS} *`)
    .evaluateAll(
      (elements) =>
        elements.filter((element) => getComputedStyle(element).position === 'fixed').length,
    )
  expect(fixedCount).toBe(0)
})

test('blocks without data do not affect the others, and a page without blocks shows that it is empty', async () => {
  const { page, app } = await e2e.openInPhone('decoration_h5', '/?code=unfilled', {
    site: 'rownel',
  })
  const errors: string[] = []
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()))
  const lastItems = app.locator(BLOCKS).last().locator('.news-item')
  await expect
    .poll(async () => {
      // The last block changes while further ones are added, so each try scrolls to whichever is
      // last at that time.
      await app.locator(BLOCKS).last().scrollIntoViewIfNeeded()
      return lastItems.count()
    })
    .toBeGreaterThan(0)
  // Only type errors count, as other messages may appear in the console for blocks without data.
  expect(errors.filter((text) => text.includes('TypeError'))).toEqual([])

  const emptyPage = await e2e.openInPhone('decoration_h5', '/?code=nothing', { site: 'rownel' })
  await emptyPage.app.getByText('暂无内容').waitFor()
  await emptyPage.app.getByRole('button', { name: '重新加载' }).click()

  const { app: latePage } = await e2e.openInPhone('decoration_h5', '/?code=late', {
    site: 'rownel',
  })
  // Waits for whichever appears first, a news item or a loading message, and tells them apart by
  // the class. A message that the page is empty would fail here.
  const firstElement = latePage.locator('.news-item, .load-state').first()
  expect(
    await firstElement.getAttribute('class'),
    'no message about an empty page while blocks are loading',
  ).toContain('news')
})
