/*
 * Follows a user from a search to a recording or episode and back again. Each test opens a search
 * page in the browser, works with the calendar or the keyword field, and compares the page with
 * the requests that the mock server received. The order of steps matters for the request counts: a
 * count is taken before the step in question and compared after the results are visible.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

const openInBrowser = (route: string) => e2e.openWebPage(`QV_Client/index.html#/pages/${route}`)

async function search(page: Page, keyword: string) {
  // `fill` replaces the old keyword, so the function can be called repeatedly on one page.
  await page.fill('input', keyword)
  await page.press('input', 'Enter')
}

const getResults = (page: Page) => page.locator('.search-hit')
const getSearchRequests = () =>
  e2e.server.requests.filter(({ path }) => path === '/rftapi/api/news/search')
/**
 * The name must match exactly, as a button is identified by its full date.
 */
const getDayButton = (page: Page, date: string) =>
  page.getByRole('button', { name: date, exact: true })

test('a user finds recordings by their date, opens one and returns to the same results', async () => {
  const page = await openInBrowser(
    'rownel-tv/searchList?code=city_live&programId=7&programName=100%25',
  )
  await page.getByText('近30天').click()
  // Days of last year are in the past whenever the test runs, and the calendar has to be turned
  // back to reach them.
  const year = new Date().getFullYear() - 1
  while (!(await getDayButton(page, `${year}-03-09`).count())) {
    await page.getByLabel('上一年').click()
  }
  await getDayButton(page, `${year}-03-09`).click()
  // Clicking the 9th and then the 2nd checks that the app puts the two days in order itself.
  await getDayButton(page, `${year}-03-02`).click()
  expect(getSearchRequests()).toEqual([])
  await page.getByText('确定').click()

  await page.getByText(`筛选区间：${year}-03-02 ~ ${year}-03-09`).waitFor()
  await getResults(page).first().waitFor()
  // The last request is the one that the confirmation caused. Form fields arrive as text, hence
  // `'1'` and `'20'`.
  expect(getSearchRequests().at(-1)!.form).toMatchObject({
    keyword: '',
    startTime: `${year}-03-02`,
    endTime: `${year}-03-09`,
    code: 'city_live',
    channelType: '1',
    pageNum: '1',
    pageSize: '20',
  })

  const countBefore = getSearchRequests().length
  await getResults(page).nth(1).click()
  await page.waitForURL(/rownel-tv\/detail\?id=\d+&programId=\d+&period=[\d-]+&code=city_live&pro/)
  // The percent sign must still be encoded after it has passed from one page to the next.
  expect(page.url()).toContain('programName=100%25')
  await page.goBack()
  await page.waitForURL(/searchList/)
  // Waiting for the results first gives a repeated request the chance to be counted below.
  await getResults(page).first().waitFor()
  expect(getSearchRequests()).toHaveLength(countBefore)
})

test('a date range is reset if the user goes back without confirming it', async () => {
  const page = await openInBrowser('rownel-gb/searchList')
  await page.getByText('近30天').click()
  const rangeText = page.locator('.date-range > p')
  const textBefore = await rangeText.textContent()
  await page.getByLabel('上一年').click()
  await page.locator('.year-days button').nth(40).click()
  await page.locator('.year-days button').nth(50).click()
  // This makes sure that the clicks have changed the range, as otherwise the reset below would
  // prove nothing.
  await expect.poll(() => rangeText.textContent()).not.toBe(textBefore)

  await page.goBack()
  await rangeText.waitFor({ state: 'hidden' })
  await page.getByText('近30天').click()
  // The calendar opens with the range it had at first, not with the two days that were clicked.
  await expect.poll(() => rangeText.textContent()).toBe(textBefore)
})

test('a user searches the evening news by keyword, and sees it highlighted in the episode', async () => {
  const page = await openInBrowser('lian-bo/searchList?alias=city_live')
  const countBefore = getSearchRequests().length
  await page.press('input', 'Enter') // without a keyword, no request is sent
  // The fault is used up by the first search, so the retry succeeds.
  e2e.server.setFaults([{ path: '/news/search', kind: 'fail', times: 1 }])
  await search(page, '医生')
  await page.getByText('点击重试').click()
  await getResults(page).first().waitFor()
  // For example, a count of 0 before gives 2 here: one request that failed and one from the retry.
  expect(getSearchRequests()).toHaveLength(countBefore + 2)
  const { startDate, endDate } = getSearchRequests().at(-1)!.form

  await getResults(page).first().click()
  await page.waitForURL(/fragmentList/)
  // The parameters are JSON within the query of the hash. `URLSearchParams` decodes them, so the
  // text can be parsed directly.
  const params = new URLSearchParams(page.url().split('?')[1]).get('params')!
  expect(JSON.parse(params)).toMatchObject({
    code: 'city_live',
    time: startDate,
    endDate,
    keyword: '医生',
  })
  // The keyword must be marked in the list of fragments, which shows that it was used there and
  // not just passed on.
  await page.locator('.fragments em').getByText('医生').waitFor()

  await page.goBack()
  await page.waitForURL(/searchList/)
  await search(page, '')
  await getResults(page).first().waitFor({ state: 'detached' })
})
