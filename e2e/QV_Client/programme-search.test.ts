/*
 * Tests the search for recordings and for episodes of the evening news, in a browser tab. Besides
 * the results on the page, the tests look at the calls that the mock server has recorded, so they
 * can tell whether a search was sent, how often and with which fields. The counts are compared
 * with one taken earlier in the same test.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()

const open = (route: string) => stage.web(`QV_Client/index.html#/pages/${route}`)

async function search(page: Page, words: string) {
  await page.fill('input', words)
  await page.press('input', 'Enter')
}

const found = (page: Page) => page.locator('.search-hit')
/**
 * The calls are filtered again each time, so a result is a snapshot and doesn't grow with later
 * searches.
 */
const searches = () => stage.centre.calls.filter(({ path }) => path === '/rftapi/api/news/search')
const day = (page: Page, date: string) => page.getByRole('button', { name: date, exact: true })

test('recordings of some days are found without words, and stay while one plays', async () => {
  // `100%25` is the encoded form of `100%`, a name that breaks an address if it is passed on
  // without encoding.
  const page = await open('rownel-tv/searchList?code=city_live&programId=7&programName=100%25')
  await page.getByText('近30天').click()
  const year = new Date().getFullYear() - 1
  // The calendar goes back year by year until the day exists as a button. `count` returns at once,
  // so a missing day gives 0 and not a timeout.
  while (!(await day(page, `${year}-03-09`).count())) await page.getByLabel('上一年').click()
  await day(page, `${year}-03-09`).click()
  // The earlier day is chosen second. The range must still run from the 2nd to the 9th.
  await day(page, `${year}-03-02`).click()
  // Choosing days sends nothing; only the confirmation below starts the search.
  expect(searches()).toEqual([])
  await page.getByText('确定').click()

  await page.getByText(`筛选区间：${year}-03-02 ~ ${year}-03-09`).waitFor()
  await found(page).first().waitFor()
  expect(searches().at(-1)!.form).toMatchObject({
    keyword: '',
    startTime: `${year}-03-02`,
    endTime: `${year}-03-09`,
    code: 'city_live',
    channelType: '1',
    pageNum: '1',
    pageSize: '20',
  })

  const asked = searches().length
  await found(page).nth(1).click()
  await page.waitForURL(/rownel-tv\/detail\?id=\d+&programId=\d+&period=[\d-]+&code=city_live&pro/)
  expect(page.url()).toContain('programName=100%25')
  await page.goBack()
  await page.waitForURL(/searchList/)
  await found(page).first().waitFor()
  // The results were kept while the recording was open, so coming back sends no new search.
  expect(searches()).toHaveLength(asked)
})

test('a range that is not confirmed is dropped', async () => {
  const page = await open('rownel-gb/searchList')
  await page.getByText('近30天').click()
  const range = page.locator('.date-range > p')
  const before = await range.textContent()
  await page.getByLabel('上一年').click()
  await page.locator('.year-days button').nth(40).click()
  await page.locator('.year-days button').nth(50).click()
  await expect.poll(() => range.textContent()).not.toBe(before)

  await page.goBack()
  // Going back closes the calendar only. The page stays, so it can be opened again below.
  await range.waitFor({ state: 'hidden' })
  await page.getByText('近30天').click()
  await expect.poll(() => range.textContent()).toBe(before)
})

test('an episode of the evening news is found by words and opens with its search', async () => {
  const page = await open('lian-bo/searchList?alias=city_live')
  const asked = searches().length
  await page.press('input', 'Enter') // says nothing to search for
  stage.centre.trouble([{ path: '/news/search', kind: 'fail', times: 1 }])
  await search(page, '医生')
  await page.getByText('点击重试').click()
  await found(page).first().waitFor()
  // The failed search and its retry make 2. Enter in the untouched field has added none.
  expect(searches()).toHaveLength(asked + 2)
  const { startDate, endDate } = searches().at(-1)!.form

  await found(page).first().click()
  await page.waitForURL(/fragmentList/)
  // The query is inside the hash, where `URL.searchParams` would not find it, so it is cut out by
  // hand.
  const params = new URLSearchParams(page.url().split('?')[1]).get('params')!
  expect(JSON.parse(params)).toMatchObject({
    code: 'city_live',
    time: startDate,
    endDate,
    keyword: '医生',
  })
  await page.locator('.fragments em').getByText('医生').waitFor()

  await page.goBack()
  await page.waitForURL(/searchList/)
  await search(page, '')
  await found(page).first().waitFor({ state: 'detached' })
})
