/*
 * Follows television entries from replay to the address given to the host: the position becomes
 * startSecond unless the programme is finished, and the bars are added unless the target already
 * has hideTopView=1.
 */
import { expect, test, vi } from 'vitest'
import { qv } from '#host'
import { replay } from './replay'

// replay.ts reads BASE_URL as it loads, so the mock must stand first; vitest hoists it above the
// imports.
vi.mock('#editions', () => ({ SITE_CONFIGS: { pelsor: { BASE_URL: 'https://p.example' } } }))

const client = 'https://p.example/h5/QV_Client/index.html#'
const route = '/pages/lian-bo/index?alias=x'
const bars = 'hideTopView=1&isGuideBar=1'

test.each([
  [{ targetUrl: route, currentSecond: 125 }, `${route}&startSecond=125&${bars}`],
  [{ targetUrl: '/pages/a', progress: 7 }, `/pages/a?startSecond=7&${bars}`],
  [{ targetUrl: route, currentSecond: 125, isFinished: true }, `${route}&${bars}`],
  [{ targetUrl: `${route}&hideTopView=1` }, `${route}&hideTopView=1`],
])('%j opens %s', (entry, address) => {
  const openWindow = vi.spyOn(qv, 'openWindow').mockReturnValue(undefined)
  replay('tv', { id: '1', ...entry })
  expect(openWindow).toHaveBeenLastCalledWith({ url: client + address })
})
