/*
 * Checks joining teams and following volunteers, both for users who are logged in and for guests
 * who log in halfway. A guest's tap opens the login of the phone, and the mini-app then carries on
 * with that tap, so the tests do not repeat it. The number of logged requests shows whether an
 * action was sent once, not at all or too often. Faults and log live in the shared mock server and
 * are reset before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { isFollowing, volunteers } from '../../mock/server/data/practice/people.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { e2e, openPractice, requestsTo } = usePracticeE2e()
beforeEach(() => {
  // A fault that an earlier test set but did not use up could otherwise hit a request of the next
  // test.
  e2e.server.setFaults([])
  e2e.server.requests.splice(0)
})

const TEAM_PAGE = '/volunteer-group-detail?id=9cf870aa04a2ca03b11a118959136424'

test('a volunteer applies to join a team only once, even if the response is lost', async () => {
  e2e.server.setFaults([{ path: 'joinVtGroup', kind: 'lost', times: 1 }])
  const { app } = await openPractice(TEAM_PAGE)
  const joinButton = app.getByRole('button', { name: '申请加入' })
  await joinButton.dblclick()
  await app.getByText('申请成功').waitFor()
  // Waits until the first application is settled, so that the next click tests the finished state
  // and not a button that is still busy.
  await expect.poll(() => joinButton.getAttribute('aria-busy')).toBe('false')
  await joinButton.click()
  await app.getByText('请勿重复申请').waitFor()
  // Three taps, one request: the second half of the double click is dropped, and the last click is
  // answered with a message and without asking the server to join again.
  expect(requestsTo('joinVtGroup').length).toBe(1)

  await app.getByRole('tab', { name: '点单服务' }).click()
  await expect.poll(() => requestsTo('queryServiceByVolId').length).toBe(1)
  expect(e2e.server.rejectedRequests()).toEqual([])
})

test('a guest who logs in to join a team but is not a volunteer is sent to the application form for volunteers', async () => {
  const { page, app } = await openPractice(TEAM_PAGE, '')
  await app.getByRole('button', { name: '申请加入' }).click()
  // The list of accounts belongs to the phone, so it is looked up in `page`.
  await page.getByRole('button', { name: accounts[2]!.name }).click()
  await app.getByText('请先成为志愿者').waitFor()
  await app.getByRole('button', { name: '申请', exact: true }).click()
  await waitForWindow(page, '/volunteer-apply')
  // A user who is no volunteer must be stopped before an application is sent.
  expect(requestsTo('joinVtGroup')).toEqual([])
})

test('a guest logs in to follow a volunteer, and follows them even if the response is lost', async () => {
  const { page, app } = await openPractice('/volunteer-category', '')
  const followButton = app.locator('.volunteer-card .follow-button').nth(2)
  await followButton.getByText('+关注').waitFor()
  // The fault is for the follow request alone. The answer is lost after the server has stored it,
  // and the button still has to change without a second request.
  e2e.server.setFaults([{ path: 'vt/followVt', kind: 'lost', times: 1 }])
  await followButton.click()
  await page.getByRole('button', { name: accounts[2]!.name }).click()
  await app.getByText('关注成功').waitFor()
  await followButton.getByText('已关注').waitFor()
  expect(requestsTo('followVt').length).toBe(1)
})

test('users cannot follow themselves, even if they tapped "follow" before they logged in', async () => {
  const ownVolunteerId = volunteers[0]!.id
  const { page, app } = await openPractice(`/volunteer-detail?id=${ownVolunteerId}`, '')
  const followButton = app.getByRole('button', { name: '+关注' })
  await followButton.click()
  await page.getByRole('button', { name: accounts[0]!.name }).click()
  // After the login the page knows that this is the user's own profile, and the button has to go.
  await followButton.waitFor({ state: 'detached' })
  await app.waitForTimeout(1000) // long enough for a request to be sent
  // Asks the server's data directly, since a missing button does not prove that the earlier tap
  // had no effect.
  expect(isFollowing(accounts[0]!.id, ownVolunteerId)).toBe(false)
})

test('a user finds a volunteer by category and follows them on their page', async () => {
  const { page, app } = await openPractice('/volunteer-category')
  await app.getByRole('tab').nth(1).click()
  const card = app.locator('.volunteer-card').filter({ hasText: '+关注' }).first()
  // `card` is looked up at each use and only matches volunteers who are not followed yet. After
  // the follow it would point to another card, so the name is kept to find this one again.
  const name = await card.locator('h3 span').innerText()
  await card.locator('.tap-card-open').click()
  const profilePage = await waitForWindow(page, '/volunteer-detail')
  const followerCount = profilePage.locator('.profile-fans b')
  const previousCount = Number(await followerCount.textContent())
  await profilePage.getByRole('button', { name: '+关注' }).dblclick()
  await profilePage.getByText('已关注').waitFor()
  // The double click may raise the number by one only: from 12 followers it must go to 13, not 14
  // and not back to 12.
  expect(Number(await followerCount.textContent())).toBe(previousCount + 1)
  expect(requestsTo('followVt').length).toBe(1)

  await profilePage.getByLabel('返回').click()
  // The list was open underneath the profile and must show the change when it is uncovered.
  await app.locator('.volunteer-card', { hasText: name }).getByText('已关注').waitFor()
})
