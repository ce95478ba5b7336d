/*
 * Publishes, likes and browses shows in the mock phone, and counts the requests that reach the
 * mock server to prove that double taps and lost answers cause no duplicates. The request log is
 * shared through `e2e.server`, so it is emptied before each test. Some tests change the user in
 * the middle: they call the global `phone` inside the browser while the mini-app stays open.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { plans, shows } from '../../mock/server/data/practice/contents.ts'
import { setRoles } from '../../mock/server/data/practice/people.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

declare const phone: Phone // a global variable in the browser

const { e2e, openPractice, requestsTo } = usePracticeE2e()
beforeEach(() => {
  // `splice(0)` empties the array in place, so the server and the helpers keep using the same log.
  // Without this, requests of earlier tests would be counted in checks such as the number of
  // likes.
  e2e.server.requests.splice(0)
})

test('a show is published only once, for the selected organisation or team', async () => {
  // With more than one role the user has to say for whom the show is published, which is why the
  // first attempt below is turned down.
  setRoles(accounts[2]!.id, 'organisation', 'leader')
  const { page, app } = await openPractice('/show-publish', accounts[2]!.name)
  const publishButton = app.getByRole('button', { name: '发布', exact: true })
  await app.getByLabel('标题').fill('  河边的早晨 ')
  await publishButton.click()
  await app.locator('.toast', { hasText: '请选择发布主体' }).waitFor()
  await app.getByLabel('发布主体').click()
  await app.locator('.choice-row').first().click()
  await app.getByLabel('描述信息').fill('水清了')
  await app.getByText('选择图片').click()
  await page.getByText('JPG', { exact: true }).first().click()
  await page.getByText('完成').click()
  // The absence of 正在上传 is also true before an upload has begun, so the test first waits for an
  // answered request and only then for the text to disappear.
  await expect.poll(() => requestsTo('file/uploadFile')[0]?.response).toBeTruthy()
  await expect.poll(() => app.getByText('正在上传').count()).toBe(0)

  // Set only after the first upload has finished, so that the first image is kept and the second
  // one fails.
  e2e.server.setFaults([{ path: 'file/uploadFile', kind: 'fail' }])
  await app.getByText('选择图片').click()
  await page.getByText('JPG', { exact: true }).first().click()
  await page.getByText('完成').click()
  await app.getByText('图片上传失败，请稍后重试').waitFor()

  await publishButton.click()
  await app.getByText('有1张图片上传失败，不会一起提交。').waitFor()
  e2e.server.setFaults([{ path: 'show/addShow', kind: 'lost', times: 1 }])
  // The double click tries to confirm twice while the answer to the first request gets lost. The
  // checks below still expect a single show and a single request.
  await app.getByRole('button', { name: '确定' }).dblclick()
  await app.getByText('提交成功').waitFor()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
  // The title was typed with spaces around it, so this comparison finds the show only if they were
  // trimmed.
  const newShows = shows.filter(({ title }) => title === '河边的早晨')
  // Two images were chosen and one failed to upload, which leaves a single file in the saved show.
  expect(newShows.map(({ fileList }) => fileList.length)).toEqual([1])
  expect(requestsTo('show/addShow').map(({ form }) => [form.objType, form.orgType])).toEqual([
    ['1', '1'],
  ])
  expect(e2e.server.rejectedRequests()).toEqual([])
})

test('a user who is not allowed to publish shows is told so', async () => {
  setRoles(accounts[2]!.id, 'guestOrganisation')
  const { app } = await openPractice('/show-publish', accounts[2]!.name)
  await app.getByText('当前暂无发布权限').waitFor()
})

test('a user likes a planned show once, and can take the like back', async () => {
  const [plan] = plans
  e2e.server.setFaults([{ path: 'plan/getPlanInfo', kind: 'fail', times: 1 }])
  const { app } = await openPractice(`/show-detail?isPlan=1&id=${plan!.id}`)
  await app.getByText('点击重试').click()
  const likeButton = app.getByRole('button', { name: '点赞' })
  // The test compares with the state it finds, so it works whether or not the plan is already
  // liked.
  const initialState = await likeButton.getAttribute('aria-pressed')
  await likeButton.dblclick()
  await expect.poll(() => likeButton.getAttribute('aria-pressed')).not.toBe(initialState)
  await app.waitForTimeout(300) // the button ignores a second tap within 300 ms
  await likeButton.click()
  await expect.poll(() => likeButton.getAttribute('aria-pressed')).toBe(initialState)
  // Three taps lead to two requests: the double click counts as one like, and the later click
  // takes it back.
  await expect.poll(() => requestsTo('Praise').length).toBe(2)
})

test('a guest logs in to see the volunteer circle, and opens a service from there', async () => {
  const { page, app } = await openPractice('/volunteer-circle', '')
  await app.getByText('登录后可以查看志愿圈内容').waitFor()
  // The callback runs in the browser and cannot see variables of the test, so the name is passed
  // as an argument.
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
  await waitForWindow(page, '/order-service-detail?id=')
  expect(e2e.server.rejectedRequests()).toEqual([])
})

test('the volunteer circle shows the content of a volunteer as soon as the user follows them', async () => {
  const { page, app } = await openPractice('/volunteer-circle', accounts[2]!.name)
  await app.getByText('当前暂无关注内容').waitFor()
  await app.getByText('去关注').click()
  // Windows are stacked in the phone, and the last `.screen` is the one opened most recently.
  const volunteerList = page.frameLocator('.screen:last-child iframe')
  await volunteerList.locator('.follow-button').nth(1).click()
  await volunteerList.getByText('已关注').waitFor()
  await volunteerList.getByRole('button', { name: '返回' }).click()
  // The circle was empty when the list was opened, so it has to load the new content on return,
  // without a reload by the test.
  await app.getByText(/^活动时间：/).waitFor()
})
