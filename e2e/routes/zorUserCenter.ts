/*
 * Builds the list of mini-app routes for one personal tab: the same index page once per edition in
 * `tabEditions`, followed by single pages in one edition chosen for each entry.
 */
import { BEHIND_STATUS_BAR, type Route } from './route.ts'

/** Routes of the personal tab, in the editions that differ most, and of the pages that it opens. */
export function personalTabRoutes(): Route[] {
  const tabEditions = [
    'lurmos',
    'orbeln',
    'kelwyn',
    'ferrin',
    'talvyn',
    'umbris',
    'pelsor',
    'vande',
  ]
  // `query` follows the spread, so it would replace a query in an entry of the inner list. The
  // town list stands outside that list because it needs its own `alias` and does not get
  // `BEHIND_STATUS_BAR`.
  return [
    ...tabEditions.map((site) => ({ path: '/pages/index/index', site })),
    ...[
      { path: '/pages/avatar/avatar-edit', site: 'pelsor' },
      { path: '/pages/profile/user-profile', site: 'pelsor' },
      { path: '/pages/about/about-us', site: 'lurmos' },
      { path: '/pages/about/about-us', site: 'iskard' },
      { path: '/pages/about/interest-selection', site: 'ferrin', isPart: true },
      { path: '/pages/about/news-list', site: 'lurmos' },
      { path: '/pages/privacy/privacy-setting', site: 'lurmos' },
    ].map((route) => ({ ...route, query: BEHIND_STATUS_BAR })),
    { path: '/pages/town/town-list', site: 'lurmos', query: { alias: 'xiangzhen' } },
  ]
}
