/*
 * Tests the cards that searches and lists show, the follow button on them and the messages for
 * failed requests. `findVolunteer` is the common way in: it searches by name and hands back the
 * first card with its button. The tests then compare the button with the mock's record of
 * followers or with the number of requests sent. Faults are set before the page opens, so that
 * they hit the first load.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { setFollowing, isFollowing, volunteers } from '../../mock/server/data/practice/people.ts'
import { findTopWindow } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { e2e, openPractice, requestsTo } = usePracticeE2e()

/**
 * The account that `openPractice` uses when no user is given, as the check of `isFollowing` below
 * relies on.
 */
const userId = accounts[0]!.id

const openSearch = (query: Record<string, string>, user?: string) =>
  openPractice(`/search?${new URLSearchParams(query)}`, user)

/** Searches for the name of a volunteer and returns the first result. */
async function findVolunteer({ userName }: { userName: string }, user?: string) {
  const { page, app } = await openSearch({ scene: 'volunteer', keyword: userName }, user)
  const card = app.locator('.volunteer-card').first()
  // Locators look up the element at each use, so the button can be read again after the list has
  // been refreshed.
  return { page, app, card, followButton: card.locator('.follow-button') }
}

test('a user follows a volunteer in the list, unfollows them elsewhere, and sees the change in the list', async () => {
  const volunteer = volunteers[1]!
  const { page, app, card, followButton } = await findVolunteer(volunteer)
  await followButton.click()
  await app.getByText('关注成功', { exact: true }).waitFor()
  await expect.poll(() => followButton.innerText()).toBe('已关注')
  // The label alone could be changed by the page, so the mock's record is checked as well.
  expect(isFollowing(userId, volunteer.id)).toBe(true)

  await card.getByRole('button', { name: volunteer.userName }).click()
  await waitForWindow(page, `/volunteer-detail?id=${volunteer.id}`)
  // Ends the following on the server while the detail page covers the list. The button can return
  // to +关注 only if the list learns of it afterwards.
  setFollowing(userId, volunteer.id, false)
  await (await findTopWindow(page)).getByRole('button', { name: '返回' }).click()
  await expect.poll(() => followButton.innerText()).toBe('+关注')
})

test('a volunteer who has disabled followers cannot be followed, and the user is told why', async () => {
  const { app, followButton } = await findVolunteer(volunteers[5]!)
  await followButton.click()
  await app.getByText('对方已关闭关注').waitFor()
  // A refused follow must leave the button as it was.
  expect(await followButton.innerText()).toBe('+关注')
})

test('if the server rejects the request for a list, the error message does not mention the network', async () => {
  // Fails once, so that the retry further down gets the list.
  e2e.server.setFaults([{ path: 'vt/getVolunteerList', kind: 'fail', times: 1 }])
  const { app } = await openSearch({ scene: 'volunteer', keyword: volunteers[1]!.userName })
  await app.getByText('加载失败，请稍后重试').waitFor()
  await app.getByText('点击重试').click()
  await app.locator('.volunteer-card').first().waitFor()
})

test.each([
  ['/headline-list', 'lh/list.json'],
  ['/wish-list', 'arealist.json'],
  ['/volunteer-group-category', 'getDicProperties'],
])(
  'on %s, the error message for a server error does not mention the network',
  async (route, path) => {
    e2e.server.setFaults([{ path, kind: 'fail' }])
    const { app } = await openPractice(route)
    await app.getByText('加载失败，请稍后重试').waitFor()
  },
)

test('a guest who taps "follow" and turns out to follow the volunteer already stays a follower after the login', async () => {
  // The empty user opens the page as a guest, and the account is chosen after the tap.
  const { page, followButton } = await findVolunteer(volunteers[2]!, '')
  const requestCount = requestsTo('followVt').length
  await followButton.click()
  await page.getByRole('button', { name: accounts[0]!.name }).click()
  // The user followed the volunteer before the test.
  await expect.poll(() => followButton.innerText()).toBe('已关注')
  // After the login the page must notice that the user already follows this volunteer, and not
  // send the tap on as a request.
  expect(requestsTo('followVt').length).toBe(requestCount)
})

test('a user searches all activities that they have joined by title, and sees only those that match', async () => {
  const query = { scene: 'volunteer-activity', mode: 'my_join', keyword: '理论课堂' }
  const { page, app } = await openSearch(query)
  const titles = app.locator('.activity-card h3')
  await titles.first().waitFor()
  // More than one request shows that the search goes on past the first answer from the server.
  await expect.poll(() => requestsTo('queryMyJoinActivity').length).toBeGreaterThan(1)
  // Checks the titles that are rendered at this moment, each of which has to contain the keyword.
  for (const title of await titles.allInnerTexts()) expect(title).toContain('理论课堂')

  await app.locator('.activity-card button').first().click()
  // The detail page has to be told that it was opened from the user's own activities, so both
  // parameters are part of the pattern; the id may be any.
  await expect
    .poll(async () => (await findTopWindow(page)).url())
    .toMatch(/volunteer-activity-detail\?id=\w+&fromMySignUp=1&source=mySignUp/)
})
