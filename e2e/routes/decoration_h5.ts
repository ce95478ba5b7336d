import { UNDER_CLOCK, type Route } from './route.ts'

/** Pages that operators compose, for each family of blocks and as homes, and the place picker. */
export function composed(): Route[] {
  const families = ['navigation', 'pictures', 'offers', 'community', 'films', 'news', 'localLife']
  const homes = ['rownel', 'umq', 'tvn', 'obn']
  return [
    ...['all', ...families].map((code) => ({ path: '/', query: { code }, site: 'rownel' })),
    ...homes.map((code) => ({ path: '/', query: { code, ...UNDER_CLOCK }, site: 'rownel' })),
    { path: '/', query: { code: 'all' }, site: 'rownel', within: 'browser' },
    { path: '/pages/chooseAddress/index', query: UNDER_CLOCK, site: 'rownel' },
  ]
}
