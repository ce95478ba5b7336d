import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()

/** The search page of an edition in a plain browser. */
async function open(site = 'medran') {
  const page = await stage.web('QV_Client/index.html#/pages/search/search')
  if (site !== 'medran') await page.goto(page.url().replace('medran', site))
  return page
}

async function search(page: Page, words: string) {
  await page.fill('input', words)
  await page.press('input', 'Enter')
}

const found = (page: Page) => page.locator('.news-list-item')
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true })
const searches = () =>
  stage.centre.calls.filter(({ path }) => /search\/v3|getChannelAllContents/.test(path))

test('words are looked for in the whole site, in a channel and in titles', async () => {
  const page = await open('vandemir')
  await page.press('input:focus', 'Enter')
  await page.getByText('请输入关键词搜索').waitFor()

  await search(page, '茶')
  await found(page).first().waitFor()
  expect(await page.locator('input:focus').count()).toBe(0) // the keyboard has gone
  await tab(page, '头条').click()
  await expect.poll(() => searches().at(-1)!.form.channelCode).toBe('toutiao')
  await found(page).first().waitFor()

  await page.getByText('全文').click()
  await page.getByText('标题').click()
  await expect
    .poll(() => searches().at(-1)!.form)
    .toMatchObject({
      channelCode: 'toutiao',
      keyword: '茶',
      searchType: '1',
      pageNum: '1',
    })

  await search(page, '鱼')
  await expect
    .poll(() => searches().at(-1)!.form)
    .toMatchObject({
      channelId: '',
      channelCode: '',
      keyword: '鱼',
      searchType: '1',
    })
  expect(await tab(page, '综合').getAttribute('aria-selected')).toBe('true')
})

test('back from an article everything is as it was left', async () => {
  const page = await open('vandemir')
  await search(page, '茶')
  await found(page).first().waitFor()
  await tab(page, '头条').click()
  await found(page).first().waitFor()
  const list = page.locator('.paged-list')
  await list.evaluate((element) => {
    element.scrollTop = 900
  })
  await page.waitForTimeout(300) // the rows there are drawn
  const asked = searches().length
  const place = await list.evaluate((element) => element.scrollTop)

  await page.mouse.click(100, 400)
  await page.waitForURL(/news-detail|media-account/)
  await page.goBack()
  await page.waitForURL(/search/)
  expect(await list.evaluate((element) => element.scrollTop)).toBe(place)
  expect(await tab(page, '头条').getAttribute('aria-selected')).toBe('true')
  expect(searches()).toHaveLength(asked)
})

test.each([
  ['an edition without home channels', 'medran', ''],
  ['an edition that does not tell its channels', 'vandemir', '.channeljson'],
])('%s is searched as a whole', async (_, site, path) => {
  if (path) stage.centre.trouble([{ path, kind: 'fail' }])
  const page = await open(site)
  await search(page, '花')
  await found(page).first().waitFor()
  expect(await page.getByRole('tab').count()).toBe(0)
})

test('an answer that comes after the next question is dropped', async () => {
  const page = await open()
  stage.centre.trouble([{ path: 'search/v3', kind: 'late', ms: 1500, times: 1 }])
  const late = page.waitForResponse((response) => /first/.test(response.request().postData() ?? ''))
  await search(page, 'first')
  await search(page, '花')
  await found(page).first().waitFor()
  await late
  await page.waitForTimeout(100)
  expect(await found(page).count()).toBeGreaterThan(0)
})

test('only who got an answer is told that there is nothing', async () => {
  const page = await open()
  stage.centre.trouble([{ path: 'search/v3', kind: 'fail', times: 1 }])
  await search(page, '花')
  await page.getByText('点击重试').click()
  await found(page).first().waitFor()

  const json = { status: '200', list: [] }
  await page.route('**/search/v3', (route) => route.fulfill({ json }))
  await search(page, '花')
  await page.getByText('没有找到相关内容').waitFor()
})
