/*
 * Opens the older variant of the community in the mock phone and checks its start page and its
 * travel page. The variant is passed as an option with each opening.
 */
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()
const older = { variant: 'older' }

test('the older community begins with its own page, and has no other start', async () => {
  const { app } = await stage.inPhone('Circle', '/', older)
  await app.getByText('热门话题').waitFor()
  await app.locator('.post-card').first().waitFor()

  // This route must lead to the error page here, not to a start page.
  const { app: unknown } = await stage.inPhone('Circle', '/pages/index/cloud', older)
  await unknown.getByText('页面不存在').waitFor()
})

test('travellers find channels, news and posts, and write into their own circle', async () => {
  const { page, app } = await stage.inPhone('Circle', '/pages/tour/tour', older)
  await app.getByRole('button', { name: '民宿', exact: true }).waitFor()
  await app.getByLabel('潮玩').click()
  // The label opens in a second window above the first, which stays open.
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(2)
  // Resolved at each use: first the window of the label, later the one for writing a post.
  const label = page.frameLocator('.screen:last-child iframe')
  await label.getByRole('heading', { name: '潮玩' }).waitFor()
  await label.locator('.post-card').first().waitFor()
  await label.getByLabel('返回').click()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(1)
  await app.getByLabel('发布').click()
  await label.getByText('周边游').waitFor()
})
