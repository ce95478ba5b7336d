/*
 * Runs the alliance pages as an applicant, a commenter and a guest, and compares what they show
 * with the mock server's records. The tests share one set of mock data in memory: the app changes
 * it through requests, and the assertions read the same arrays. A `lost` fault lets the server
 * store the change but withholds the answer, so a request count and a record count together show
 * whether something was sent or stored twice.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import {
  allianceMembers,
  loveComments,
  loveOffers,
} from '../../mock/server/data/practice/alliance.ts'
import { findTopWindow } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { e2e, openPractice, requestsTo } = usePracticeE2e()
const [, chen, wang] = accounts

test('an application to the alliance is saved only once, even if the response is lost', async () => {
  const { page, app: listPage } = await openPractice('/alliance-list', wang!.name)
  await listPage.getByRole('button', { name: '申请加入' }).click()
  const app = await waitForWindow(page, 'alliance-apply')

  await app.getByRole('button', { name: '提交' }).click()
  await app.getByRole('alert').getByText('请输入主体名称').waitFor()
  await app.getByLabel('个人').check()
  await app.getByRole('button', { name: '请选择所在区域' }).click()
  await app.locator('.cascader-list button').first().click()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByLabel('详细地址').fill('解放路1号')
  await app.getByLabel('加入理由').fill('想多帮忙')
  e2e.server.setFaults([{ path: 'love/member/apply', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByRole('button', { name: '确定' }).click()
  await app.getByText('提交成功').waitFor()
  // `toBe` compares the frame itself: the form has closed and the list window opened at the start
  // is on top again, not a new copy.
  await expect.poll(() => findTopWindow(page)).toBe(listPage)
  expect(requestsTo('love/member/apply').length).toBe(1)
  // `toMatchObject` also compares the length of an array, so a second record for this user would
  // fail. The phone number was not typed in; it has to match the account.
  expect(allianceMembers.filter(({ userId }) => userId === wang!.id)).toMatchObject([
    { type: 2, introduce: '想多帮忙', contactNumber: wang!.phone },
  ])
})

test('a user corrects a rejected application and sends it again', async () => {
  const { app } = await openPractice('/alliance-apply', chen!.name)
  await app.getByText('审核失败').click()
  await app.getByText('请上传与机构名称一致的联系人').waitFor()
  await app.getByRole('button', { name: '我知道了' }).click()
  await app.getByRole('button', { name: '修改申请' }).click()
  await app.getByLabel('主体名称').fill('志远维修')
  // Leaving with unsaved changes opens a question; choosing to continue has to keep the corrected
  // name for the submission below.
  await app.getByRole('button', { name: '返回' }).click()
  await app.getByRole('button', { name: '继续编辑' }).click()
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByRole('button', { name: '确定' }).click()
  await expect
    .poll(() => allianceMembers.find(({ userId }) => userId === chen!.id))
    .toMatchObject({ objName: '志远维修', state: 1 })

  const { app: reopenedPage } = await openPractice('/alliance-apply', chen!.name)
  await reopenedPage.getByText('申请审核中').waitFor()
  expect(await reopenedPage.getByRole('button', { name: /提交|修改/ }).count()).toBe(0)
})

test('a comment on an offer stays in the input field until the server has confirmed it, and users can reply to comments', async () => {
  const love = loveOffers[0]!
  const { page, app } = await openPractice(`/alliance-detail?id=${love.id}`)
  const commentCard = app.locator('.comment-card', { hasText: '100%' }).first()
  // Two quick taps must count as one like: the label shows 1 here, and the last assertion of the
  // test expects a single request.
  await commentCard.getByRole('button', { name: '点赞' }).dblclick()
  await commentCard.getByText('点赞(1)').waitFor()

  e2e.server.setFaults([{ path: 'addComment', kind: 'lost', times: 1 }])
  await app.getByText('说点什么…').click()
  await app.getByLabel('评论内容').fill('算我一个')
  await app.getByRole('button', { name: '发送' }).click()
  await app.getByText('没有收到答复，可能已经提交成功').waitFor()
  expect(await app.getByLabel('评论内容').inputValue()).toBe('算我一个')
  // The lost response leaves the outcome open, so the app asks before it sends the same text
  // again.
  await app.getByRole('button', { name: '发送' }).click()
  await app.getByText(/是否再次提交/).waitFor()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('评论成功，请等待审核').waitFor()
  // New comments are put at the front of the array, so index 0 is the one just sent.
  expect(loveComments[0]).toMatchObject({
    content: '算我一个',
    loveId: love.id,
    firstCommentId: '',
  })

  await commentCard.getByText('共14条回复').click()
  const commentPage = await waitForWindow(page, 'comment-detail')
  await commentPage.getByText('14条', { exact: true }).waitFor()
  const reply = commentPage.locator('.paged-list-row .comment-card').first()
  await reply.getByRole('button', { name: '回复' }).click()
  await commentPage.getByLabel('评论内容').fill('好的')
  await commentPage.getByRole('button', { name: '发送' }).click()
  await commentPage.getByText('评论成功，请等待审核').waitFor()
  const parentComment = loveComments.find(
    ({ loveId, content }) => loveId === love.id && content === '100%',
  )!
  // The reply was made to another reply, yet it is stored under the comment that opened the
  // thread.
  expect(loveComments[0]).toMatchObject({ content: '好的', firstCommentId: parentComment.id })
  expect(requestsTo('Praise').length, 'one request for two quick taps').toBe(1)
})

test('a guest logs in to like an offer and a comment, and the likes count even if the responses are lost', async () => {
  const love = loveOffers[0]!
  const { page, app } = await openPractice(`/alliance-detail?id=${love.id}`, '')
  const commentCard = app.locator('.comment-card', { hasText: '100%' }).first()
  // Two losses, one for the comment's like and one for the offer's.
  e2e.server.setFaults([{ path: 'addPraise', kind: 'lost', times: 2 }])
  await commentCard.getByRole('button', { name: '点赞' }).click()
  await page.getByRole('button', { name: wang!.name }).click()
  await commentCard.getByRole('button', { name: '点赞', pressed: true }).waitFor()
  await app.locator('.comment-bar').getByRole('button', { name: '点赞' }).click()
  await expect.poll(() => love.likerIds.has(wang!.id)).toBe(true)
  const likedComments = loveComments.filter(({ likerIds }) => likerIds.has(wang!.id))
  expect(likedComments.map(({ content }) => content)).toContain('100%')
  // One request for the comment and one for the offer make 2, so neither like was sent again after
  // its answer was lost.
  expect(requestsTo('Praise').filter(({ form }) => form.userId === wang!.id).length).toBe(2)
})
