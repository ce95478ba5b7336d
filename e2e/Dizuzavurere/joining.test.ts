/*
 * Follows volunteers through an activity: joining, signing in and out on site, and looking at the
 * history. The pages run in a mock phone, while the tests play everybody else by changing the mock
 * server's data between two taps, for example to approve an enrolment or to take the last place.
 * `practice` opens a route as the default user unless told otherwise, and `callsOf` shows which
 * requests really reached the server. Since activities are shared objects, a stage or state set
 * here remains set.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import {
  approved,
  APPROVED,
  cases,
  countPlaces,
  enrol,
  findEnrolment,
  RECRUITING,
  RUNNING,
} from '../../mock/server/data/practice/activities.ts'
import { volunteers } from '../../mock/server/data/practice/people.ts'
import { findToday } from '../../mock/server/data/practice/signs.ts'
import { topWindow, useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

/**
 * The enrolments and sign records below are looked up by this volunteer id, so it has to belong to
 * the user whom `practice` logs in by default.
 */
const own = volunteers[0]!.id
const practice = (route: string, user?: string) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

test('a volunteer joins, signs in though the answer is lost, and signs out again', async () => {
  const activity = cases.open!
  const { app } = await practice(`/volunteer-activity-detail?id=${activity.id}`)
  // The server receives the request but its answer gets lost, and the page must still report
  // success. `times: 1` lets the requests after it through.
  stage.centre.trouble([{ path: 'activity/signUp', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '我要报名' }).click()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('报名成功，请耐心等待审核结果').waitFor()
  expect(await app.getByRole('button', { name: '已报名' }).isDisabled()).toBe(true)

  // Stands in for the approval by a manager and the start of the activity. The activity is then
  // opened anew, so that the page loads both changes.
  findEnrolment(activity.id, own)!.state = APPROVED
  activity.stage = RUNNING
  const joined = await practice(
    `/volunteer-activity-detail?id=${activity.id}&fromMySignUp=1&source=mySignUp`,
  )
  await joined.app.getByRole('button', { name: '签到', exact: true }).click()
  const signing = await topWindow(joined.page)
  stage.centre.trouble([{ path: 'activity/doSign', kind: 'lost', times: 1 }])
  await signing.getByRole('button', { name: '签到', exact: true }).click()
  await signing.getByText('签到成功').first().waitFor()
  await signing.getByRole('button', { name: '签退', exact: true }).click()
  await signing.getByText('签退成功').first().waitFor()
  await signing.getByRole('button', { name: '签到', exact: true }).waitFor()
  // One sign-in, whose answer was lost, and one sign-out. A page that sent the lost sign-in again
  // would bring this to 3.
  expect(callsOf('doSign').length).toBe(2)

  const history = await practice('/my-sign-history?mode=my')
  await history.app.getByText(`【志愿活动】${activity.title}`).waitFor()
})

test('the last place goes to somebody else while a volunteer still thinks about it', async () => {
  const activity = cases.lastPlace!
  const { app } = await practice(`/volunteer-activity-detail?id=${activity.id}`)
  await app.getByRole('button', { name: '我要报名' }).click()
  // The confirmation is already open when the place goes, so the page still believes that there is
  // room, and only the server can refuse.
  enrol(activity.id, volunteers[99]!.id, APPROVED)
  expect(countPlaces(activity.id)).toBe(activity.recruitNum)
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('来晚了，名额已被抢完').waitFor()
  // The refused page must also correct its numbers: with 5 places it ends at 5/5.
  await app.getByText(`${activity.recruitNum}/${activity.recruitNum}`).waitFor()
})

test('nobody is signed in from elsewhere, twice, or for somebody else', async () => {
  const { id } = cases.here!
  const { page, app } = await practice(`/activity-sign-in?activityId=${id}`)
  const button = app.getByRole('button', { name: '签到', exact: true })

  await page.evaluate(() => phone.locate(false))
  await button.click()
  await app.getByRole('alert').getByText('请开启GPS定位').waitFor()
  // Without a position the page has to stop before it asks the server. The filter by id leaves out
  // sign-ins to other activities, which may be in the same list.
  expect(callsOf('doSign').filter(({ query }) => query.activityId === id)).toEqual([])
  await page.evaluate(() => phone.locate('away'))
  await button.click()
  await app.getByRole('alert').getByText('当前位置不在签到范围内').waitFor()
  await page.evaluate(() => phone.locate(true))

  // The same user signs in on a second phone, which leaves the first page with an outdated '签到'
  // button.
  const other = await practice(`/activity-sign-in?activityId=${id}`)
  await other.app.getByRole('button', { name: '签到', exact: true }).click()
  await other.app.getByText('签到成功').first().waitFor()
  await button.click() // still says what was true before
  await app.getByRole('button', { name: '签退', exact: true }).waitFor()
  // The outdated tap must only bring the page up to date. A `lastSignTime` would mean that it had
  // been recorded as a sign-out.
  expect(findToday(id, own)!.lastSignTime).toBeUndefined()

  // Changes the user while the page stays open, so what it knew about the previous user has to go.
  await page.evaluate((name) => phone.logIn(name), accounts[2]!.name)
  await app.getByText('当前无法获取签到信息').waitFor()
})

test('only who leads an activity sees its code and when volunteers were there', async () => {
  const { id } = cases.here!
  const route = `/volunteer-activity-detail?id=${id}&fromMe=1&source=my`
  const manager = await practice(route, accounts[1]!.name)
  await manager.app.getByAltText('活动二维码').waitFor()
  await manager.app.getByRole('button', { name: '签到记录' }).first().click()
  const history = await topWindow(manager.page)
  await history.getByRole('heading', { name: /-签到记录$/ }).waitFor()

  // The same route, with `fromMe=1`, opened by somebody who doesn't lead the activity: the
  // parameters alone must not reveal anything.
  const { app } = await practice(route)
  await app.getByText('队伍成员').waitFor()
  expect(await app.getByText(/活动二维码|签到记录|申请审核/).count()).toBe(0)
})

test('who wants to join in a browser is led into the app', async () => {
  // The activity has to be open for enrolment, or there would be no '我要报名' to tap.
  const { id } = approved().find((one) => one.isRecruit && one.stage === RECRUITING)!
  const page = await stage.web(`Dizuzavurere/index.html#/volunteer-activity-detail?id=${id}`)
  await page.locator('.qv-guide-bar').waitFor()
  await page.getByRole('button', { name: '我要报名' }).click()
  // The route stands behind the `#` and is not part of `pathname`, so this waits until the browser
  // has really left the app's page.
  await page.waitForURL((address) => !address.pathname.includes('Dizuzavurere'))
})
