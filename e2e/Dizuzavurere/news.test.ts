import { expect, test } from 'vitest'
import { areas } from '../../mock/server/data/practice/areas.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

const open = (route: string, user = '林晓雨') =>
  stage.inPhone('Dizuzavurere/index.html/', route, { site: 'rownel', user })
const inBrowser = (route: string) => stage.web(`Dizuzavurere/index.html#${route}`)
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
const city = areas[0]!.lesseeId

test('headlines go on where the published ones end, and open in the phone', async () => {
  const { page, app } = await open('/headline-list')
  await app
    .getByRole('heading', { name: /^\d\d月\d\d日$/ })
    .first()
    .waitFor()
  await app.locator('.article-days button').first().click()
  await page.getByText('正文', { exact: true }).waitFor()
  await page.getByRole('button', { name: '返回' }).last().click()

  const end = app.getByText('已全部加载完成')
  while (!(await end.isVisible())) {
    await app.locator('main').evaluate((main) => main.scrollBy(0, 4000))
    await app.waitForTimeout(50)
  }
  const pages = callsOf('getContentList').map(({ query }) => Number(query.pageNum))
  expect(pages).toEqual(pages.map((_, at) => 6 + at))
  expect(pages.length).toBeGreaterThan(1)
})

test('a search is remembered in the next window, whatever that looks for', async () => {
  const { page, app } = await open('/search?scene=home')
  const field = app.getByRole('searchbox')
  await field.fill('  ')
  await field.press('Enter')
  await app.getByText('搜索内容不能为空').waitFor()
  await field.fill('不可能有的词')
  await field.press('Enter')
  await app.getByText('暂无“不可能有的词”相关内容').waitFor()
  await field.fill(' 张 ')
  await field.press('Enter')
  await app.getByText('暂无“张”相关内容').or(app.locator('.article-card')).first().waitFor()

  await page.goto(page.url().replace('home', 'volunteer'))
  const next = await topWindow(page)
  await next.getByRole('button', { name: '张', exact: true }).click()
  await next.getByText('x<y的小张').waitFor()
  expect(callsOf('getVolunteerList').at(-1)?.query).toMatchObject({
    cLesseeId: city,
    keyword: '张',
  })
})

test('a show opens with a tap, its pictures with another', async () => {
  const { page, app } = await open(`/show-list?lesseeId=${city}`)
  const show = app.locator('.show-card', { hasText: '把旧书送到山里去' }).first()
  await show.getByRole('button', { name: '查看第2张图片' }).click()
  await app.getByText('2 / 2').waitFor()
  await page.keyboard.press('Escape')
  await app.getByText('2 / 2').waitFor({ state: 'detached' })
  await show.getByText('把旧书送到山里去').click({ force: true })
  await expect.poll(async () => (await topWindow(page)).url()).toContain('/show-detail?id=')
})

test('only organisers and guests are led to publish, and nobody sees the shows of others as theirs', async () => {
  const plus = { name: '发布活动show' }
  const { app: team } = await open(`/show-list?lesseeId=${city}`)
  await team.getByRole('button', plus).waitFor()

  const { app: citizen } = await open(`/show-list?lesseeId=${city}`, '王秀兰')
  await citizen.locator('.show-card').first().waitFor()
  await expect.poll(() => citizen.getByRole('button', plus).count()).toBe(0)

  const { app: guest } = await open('/show-list?requestMode=my&userId=somebody', '')
  await guest.getByText('登录后可以查看我的活动show').waitFor()
  expect(callsOf('getMyShowList')).toEqual([])
})

test('who comes back from the article of a message finds no window in between', async () => {
  const link = 'MediaConvergenceVelmor-Dizuzavurere/index.html/#/detail?id=7&contentType=1'
  const page = await stage.phone(`?${new URLSearchParams({ site: 'rownel', open: link })}`)
  await page.getByText('正文', { exact: true }).waitFor()
  expect(await page.locator('.screen iframe').count()).toBe(1)
  await page.getByRole('button', { name: '返回' }).last().click()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
})

test('a browser shows articles where they lie on the web, and those of messages in the news client', async () => {
  const list = await inBrowser('/headline-list?displayMode=default')
  const opened = list.waitForEvent('popup')
  await list.locator('.article-card').first().click()
  expect((await opened).url()).toContain('/special/')

  const detail = await inBrowser('/detail?id=7&contentType=1')
  await detail.waitForURL(/QV_Client\/index\.html#\/pages\/news-detail\/index\?id=7/)
  const unknown = await inBrowser('/detail?id=7')
  await unknown.getByText('内容不存在或已下线').waitFor()
})
