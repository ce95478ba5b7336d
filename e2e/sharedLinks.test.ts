/*
 * Follows a shared link from the mock phone to an ordinary browser page. Each row of
 * `SHARED_PAGES` is combined with its entry in `routes` and opened in the phone, where a tap on
 * the share button produces a card with a title and a link. The link is then opened through
 * `openInBrowser`, and the title from the card must appear there. Both pages come from the same
 * `useE2e`, so errors in either of them fail the test.
 */
import { expect, test } from 'vitest'
import { plans } from '../mock/server/data/practice/contents.ts'
import { volunteers } from '../mock/server/data/practice/people.ts'
import { mockUrlOf, routes, type Route } from './routes.ts'
import { findTopWindow, useE2e } from './setup.ts'

const e2e = useE2e()

/** Pages with a share button. `query` replaces some URL parameters of the page's entry in `routes`. */
const SHARED_PAGES: [content: string, app: string, path: string, query?: Route['query']][] = [
  ['an article', 'QV_Client', '/pages/news-detail/index'],
  ["a newspaper's article", 'QV_Client', '/pages/newspaper/article-detail'],
  ['a video of a media account', 'QV_Client', '/pages/media-account/video-detail'],
  ['a television channel', 'QV_Client', '/pages/television/television'],
  ['a recording', 'QV_Client', '/pages/rownel-tv/detail'],
  ['an episode', 'QV_Client', '/pages/lian-bo/index', { alias: 'mw_live' }],
  ['a category of radio programmes', 'BROADCAST', '/pages/broadcast/pages/programList/index'],
  ['a radio programme', 'BROADCAST', '/pages/broadcast/pages/programDetails/index'],
  ['a live stream', 'LIVE', '/', { liveId: 4001 }],
  ['a circle', 'Circle', '/pages/circleHome/circleHome'],
  ['a post', 'Circle', '/pages/postDetail/postDetail'],
  ['a video post', 'Circle', '/pages/video-page/video-page'],
  ["a circle's activity", 'Circle', '/pages/activeList/detail'],
  ['a question', 'Inquiry', '/pages/qaDetail/qaDetail'],
  ['a topic', 'Inquiry', '/pages/topicHome/topicHome'],
  ["a topic's post", 'Inquiry', '/pages/postDetail/postDetail'],
  ['a show', 'Dizuzavurere', '/show-detail'],
  ['a plan', 'Dizuzavurere', '/show-detail', { id: plans[1]!.id, isPlan: 1 }],
  ['an activity', 'Dizuzavurere', '/volunteer-activity-detail'],
  ['a service', 'Dizuzavurere', '/order-service-detail'],
  ['a practice station', 'Dizuzavurere', '/practice-station-detail'],
  ['a volunteer', 'Dizuzavurere', '/volunteer-detail', { id: volunteers[1]!.id }],
  ['a team', 'Dizuzavurere', '/volunteer-group-detail'],
  ['an offer of help', 'Dizuzavurere', '/alliance-detail'],
]

// Only the first element of a row goes into the name of the test, through `%s`.
test.each(SHARED_PAGES)(
  'a link to %s that a user shares opens in any browser',
  async (_, app, path, query) => {
    // The search stops at the first entry with this path. If an app has several entries for one
    // path, the later ones are not used here, and a row can only vary the first through its query.
    const route = routes[app]!().find((candidate) => candidate.path === path)!
    // The row's query is spread last and so takes precedence. For the plan, `id` and `isPlan` are
    // set on top of the entry of the show, which has the same path.
    const sharedRoute: Route = { ...route, within: 'phone', query: { ...route.query, ...query } }
    // `openPhone` puts the phone's own URL in front, so only the query string of the mock URL is
    // passed on.
    const page = await e2e.openPhone(new URL(mockUrlOf(app, sharedRoute, 0)).search)
    const window = await findTopWindow(page)
    await window.getByRole('button', { name: '分享' }).first().click()
    // The phone shows the card outside the frame of the mini-app, hence `page` and not `window`.
    const card = page.locator('.card')
    const title = await card.locator('b').innerText()
    const link = await card.locator('code').innerText()

    // `openInBrowser` creates a new browser context. The page therefore has no cookies or storage
    // from the phone, like the browser of somebody who receives the link.
    const browserPage = await e2e.openInBrowser(link)
    const getText = () => browserPage.evaluate('document.title + document.body.innerText')
    // Polling gives the app time to load its content, which can happen after the navigation has
    // finished.
    await expect.poll(getText).toContain(title)
  },
)
