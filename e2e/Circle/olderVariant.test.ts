/*
 * Runs the community app with the option for its older variant. One test compares two start
 * routes, the other follows a user from the travel page to a channel and on to a new post.
 */
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'

const e2e = useE2e()
const OLDER_VARIANT = { variant: 'older' }

test('the older variant shows its own start page, and an error for the start page of the current variant', async () => {
  const { app } = await e2e.openInPhone('Circle', '/', OLDER_VARIANT)
  await app.getByText('热门话题').waitFor()
  await app.locator('.post-card').first().waitFor()

  // '/' works in this variant, while this route has no page and must say so.
  const { app: missingPage } = await e2e.openInPhone('Circle', '/pages/index/cloud', OLDER_VARIANT)
  await missingPage.getByText('页面不存在').waitFor()
})

test('on the travel page, users find channels and posts, and write posts for the travel circle', async () => {
  const { page, app } = await e2e.openInPhone('Circle', '/pages/tour/tour', OLDER_VARIANT)
  await app.getByRole('button', { name: '民宿', exact: true }).waitFor()
  await app.getByLabel('潮玩').click()
  // Counts windows, because the channel opens on top of the travel page instead of replacing it.
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(2)
  const topFrame = page.frameLocator('.screen:last-child iframe')
  await topFrame.getByRole('heading', { name: '潮玩' }).waitFor()
  await topFrame.locator('.post-card').first().waitFor()
  await topFrame.getByLabel('返回').click()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(1)
  await app.getByLabel('发布').click()
  // `topFrame` now means the form, whose preset circle is the one for travel.
  await topFrame.getByText('周边游').waitFor()
})
