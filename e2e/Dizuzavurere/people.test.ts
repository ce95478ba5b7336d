/*
 * Checks how users join a volunteer team and follow volunteers. Both actions must happen exactly
 * once, even after a double tap, a lost answer or a login in between. The tests compare what the
 * page says with the calls and the follow records of the mock server.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { isFollowing, volunteers } from '../../mock/server/data/practice/people.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()
beforeEach(() => {
  // Clears the faults and the log, so a fault that was never used up can't hit the next test and
  // the counts start at 0.
  stage.centre.trouble([])
  stage.centre.calls.splice(0)
})

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
const practice = (route: string, user?: string) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })
const TEAM = '/volunteer-group-detail?id=9cf870aa04a2ca03b11a118959136424'

test('a volunteer joins a team once, also when the answer is lost', async () => {
  stage.centre.trouble([{ path: 'joinVtGroup', kind: 'lost', times: 1 }])
  const { app } = await practice(TEAM)
  const join = app.getByRole('button', { name: '申请加入' })
  // The second tap comes while the first request is still running, and the answer to that one gets
  // lost. Neither may lead to another request.
  await join.dblclick()
  await app.getByText('申请成功').waitFor()
  await expect.poll(() => join.getAttribute('aria-busy')).toBe('false')
  // By now the page knows of the application and answers by itself, which is why the count below
  // is still 1.
  await join.click()
  await app.getByText('请勿重复申请').waitFor()
  expect(callsOf('joinVtGroup').length).toBe(1)

  await app.getByRole('tab', { name: '点单服务' }).click()
  await expect.poll(() => callsOf('queryServiceByVolId').length).toBe(1)
  expect(stage.centre.refused()).toEqual([])
})

test('a guest who wants to join and is no volunteer is led to where one becomes one', async () => {
  const { page, app } = await practice(TEAM, '')
  await app.getByRole('button', { name: '申请加入' }).click()
  await page.getByRole('button', { name: accounts[2]!.name }).click()
  await app.getByText('请先成为志愿者').waitFor()
  // Without `exact`, the name 申请 would also match the button 申请加入.
  await app.getByRole('button', { name: '申请', exact: true }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('/volunteer-apply')
  expect(callsOf('joinVtGroup')).toEqual([])
})

test('a guest who follows a volunteer does so after the login, though the answer is lost', async () => {
  const { page, app } = await practice('/volunteer-category', '')
  const button = app.locator('.volunteer-card .follow-button').nth(2)
  await button.getByText('+关注').waitFor()
  // The fault is set once the list is there, and the follow request goes out only after the login.
  // A single tap has to be enough.
  stage.centre.trouble([{ path: 'vt/followVt', kind: 'lost', times: 1 }])
  await button.click()
  await page.getByRole('button', { name: accounts[2]!.name }).click()
  await app.getByText('关注成功').waitFor()
  await button.getByText('已关注').waitFor()
  expect(callsOf('followVt').length).toBe(1)
})

test('nobody follows themselves, though they tapped as a guest', async () => {
  const own = volunteers[0]!.id
  const { page, app } = await practice(`/volunteer-detail?id=${own}`, '')
  const follow = app.getByRole('button', { name: '+关注' })
  // The page can't know yet that the guest is the person shown, so it offers the button. It has to
  // decide again after the login.
  await follow.click()
  await page.getByRole('button', { name: accounts[0]!.name }).click()
  await follow.waitFor({ state: 'detached' })
  await app.waitForTimeout(1000) // by then it would have gone on
  expect(isFollowing(accounts[0]!.id, own)).toBe(false)
})

test('a volunteer is found by their kind and followed on their page', async () => {
  const { page, app } = await practice('/volunteer-category')
  await app.getByRole('tab').nth(1).click()
  // The locator is evaluated anew at each use. Once this volunteer is followed, it would match
  // another card, so the name is read now and used to find the card at the end.
  const card = app.locator('.volunteer-card').filter({ hasText: '+关注' }).first()
  const name = await card.locator('h3 span').innerText()
  await card.locator('.tap-card-open').click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('/volunteer-detail')
  const profile = await topWindow(page)
  const fans = profile.locator('.profile-fans b')
  const before = Number(await fans.textContent())
  await profile.getByRole('button', { name: '+关注' }).dblclick()
  await profile.getByText('已关注').waitFor()
  // A double tap counts as one follow: 12 fans become 13, neither 12 again nor 14.
  expect(Number(await fans.textContent())).toBe(before + 1)
  expect(callsOf('followVt').length).toBe(1)

  await profile.getByLabel('返回').click()
  // The list has stayed open below the profile and must take over the change.
  await app.locator('.volunteer-card', { hasText: name }).getByText('已关注').waitFor()
})
