/*
 * Edits a user's portrait, name, signature and interests in windows above the personal tab, then
 * checks that the tab and the requests show the result. The phone is controlled in two ways: by
 * clicks, and through the global `phone`, which opens links or keeps the host app silent. Most
 * steps go through `topFrame`, so a window has to be open or closed before the next step addresses
 * the one on top. Faults limited to one time let the same button fail first and then succeed.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/**
 * The tests rely on the order of the accounts: the first is the default user, and the second
 * serves the tests that need another one.
 */
const [userName, otherUserName] = accounts.map(({ name }) => name)
const TAB_LINK = 'MediaConvergenceVelmor-zorUserCenter'
const PROFILE_LINK = `${TAB_LINK}#/pages/profile/user-profile?hideTopView=1&showstatusbar=0`

const openTab = (user = userName) =>
  e2e.openPhone(`?${new URLSearchParams({ site: 'pelsor', user: user!, open: TAB_LINK })}`)
const openProfile = (page: Page) => page.evaluate((link) => phone.open(link), PROFILE_LINK)

const personalTab = (page: Page) => page.frameLocator('.place iframe')
/**
 * Looked up again at each use. A locator kept in a variable, such as `saveButton`, therefore means
 * whatever window is on top when it is clicked.
 */
const topFrame = (page: Page) => page.locator('.screen').last().frameLocator('iframe')
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))

test('a user changes their portrait and their name, and the personal tab shows both', async () => {
  const page = await openTab()
  const portrait = personalTab(page).getByRole('button', { name: '头像', exact: true })
  const getPortraitUrl = () => portrait.locator('img[src]').getAttribute('src')
  await portrait.locator('img').waitFor()
  // Kept to recognize the moment at which the uploaded image takes the place of the old one.
  const previousUrl = await getPortraitUrl()
  await portrait.click()

  const saveButton = topFrame(page).getByRole('button', { name: '保存头像' })
  await saveButton.click()
  await topFrame(page).getByText('请先选择新头像').waitFor()
  // The first upload fails, and the second one, with the same sample, goes through.
  e2e.server.setFaults([{ path: 'uploadFile', kind: 'fail', times: 1 }])
  await topFrame(page).getByRole('button', { name: '上传头像' }).click()
  await page.locator('.samples button').first().click()
  await topFrame(page).getByText('上传失败，请稍后重试').waitFor()
  // Waits, because the button ignores a second tap that follows too soon.
  await topFrame(page).getByText('上传失败，请稍后重试').waitFor({ state: 'hidden' })
  await topFrame(page).getByRole('button', { name: '上传头像' }).click()
  await page.locator('.samples button').first().click()
  const selectedImage = topFrame(page).getByRole('button', { name: '上传头像' }).locator('img[src]')
  // The address is read only after it has changed, or `selectedUrl` could still be that of the old
  // portrait.
  await expect.poll(() => selectedImage.getAttribute('src')).not.toBe(previousUrl)
  const selectedUrl = await selectedImage.getAttribute('src')

  // Choosing a system portrait would discard the upload, so the page asks first. After cancelling,
  // the upload must still be selected, as the address on the personal tab shows later.
  await topFrame(page).getByRole('button', { name: '系统头像2' }).click()
  await topFrame(page).getByText('你已上传头像，确认使用系统头像？').waitFor()
  await topFrame(page).getByRole('button', { name: '取消' }).click()
  await topFrame(page).getByRole('button', { name: '返回' }).click()
  await topFrame(page).getByRole('button', { name: '继续编辑' }).click()
  await saveButton.dblclick()
  await expect.poll(getPortraitUrl).toBe(selectedUrl)
  // The second tap of the double click must not save again.
  expect(requestsTo('/member/updateInfo')).toHaveLength(1)

  // Waits until the portrait window has closed. Otherwise `topFrame` might find that one instead
  // of the profile.
  await expect.poll(() => page.locator('.screen').count()).toBe(1)
  await openProfile(page)
  await topFrame(page).getByRole('button', { name: '昵称' }).click()
  // The spaces around the name are to be removed: the request below contains it without them.
  await topFrame(page).getByLabel('修改昵称').getByRole('textbox').fill(' 河边的林 ')
  await topFrame(page).getByRole('button', { name: '保存', exact: true }).click()
  await topFrame(page).getByRole('button', { name: '保存修改' }).click()
  await personalTab(page).getByRole('button', { name: '河边的林 审核中' }).waitFor()
  // Although only the name was edited, the request has the other details as well, among them the
  // portrait saved just before.
  expect(requestsTo('/member/updateUserInfo')[0]!.json).toMatchObject({
    username: '河边的林',
    headimg: selectedUrl,
    occupation: '教师',
    comment: expect.stringMatching(/./),
  })
})

test('until the host app has responded, the personal tab does not treat the user as a guest', async () => {
  const query = { site: 'pelsor', user: otherUserName!, silent: '1', open: TAB_LINK }
  const page = await e2e.openPhone(`?${new URLSearchParams(query)}`)
  await personalTab(page).getByRole('button', { name: '加载中' }).waitFor()
  // Checked while the tab is still loading, since a prompt to log in would be wrong for a user
  // whose login isn't known yet.
  expect(await personalTab(page).getByText('登录/注册').count()).toBe(0)
  await page.evaluate(() => phone.setSilent(false))
  await personalTab(page).getByText(otherUserName!).waitFor()
})

test('if the signature fails to load, the rest of the profile works, and a warning protects unsaved changes', async () => {
  e2e.server.setFaults([{ path: 'theThirdDetails', kind: 'fail', times: 1 }])
  const page = await openTab(otherUserName)
  await openProfile(page)
  const signatureRow = topFrame(page).getByRole('button', { name: '个性签名' })
  // The message is itself the button for another try, which succeeds because the fault applies
  // once.
  await signatureRow.getByText('加载失败，请稍后重试').click()
  const sheet = topFrame(page).getByRole('dialog', { name: '个性签名' })
  await sheet.getByRole('textbox').fill('慢慢走')
  // Closing the sheet with unsaved text brings up a warning, and going on must bring back the text
  // as it was.
  await sheet.getByRole('button', { name: '关闭' }).click()
  await topFrame(page).getByText('继续编辑').click()
  expect(await sheet.getByRole('textbox').inputValue()).toBe('慢慢走')
  await sheet.getByRole('button', { name: '保存' }).click()
  await signatureRow.getByText('慢慢走').waitFor()

  await topFrame(page).getByRole('button', { name: '兴趣爱好' }).click()
  const interests = topFrame(page).getByRole('dialog')
  // Selects both interests, then takes back the first. Taking back the second as well is refused,
  // because one must remain, so 学习成长 is what gets saved.
  for (const name of ['健康养生', '学习成长']) await interests.getByText(name).click()
  await interests.getByText('健康养生').click()
  await interests.getByText('学习成长').click()
  await topFrame(page).getByText('请至少选择一个兴趣爱好').waitFor()
  await interests.getByRole('button', { name: '保存' }).click()
  await topFrame(page).getByRole('button', { name: '兴趣爱好 学习成长' }).waitFor()

  // Saving in the sheets has changed only the profile page so far, so leaving it still brings up
  // the warning.
  await topFrame(page).getByRole('button', { name: '返回' }).click()
  await topFrame(page).getByRole('button', { name: '继续编辑' }).click()
  e2e.server.setFaults([{ path: 'updateUserInfo', kind: 'fail', times: 1 }])
  await topFrame(page).getByRole('button', { name: '保存修改' }).click()
  await topFrame(page).getByText('保存失败').waitFor()
  await topFrame(page).getByRole('button', { name: '保存修改' }).click()
  // The window closes after the successful save. After the failed one it stayed open, with its
  // button ready for another try.
  await expect.poll(() => page.locator('.screen').count()).toBe(1)
})
