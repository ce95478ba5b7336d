/*
 * Drives the search and list pages in a mock phone and compares what the user reads there with the
 * mock server's own data. The tests share one stage: `stage.centre.trouble` makes chosen requests
 * fail, and `stage.centre.calls` holds the requests received. `findVolunteer` builds on `search`
 * and returns locators, which look up their elements anew at each use and so stay usable when the
 * list is loaded again.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { follow, isFollowing, volunteers } from '../../mock/server/data/practice/people.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

const lin = accounts[0]!.id
/**
 * Filters afresh at each call, so a poll that calls it again also sees requests that have arrived
 * since.
 */
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

const search = (query: Record<string, string>, user?: string) =>
  stage.inPhone('Dizuzavurere', `/search?${new URLSearchParams(query)}`, { site: 'rownel', user })

/** The first of those who have the name of a volunteer. */
async function findVolunteer({ userName }: { userName: string }, user?: string) {
  const { page, app } = await search({ scene: 'volunteer', keyword: userName }, user)
  const card = app.locator('.volunteer-card').first()
  return { page, app, card, button: card.locator('.follow-button') }
}

test('a volunteer is followed, and the list knows what changed on their own page', async () => {
  const volunteer = volunteers[1]!
  const { page, app, card, button } = await findVolunteer(volunteer)
  await button.click()
  await app.getByText('关注成功', { exact: true }).waitFor()
  await expect.poll(() => button.innerText()).toBe('已关注')
  expect(isFollowing(lin, volunteer.id)).toBe(true)

  await card.getByRole('button', { name: volunteer.userName }).click()
  await expect
    .poll(async () => (await topWindow(page)).url())
    .toContain(`/volunteer-detail?id=${volunteer.id}`)
  // Changes the mock data directly instead of tapping a button, so the list can show '+关注' again
  // only if it picks up the new state after the return.
  follow(lin, volunteer.id, false)
  await (await topWindow(page)).getByRole('button', { name: '返回' }).click()
  await expect.poll(() => button.innerText()).toBe('+关注')
})

test('who wants no followers gets none, and the reader hears why', async () => {
  const { app, button } = await findVolunteer(volunteers[5]!)
  await button.click()
  await app.getByText('对方已关闭关注').waitFor()
  expect(await button.innerText()).toBe('+关注')
})

test('a list that the platform refuses is not blamed on the network', async () => {
  // `times: 1` uses up the fault with the first load, so the tap on '点击重试' gets a proper answer.
  stage.centre.trouble([{ path: 'vt/getVolunteerList', kind: 'fail', times: 1 }])
  const { app } = await search({ scene: 'volunteer', keyword: volunteers[1]!.userName })
  await app.getByText('加载失败，请稍后重试').waitFor()
  await app.getByText('点击重试').click()
  await app.locator('.volunteer-card').first().waitFor()
})

test.each([
  ['/headline-list', 'lh/list.json'],
  ['/wish-list', 'arealist.json'],
  ['/volunteer-group-category', 'getDicProperties'],
])('%s does not blame the network either, whatever part of it fails', async (route, path) => {
  // Without `times` the fault stays, so a repeated request can't hide the message.
  stage.centre.trouble([{ path, kind: 'fail' }])
  const { app } = await stage.inPhone('Dizuzavurere', route, { site: 'rownel' })
  await app.getByText('加载失败，请稍后重试').waitFor()
})

test('a guest follows nobody before the login', async () => {
  const { page, button } = await findVolunteer(volunteers[2]!, '')
  // Counted before the tap, because only the difference matters. The login turns the button into
  // '已关注' for a volunteer whom this user already follows; an unchanged count proves that the page
  // sent no follow request of its own.
  const before = callsOf('followVt').length
  await button.click()
  await page.getByRole('button', { name: accounts[0]!.name }).click()
  await expect.poll(() => button.innerText()).toBe('已关注') // long ago
  expect(callsOf('followVt').length).toBe(before)
})

test("one's own activities are searched by their titles, on all pages", async () => {
  const query = { scene: 'volunteer-activity', mode: 'my_join', keyword: '理论课堂' }
  const { page, app } = await search(query)
  const titles = app.locator('.activity-card h3')
  await titles.first().waitFor()
  // The first titles can appear while later pages are still on their way. A second request shows
  // that the search went past page one before the titles are read.
  await expect.poll(() => callsOf('queryMyJoinActivity').length).toBeGreaterThan(1)
  for (const title of await titles.allInnerTexts()) expect(title).toContain('理论课堂')

  await app.locator('.activity-card button').first().click()
  await expect
    .poll(async () => (await topWindow(page)).url())
    .toMatch(/volunteer-activity-detail\?id=\w+&fromMySignUp=1&source=mySignUp/)
})
