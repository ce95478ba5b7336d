/*
 * Checks how the apps start: that requests made ahead of the app's code are used and not repeated,
 * that the first screen stays in place, and that late, lost or wrong code files do not leave a
 * page blank. Where code files are tampered with, a first load only gives the test a page; the
 * routes are set next, and the reload is what meets them. Calls logged by the mock server and
 * values read inside the page serve as evidence.
 */
import { expect, test } from 'vitest'
import { firstScreenOf } from '../tools/firstScreens.ts'
import { useStage } from './setup.ts'

const stage = useStage()

test.each([
  ['Circle', 'getAllContentList'],
  ['Dizuzavurere', 'wenmingshijian.channeljson'],
  ['Inquiry', 'latestIssue'],
])('%s asks once for what its start page waits for', async (app, path) => {
  const { route, content } = firstScreenOf(app)
  const page = await stage.web(`${app}/index.html${route}`)
  await page.locator(content).first().waitFor()
  // Counts requests for the first page only. The number may be in the form or in the query, and a
  // request without one counts as page 1, while one with `pageNum` 2 is left out.
  const asked = stage.centre.calls.filter(
    ({ path: one, query, form }) =>
      one.endsWith(path) && (form.pageNum ?? query.pageNum ?? '1') === '1',
  )
  expect(asked.length).toBe(1)
})

test.each(['BROADCAST', 'Circle', 'Dizuzavurere', 'Inquiry', 'LIVE', 'QV_Client', 'decoration_h5'])(
  '%s takes over all that its document asked before its code was here',
  async (app) => {
    const { route, content, site = 'medran' } = firstScreenOf(app)
    const page = await stage.browser(
      `http://${site}.localhost:${stage.port}/h5/${app}/index.html${route}`,
    )
    await page.locator(content).first().waitFor()
    // An entry of `early` keeps its key after the app has taken it over, but its value becomes
    // falsy. The keys that still have a value are the questions nobody has used.
    const leftOver = () =>
      page.evaluate(() => {
        const { early } = window as unknown as { early: object }
        return Object.entries(early).flatMap(([question, request]) => (request ? question : []))
      })
    await expect.poll(leftOver).toEqual([])
    // Without this, a document that asked nothing early would pass as well.
    expect(await page.evaluate('Object.keys(early).length')).toBeGreaterThan(0)
  },
)

test.each(['BROADCAST', 'Circle', 'Dizuzavurere', 'Inquiry', 'QV_Client'])(
  'nothing on the first screen of %s moves when its pictures come',
  async (app) => {
    const page = await stage.web(`${app}/index.html${firstScreenOf(app).route}`)
    await page.locator('img[src]').first().waitFor()
    await page.waitForTimeout(500) // until the last one has its place
    const moved = await page.evaluate(async () => {
      // `buffered` also delivers shifts from before the observer existed. If there were none, the
      // observer is not called, and the timeout ends the wait with an empty list, whose sum is 0.
      const shifts = new Promise<PerformanceEntry[]>((found) => {
        new PerformanceObserver((list) => found(list.getEntries())).observe({
          type: 'layout-shift',
          buffered: true,
        })
        setTimeout(found, 500, [])
      })
      return (await shifts).reduce(
        (sum, shift) => sum + (shift as never as { value: number }).value,
        0,
      )
    })
    expect(moved).toBeLessThan(0.02)
  },
)

test.each([
  ['Circle', '#/pages/topicRank/topicRank', '.topic-rank li'],
  ['Dizuzavurere', '#/headline-list?displayMode=default', '.article-card'],
])(
  '%s shows a page whose code is here before that of the app’s view',
  async (app, route, content) => {
    const page = await stage.web(`${app}/index.html${route}`)
    await page.route('**/assets/view-*.js', async (request) => {
      await new Promise((later) => setTimeout(later, 500))
      await request.continue()
    })
    await page.reload()
    await page.locator(content).first().waitFor()
  },
)

test.each(['main-*.js', 'view-*.js', '*.css'])(
  'an app whose first code was lost (%s) comes as soon as the network does',
  async (lost) => {
    const page = await stage.web('Dizuzavurere/index.html#/headline-list?displayMode=default')
    const files = `**/assets/${lost}`
    await page.route(files, (request) => request.abort())
    await page.reload()
    await page.waitForTimeout(500)
    // Nothing reloads the page after this, so the app itself must ask for the lost file again.
    await page.unroute(files)
    await page.locator('.article-card').first().waitFor()
  },
)

test('a page in place of whose code a server sends something else says so, and comes at another try', async () => {
  const page = await stage.web('Dizuzavurere/index.html#/headline-list?displayMode=default')
  const files = '**/assets/headline-list-*.js'
  // The request succeeds, but a browser refuses to run HTML as a module, so this is another case
  // than a failed download.
  await page.route(files, (request) => request.fulfill({ contentType: 'text/html', body: '' }))
  await page.reload()
  const retry = page.getByText('点击重试')
  await retry.waitFor()
  await page.unroute(files)
  await retry.click()
  await page.locator('.article-card').first().waitFor()
})
