import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { plans, shows } from '../../mock/server/data/practice/contents.ts'
import { become } from '../../mock/server/data/practice/people.ts'
import { topWindow, useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()
beforeEach(() => {
  stage.centre.calls.splice(0)
})

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
const practice = (route: string, user?: string) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })

test('a show is published once, for the organisation or team that was chosen', async () => {
  become(accounts[2]!.id, 'organisation', 'leader')
  const { page, app } = await practice('/show-publish', accounts[2]!.name)
  const publish = app.getByRole('button', { name: '发布', exact: true })
  await app.getByLabel('标题').fill('  河边的早晨 ')
  await publish.click()
  await app.locator('.toast', { hasText: '请选择发布主体' }).waitFor()
  await app.getByLabel('发布主体').click()
  await app.locator('.choice-row').first().click()
  await app.getByLabel('描述信息').fill('水清了')
  await app.getByText('选择图片').click()
  await page.getByText('JPG', { exact: true }).first().click()
  await page.getByText('完成').click()
  await expect.poll(() => callsOf('file/uploadFile')[0]?.answer).toBeTruthy()
  await expect.poll(() => app.getByText('正在上传').count()).toBe(0)

  stage.centre.trouble([{ path: 'file/uploadFile', kind: 'fail' }])
  await app.getByText('选择图片').click()
  await page.getByText('JPG', { exact: true }).first().click()
  await page.getByText('完成').click()
  await app.getByText('图片上传失败，请稍后重试').waitFor()

  await publish.click()
  await app.getByText('有1张图片上传失败，不会一起提交。').waitFor()
  stage.centre.trouble([{ path: 'show/addShow', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '确定' }).dblclick()
  await app.getByText('提交成功').waitFor()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
  const published = shows.filter(({ title }) => title === '河边的早晨')
  expect(published.map(({ fileList }) => fileList.length)).toEqual([1])
  expect(callsOf('show/addShow').map(({ form }) => [form.objType, form.orgType])).toEqual([
    ['1', '1'],
  ])
  expect(stage.centre.refused()).toEqual([])
})

test('who may publish nothing is told so', async () => {
  become(accounts[2]!.id, 'guestOrganisation')
  const { app } = await practice('/show-publish', accounts[2]!.name)
  await app.getByText('当前暂无发布权限').waitFor()
})

test('a plan is praised once, and the praise is taken back', async () => {
  const [plan] = plans
  stage.centre.trouble([{ path: 'plan/getPlanInfo', kind: 'fail', times: 1 }])
  const { app } = await practice(`/show-detail?isPlan=1&id=${plan!.id}`)
  await app.getByText('点击重试').click()
  const praise = app.getByRole('button', { name: '点赞' })
  const before = await praise.getAttribute('aria-pressed')
  await praise.dblclick()
  await expect.poll(() => praise.getAttribute('aria-pressed')).not.toBe(before)
  await app.waitForTimeout(300) // later it is a tap of its own
  await praise.click()
  await expect.poll(() => praise.getAttribute('aria-pressed')).toBe(before)
  await expect.poll(() => callsOf('Praise').length).toBe(2)
})

test('the circle comes with the login, and leads on to what it shows', async () => {
  const { page, app } = await practice('/volunteer-circle', '')
  await app.getByText('登录后可以查看志愿圈内容').waitFor()
  await page.evaluate((name) => phone.logIn(name), accounts[0]!.name)
  await app.locator('.person-tile').first().waitFor()
  await app
    .getByText(/^活动时间：\d\d-\d\d-\d\d-\d\d$/)
    .first()
    .waitFor()
  await app.getByRole('tab', { name: '推荐' }).click()
  await app.locator('.article-card').first().waitFor()
  await app.getByRole('tab', { name: '关注' }).click()
  await app.getByRole('button', { name: '空调清洗' }).first().click()
  await expect
    .poll(async () => (await topWindow(page)).url())
    .toContain('/order-service-detail?id=')
  expect(stage.centre.refused()).toEqual([])
})

test('the circle shows what somebody offers as soon as the reader follows them', async () => {
  const { page, app } = await practice('/volunteer-circle', accounts[2]!.name)
  await app.getByText('当前暂无关注内容').waitFor()
  await app.getByText('去关注').click()
  const volunteers = page.frameLocator('.screen:last-child iframe')
  await volunteers.locator('.follow-button').nth(1).click()
  await volunteers.getByText('已关注').waitFor()
  await volunteers.getByRole('button', { name: '返回' }).click()
  await app.getByText(/^活动时间：/).waitFor()
})
