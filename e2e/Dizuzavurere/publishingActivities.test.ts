/*
 * Covers how a manager publishes recruiting activities, edits a draft and switches the area of the
 * list. Forms and search open as windows above the list, so the tests wait for a window by its URL
 * and check that closing it leads back to the same list. The final checks look at the activities
 * and requests of the mock server. Its request log spans several tests, so two tests compare with
 * the count at their start.
 */
import { expect, test } from 'vitest'
import type { Frame } from 'playwright-core'
import { accounts } from '../../mock/accounts.ts'
import { activities } from '../../mock/server/data/practice/activities.ts'
import { areas } from '../../mock/server/data/practice/areas.ts'
import { findTopWindow } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { e2e, openPractice, requestsTo } = usePracticeE2e()

const chen = accounts[1]!
const openAsManager = (route: string) => openPractice(route, chen.name)

/** Opens the picker for a time and confirms the day and time that it suggests. */
async function confirmSuggestedTime(app: Frame, label: string) {
  // For 活动开始, the button is 请选择活动开始时间 and the dialog 活动开始时间.
  await app.getByRole('button', { name: `请选择${label}时间` }).click()
  const picker = app.getByRole('dialog', { name: `${label}时间` })
  await picker.getByText('下一步').click()
  await picker.getByText('确认').click()
  // The caller opens the next picker at once, so this one has to be gone first.
  await picker.waitFor({ state: 'hidden' })
}

test('an activity is saved only once, even if the responses are lost when it is saved and submitted for review', async () => {
  const { page, app: listPage } = await openAsManager('/volunteer-activity-list')
  await listPage.getByRole('button', { name: '发布招募活动' }).click()
  const app = await waitForWindow(page, 'activity-publish')

  const submitButton = app.getByRole('button', { name: '提交', exact: true })
  // Submits the empty form on purpose: the missing cover must be reported before anything is sent.
  await submitButton.click()
  await app.getByRole('alert').getByText('请上传活动封面').waitFor()
  await app.getByText('选择图片').click()
  await page.locator('.samples button').first().click()
  await app.getByLabel('查看图片').waitFor()

  await app.getByLabel('活动标题').fill('元宵灯谜会')
  await app.getByRole('button', { name: '请选择活动类型' }).click()
  await app.locator('.choice-row').first().click()
  await app.getByLabel('服务对象').fill('附近居民')
  for (const label of ['活动开始', '活动结束', '招募结束']) await confirmSuggestedTime(app, label)
  // The start of recruitment is never set above. That the button with its placeholder is missing
  // means that the form has filled in a time itself.
  expect(await app.getByRole('button', { name: '请选择招募开始时间' }).count()).toBe(0)
  await app.getByLabel('招募人数').fill('8')
  await app.getByRole('button', { name: '请选择所在区域' }).click()
  await app.locator('.choice-row').first().click()
  await app.locator('.cascader-note button').click()
  await app.getByText('请选择签到位置').click()
  await page.getByText('湖滨社区服务中心').click()
  await app.getByText('湖滨社区服务中心').waitFor()

  // The activity is saved, but the answer is lost, and the query for the user's own activities
  // fails too. The page can't tell what happened and reports a failure. On the second attempt, the
  // answer to the submission is lost as well.
  e2e.server.setFaults([
    { path: 'createActivity', kind: 'lost', times: 1 },
    { path: 'queryMyActivity', kind: 'fail', times: 1 },
    { path: 'submitActivity', kind: 'lost', times: 1 },
  ])
  const confirmButton = app.getByRole('button', { name: '确定' })
  await submitButton.click()
  await confirmButton.click()
  await app.getByText('操作失败，请稍后重试').waitFor()
  // The new title shows whether the second attempt updates the saved activity. Creating another
  // one would leave two entries, and the filter below catches both titles by their common
  // beginning.
  await app.getByLabel('活动标题').fill('元宵灯谜晚会')
  await submitButton.click()
  await confirmButton.click()
  await expect.poll(() => findTopWindow(page)).toBe(listPage)

  const ownActivities = activities.filter(({ title }) => title.startsWith('元宵灯谜'))
  expect(ownActivities).toMatchObject([{ title: '元宵灯谜晚会', state: 1, contacts: chen.name }])
})

test('a user edits one field of a draft that loaded only after a retry, and the other fields stay the same', async () => {
  const activity = activities.find(({ state, managerId }) => !state && managerId === chen.id)!
  // `activity` is the record that saving changes, so the old values are taken out beforehand.
  const { id, title, introduce } = activity
  e2e.server.setFaults([{ path: 'queryActivityDetail', kind: 'fail', times: 1 }])
  const { app } = await openAsManager(`/volunteer-activity-publish?id=${id}`)
  await app.getByText('点击重试').click()
  // Typing has to wait until the draft has filled the form, since loading could otherwise
  // overwrite the input.
  await expect.poll(() => app.getByLabel('活动标题').inputValue()).toBe(title)
  await app.getByLabel('服务对象').fill('全体居民')
  await app.getByRole('button', { name: '保存' }).click()
  await app.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => activity.target).toBe('全体居民')
  expect(activity).toMatchObject({ title, introduce, state: 0 })
})

test('a user selects another area than the one in the URL, and the list and the search use the new one', async () => {
  const [, firstArea, secondArea] = areas
  // After 3 earlier requests, `slice(3)` leaves those that this test has caused.
  const requestCount = requestsTo('queryActivityList').length
  const getRequestedAreas = () =>
    requestsTo('queryActivityList')
      .slice(requestCount)
      .map(({ query }) => query.lesseeId)
  const { page, app } = await openAsManager(
    `/volunteer-activity-list?lesseeId=${firstArea!.lesseeId}`,
  )
  await app.getByRole('button', { name: firstArea!.name }).click()
  await app.locator('.area-row').getByText(secondArea!.name).click()
  await app.locator('.place-bar').getByText(secondArea!.name).waitFor()
  // Exactly two requests are allowed: one for the area in the URL and one for the selected area.
  await expect.poll(() => getRequestedAreas()).toEqual([firstArea!.lesseeId, secondArea!.lesseeId])
  await app.getByRole('button', { name: '搜索' }).click()
  await waitForWindow(page, secondArea!.lesseeId)
})

test('guests are asked to log in to see their own activities', async () => {
  const requestCount = requestsTo('queryMyActivity').length
  const { app } = await openPractice('/volunteer-activity-list?mode=my_recruit', '')
  await app.getByText('登录后可以查看我的活动').waitFor()
  // Compares with the earlier count instead of 0, because other tests in the file may have sent
  // this request.
  expect(requestsTo('queryMyActivity').length).toBe(requestCount)
})
