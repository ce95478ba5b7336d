/*
 * Checks how a composed page opens, loads, refreshes and recovers, in the phone's host apps and in
 * a plain browser. Most tests open the page with code "all" and take one line of its text as the
 * sign that it is drawn. Trouble is made through delays at the centre, aborted requests or a
 * network that is switched off, and has to be set before the step that it should disturb. Fixed
 * waits stand where a test must show that something does not happen, as there is no event to wait
 * for.
 */
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { drag } from '../gestures.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

const BLOCKS = '.composed-block'

test.each(['host', 'weChat', 'alipay', 'browser'])('a page opens in: %s', async (place) => {
  const route = 'index.html#/?code=all'
  // The link is encoded as a parameter, so its own "#" and "?" do not end the phone's query early.
  const page = await (place === 'browser'
    ? stage.web(`decoration_h5/${route}`)
    : stage.phone(
        `?${new URLSearchParams({ app: place, open: `MediaConvergenceVelmor-decoration_h5/${route}` })}`,
      ))
  // In a browser the page is the document itself, while in the phone it is a frame inside the
  // phone's page.
  const app = place === 'browser' ? page.mainFrame() : await topWindow(page)
  await app.getByText('公交实时查询').waitFor()
  expect(await app.title()).toBe('乐享生活')
  await expect.poll(() => app.locator(BLOCKS).count()).toBe(22) // those below come after the texts

  const [left, right] = await Promise.all(
    [3, 4].map((index) => app.locator(BLOCKS).nth(index).boundingBox()),
  )
  expect(right!.y, 'two halves share a row').toBe(left!.y)
  // A block counts as drawn once its first child has children of its own. Fewer than 12 of the 22
  // may be, so blocks out of sight cost nothing yet.
  const drawn = await app
    .locator(BLOCKS)
    .evaluateAll((all) => all.filter((one) => one.firstElementChild!.childElementCount).length)
  expect(drawn, 'blocks far below wait').toBeLessThan(12)
})

test('a skeleton as wide as the page stands in for it', async () => {
  // The delay has to be in place before the page opens. It holds the content back for 1.5 seconds,
  // long enough to measure the skeleton.
  stage.centre.trouble([{ path: 'assembly_content', kind: 'late', ms: 1500 }])
  const { app } = await stage.inPhone('decoration_h5', '/?code=all')
  const skeleton = await app.getByRole('status', { name: '加载中' }).boundingBox()
  expect(skeleton!.width).toBe(375)
  await app.getByText('公交实时查询').waitFor()
})

test('code that was lost comes by itself, and its block keeps its place until then', async () => {
  // The phone is started without a page, so that the route below is ready before the page asks for
  // its first script.
  const page = await stage.phone()
  // The star stands for the part of the file name that changes with each build.
  const code = '**/assets/{ImgDouble,NewsRecommend}-*.js'
  await page.route(code, (request) => request.abort())
  await page.evaluate(
    (link) => (window as unknown as { phone: Phone }).phone.open(link),
    'MediaConvergenceVelmor-decoration_h5/index.html#/?code=all',
  )
  const app = await topWindow(page)
  await app.getByText('公交实时查询').waitFor()
  // The requests need time to fail. Without the wait, the missing pictures could simply be
  // pictures that are not there yet.
  await page.waitForTimeout(1000)
  const lost = [3, 5].map((index) => app.locator(BLOCKS).nth(index))
  for (const block of lost) {
    expect(await block.locator('img').count()).toBe(0)
    // A block without its code must still take up room, or the blocks below would jump when it
    // arrives.
    expect((await block.boundingBox())!.height).toBeGreaterThan(100)
  }
  await page.unroute(code)
  // Nothing is reloaded or clicked here: the pictures appear only if the page asks for the lost
  // code again.
  for (const block of lost) await block.locator('img').first().waitFor()
})

test('a gap in the network leaves nothing blank, nor takes the page when it is pulled down', async () => {
  const page = await stage.web('decoration_h5/index.html#/?code=all')
  await page.getByText('公交实时查询').waitFor()
  await page.waitForTimeout(1500) // in which the page's code is fetched ahead
  await page.context().setOffline(true)
  // The pull starts a refresh that cannot succeed. The page has to report the failure and keep its
  // blocks, which the next steps use.
  await drag(page.locator('body'), { from: { x: 180, y: 300 }, down: 200 })
  await page.getByText('页面加载失败').waitFor()

  const lives = page.locator(BLOCKS).nth(17)
  await lives.evaluate((block) => block.scrollIntoView())
  // The heading is drawn without the network, while the content below it shows that it is loading.
  await lives.getByText('正在直播').waitFor()
  await lives.getByRole('status', { name: '加载中' }).waitFor()
  await page.waitForTimeout(500) // by then its question is lost
  await page.context().setOffline(false)
  // The content has to come once the connection is back, with no tap by the user.
  await lives.getByText('直播带岗').waitFor()
})

test('a page that is pulled down keeps its height meanwhile', async () => {
  const { page, app } = await stage.inPhone('decoration_h5', '/?code=all')
  // A trial click waits until the text is visible, still and not covered, but does not click it.
  await app.getByText('公交实时查询').click({ trial: true })
  // The height is measured only after this picture has arrived, as a page that is still filling
  // would give too low a value to compare with.
  await app.locator(BLOCKS).nth(3).locator('img').first().waitFor()
  const heightOf = () => app.locator('.composed-page').evaluate((content) => content.clientHeight)
  const before = await heightOf()
  // The delay keeps the refresh unfinished for a second, in which the height can be measured.
  stage.centre.trouble([{ path: 'appListByClassId', kind: 'late', ms: 1000 }])
  const asked = () =>
    stage.centre.calls.filter(({ path }) => path.includes('appListByClassId')).length
  const first = asked()
  await drag(page.locator('body'), { from: { x: 180, y: 300 }, down: 200 })
  await app.getByText('刷新成功').waitFor()
  // A new request shows that the refreshed blocks are loading again. With their answer still held
  // back, a page of 3000 pixels must stay above 2700.
  await expect.poll(asked).toBeGreaterThan(first)
  expect(await heightOf()).toBeGreaterThan(before * 0.9)
  await app.getByText('公交实时查询').waitFor()
})

test('the page comes though the host answers only the second time', async () => {
  const open = 'MediaConvergenceVelmor-decoration_h5/index.html#/?code=all'
  const page = await stage.phone(`?${new URLSearchParams({ silent: 'first', open })}`)
  await (await topWindow(page)).getByText('公交实时查询').waitFor()
})

test('a hostile page runs nothing and covers nothing', async () => {
  const page = await stage.web('decoration_h5/index.html#/?code=hostile')
  const opened: string[] = []
  // A dialog stops the page until it is handled, so it is noted and then dismissed.
  page.on('dialog', async (dialog) => {
    opened.push(dialog.message())
    await dialog.dismiss()
  })
  page.on('popup', (window) => opened.push(window.url()))
  // The braces must appear as they were written; a page that evaluated them would show 49.
  await page.getByText('{{ 7 * 7 }}').waitFor()
  await page.locator(`${BLOCKS} >> nth=0`).locator('button').last().click()
  // A dialog or window could come a little after the click, so the empty list counts only after a
  // pause.
  await page.waitForTimeout(300)
  expect(opened).toEqual([])
  expect(await page.title()).toBe('不安全的页面')

  // The computed style counts whichever way the position was set. An element with a fixed position
  // could leave its block and lie over the page.
  const escaped = await page
    .locator(`${BLOCKS} *`)
    .evaluateAll((all) => all.filter((one) => getComputedStyle(one).position === 'fixed').length)
  expect(escaped).toBe(0)
})

test('blocks that were never filled leave the others alone, and a page without anything says so', async () => {
  const { page, app } = await stage.inPhone('decoration_h5', '/?code=unfilled', { site: 'rownel' })
  const errors: string[] = []
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()))
  const last = app.locator(BLOCKS).last().locator('.news-item')
  await expect
    .poll(async () => {
      // Blocks above may grow while they load and push the last one out of view, so each try
      // scrolls again.
      await app.locator(BLOCKS).last().scrollIntoViewIfNeeded()
      return last.count()
    })
    .toBeGreaterThan(0)
  expect(errors.filter((text) => text.includes('TypeError'))).toEqual([])

  const nothing = await stage.inPhone('decoration_h5', '/?code=nothing', { site: 'rownel' })
  await nothing.app.getByText('暂无内容').waitFor()
  await nothing.app.getByRole('button', { name: '重新加载' }).click()

  const { app: late } = await stage.inPhone('decoration_h5', '/?code=late', { site: 'rownel' })
  // With two selectors, the first match is the one that stands first in the document. It must be
  // news, so what has arrived is shown above the blocks still loading.
  const first = late.locator('.news-item, .load-state').first()
  expect(await first.getAttribute('class'), 'what stands below is still to come').toContain('news')
})
