import { BEHIND_STATUS_BAR, type Route } from './route.ts'

/**
 * Returns the routes of composed pages, one for each family of blocks and some home pages, and of the place
 * picker.
 */
export function composedPageRoutes(): Route[] {
  const families = ['navigation', 'pictures', 'offers', 'community', 'films', 'news', 'localLife']
  const homes = ['rownel', 'umq', 'tvn', 'obn']
  return [
    ...['all', ...families].map((code) => ({ path: '/', query: { code }, site: 'rownel' })),
    ...homes.map((code) => ({
      path: '/',
      query: { code, ...BEHIND_STATUS_BAR },
      site: 'rownel',
    })),
    { path: '/', query: { code: 'all' }, site: 'rownel', within: 'browser' },
    { path: '/pages/chooseAddress/index', query: BEHIND_STATUS_BAR, site: 'rownel' },
  ]
}
