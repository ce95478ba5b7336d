/*
 * Checks how a user's profile in the community is edited, loaded and kept in step with the name
 * and portrait from the host app. The tests act in two places: in the app's frame, and in the
 * phone around it, where they log users in and open windows. They then compare the profiles stored
 * in the mock server and the requests it has recorded. The recorded requests also serve as signals
 * for when to take the next step.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { changeProfile, profileOf } from '../../mock/server/data/community/profiles.ts'
import { useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
const chen = accounts[1]!
const wang = accounts[2]!
// Emptied in place, so that `e2e.server` keeps its array and the counts in a test do not include
// requests from earlier ones.
beforeEach(() => {
  e2e.server.requests.splice(0)
})

test('a user changes their name, and the rest of their profile stays the same', async () => {
  // The rest pattern makes a new object, so saving cannot change the expected values. The portrait
  // is taken out because it is compared separately, by a part of its address.
  const { headImg: _, ...previousProfile } = profileOf(edition, chen.id)!
  const { app } = await e2e.openInPhone('Circle', '/pages/editPersonalInfo/editPersonalInfo', {
    user: chen.name,
  })
  const nameField = app.getByPlaceholder('请输入用户名')
  await nameField.fill('')
  await app.getByRole('button', { name: '保存' }).click()
  // The message has the same words as the placeholder of the field. `getByText` looks at text and
  // not at placeholders, so this waits for the message itself.
  await app.getByText('请输入用户名', { exact: true }).waitFor()

  await nameField.fill('志远还在路上')
  await app.getByRole('button', { name: '保存' }).dblclick()
  await app.getByText('修改成功').waitFor()
  const { headImg = '', ...profile } = profileOf(edition, chen.id)!
  expect(profile).toEqual({ ...previousProfile, userName: '志远还在路上' })
  expect(headImg).toContain('portraits/chen')
  const saveRequests = e2e.server.requests.filter(({ path }) => path.endsWith('updateSignature'))
  // One request in all: the empty name sent none, and the double click did not send a second one.
  expect(saveRequests).toHaveLength(1)
})

test('if a profile fails to load, the user can save it only after a successful retry', async () => {
  e2e.server.setFaults([{ path: 'theThirdDetails', kind: 'fail', times: 1 }])
  const { app } = await e2e.openInPhone('Circle', '/pages/personalCenter/editIntro', {
    user: chen.name,
  })
  const retryButton = app.getByRole('button', { name: '点击重试' })
  await retryButton.waitFor()
  // Checked while the retry button is showing. Saving at this point would mean saving a profile
  // that was never loaded.
  expect(await app.getByRole('button', { name: '保存' }).count()).toBe(0)
  await retryButton.click()
  await app.getByRole('button', { name: '保存' }).waitFor()
})

test('a guest is asked to log in before they edit their introduction', async () => {
  const { page, app } = await e2e.openInPhone('Circle', '/pages/personalCenter/editIntro', {
    user: '',
  })
  await app.getByRole('button', { name: '去登录' }).click()
  // The choice of accounts belongs to the phone, hence `page` and not `app`.
  await page.getByRole('button', { name: '林晓雨' }).click()
  await app.getByLabel('个人简介').waitFor()
})

test("an empty profile gets the user's name from the host app, but a name that the user has chosen stays", async () => {
  changeProfile(edition, wang.id, { userName: '', headImg: '' })
  await e2e.openInPhone('Circle', '/pages/index/iskard', { user: wang.name })
  await expect.poll(() => profileOf(edition, wang.id).userName).toBe(wang.name)

  changeProfile(edition, wang.id, { userName: '秀兰的菜园' })
  const { app } = await e2e.openInPhone('Circle', '/pages/index/index', { user: wang.name })
  const profileRequests = () =>
    e2e.server.requests.filter(({ path }) => path.endsWith('theThirdDetails'))
  // The list has not been cleared since the first opening, so two means one request for each
  // opening. Waiting for this and for the first post gives the app a chance to overwrite the name
  // before it is checked.
  await expect.poll(() => profileRequests().length).toBe(2)
  await app.locator('.post-card').first().waitFor()
  expect(profileOf(edition, wang.id).userName).toBe('秀兰的菜园')
})

test("a new portrait in the host app appears in the community, and the user's name there stays", async () => {
  const { userName } = profileOf(edition, chen.id)
  // If both names were equal, the test could not tell a kept name from one copied from the host
  // app.
  expect(userName).not.toBe(chen.name)
  const { page } = await e2e.openInPhone('Circle', '/pages/index/index', { user: chen.name })
  const openIndexAgain = (userInfo: object) =>
    page.evaluate((response) => {
      phone.overrideResponse('getUserInfo', response)
      phone.open('MediaConvergenceVelmor-Circle#/pages/index/index')
    }, userInfo)
  // Looks into the last frame, for the key that ends in the user's id. The page is opened again
  // only once this key exists, so the new portrait meets a profile that is already stored.
  const isProfileStored = () =>
    page
      .frames()
      .at(-1)!
      .evaluate((key) => key in localStorage, `city_userInfo_${chen.id}`)
  await expect.poll(isProfileStored).toBe(true)

  const headImg = 'https://example.com/new-portrait.png'
  await openIndexAgain({ id: chen.id, name: chen.name, avatar: headImg })
  await expect.poll(() => profileOf(edition, chen.id)).toMatchObject({ userName, headImg })
})

test("a user's name and portrait never end up in the profile of the next user, even if the page was hidden in between", async () => {
  changeProfile(edition, wang.id, { userName: '', headImg: '' })
  // A copy, because the stored object could change along with the profile.
  const nextProfile = { ...profileOf(edition, chen.id) }
  // The delay of one second leaves time to hide the page while the profile of the first user is
  // still on its way.
  e2e.server.setFaults([{ path: 'theThirdDetails', kind: 'late', ms: 1000, times: 1 }])
  const { page, app } = await e2e.openInPhone('Circle', '/pages/index/index', { user: wang.name })
  const requestsTo = (path: string) =>
    e2e.server.requests.filter((request) => request.path.endsWith(path))
  await expect.poll(() => requestsTo('theThirdDetails').length).toBe(1)
  await page.evaluate(() => phone.open('MediaConvergenceVelmor-GLJF'))
  await expect.poll(() => app.evaluate(() => document.hidden)).toBe(true)
  // The answer has to be there before the next user logs in. This is the moment when the old
  // user's data and the new login could get mixed up.
  await expect.poll(() => requestsTo('theThirdDetails')[0]!.response).toBeDefined()
  await page.evaluate((name) => phone.logIn(name), chen.name)
  await page.keyboard.press('Escape') // back to the community
  // Waits for the one save request, since comparing the profile earlier would prove nothing.
  await expect.poll(() => requestsTo('updateSignature').length).toBe(1)
  expect(profileOf(edition, chen.id)).toEqual(nextProfile)
})

test('the back button and the close button both warn before an unsaved introduction is lost', async () => {
  const { page, app } = await e2e.openInPhone('Circle', '/pages/personalCenter/personalCenter')
  await app.getByRole('button', { name: '编辑简介' }).click()
  await app.getByLabel('个人简介').fill('爱走路，也爱吃面')
  for (const buttonLabel of ['返回', '关闭']) {
    await app.getByLabel(buttonLabel, { exact: true }).last().click()
    await app.getByText('继续编辑').click()
    // The dialog has to be gone before the next round, or the old one could be taken for the
    // warning of the second button.
    await app.getByText('继续编辑').waitFor({ state: 'hidden' })
  }
  expect(await app.getByLabel('个人简介').inputValue()).toBe('爱走路，也爱吃面')

  // After "离开", the close button closes the window with all its pages.
  await app.getByLabel('关闭', { exact: true }).click()
  await app.getByText('离开', { exact: true }).click()
  await page.locator('.screen iframe').waitFor({ state: 'detached' })
})
