/*
 * Opens the search page without a host app and expects its title as the only text.
 */
import { expect, test } from 'vitest'
import { useStage } from './stage.ts'

const stage = useStage()

test('the search view opens in a plain browser', async () => {
  const page = await stage.web('zorSearch/index.html')
  expect(await page.textContent('#app')).toBe('搜索')
})
