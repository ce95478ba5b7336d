/*
 * Tests the search page as a guest sees it in a browser: channel tabs, search scope, the way back
 * from an article, and failures. A test types a keyword, waits for results and then checks either
 * the page or the newest search request that the mock server recorded. Faults on the shared server
 * make requests fail or arrive late. Because requests follow the taps with a delay, the checks on
 * new ones are polled.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'
import { switchEdition } from './pages.ts'

const e2e = useE2e()

/**
 * The search page opens in the `medran` edition, so that name needs no switch. The tests that use
 * tabs ask for `vandemir`.
 */
async function openSearch(site = 'medran') {
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/search/search')
  if (site !== 'medran') await switchEdition(page, site)
  return page
}

async function search(page: Page, keyword: string) {
  await page.fill('input', keyword)
  await page.press('input', 'Enter')
}

const getResults = (page: Page) => page.locator('.news-list-item')
const getTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true })
/**
 * Two addresses count as searches. The requests are in the order in which they arrived, so
 * `at(-1)` is the latest and the length shows whether another was sent.
 */
const getSearchRequests = () =>
  e2e.server.requests.filter(({ path }) => /search\/v3|getChannelAllContents/.test(path))

test('a guest searches all news, then one channel, then only titles', async () => {
  const page = await openSearch('vandemir')
  // The selector finds the input only while it has the focus, so this also proves that the page
  // focuses it on opening. No keyword has been typed yet, hence the hint.
  await page.press('input:focus', 'Enter')
  await page.getByText('请输入关键词搜索').waitFor()

  await search(page, '茶')
  await getResults(page).first().waitFor()
  expect(await page.locator('input:focus').count()).toBe(0) // so that the phone's keyboard closes
  await getTab(page, '头条').click()
  await expect.poll(() => getSearchRequests().at(-1)!.form.channelCode).toBe('toutiao')
  await getResults(page).first().waitFor()

  await page.getByText('全文').click()
  await page.getByText('标题').click()
  // Changing the scope must keep the channel and the keyword but begin again at the first page.
  await expect
    .poll(() => getSearchRequests().at(-1)!.form)
    .toMatchObject({
      channelCode: 'toutiao',
      keyword: '茶',
      searchType: '1',
      pageNum: '1',
    })

  // A new keyword goes back to the 综合 tab and drops the channel, while the choice of titles stays:
  // `searchType` is still `1`.
  await search(page, '鱼')
  await expect
    .poll(() => getSearchRequests().at(-1)!.form)
    .toMatchObject({
      channelId: '',
      channelCode: '',
      keyword: '鱼',
      searchType: '1',
    })
  expect(await getTab(page, '综合').getAttribute('aria-selected')).toBe('true')
})

test('a guest returns from an article to the same search results and position', async () => {
  const page = await openSearch('vandemir')
  await search(page, '茶')
  await getResults(page).first().waitFor()
  await getTab(page, '头条').click()
  await getResults(page).first().waitFor()
  const list = page.locator('.paged-list')
  await list.evaluate((element) => {
    element.scrollTop = 900
  })
  await page.waitForTimeout(300) // until the rows at this position are rendered
  // Counted after the scrolling, so that posts loaded because of it aren't mistaken for a new
  // search on the return.
  const countBefore = getSearchRequests().length
  const scrollTopBefore = await list.evaluate((element) => element.scrollTop)

  // Taps a fixed point on the screen instead of a certain row, because a locator might scroll the
  // list first and spoil the remembered position. Whichever row lies there may lead to an article
  // or to a media account.
  await page.mouse.click(100, 400)
  await page.waitForURL(/news-detail|media-account/)
  await page.goBack()
  await page.waitForURL(/search/)
  expect(await list.evaluate((element) => element.scrollTop)).toBe(scrollTopBefore)
  expect(await getTab(page, '头条').getAttribute('aria-selected')).toBe('true')
  expect(getSearchRequests()).toHaveLength(countBefore)
})

// The first value just completes the title. A fault is set only for a row that names a path.
test.each([
  ['has none', 'medran', ''],
  ['fails to load them', 'vandemir', '.channeljson'],
])('a guest can search without channel tabs if the edition %s', async (_, site, path) => {
  // Must come before the page opens, or the channels could have loaded already.
  if (path) e2e.server.setFaults([{ path, kind: 'fail' }])
  const page = await openSearch(site)
  await search(page, '花')
  await getResults(page).first().waitFor()
  expect(await page.getByRole('tab').count()).toBe(0)
})

test('late results of a search do not replace the results of the next search', async () => {
  const page = await openSearch()
  // `times: 1` delays the first search alone; the second is answered at once and so overtakes it
  // by about 1.5 seconds.
  e2e.server.setFaults([{ path: 'search/v3', kind: 'late', ms: 1500, times: 1 }])
  // Registered before the search, since a response that arrives before the wait begins would be
  // missed. The keyword in the request's body tells the two searches apart.
  const lateResponse = page.waitForResponse((response) =>
    /first/.test(response.request().postData() ?? ''),
  )
  await search(page, 'first')
  await search(page, '花')
  await getResults(page).first().waitFor()
  await lateResponse
  // The response reaches the test before the page has dealt with it, so a check right away could
  // pass too early.
  await page.waitForTimeout(100)
  expect(await getResults(page).count()).toBeGreaterThan(0)
})

test('a guest can retry a failed search, and is told if there are no results', async () => {
  const page = await openSearch()
  e2e.server.setFaults([{ path: 'search/v3', kind: 'fail', times: 1 }])
  await search(page, '花')
  await page.getByText('点击重试').click()
  await getResults(page).first().waitFor()

  const json = { status: '200', list: [] }
  // From here on the browser gets this empty list instead of the server's answer, whatever the
  // keyword.
  await page.route('**/search/v3', (route) => route.fulfill({ json }))
  await search(page, '花')
  await page.getByText('没有找到相关内容').waitFor()
})
