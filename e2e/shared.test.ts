/*
 * Shares content from a mini-app in the mock phone and checks that the resulting link shows the
 * same content in a browser. Each row of `SHARED` selects an entry of `routes` by app and path,
 * and its optional query adjusts that entry. The title and the link are read from the card that
 * the phone shows, so the test depends on what was really shared and not on an expected URL.
 */
import { expect, test } from 'vitest'
import { plans } from '../mock/server/data/practice/contents.ts'
import { volunteers } from '../mock/server/data/practice/people.ts'
import { addressOf, routes, type Route } from './routes.ts'
import { topWindow, useStage } from './setup.ts'

const stage = useStage()

/** What can be shared, by the page that shows it; `query` names something else than usually. */
const SHARED: [what: string, app: string, path: string, query?: Route['query']][] = [
  ['an article', 'QV_Client', '/pages/news-detail/index'],
  ["a newspaper's article", 'QV_Client', '/pages/newspaper/article-detail'],
  ['a film of a media account', 'QV_Client', '/pages/media-account/video-detail'],
  ['a television channel', 'QV_Client', '/pages/television/television'],
  ['a recording', 'QV_Client', '/pages/rownel-tv/detail'],
  ['an episode', 'QV_Client', '/pages/lian-bo/index', { alias: 'mw_live' }],
  ['a kind of radio programmes', 'BROADCAST', '/pages/broadcast/pages/programList/index'],
  ['a radio programme', 'BROADCAST', '/pages/broadcast/pages/programDetails/index'],
  ['a live', 'LIVE', '/', { liveId: 4001 }],
  ['a circle', 'Circle', '/pages/circleHome/circleHome'],
  ['a post', 'Circle', '/pages/postDetail/postDetail'],
  ['a film', 'Circle', '/pages/video-page/video-page'],
  ["a circle's activity", 'Circle', '/pages/activeList/detail'],
  ['a question', 'Inquiry', '/pages/qaDetail/qaDetail'],
  ['a topic', 'Inquiry', '/pages/topicHome/topicHome'],
  ["a topic's post", 'Inquiry', '/pages/postDetail/postDetail'],
  ['a show', 'Dizuzavurere', '/show-detail'],
  ['a plan', 'Dizuzavurere', '/show-detail', { id: plans[1]!.id, isPlan: 1 }],
  ['an activity', 'Dizuzavurere', '/volunteer-activity-detail'],
  ['a service', 'Dizuzavurere', '/order-service-detail'],
  ['a station', 'Dizuzavurere', '/practice-station-detail'],
  ['a volunteer', 'Dizuzavurere', '/volunteer-detail', { id: volunteers[1]!.id }],
  ['a team', 'Dizuzavurere', '/volunteer-group-detail'],
  ['an offer of the alliance', 'Dizuzavurere', '/alliance-detail'],
]

test.each(SHARED)('%s that the phone shares opens in any browser', async (_, app, path, query) => {
  // `routes[app]` is a function that returns the app's list. The first entry with this path wins.
  // A path without an entry makes the test stop at `route.query` on the next line.
  const route = routes[app]!().find((one) => one.path === path)!
  // Later spreads win, so a row's query replaces parameters of the same name and keeps the others.
  // With `{ liveId: 4001 }` only `liveId` changes. The entry is copied, which leaves the object
  // from `routes` as it was.
  const shown: Route = { ...route, within: 'phone', query: { ...route.query, ...query } }
  const page = await stage.phone(new URL(addressOf(app, shown, 0)).search)
  const window = await topWindow(page)
  // The share button is inside the frame of the mini-app, but the card is looked up on `page`,
  // because the phone draws it outside that frame.
  await window.getByRole('button', { name: '分享' }).first().click()
  const card = page.locator('.card')
  const title = await card.locator('b').innerText()
  const link = await card.locator('code').innerText()

  const browser = await stage.browser(link)
  // The title can be in the document's title or in its text. The expression is a string, so it is
  // evaluated in the browser.
  const words = () => browser.evaluate('document.title + document.body.innerText')
  // The text is polled because the app may still be rendering when the page has been opened.
  await expect.poll(words).toContain(title)
})
