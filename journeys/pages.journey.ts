/*
 * Goes from a form to a list and on to a further page, then back twice, and expects the scroll
 * position and the typed text to be kept.
 */
import { expect, test } from 'vitest'
import { useStage } from './stage.ts'

const stage = useStage()

test('a page that was left for another is found as it was', async () => {
  const page = await stage.web('trial/index.html')
  await page.fill('textarea', '写了一半')
  await page.click('text=打开列表')
  // A locator searches anew at each use, so after `goBack` it means the page visible then.
  const list = page.locator('.page:visible')
  await list.getByText('下一段').waitFor()
  await list.evaluate((element) => element.scrollTo(0, 900))
  await list.evaluate((element) => element.querySelector('button')!.click())
  await page.locator('.page:visible').getByText('199', { exact: true }).waitFor()

  await page.goBack()
  await page.locator('.page:visible').getByText('99', { exact: true }).waitFor()
  expect(await list.evaluate((element) => element.scrollTop)).toBe(900)

  await page.goBack()
  expect(await page.inputValue('textarea:visible')).toBe('写了一半')
})
