import type { BrowserContextOptions, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const PROGRAMMES = '#/pages/broadcast/pages/programList/index?id=4'
const PROGRAMME = '#/pages/broadcast/pages/programDetails/index?programId=101'
const SITE = '6e3b2c9da4fb4f2bac5d7a8e9fa0b123'

/** The window on top, and the page in it. */
const top = (page: Page) => page.locator('.screen').last()
const view = (page: Page) => top(page).frameLocator('iframe')
/** Back by the page's own bar, not that of a page below it. */
const back = (page: Page) =>
  view(page).locator('.page:not(.page-covered) [aria-label=返回]').click()

/** Opens a page of the radio guide where the site publishes it, in a window of the phone. */
const openPage = (page: Page, route: string) =>
  page.evaluate((route) => {
    const guide = `http://medran.localhost:${location.port}/h5/broadcast/index.html`
    const joint = route.includes('?') ? '&' : '?'
    return phone.open(`${guide}${route}${joint}showNavbar=1&hideTopView=1&showstatusbar=1`)
  }, route)

async function open(route = '#/', settings = '', options?: BrowserContextOptions) {
  const page = await stage.phone(settings, options)
  await openPage(page, route)
  return page
}

test('an episode is handed to the player, and how far it was heard is shown', async () => {
  const page = await open()
  await view(page).getByText('早安，家乡').click()
  const episode = view(page).locator('.episode').first()
  const title = await episode.locator('.episode-title').innerText()
  expect(await episode.innerText()).not.toContain('已播')

  await episode.click()
  await top(page).getByRole('heading', { name: title }).waitFor()
  const bar = top(page).locator('input[type=range]')
  const half = await bar.evaluate((range: HTMLInputElement) => Number(range.max) / 2)
  await bar.fill(String(Math.round(half / 1000) * 1000))
  await top(page).locator('[title=返回]').click()
  await episode.getByText('已播50%').waitFor()

  await back(page)
  await view(page).getByText('广播频率').waitFor()
})

test.each(['iphone', 'android'])('a live channel opens in the player of an %s', async (system) => {
  const page = await open('#/', `?system=${system}`)
  await view(page).getByText('云岭交通之声').last().click()
  await top(page).getByRole('heading', { name: '云岭交通之声' }).waitFor()
})

test('a live channel without a page of its own says so', async () => {
  const page = await open('#/')
  await view(page).getByText('云岭戏曲曲艺广播').last().click()
  await view(page).getByText('这个频道暂时无法打开').waitFor()
})

test('from the list to a programme and back; what is shared names its site once', async () => {
  const page = await open(`${PROGRAMMES}&siteId=${SITE}`)
  await view(page).getByRole('heading', { name: '评书故事' }).waitFor()
  const list = view(page).locator('.paged-list')
  await expect
    .poll(async () => {
      await list.evaluate((element) => element.scrollBy(0, 5000))
      return view(page).getByText('车站').count() // on the third page
    })
    .toBe(1)
  await view(page).getByLabel('分享').click()
  const link = await page.locator('.card code').innerText()
  expect(link.match(/siteId=\w+/g)).toEqual([`siteId=${SITE}`])
  await page.click('.sheet [title=关闭]')

  await view(page).getByText('三国演义').click()
  await view(page).getByText('播放列表').waitFor()
  await back(page)
  await view(page).getByText('评书故事').waitFor()
  await back(page)
  await page.locator('.home:not(.covered)').waitFor()
})

test('quick taps turn the order once, and a tall screen is filled', async () => {
  const page = await open(PROGRAMME, '', { viewport: { width: 375, height: 1600 } })
  await view(page).getByText('第1246期').waitFor()
  for (let tap = 0; tap < 3; tap++) await view(page).getByText('从新到旧').click()
  await view(page).getByText('从旧到新').waitFor()
  await view(page).getByText('第15期').waitFor()
  const asked = stage.centre.calls.filter(({ path }) => path.endsWith('/getProgramVodList'))
  expect(asked.map(({ form }) => `${form.sort}/${form.pageNum}`)).toEqual(
    expect.arrayContaining(['0/1', '0/2', '1/1', '1/2']),
  )
  expect(asked.filter(({ form }) => form.sort === '1' && form.pageNum === '1')).toHaveLength(1)
})

test('parts that fail are left out, and only a page without any says so', async () => {
  stage.centre.trouble([{ path: 'getLiveList', kind: 'fail' }])
  const page = await open()
  await view(page).getByText('新闻资讯').waitFor()
  await view(page).locator('.home-hold').first().waitFor({ state: 'detached' })
  expect(await view(page).getByText('广播频率').count()).toBe(0)

  stage.centre.trouble([{ path: '/', kind: 'nonsense' }])
  await openPage(page, '#/')
  await view(page).getByText('加载失败').waitFor()
  stage.centre.trouble([])
  await view(page).getByText('点击重试').click()
  await view(page).getByText('广播频率').waitFor()
})

test('an error in place of a programme leaves its episodes, and nothing to share', async () => {
  stage.centre.trouble([{ path: 'getProgramDetail', kind: 'expired' }])
  const page = await open(PROGRAMME)
  await view(page).locator('.episode').first().waitFor()
  await view(page).getByRole('heading', { name: '音频专辑' }).waitFor()
  expect(await view(page).getByLabel('分享').count()).toBe(0)
})

test('on the web, a shared programme shows the way into the app and plays on a page', async () => {
  const page = await stage.web(`broadcast/index.html${PROGRAMMES}&siteId=${SITE}`)
  await page.getByText('立即打开').waitFor()
  await page.getByText('三国演义').click()
  const cardTitle = () => page.evaluate('allMediaTool.weixin.card.title')
  await expect.poll(cardTitle).toBe('三国演义')
  expect(await page.locator('#all-media-guide').count()).toBe(1)

  const title = await page.locator('.episode-title').first().innerText()
  await page.locator('.episode').first().click()
  await page.getByRole('heading', { name: title }).waitFor()
})

test('only what can be a site is asked for', async () => {
  const page = await stage.web(`broadcast/index.html${PROGRAMMES}&siteId=../${SITE}`)
  await expect.poll(() => page.title()).toBe('评书故事')
  await page.getByText('三国演义').waitFor()
  expect(await page.locator('#all-media-guide').count()).toBe(0)
})
