/*
 * Checks how mini-apps start as web pages: which requests they send, whether the layout stays
 * still, and how they cope with code that arrives late, not at all or as HTML. `startPageOf`
 * supplies the route of a start page and a selector for its content, and waiting for that selector
 * marks the end of a start. The tests with bad networks first open the page normally, then install
 * a route handler and reload, so that the handler affects a complete start.
 */
import { expect, test } from 'vitest'
import { startPageOf } from '../tools/startPages.ts'
import { useE2e } from './setup.ts'

const e2e = useE2e()

test.each([
  ['Circle', 'getAllContentList'],
  ['Dizuzavurere', 'wenmingshijian.channeljson'],
  ['Inquiry', 'latestIssue'],
])('the start page of %s loads its content with a single request', async (app, path) => {
  const { route, content } = startPageOf(app)
  const page = await e2e.openWebPage(`${app}/index.html${route}`)
  await page.locator(content).first().waitFor()
  // Only requests for the first page count, and a request without `pageNum` counts as page 1. A
  // request for page 2, which a list may send to fill the screen, is ignored.
  const requests = e2e.server.requests.filter(
    ({ path: requestPath, query, form }) =>
      requestPath.endsWith(path) && (form.pageNum ?? query.pageNum ?? '1') === '1',
  )
  expect(requests.length).toBe(1)
})

test.each(['BROADCAST', 'Circle', 'Dizuzavurere', 'Inquiry', 'LIVE', 'QV_Client', 'decoration_h5'])(
  '%s uses all requests that its index.html sends before the code has loaded',
  async (app) => {
    const { route, content, site = 'medran' } = startPageOf(app)
    const page = await e2e.openInBrowser(
      `http://${site}.localhost:${e2e.port}/h5/${app}/index.html${route}`,
    )
    await page.locator(content).first().waitFor()
    const unusedRequests = () =>
      page.evaluate(() => {
        const { earlyRequests } = window as unknown as { earlyRequests: object }
        // An entry that is still truthy has not been used. With `{ a: request, b: undefined }` the
        // result is `['a']`.
        return Object.entries(earlyRequests).flatMap(([key, request]) => (request ? key : []))
      })
    await expect.poll(unusedRequests).toEqual([])
    // Without this check, an app that sends no early requests would pass too, because its list of
    // unused ones is empty.
    expect(await page.evaluate('Object.keys(earlyRequests).length')).toBeGreaterThan(0)
  },
)

test.each(['BROADCAST', 'Circle', 'Dizuzavurere', 'Inquiry', 'QV_Client'])(
  'the first screen of %s does not move when its images load',
  async (app) => {
    const page = await e2e.openWebPage(`${app}/index.html${startPageOf(app).route}`)
    await page.locator('img[src]').first().waitFor()
    await page.waitForTimeout(500) // until the layout is complete
    const layoutShift = await page.evaluate(async () => {
      // `buffered` also delivers shifts from before the observer existed. If there were none, the
      // observer stays silent, and the timeout resolves the promise with an empty list, which
      // gives a sum of 0.
      const shifts = new Promise<PerformanceEntry[]>((resolve) => {
        new PerformanceObserver((list) => resolve(list.getEntries())).observe({
          type: 'layout-shift',
          buffered: true,
        })
        setTimeout(resolve, 500, [])
      })
      return (await shifts).reduce(
        (sum, shift) => sum + (shift as never as { value: number }).value,
        0,
      )
    })
    expect(layoutShift).toBeLessThan(0.02)
  },
)

test.each([
  ['Circle', '#/pages/topicRank/topicRank', '.topic-rank li'],
  ['Dizuzavurere', '#/headline-list?displayMode=default', '.article-card'],
])(
  '%s opens a page even if the code of the page arrives before the code that all pages share',
  async (app, pageRoute, content) => {
    const page = await e2e.openWebPage(`${app}/index.html${pageRoute}`)
    // Holds back the files `view-*.js` by half a second, so that the other files overtake them.
    await page.route('**/assets/view-*.js', async (route) => {
      await new Promise((resolve) => setTimeout(resolve, 500))
      await route.continue()
    })
    // The handler was installed after the first load, so it takes effect only with this reload.
    await page.reload()
    await page.locator(content).first().waitFor()
  },
)

test.each(['main-*.js', 'view-*.js', '*.css'])(
  'an app whose code failed to load (%s) starts as soon as the network is back',
  async (missingFile) => {
    const page = await e2e.openWebPage('Dizuzavurere/index.html#/headline-list?displayMode=default')
    const files = `**/assets/${missingFile}`
    await page.route(files, (route) => route.abort())
    await page.reload()
    // Leaves the app time to run into the failure before the network returns.
    await page.waitForTimeout(500)
    await page.unroute(files)
    // Nothing is clicked or reloaded after `unroute`, so the app has to recover by itself.
    await page.locator('.article-card').first().waitFor()
  },
)

test('if a server sends HTML instead of the code of a page, the page shows an error, and a retry opens it', async () => {
  const page = await e2e.openWebPage('Dizuzavurere/index.html#/headline-list?displayMode=default')
  const files = '**/assets/headline-list-*.js'
  // `fulfill` answers with status 200 by default, so the request itself succeeds and only the
  // content is wrong.
  await page.route(files, (route) => route.fulfill({ contentType: 'text/html', body: '' }))
  await page.reload()
  const retryButton = page.getByText('点击重试')
  await retryButton.waitFor()
  // Must come before the click, otherwise the retry would receive HTML again.
  await page.unroute(files)
  await retryButton.click()
  await page.locator('.article-card').first().waitFor()
})
