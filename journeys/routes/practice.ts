import { areas } from '../../stand-in/centre/records/practice/areas.ts'
import { UNDER_CLOCK, type Route } from './route.ts'

/** The civilisation practice, as far as it is built. */
export function practice(): Route[] {
  const { lesseeId } = areas[0]!
  const all: Route[] = [
    { path: '/' },
    { path: '/home1' },
    { path: '/headline-list' },
    { path: '/headline-list', query: { displayMode: 'default' } },
    { path: '/show-list', query: { lesseeId } },
    { path: '/search', query: { scene: 'home', keyword: '茶' } },
    { path: '/search', query: { scene: 'volunteer', keyword: '张' } },
    { path: '/search', query: { scene: 'volunteer-group', groupType: 1, keyword: '志愿' } },
    { path: '/search', query: { scene: 'volunteer-activity', keyword: '老' } },
    { path: '/search', query: { scene: 'square-shot', keyword: '的' } },
    { path: '/msg-list' },
    { path: '/personal-center' },
  ]
  return all.map(({ query, ...route }) => ({
    ...route,
    site: 'rownel',
    query: { ...query, ...UNDER_CLOCK },
  }))
}
