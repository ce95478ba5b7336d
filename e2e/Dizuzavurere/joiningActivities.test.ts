/*
 * Checks how users join activities and check in to them, including lost responses, a full
 * activity, wrong places and guests. `openPractice` opens pages in the mock phone,
 * `e2e.server.setFaults` disturbs single requests, and `requestsTo` tells what the server
 * received. Between two taps the tests edit the mock server's activities and enrolments, so a page
 * can be made to show outdated information on purpose. The order of these edits and taps is what
 * each test is about, so moving one usually changes what is tested.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import {
  getApprovedActivities,
  APPROVED,
  exampleActivities,
  countParticipants,
  enrolVolunteer,
  findEnrolment,
  RECRUITING,
  RUNNING,
} from '../../mock/server/data/practice/activities.ts'
import { volunteers } from '../../mock/server/data/practice/people.ts'
import { findTodaysRecord } from '../../mock/server/data/practice/checkInRecords.ts'
import { findTopWindow } from '../setup.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

declare const phone: Phone // a global variable in the browser

const { e2e, openPractice, requestsTo } = usePracticeE2e()

/**
 * Enrolments and check-in records are kept by volunteer, not by account, so this must be the
 * volunteer behind the default user of `openPractice`.
 */
const ownVolunteerId = volunteers[0]!.id

test('a volunteer joins an activity, checks in there even if the response is lost, and checks out again', async () => {
  const activity = exampleActivities.open!
  const { app } = await openPractice(`/volunteer-activity-detail?id=${activity.id}`)
  // Set before the tap, as the request leaves with the confirmation. The enrolment is stored
  // although no response arrives, which is why `findEnrolment` finds it below.
  e2e.server.setFaults([{ path: 'activity/signUp', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '我要报名' }).click()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('报名成功，请耐心等待审核结果').waitFor()
  expect(await app.getByRole('button', { name: '已报名' }).isDisabled()).toBe(true)

  // The enrolment still waits for approval, as the message above says. Both changes are made
  // before the second page opens, so its first load already offers the check-in.
  findEnrolment(activity.id, ownVolunteerId)!.state = APPROVED
  activity.stage = RUNNING
  const joinedActivity = await openPractice(
    `/volunteer-activity-detail?id=${activity.id}&fromMySignUp=1&source=mySignUp`,
  )
  await joinedActivity.app.getByRole('button', { name: '签到', exact: true }).click()
  // The check-in has a window of its own, so the locators of the activity page don't reach it.
  const checkInPage = await findTopWindow(joinedActivity.page)
  // The fault applies to one request only: the check-in loses its response, while the check-out
  // that uses the same path gets one.
  e2e.server.setFaults([{ path: 'activity/doSign', kind: 'lost', times: 1 }])
  await checkInPage.getByRole('button', { name: '签到', exact: true }).click()
  await checkInPage.getByText('签到成功').first().waitFor()
  await checkInPage.getByRole('button', { name: '签退', exact: true }).click()
  await checkInPage.getByText('签退成功').first().waitFor()
  // After a check-out the page offers '签到' again, so a volunteer can come back on the same day.
  await checkInPage.getByRole('button', { name: '签到', exact: true }).waitFor()
  // Counts all requests so far: the check-in and the check-out. A third would mean that the page
  // had repeated the check-in after the lost response.
  expect(requestsTo('doSign').length).toBe(2)

  const history = await openPractice('/my-sign-history?mode=my')
  await history.app.getByText(`【志愿活动】${activity.title}`).waitFor()
})

test('a volunteer who joins an activity too late is told that the last place has been taken', async () => {
  const activity = exampleActivities.lastPlace!
  const { app } = await openPractice(`/volunteer-activity-detail?id=${activity.id}`)
  await app.getByRole('button', { name: '我要报名' }).click()
  // Must come after the tap on '我要报名' and before '确认'; any earlier, and the page could load the
  // activity when it is already full.
  enrolVolunteer(activity.id, volunteers[99]!.id, APPROVED)
  // Makes sure that the example really is full now. If it had more than one free place, the
  // refusal below could not be expected.
  expect(countParticipants(activity.id)).toBe(activity.recruitNum)
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByText('来晚了，名额已被抢完').waitFor()
  await app.getByText(`${activity.recruitNum}/${activity.recruitNum}`).waitFor()
})

test('a volunteer cannot check in to an activity from far away or twice, and a user who has not joined it cannot check in at all', async () => {
  const { id } = exampleActivities.nearby!
  const { page, app } = await openPractice(`/activity-sign-in?activityId=${id}`)
  const checkInButton = app.getByRole('button', { name: '签到', exact: true })

  // The three locations are tried from worst to best: 'unknown' is stopped in the page without a
  // request, 'away' is refused with another message, and 'home' makes the check-in possible.
  await page.evaluate(() => phone.setLocation('unknown'))
  await checkInButton.click()
  await app.getByRole('alert').getByText('请开启GPS定位').waitFor()
  // `toEqual([])` on the filtered list, rather than a length, prints the unwanted requests if
  // there are any.
  expect(requestsTo('doSign').filter(({ query }) => query.activityId === id)).toEqual([])
  await page.evaluate(() => phone.setLocation('away'))
  await checkInButton.click()
  await app.getByRole('alert').getByText('当前位置不在签到范围内').waitFor()
  await page.evaluate(() => phone.setLocation('home'))

  // This phone belongs to the same user. Its check-in is stored on the server, but the first phone
  // is not told.
  const otherPhone = await openPractice(`/activity-sign-in?activityId=${id}`)
  await otherPhone.app.getByRole('button', { name: '签到', exact: true }).click()
  await otherPhone.app.getByText('签到成功').first().waitFor()
  await checkInButton.click() // this page doesn't know yet that the user has checked in
  await app.getByRole('button', { name: '签退', exact: true }).waitFor()
  // The record has a check-in but no later time, so the second tap neither checked in twice nor
  // checked out.
  expect(findTodaysRecord(id, ownVolunteerId)!.lastSignTime).toBeUndefined()

  // This account has no check-in information for the activity, and the page that is already open
  // has to say so after the login.
  await page.evaluate((name) => phone.logIn(name), accounts[2]!.name)
  await app.getByText('当前无法获取签到信息').waitFor()
})

test('only the manager of an activity sees its QR code and the check-in records', async () => {
  const { id } = exampleActivities.nearby!
  const route = `/volunteer-activity-detail?id=${id}&fromMe=1&source=my`
  const manager = await openPractice(route, accounts[1]!.name)
  await manager.app.getByAltText('活动二维码').waitFor()
  await manager.app.getByRole('button', { name: '签到记录' }).first().click()
  const recordsPage = await findTopWindow(manager.page)
  await recordsPage.getByRole('heading', { name: /-签到记录$/ }).waitFor()

  // Opened as the default user with the manager's own route, to show that rights depend on the
  // user and not on `fromMe=1`. '队伍成员' is awaited first, since `count()` would also return 0 on an
  // empty page.
  const { app } = await openPractice(route)
  await app.getByText('队伍成员').waitFor()
  expect(await app.getByText(/活动二维码|签到记录|申请审核/).count()).toBe(0)
})

/**
 * Searches at each call instead of once for the file, because the first test moves an activity to
 * `RUNNING`, after which it no longer qualifies.
 */
const findRecruitingActivity = () =>
  getApprovedActivities().find(({ isRecruit, stage }) => isRecruit && stage === RECRUITING)!

test('a guest who wants to join an activity is asked to log in, and then to become a volunteer first', async () => {
  const { id } = findRecruitingActivity()
  const { page, app } = await openPractice(`/volunteer-activity-detail?id=${id}`, '')
  await app.getByRole('button', { name: '我要报名' }).click()
  // The choice of an account is part of the phone around the app, hence `page` and not `app`. This
  // account is no volunteer, so the login alone is not enough to join.
  await page.getByRole('button', { name: accounts[2]!.name }).click()
  await app.getByText('请先申请成为志愿者').waitFor()
})

test('a guest who wants to join an activity in a browser is sent to the host app', async () => {
  const { id } = findRecruitingActivity()
  const page = await e2e.openWebPage(`Dizuzavurere/index.html#/volunteer-activity-detail?id=${id}`)
  await page.locator('.qv-guide-bar').waitFor()
  await page.getByRole('button', { name: '我要报名' }).click()
  // Only the path counts: the part behind the `#` is not in `pathname`, so a mere change of route
  // in the app would not end the wait.
  await page.waitForURL((url) => !url.pathname.includes('Dizuzavurere'))
})
