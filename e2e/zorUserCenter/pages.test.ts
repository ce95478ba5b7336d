import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { drag } from '../gestures.ts'
import { topWindow, useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const open = (route: string, user?: string, site = 'ferrin') =>
  stage.inPhone('zorUserCenter', route, { user, site })
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

test('interests are saved once, in the order of their bubbles', async () => {
  stage.centre.trouble([{ path: 'saveUserTags', kind: 'expired', times: 1 }])
  const { page, app } = await open('/pages/about/interest-selection')
  const bubbles = app.getByRole('checkbox')
  const start = app.getByRole('button', { name: '开启溯岭红' })
  await expect.poll(() => bubbles.count()).toBe(12)
  const words = await bubbles.allInnerTexts()

  for (const place of [5, 2, 0, 2]) await bubbles.nth(place).click()
  await bubbles.nth(5).click()
  await start.click()
  await app.getByText('请至少选择2个兴趣内容').waitFor()
  await bubbles.nth(5).click()
  await start.click()
  await app.getByText('保存失败，请稍后重试').waitFor()
  await start.dblclick()
  await app.getByText('保存成功').waitFor()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
  const sent = callsOf('saveUserTags').map(({ json }) => json.tag)
  expect(sent).toEqual([
    [words[0], words[5]],
    [words[0], words[5]],
  ])
})

test('without anything to choose from, the interests go by themselves', async () => {
  const open = 'MediaConvergenceVelmor-zorUserCenter#/pages/about/interest-selection'
  const page = await stage.phone(`?${new URLSearchParams({ site: 'merrow', open })}`)
  await expect.poll(() => callsOf('hotWords.json').at(-1)?.answer).toEqual([])
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
})

test('towns that can’t be loaded can be tried again, and open in the phone', async () => {
  stage.centre.trouble([{ path: 'xiangzhen', kind: 'fail', times: 1 }])
  const { page, app } = await open('/pages/town/town-list?alias=xiangzhen')
  await app.getByText('点击重试').click()
  await app.getByText('已经全部加载完毕').waitFor()

  stage.centre.trouble([{ path: 'xiangzhen', kind: 'fail', times: 1 }])
  await drag(app.getByRole('button', { name: '柳溪镇' }), { down: 200 })
  await app.getByText('刷新失败').waitFor()
  await app.getByRole('button', { name: '柳溪镇' }).dblclick()
  await expect.poll(() => page.evaluate(() => phone.calls.at(-1)?.action)).toBe('openChannel')
  const opened = await page.evaluate(
    () => phone.calls.filter(({ action }) => action === 'openChannel').length,
  )
  expect(opened).toBe(1)
})

test('each agreement opens one window, a document that of the site', async () => {
  const { page, app } = await open('/pages/privacy/privacy-setting')
  await app.getByText('用户服务协议').dblclick()
  await page.getByRole('heading', { name: '用户服务协议' }).waitFor()
  await page.getByTitle('返回').last().click()
  await expect.poll(() => page.locator('.screen').count()).toBe(2)
  await app.getByText('隐私摘要').click()
  await expect
    .poll(async () => (await topWindow(page)).url())
    .toMatch(/privacySummary\.html\?.*&siteId=\w/)
})

test('news by date reach back to the first day', async () => {
  const { app } = await open('/pages/about/news-list')
  const year = new Date().getFullYear()
  await app.getByRole('button', { name: String(year) }).click()
  const calendar = app.getByRole('dialog', { name: 'Date' })
  const former = calendar.getByRole('button', { name: 'Previous year' })
  for (let left = year - 2017; left; left--) await former.click()
  expect(await former.isDisabled()).toBe(true)
  await calendar.getByText('January').waitFor()
  await calendar.getByRole('gridcell').getByText('1', { exact: true }).first().click()
  await calendar.waitFor({ state: 'detached' })
  await expect.poll(() => app.locator('[aria-current=date]').innerText()).toMatch(/^1\.1\s+Sun$/)
  await app.locator('.dated-card').first().waitFor()
  expect(await app.locator('.dated-card').count()).toBeLessThan(20)

  await app.getByRole('button', { name: '2017' }).click()
  const topOf = async (text: string) => (await calendar.getByText(text).boundingBox())!.y
  await expect.poll(async () => (await topOf('January')) > (await topOf('Sat'))).toBe(true)
})

test('a page on the home screen leads on to a page or an app, never to a script', async () => {
  const target = encodeURI('https://www.velmor.example/频道?id=7')
  const guide = await stage.web(`zorUserCenter/index-desktop2.html?name=%E8%A6%81%E9%97%BB`)
  await guide.getByText('添加到桌面', { exact: true }).waitFor()
  expect(await guide.title()).toBe('要闻')

  const follow = async (outLink: string) => {
    await guide.goto(
      `${guide.url().split('?')[0]}?name=%E8%A6%81%&outLink=${outLink}&homePage=1&longCode=2`,
    )
    expect(await guide.title()).toBe('%E8%A6%81%')
    return guide.locator('#go').evaluate((link) => (link as HTMLAnchorElement).href)
  }
  expect(await follow(target)).toBe(`${target}&homePage=1&longCode=2`)
  expect(await follow('velmor://open?id=7')).toBe('velmor://open?id=7&homePage=1&longCode=2')
  expect(new URL(await follow('/h5/news.html?id=7')).pathname).toBe('/h5/news.html')
  for (const script of ['javascript:alert(1)', '%20JavaScript:alert(1)', 'data:text/html,7']) {
    expect(await follow(script), script).toBe('')
  }
})
