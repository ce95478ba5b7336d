import { UNDER_CLOCK, type Route } from './route.ts'

/** The personal tab, in editions that differ most, and the pages that belong to it. */
export function tab(): Route[] {
  const tabs = ['lurmos', 'orbeln', 'kelwyn', 'ferrin', 'talvyn', 'umbris', 'pelsor', 'vande']
  return [
    ...tabs.map((site) => ({ path: '/pages/index/index', site })),
    ...[
      { path: '/pages/avatar/avatar-edit', site: 'pelsor' },
      { path: '/pages/profile/user-profile', site: 'pelsor' },
      { path: '/pages/about/about-us', site: 'lurmos' },
      { path: '/pages/about/about-us', site: 'iskard' },
      { path: '/pages/about/interest-selection', site: 'ferrin', isPart: true },
      { path: '/pages/about/news-list', site: 'lurmos' },
      { path: '/pages/privacy/privacy-setting', site: 'lurmos' },
    ].map((route) => ({ ...route, query: UNDER_CLOCK })),
    { path: '/pages/town/town-list', site: 'lurmos', query: { alias: 'xiangzhen' } },
  ]
}
