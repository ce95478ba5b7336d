import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { changeProfile, profileOf } from '../../mock/server/data/community/profiles.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const chen = accounts[1]!
const wang = accounts[2]!
beforeEach(() => {
  stage.centre.calls.splice(0)
})

test('a profile is changed on a new phone and stays whole', async () => {
  const { headImg: _, ...before } = profileOf(site, chen.id)!
  const { app } = await stage.inPhone('Circle', '/pages/editPersonalInfo/editPersonalInfo', {
    user: chen.name,
  })
  const name = app.getByPlaceholder('请输入用户名')
  await name.fill('')
  await app.getByRole('button', { name: '保存' }).click()
  await app.getByText('请输入用户名', { exact: true }).waitFor()

  await name.fill('志远还在路上')
  await app.getByRole('button', { name: '保存' }).dblclick()
  await app.getByText('修改成功').waitFor()
  const { headImg = '', ...others } = profileOf(site, chen.id)!
  expect(others).toEqual({ ...before, userName: '志远还在路上' })
  expect(headImg).toContain('portraits/chen')
  const saves = stage.centre.calls.filter(({ path }) => path.endsWith('updateSignature'))
  expect(saves).toHaveLength(1)
})

test('nothing can be saved before the profile is there', async () => {
  stage.centre.trouble([{ path: 'theThirdDetails', kind: 'fail', times: 1 }])
  const { app } = await stage.inPhone('Circle', '/pages/personalCenter/editIntro', {
    user: chen.name,
  })
  const again = app.getByRole('button', { name: '点击重试' })
  await again.waitFor()
  expect(await app.getByRole('button', { name: '保存' }).count()).toBe(0)
  await again.click()
  await app.getByRole('button', { name: '保存' }).waitFor()
})

test('who is not logged in is offered the login', async () => {
  const { page, app } = await stage.inPhone('Circle', '/pages/personalCenter/editIntro', {
    user: '',
  })
  await app.getByRole('button', { name: '去登录' }).click()
  await page.getByRole('button', { name: '林晓雨' }).click()
  await app.getByLabel('个人简介').waitFor()
})

test('the host fills an empty profile and leaves a name that was chosen here', async () => {
  changeProfile(site, wang.id, { userName: '', headImg: '' })
  await stage.inPhone('Circle', '/pages/index/iskard', { user: wang.name })
  await expect.poll(() => profileOf(site, wang.id).userName).toBe(wang.name)

  changeProfile(site, wang.id, { userName: '秀兰的菜园' })
  const { app } = await stage.inPhone('Circle', '/pages/index/index', { user: wang.name })
  const asked = () => stage.centre.calls.filter(({ path }) => path.endsWith('theThirdDetails'))
  await expect.poll(() => asked().length).toBe(2)
  await app.locator('.post-card').first().waitFor()
  expect(profileOf(site, wang.id).userName).toBe('秀兰的菜园')
})

test('an introduction is not lost by a way back, whichever it is', async () => {
  const { app } = await stage.inPhone('Circle', '/pages/personalCenter/editIntro')
  await app.getByLabel('个人简介').fill('爱走路，也爱吃面')
  for (const way of ['返回', '关闭']) {
    await app.getByLabel(way, { exact: true }).click()
    await app.getByText('继续编辑').click()
    await app.getByText('继续编辑').waitFor({ state: 'hidden' })
  }
  expect(await app.getByLabel('个人简介').inputValue()).toBe('爱走路，也爱吃面')
})
