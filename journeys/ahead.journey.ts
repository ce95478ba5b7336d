/*
 * Checks in a browser the requests that a page sends before its own code has loaded. The first
 * test counts them in the calls that the stage's centre has recorded. The second looks into the
 * page's global `early`, where each key is a question and its value is the request until the
 * application takes it over.
 */
import { expect, test } from 'vitest'
import { firstScreenOf } from '../tools/firstScreens.ts'
import { useStage } from './stage.ts'

const stage = useStage()

test.each([
  ['Circle', 'getAllContentList'],
  ['Dizuzavurere', 'wenmingshijian.channeljson'],
  ['Inquiry', 'latestIssue'],
])('%s asks once for what its start page waits for', async (app, path) => {
  const { route, content } = firstScreenOf(app)
  const page = await stage.web(`${app}/index.html${route}`)
  await page.locator(content).first().waitFor()
  // The page number may stand in the form or in the query, and counts as 1 if it's in neither.
  // Requests for further pages of a list are left out.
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
    const leftOver = () =>
      page.evaluate(() => {
        const { early } = window as unknown as { early: object }
        return Object.entries(early).flatMap(([question, request]) => (request ? question : []))
      })
    await expect.poll(leftOver).toEqual([])
    // Without this, a page that had asked nothing early would pass too.
    expect(await page.evaluate('Object.keys(early).length')).toBeGreaterThan(0)
  },
)
