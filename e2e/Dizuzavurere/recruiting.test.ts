/*
 * Drives the volunteer-activity pages in a browser and checks the outcome twice: in what the
 * windows show, and in the mock server's own `activities` array, which the tests import and read
 * directly. Each test opens a route through `practice` and follows new windows with `topWindow`.
 * Faults are queued on `stage.centre` before the step that sends the request they should hit.
 * Tests that count requests note the number before they open the page, so that earlier calls do
 * not disturb them.
 */
import { expect, test } from 'vitest'
import type { Frame } from 'playwright-core'
import { accounts } from '../../mock/accounts.ts'
import { activities } from '../../mock/server/data/practice/activities.ts'
import { areas } from '../../mock/server/data/practice/areas.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

const chen = accounts[1]!
/**
 * Matches the end of the path, so callers can leave out what precedes it. The result is a new
 * array on each call, so a poll has to call this again to see later requests.
 */
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
/**
 * The default applies to undefined alone: an empty string is passed on as it is, and the last test
 * uses that to open the page without an account.
 */
const practice = (route: string, user = chen.name) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })

/** Takes the day and the time at which the wheels stand. */
async function chooseTime(app: Frame, label: string) {
  await app.getByRole('button', { name: `请选择${label}时间` }).click()
  const wheels = app.getByRole('dialog', { name: `${label}时间` })
  // The dialog has two steps, and no wheel is turned, so the preselected time is taken in both.
  await wheels.getByText('下一步').click()
  await wheels.getByText('确认').click()
  // The next call opens another dialog, so this one has to be gone first.
  await wheels.waitFor({ state: 'hidden' })
}

test('an activity stays one, though answers are lost on its way to review', async () => {
  const { page, app: list } = await practice('/volunteer-activity-list')
  await list.getByRole('button', { name: '发布招募活动' }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('activity-publish')
  const app = await topWindow(page)

  const submit = app.getByRole('button', { name: '提交', exact: true })
  // Submitting the empty form must stop at the missing cover, before any fault is set.
  await submit.click()
  await app.getByRole('alert').getByText('请上传活动封面').waitFor()
  await app.getByText('选择图片').click()
  await page.locator('.samples button').first().click()
  await app.getByLabel('查看图片').waitFor()

  await app.getByLabel('活动标题').fill('元宵灯谜会')
  await app.getByRole('button', { name: '请选择活动类型' }).click()
  await app.locator('.choice-row').first().click()
  await app.getByLabel('服务对象').fill('附近居民')
  // The start of recruitment is left out on purpose of the loop: the next line checks that the
  // form does not ask for it.
  for (const label of ['活动开始', '活动结束', '招募结束']) await chooseTime(app, label)
  expect(await app.getByRole('button', { name: '请选择招募开始时间' }).count()).toBe(0)
  await app.getByLabel('招募人数').fill('8')
  await app.getByRole('button', { name: '请选择所在区域' }).click()
  await app.locator('.choice-row').first().click()
  await app.locator('.cascader-note button').click()
  await app.getByText('请选择签到位置').click()
  await page.getByText('湖滨社区服务中心').click()
  await app.getByText('湖滨社区服务中心').waitFor()

  // Each fault strikes once. The first try loses the answer to `createActivity`, and
  // `queryMyActivity` fails as well, so the page has to report a failure. The second try loses the
  // answer to `submitActivity` and must still end in the list.
  stage.centre.trouble([
    { path: 'createActivity', kind: 'lost', times: 1 },
    { path: 'queryMyActivity', kind: 'fail', times: 1 },
    { path: 'submitActivity', kind: 'lost', times: 1 },
  ])
  const confirm = app.getByRole('button', { name: '确定' })
  await submit.click()
  await confirm.click()
  await app.getByText('操作失败，请稍后重试').waitFor()
  // The new title shows which try won: the entry must carry it, although the first try was sent
  // with the old one.
  await app.getByLabel('活动标题').fill('元宵灯谜晚会')
  await submit.click()
  await confirm.click()
  await expect.poll(() => topWindow(page)).toBe(list)

  // Both titles begin with these four characters, so an activity left over from the first try
  // would be found too. `toMatchObject` also compares the length of the array, so two entries
  // fail.
  const own = activities.filter(({ title }) => title.startsWith('元宵灯谜'))
  expect(own).toMatchObject([{ title: '元宵灯谜晚会', state: 1, contacts: chen.name }])
})

test('an activity that was not handed in is edited as it was, and never written anew by mistake', async () => {
  const activity = activities.find(({ state, managerId }) => !state && managerId === chen.id)!
  // Copied before the edit, because `activity` is the live entry of the mock and changes when the
  // form is saved.
  const { id, title, introduce } = activity
  stage.centre.trouble([{ path: 'queryActivityDetail', kind: 'fail', times: 1 }])
  const { app } = await practice(`/volunteer-activity-publish?id=${id}`)
  await app.getByText('点击重试').click()
  // Editing starts once the loaded title is in the form, so the save works on the stored activity
  // and not on empty fields.
  await expect.poll(() => app.getByLabel('活动标题').inputValue()).toBe(title)
  await app.getByLabel('服务对象').fill('全体居民')
  await app.getByRole('button', { name: '保存' }).click()
  await app.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => activity.target).toBe('全体居民')
  // State 0 shows that saving did not hand the activity in.
  expect(activity).toMatchObject({ title, introduce, state: 0 })
})

test('the area that somebody chooses counts for more than the one in the address', async () => {
  const [, first, second] = areas
  const before = callsOf('queryActivityList').length
  const listed = () =>
    callsOf('queryActivityList')
      .slice(before)
      .map(({ query }) => query.lesseeId)
  const { page, app } = await practice(`/volunteer-activity-list?lesseeId=${first!.lesseeId}`)
  await app.getByRole('button', { name: first!.name }).click()
  await app.locator('.area-row').getByText(second!.name).click()
  await app.locator('.place-bar').getByText(second!.name).waitFor()
  // Compares the whole sequence: one request for the area of the address, then one for the chosen
  // area. A repeated request or a return to the first area would fail.
  await expect.poll(() => listed()).toEqual([first!.lesseeId, second!.lesseeId])
  await app.getByRole('button', { name: '搜索' }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain(second!.lesseeId)
})

test('strangers see no list of somebody else as theirs', async () => {
  const before = callsOf('queryMyActivity').length
  const { app } = await practice('/volunteer-activity-list?mode=my_recruit', '')
  await app.getByText('登录后可以查看我的活动').waitFor()
  // Hiding the list is not enough; the request for it must not be sent either.
  expect(callsOf('queryMyActivity').length).toBe(before)
})
