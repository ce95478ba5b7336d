import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { drag } from '../gestures.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

const inPhone = (code: string) =>
  stage.inPhone('decoration_h5', `/?code=${code}`, { site: 'rownel' })

const chosenTab = (app: Frame) => app.locator('[role=tab][aria-selected=true]').innerText()

/** The page's channels side by side, with what is seen of the chosen one. */
async function openChannels() {
  const { page, app } = await inPhone('news')
  const tab = (name: string) => app.getByRole('tab', { name, exact: true })
  const list = app.locator('.tabbed-content-strip + div')
  const news = list.locator('.news-item')
  await tab('时政').evaluate((one) => one.scrollIntoView())
  await news.first().waitFor()
  return { page, app, tab, list, news }
}

test('fingers pass over a link among channels, and a tap only opens it', async () => {
  const { page, app, tab, list, news } = await openChannels()
  await drag(list, { from: { x: 250, y: 40 }, across: -200 })
  await expect.poll(() => chosenTab(app)).toBe('曝光台')
  await news.first().waitFor()
  await drag(list, { from: { x: 250, y: 40 }, across: -200 })
  await expect.poll(() => chosenTab(app)).toBe('小视频')
  await list.locator('.upright-film').first().waitFor()

  await tab('专题页').click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('/special/journey.html')
  await page.getByTitle('返回').last().click()
  await expect.poll(() => topWindow(page)).toBe(app)
  expect(await chosenTab(app)).toBe('小视频')
})

test('a channel shows its own news, and all of them', async () => {
  const { page, app, tab, news } = await openChannels()
  const asked = () => stage.centre.calls.filter(({ path }) => path.endsWith('/getContentList'))

  // The answer for the former tab comes last.
  stage.centre.trouble([{ path: 'getContentList', kind: 'late', ms: 1200, times: 1 }])
  const before = asked().length
  await tab('曝光台').click()
  await expect.poll(() => asked().length).toBe(before + 1)
  await tab('文旅').click()
  await news.first().waitFor()
  const titles = await news.allInnerTexts()
  await page.waitForTimeout(1300)
  expect(await news.allInnerTexts()).toEqual(titles)

  // The second page fails once, and comes when the reader is at the end again.
  stage.centre.trouble([{ path: 'getContentList', kind: 'fail', times: 1 }])
  const pages = () =>
    asked()
      .slice(before + 1, before + 4)
      .map(({ query }) => Number(query.pageNum))
  const content = app.locator('.composed-page')
  await expect
    .poll(async () => {
      await content.evaluate((all) => all.scrollIntoView({ block: 'start' }))
      await page.waitForTimeout(100)
      await content.evaluate((all) => all.scrollIntoView({ block: 'end' }))
      return news.count()
    })
    .toBeGreaterThan(titles.length)
  expect(pages()).toEqual([1, 2, 2])
  expect((await news.allInnerTexts()).slice(0, titles.length)).toEqual(titles)
})

test('upright films play in a row in the phone, and a browser says that they do', async () => {
  const { page, app } = await inPhone('films')
  await app.locator('.film-upright').nth(2).click()
  const told = () =>
    page.evaluate(() => {
      const { phone } = window as unknown as { phone: Phone }
      return phone.calls.find(({ action }) => action === 'shortVideoPlayList')?.parameters
    })
  await expect.poll(told).toMatchObject({ index: 2, list: expect.any(Array) })

  // Their pages are the phone's; lives have one on the web.
  const web = await stage.web('decoration_h5/index.html#/?code=films')
  await web.locator('.film-upright').nth(2).click()
  await web.getByText('请在客户端打开').waitFor()
  const [live] = await Promise.all([
    web.waitForEvent('popup'),
    web.locator('.live-card').first().click(),
  ])
  expect(live.url()).toContain('liveId=')
})

test('places tell how far they are from the place that was picked', async () => {
  const { page, app } = await inPhone('localLife')
  const nearest = app.locator('.life-circle-item').first()
  await nearest.scrollIntoViewIfNeeded()
  expect(await nearest.innerText()).toMatch(/人民公园东门[^]*距离0m/)

  await page.evaluate(
    (link) => (window as unknown as { phone: Phone }).phone.open(link),
    'MediaConvergenceVelmor-decoration_h5#/pages/chooseAddress/index?hideTopView=1&showstatusbar=0',
  )
  await expect.poll(() => topWindow(page)).not.toBe(app)
  const picker = await topWindow(page)
  await picker.getByPlaceholder('请输入要搜索的地址').fill('儿童乐园')
  await picker.locator('.address-search .place-row').first().click()
  await picker.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => topWindow(page)).toBe(app)
  await expect.poll(() => nearest.innerText()).toMatch(/儿童乐园[^]*距离0m/)
})
