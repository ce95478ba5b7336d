import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const [reader, other] = accounts.map(({ name }) => name)
const TAB = 'MediaConvergenceVelmor-zorUserCenter'
const PROFILE = `${TAB}#/pages/profile/user-profile?hideTopView=1&showstatusbar=0`

const open = (user = reader) =>
  stage.phone(`?${new URLSearchParams({ site: 'pelsor', user: user!, open: TAB })}`)
const openProfile = (page: Page) => page.evaluate((address) => phone.open(address), PROFILE)

const tab = (page: Page) => page.frameLocator('.place iframe')
const view = (page: Page) => page.locator('.screen').last().frameLocator('iframe')
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

test('a new picture and name stand on the tab', async () => {
  const page = await open()
  const portrait = tab(page).getByRole('button', { name: '头像', exact: true })
  const shown = () => portrait.locator('img[src]').getAttribute('src')
  await portrait.locator('img').waitFor()
  const former = await shown()
  await portrait.click()

  const save = view(page).getByRole('button', { name: '保存头像' })
  await save.click()
  await view(page).getByText('请先选择新头像').waitFor()
  stage.centre.trouble([{ path: 'uploadFile', kind: 'fail', times: 1 }])
  await view(page).getByRole('button', { name: '上传头像' }).click()
  await page.locator('.samples button').first().click()
  await view(page).getByText('上传失败，请稍后重试').waitFor()
  await view(page).getByText('上传失败，请稍后重试').waitFor({ state: 'hidden' }) // two quick taps are one
  await view(page).getByRole('button', { name: '上传头像' }).click()
  await page.locator('.samples button').first().click()
  const current = view(page).getByRole('button', { name: '上传头像' }).locator('img[src]')
  await expect.poll(() => current.getAttribute('src')).not.toBe(former)
  const chosen = await current.getAttribute('src')

  await view(page).getByRole('button', { name: '系统头像2' }).click()
  await view(page).getByText('你已上传头像，确认使用系统头像？').waitFor()
  await view(page).getByRole('button', { name: '取消' }).click()
  await view(page).getByRole('button', { name: '返回' }).click()
  await view(page).getByRole('button', { name: '继续编辑' }).click()
  await save.dblclick()
  await expect.poll(shown).toBe(chosen)
  expect(callsOf('/member/updateInfo')).toHaveLength(1)

  await expect.poll(() => page.locator('.screen').count()).toBe(1)
  await openProfile(page)
  await view(page).getByRole('button', { name: '昵称' }).click()
  await view(page).getByLabel('修改昵称').getByRole('textbox').fill(' 河边的林 ')
  await view(page).getByRole('button', { name: '保存', exact: true }).click()
  await view(page).getByRole('button', { name: '保存修改' }).click()
  await tab(page).getByRole('button', { name: '河边的林 审核中' }).waitFor()
  expect(callsOf('/member/updateUserInfo')[0]!.json).toMatchObject({
    username: '河边的林',
    headimg: chosen,
    occupation: '教师',
    comment: expect.stringMatching(/./),
  })
})

test('nobody is taken for a stranger before the phone has said who reads', async () => {
  const query = { site: 'pelsor', user: other!, silent: '1', open: TAB }
  const page = await stage.phone(`?${new URLSearchParams(query)}`)
  await tab(page).getByRole('button', { name: '加载中' }).waitFor()
  expect(await tab(page).getByText('登录/注册').count()).toBe(0)
  await page.evaluate(() => phone.silence(false))
  await tab(page).getByText(other!).waitFor()
})

test('a signature that can’t be had closes its row alone, and what is unsaved isn’t lost unasked', async () => {
  stage.centre.trouble([{ path: 'theThirdDetails', kind: 'fail', times: 1 }])
  const page = await open(other)
  await openProfile(page)
  const signature = view(page).getByRole('button', { name: '个性签名' })
  await signature.getByText('加载失败，请稍后重试').click()
  await expect.poll(() => signature.innerText()).not.toMatch(/加载/)
  await signature.click()
  const sheet = view(page).getByRole('dialog', { name: '个性签名' })
  await sheet.getByRole('textbox').fill('慢慢走')
  await sheet.getByRole('button', { name: '关闭' }).click()
  await view(page).getByText('继续编辑').click()
  expect(await sheet.getByRole('textbox').inputValue()).toBe('慢慢走')
  await sheet.getByRole('button', { name: '保存' }).click()
  await signature.getByText('慢慢走').waitFor()

  await view(page).getByRole('button', { name: '兴趣爱好' }).click()
  const interests = view(page).getByRole('dialog')
  for (const name of ['健康养生', '学习成长']) await interests.getByText(name).click()
  await interests.getByText('健康养生').click()
  await interests.getByText('学习成长').click()
  await view(page).getByText('请至少选择一个兴趣爱好').waitFor()
  await interests.getByRole('button', { name: '保存' }).click()
  await view(page).getByRole('button', { name: '兴趣爱好 学习成长' }).waitFor()

  await view(page).getByRole('button', { name: '返回' }).click()
  await view(page).getByRole('button', { name: '继续编辑' }).click()
  stage.centre.trouble([{ path: 'updateUserInfo', kind: 'fail', times: 1 }])
  await view(page).getByRole('button', { name: '保存修改' }).click()
  await view(page).getByText('保存失败').waitFor()
  await view(page).getByRole('button', { name: '保存修改' }).click()
  await expect.poll(() => page.locator('.screen').count()).toBe(1)
})
