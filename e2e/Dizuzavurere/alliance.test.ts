import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { allies, comments, loves } from '../../mock/server/data/practice/alliance.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()
const [, chen, wang] = accounts

const practice = (route: string, user?: string) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

test('who applies to the alliance has one application, though the answer was lost', async () => {
  const { page, app: list } = await practice('/alliance-list', wang!.name)
  await list.getByRole('button', { name: '申请加入' }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('alliance-apply')
  const app = await topWindow(page)

  await app.getByRole('button', { name: '提交' }).click()
  await app.getByRole('alert').getByText('请输入主体名称').waitFor()
  await app.getByLabel('个人').check()
  await app.getByRole('button', { name: '请选择所在区域' }).click()
  await app.locator('.cascader-list button').first().click()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByLabel('详细地址').fill('解放路1号')
  await app.getByLabel('加入理由').fill('想多帮忙')
  stage.centre.trouble([{ path: 'love/member/apply', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByRole('button', { name: '确定' }).click()
  await app.getByText('提交成功').waitFor()
  await expect.poll(() => topWindow(page)).toBe(list)
  expect(callsOf('love/member/apply').length).toBe(1)
  expect(allies.filter(({ userId }) => userId === wang!.id)).toMatchObject([
    { type: 2, introduce: '想多帮忙', contactNumber: wang!.phone },
  ])
})

test('a rejected application is corrected', async () => {
  const { app } = await practice('/alliance-apply', chen!.name)
  await app.getByText('审核失败').click()
  await app.getByText('请上传与机构名称一致的联系人').waitFor()
  await app.getByRole('button', { name: '我知道了' }).click()
  await app.getByRole('button', { name: '修改申请' }).click()
  await app.getByLabel('主体名称').fill('志远维修')
  await app.getByRole('button', { name: '返回' }).click()
  await app.getByRole('button', { name: '继续编辑' }).click()
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByRole('button', { name: '确定' }).click()
  await expect
    .poll(() => allies.find(({ userId }) => userId === chen!.id))
    .toMatchObject({ objName: '志远维修', state: 1 })

  const { app: again } = await practice('/alliance-apply', chen!.name)
  await again.getByText('申请审核中').waitFor()
  expect(await again.getByRole('button', { name: /提交|修改/ }).count()).toBe(0)
})

test('what is said to an offer stays written until the platform has it, and can be answered', async () => {
  const love = loves[0]!
  const { page, app } = await practice(`/alliance-detail?id=${love.id}`)
  const card = app.locator('.comment-card', { hasText: '100%' }).first()
  await card.getByRole('button', { name: '点赞' }).dblclick()
  await card.getByText('点赞(1)').waitFor()

  stage.centre.trouble([{ path: 'addComment', kind: 'lost', times: 1 }])
  await app.getByText('说点什么…').click()
  await app.getByLabel('评论内容').fill('算我一个')
  await app.getByRole('button', { name: '发送' }).click()
  await app.getByText('没有收到答复，可能已经提交成功').waitFor()
  expect(await app.getByLabel('评论内容').inputValue()).toBe('算我一个')
  await app.getByRole('button', { name: '发送' }).click()
  await app.getByText(/是否再次提交/).waitFor()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('评论成功，请等待审核').waitFor()
  expect(comments[0]).toMatchObject({ content: '算我一个', loveId: love.id, firstCommentId: '' })

  await card.getByText('共14条回复').click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('comment-detail')
  const talk = await topWindow(page)
  await talk.getByText('14条', { exact: true }).waitFor()
  const answer = talk.locator('.paged-list-row .comment-card').first()
  await answer.getByRole('button', { name: '回复' }).click()
  await talk.getByLabel('评论内容').fill('好的')
  await talk.getByRole('button', { name: '发送' }).click()
  await talk.getByText('评论成功，请等待审核').waitFor()
  const first = comments.find(({ loveId, content }) => loveId === love.id && content === '100%')!
  expect(comments[0]).toMatchObject({ content: '好的', firstCommentId: first.id })
  expect(callsOf('Praise').length, 'for two quick taps').toBe(1)
})

test('what a guest praises is praised after the login, though the answers are lost', async () => {
  const love = loves[0]!
  const { page, app } = await practice(`/alliance-detail?id=${love.id}`, '')
  const card = app.locator('.comment-card', { hasText: '100%' }).first()
  stage.centre.trouble([{ path: 'addPraise', kind: 'lost', times: 2 }])
  await card.getByRole('button', { name: '点赞' }).click()
  await page.getByRole('button', { name: wang!.name }).click()
  await card.getByRole('button', { name: '点赞', pressed: true }).waitFor()
  await app.locator('.comment-bar').getByRole('button', { name: '点赞' }).click()
  await expect.poll(() => love.praisers.has(wang!.id)).toBe(true)
  const praised = comments.filter(({ praisers }) => praisers.has(wang!.id))
  expect(praised.map(({ content }) => content)).toContain('100%')
  expect(callsOf('Praise').filter(({ form }) => form.userId === wang!.id).length).toBe(2)
})
