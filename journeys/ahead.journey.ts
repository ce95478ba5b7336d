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
  const asked = stage.centre.calls.filter(
    ({ path: one, query, form }) =>
      one.endsWith(path) && (form.pageNum ?? query.pageNum ?? '1') === '1',
  )
  expect(asked.length).toBe(1)
})
