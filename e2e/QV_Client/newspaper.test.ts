import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const address = (page: string) =>
  encodeURIComponent(
    `MediaConvergenceVelmor-QV_Client#/pages/newspaper/${page}?hideTopView=1&showstatusbar=0`,
  )

/** The page on top of the window on top. */
const top = (page: Page) =>
  page.locator('.screen').last().frameLocator('iframe').locator('.page:not(.page-covered)')

test('a reader goes from the papers to an issue, to another day and an article, and back', async () => {
  const page = await stage.web('QV_Client/index.html#/pages/newspaper/index')
  const shown = page.locator('.page:not(.page-covered)')
  await page.getByText('我知道了').click()
  await shown.locator('.paper-headlines li').first().waitFor()
  const [first] = await shown.locator('.paper-headlines li').allInnerTexts()

  const swipe = () =>
    shown.locator('.card-carousel').evaluate((cards) => {
      cards.scrollLeft = 265
    })
  await swipe()
  await expect.poll(() => shown.locator('.paper-headlines li').first().innerText()).not.toBe(first)
  await shown.getByText('阅读全部').click()
  await shown.getByText('云岭晚报').waitFor()

  await swipe()
  await shown.getByRole('heading', { name: '第2版 平安' }).waitFor()
  await shown.getByText('往期').click()
  await page.locator('.van-picker-column__item', { hasText: '2025' }).click()
  await page.getByText('确认').click()
  await shown.locator('.issue-day', { hasText: '2025-' }).waitFor()
  await shown.getByRole('heading', { name: '第1版 民生' }).waitFor()

  const title = await shown.locator('.paper-headlines li').first().innerText()
  await shown.locator('.paper-headlines button').first().click()
  await shown.getByRole('heading', { name: title }).waitFor()
  expect(await shown.getByText('听', { exact: true }).count()).toBe(0)
  await shown.getByText('大', { exact: true }).click()
  await shown.locator('.font-large').waitFor()
  await shown.getByLabel('返回').click()
  await shown.locator('.issue-day', { hasText: '2025-' }).waitFor()
  await shown.getByLabel('返回').click()

  await page.reload()
  await shown.locator('.paper-headlines li').first().waitFor()
  expect(await page.getByText('我知道了').count()).toBe(0)
})

test('the phone reads one article at a time, and shares it', async () => {
  const page = await stage.phone(`?site=vandemir&open=${address('foot')}`)
  await top(page).getByText('我知道了').click()
  const listen = top(page).getByText('听', { exact: true })
  const isReading = () => listen.getAttribute('aria-pressed')

  await top(page).locator('.paper-headlines button').first().click()
  await listen.click()
  await expect.poll(isReading).toBe('true')
  await listen.click()
  await expect.poll(isReading).toBe('false')
  await listen.click()
  await page.evaluate(() => phone.raise('onNewspaperStatusChange', { broadcastStatus: 1 }))
  await expect.poll(isReading).toBe('false')

  await top(page).getByLabel('分享').click()
  await page.locator('.sheet code', { hasText: '/h5/newspaper/index.html#' }).waitFor()
})

test('an edition shows its papers side by side, and each opens its issue', async () => {
  const page = await stage.phone(`?site=iskard&open=${address('index')}`)
  await top(page).getByText('我知道了').click()
  await top(page).getByAltText('健康导报').click()
  await top(page).locator('.issue-articles').waitFor()
  await top(page).getByText('健康导报').waitFor()
})

test('what cannot be loaded can be asked for again', async () => {
  stage.centre.trouble([
    { path: '/getLastPeriodList', kind: 'fail', times: 1 },
    { path: '/getArticleInfo', kind: 'nonsense', times: 1 },
  ])
  const page = await stage.web('QV_Client/index.html#/pages/newspaper/index')
  const shown = page.locator('.page:not(.page-covered)')
  await shown.locator('.load-retry').click()
  await page.getByText('我知道了').click()
  await shown.locator('.paper-headlines button').first().click()
  await shown.locator('.load-retry').click()
  await shown.locator('.paper-text').waitFor()
})

test('markup in an article and its captions runs no script', async () => {
  const page = await stage.web('QV_Client/index.html')
  const hostile = '<img src="x:" onerror="window.struck = true"><b>照片</b>'
  const json = {
    status: '200',
    id: '1',
    title: '标题',
    periodTime: '',
    txt: '',
    content: `${hostile}正文`,
    picList: [{ id: '1', url: '', picText: hostile }],
  }
  await page.route('**/getArticleInfo', (route) => route.fulfill({ json, headers: CORS(page) }))
  await page.goto(page.url().replace(/#.*|$/, '#/pages/newspaper/article-detail?id=1'))
  await page.getByText('正文').waitFor()
  expect(await page.locator('.paper-article b').count()).toBe(2)
  expect(await page.evaluate(() => 'struck' in window)).toBe(false)
})

/** What lets the page read an answer of another server. */
const CORS = (page: Page) => ({
  'access-control-allow-origin': new URL(page.url()).origin,
  'access-control-allow-credentials': 'true',
})
