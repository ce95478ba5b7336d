import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { ally } from '../../mock/server/data/practice/alliance.ts'
import { volunteers } from '../../mock/server/data/practice/people.ts'
import { wishes } from '../../mock/server/data/practice/wishes.ts'
import { topWindow, useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()
const [lin, chen] = accounts

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
const practice = (route: string, user?: string) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })

const free = () =>
  wishes.find(
    ({ userId, state, claimState }) => state === 2 && claimState === 1 && userId !== lin!.id,
  )!

test('a volunteer claims a wish, tells what they did, and finds the list as it stands', async () => {
  const wish = free()
  const { page, app } = await practice('/wish-list')
  const card = app.locator('.wish-card', { has: app.getByRole('button', { name: '认领' }) }).first()
  await card.getByText(wish.userName).waitFor()
  await card.getByRole('button', { name: '认领' }).click()
  await app.getByText('确认认领微心愿吗？').waitFor()
  stage.centre.trouble([{ path: 'wish/claimWish', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '确定' }).click()
  await app.getByText('认领成功').waitFor()
  expect(callsOf('wish/claimWish').length).toBe(1)
  expect(wish.volunteerId).toBe(volunteers[0]!.id)

  const claimed = app.locator('.wish-card', { hasText: wish.userName }).first()
  await claimed.getByRole('button', { name: '反馈' }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain(`wishId=${wish.id}`)
  const form = await topWindow(page)
  await form.getByLabel('反馈内容').fill('已经送到')
  await form.getByRole('button', { name: '提交' }).click()
  await form.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => topWindow(page)).toBe(app)
  await claimed.getByText('反馈中').waitFor()
})

test('who is too late for a wish is told, and sees who has it', async () => {
  const wish = free()
  const { app } = await practice(`/wish-detail?id=${wish.id}`)
  await app.getByRole('button', { name: '认领' }).click()
  Object.assign(wish, { claimState: 2, volunteerId: volunteers[5]!.id })
  await app.getByRole('button', { name: '确定' }).click()
  await app.getByText('该心愿已被他人认领').waitFor()
  await app.getByText('已认领', { exact: true }).waitFor()
})

test('the publisher rates once how their wish was granted', async () => {
  const wish = wishes.find(
    ({ userId, claimState, satisfaction }) =>
      userId === lin!.id && claimState === 4 && !satisfaction,
  )!
  const { app } = await practice(`/wish-detail?id=${wish.id}`)
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByText('请选择满意度').waitFor()
  await app.getByRole('radio', { name: '好', exact: true }).click()
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByText('用户评价').waitFor()
  expect(wish.satisfaction).toBe(4)
})

test.each([
  { route: '/wish-publish', call: 'wish/addWish', list: 'getMyWishList', again: ['发布', '确定'] },
  { route: '/alliance-publish', call: 'love/addLove', list: 'getMyLoveList', again: ['确定'] },
])(
  '$route: what was taken is not sent again when the answer was lost',
  async ({ route, call, list, again }) => {
    ally(chen!.id, 2)
    const { page, app } = await practice(route, chen!.name)
    const publish = app.getByRole('button', { name: '发布', exact: true })
    await publish.click()
    await app.getByRole('alert').getByText('请输入标题').waitFor()
    await app.getByLabel('标题').fill(' 想借一架梯子 ')
    await app.getByLabel('联系人').fill('陈志远')
    await app.getByLabel(/区域/).click()
    await app.getByRole('button', { name: '南梧区' }).click()
    await app.getByRole('button', { name: '确认' }).click()
    await app.getByLabel('详细地址').fill('建设路1号')
    await app.getByLabel('内容').fill('用一天就还')
    await app.getByText('选择图片').click()
    for (const nth of [0, 1]) await page.getByText('JPG', { exact: true }).nth(nth).click()
    stage.centre.trouble([{ path: 'file/uploadFile', kind: 'late', ms: 1500 }])
    await page.getByText('完成').click()
    await app.getByText('正在上传').first().waitFor()
    await publish.click()
    await app.getByRole('alert').getByText('图片上传中，请稍后再试').waitFor()
    await expect.poll(() => app.getByText('正在上传').count(), { timeout: 8000 }).toBe(0)
    await app.getByRole('button', { name: '返回' }).click()
    await app.getByRole('button', { name: '继续编辑' }).click()
    await publish.click()
    stage.centre.trouble([
      { path: call, kind: 'lost', times: 1 },
      { path: list, kind: 'fail', times: 1 },
    ])
    await app.getByRole('button', { name: '确定' }).click()
    await app.getByText(/失败，请稍后/).waitFor()
    for (const name of again) await app.getByRole('button', { name, exact: true }).click()
    await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
    const sent = callsOf(call).map(({ form }) => form)
    expect(sent.map(({ title, region }) => [title, region])).toEqual([['想借一架梯子', '南梧区']])
    expect(String(sent[0]!.pics)).toMatch(/^\w+,\w+$/)
  },
)

test('what somebody has written is neither left to who logs in next nor asked about', async () => {
  const { page, app } = await practice('/wish-publish')
  const change = (name: string) => page.evaluate((to) => phone.logIn(to), name)
  await app.getByLabel('标题').fill('想借一架梯子')
  await change(chen!.name)
  await expect.poll(() => app.getByLabel('标题').inputValue()).toBe('')
  await app.getByLabel('标题').fill('想学二胡')
  await change('')
  await app.getByText('登录后可以发布微心愿').waitFor()
  await app.getByRole('button', { name: '返回' }).click()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
})
