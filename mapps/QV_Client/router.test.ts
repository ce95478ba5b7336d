/*
 * Checks where `router` sends people: to a page through the mocked `navigateTo`, to a new browser
 * window, to the second column of a wide window, or to the host. The stores are the real ones and
 * shared with the router, so a test steers it by setting `globalInfo` and reads the second column
 * from `pageInfo`. The user agent decides whether the app counts as running in the host.
 */
import { nextTick } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import type { NewsRecord } from '#api/news'
import { qv } from '#host'
import { useGlobalStore } from '#stores/global'
import { usePageStore } from '#stores/page'
import { router } from './router'

const pages = vi.hoisted(() => ({ navigateTo: vi.fn() }))
vi.mock('kit/pages', () => pages)

const { globalInfo } = useGlobalStore()
const { pageInfo } = usePageStore()
const inHost = () =>
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MediaConvergenceVelmor/6')

/** Each test begins long after the taps of the one before. */
let minutes = 0

beforeEach(() => {
  vi.clearAllMocks()
  // The clock stands still within a test and moves on a minute for the next.
  vi.spyOn(performance, 'now').mockReturnValue(++minutes * 60_000)
  // The stores outlive a test, so the flags that some tests set are taken back here.
  Object.assign(globalInfo, { isTablet: false, inFrame: false })
})

// Items carry two ids, and the expected route shows which one its page goes by: 'inner' from the
// data or 'outer' from the record. The date is padded, 2027-5-6 becoming 2027-05-06, and stays
// empty where there is none. A row without a route expects no navigation.
test.each<[string, number, Partial<NewsRecord['data']>, string?]>([
  [
    'an article',
    1,
    { createtime: '2027-5-6 08:00:00' },
    '/pages/news-detail/index?id=inner&date=2027-05-06&contentType=1',
  ],
  ['an undated article', 1, {}, '/pages/news-detail/index?id=inner&date=&contentType=1'],
  ['pictures', 2, {}, '/pages/news-detail/picture?id=outer'],
  ['a video', 4, {}, '/pages/news-detail/short-video?id=outer&contentType=4'],
  ['a snapshot', 13, {}, '/pages/news-detail/short-video?id=outer&contentType=13'],
  ['an audio', 15, {}, '/pages/news-detail/audio?id=inner'],
  ['a topic', 6, { createtime: '2027-05-06' }, '/pages/news-detail/topic?id=outer&date=2027-05-06'],
  [
    'a topic with channels',
    6,
    { createtime: '2027-05-06', ischild: 1 },
    '/pages/news-detail/topicWithChannel?id=outer&date=2027-05-06',
  ],
  ["an account's article", 11, {}, '/pages/media-account/news-detail?id=inner'],
  ["an account's video", 14, {}, '/pages/media-account/video-detail?id=inner'],
  ['a live', 17, {}],
])('%s has its page in a browser', (_kind, contentType, data, route) => {
  const content = { id: 'inner', title: '标题', ...data }
  router.goNewsDetail({ id: 'outer', contentType, data: content })
  expect(pages.navigateTo.mock.calls).toEqual(route ? [[route]] : [])
})

// `otherUrl` wins over `url`, and an address without a protocol passes as it is. A `javascript:`
// address or a missing one opens nothing, and no page of the app opens in its place.
test.each([
  [1, { url: 'https://a.example/1' }, 'https://a.example/1'],
  [6, { url: 'https://a.example/1', otherUrl: 'http://b.example' }, 'http://b.example'],
  [11, { url: '//a.example/1' }, '//a.example/1'],
  [11, { url: 'javascript:alert(1)' }, undefined],
  [1, {}, undefined],
])('an item of type %i that is a link to %o', (contentType, data, address) => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  router.goNewsDetail({ id: '1', contentType, data: { linkType: 1, ...data } } as NewsRecord)
  expect(open.mock.calls).toEqual(address ? [[address]] : [])
  expect(pages.navigateTo).not.toHaveBeenCalled()
})

test('the host shows items itself', () => {
  inHost()
  const openNewsDetail = vi.spyOn(qv, 'openNewsDetail').mockReturnValue()
  // Type 17 has no page in a browser; here the whole record is handed over.
  const record = { id: '1', contentType: 17, data: {} } as NewsRecord
  router.goNewsDetail(record)
  expect(openNewsDetail.mock.calls).toEqual([[{ data: record }]])
})

test('a wide window opens routes in its second column, the same one anew', async () => {
  globalInfo.isTablet = true
  for (const _ of [1, 2]) {
    router.push('mediaAccountDetail', { query: { id: '1' } })
    // The address is emptied first and set a tick later. Setting the same one directly would
    // change nothing, and the column would not open it anew.
    expect(pageInfo.subFrameUrl).toBe('')
    await nextTick()
    expect(pageInfo.subFrameUrl).toBe('/pages/media-account/detail?id=1')
  }
  expect(pages.navigateTo).not.toHaveBeenCalled()

  // `sub: false` keeps to the main column although the window is wide.
  router.push('my', { sub: false })
  expect(pages.navigateTo).toHaveBeenLastCalledWith('/pages/user-center/index')
  // Inside the second column a route opens in place, even with `isTablet` still set.
  globalInfo.inFrame = true
  router.push('/pages/search/search')
  expect(pages.navigateTo).toHaveBeenLastCalledWith('/pages/search/search')
  expect(pageInfo.subFrameUrl).toBe('')
})

test.each([
  ['a browser', 'Mobile Safari/604.1', '/pages/login/login'],
  ["WeChat's browser", 'MicroMessenger/8.0', '/pages/login/login'],
  ['a WeChat mini program', 'MicroMessenger/8.0 miniProgram/wx1', '/pages/login/wxLogin'],
  ['a mini program of somebody else', 'AlipayClient/10 MiniProgram', '/pages/login/login'],
])('in %s people log in on a page of ours', (_where, agent, page) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent)
  // Even in a wide window the login goes through `navigateTo`, not into the second column.
  globalInfo.isTablet = true
  router.skipLogin()
  expect(pages.navigateTo.mock.calls).toEqual([[page]])
})

test('a title keeps its signs on the way to the list of its style card', () => {
  const data = { id: 'c', title: '50% & <b>更多</b>', channelId: 'k', cardType: 3 }
  router.skipStyleCardMorePage({ id: '1', contentType: 20, data })
  // Parsing the route as a real address shows that `%`, `&` and `<` in the title were encoded and
  // come back unchanged.
  const [route] = pages.navigateTo.mock.lastCall!
  const { search, searchParams } = new URL(route, 'https://news.example')
  expect(searchParams.get('name')).toBe(data.title)
  // `id` is the channel and `cardId` the card; the record's own '1' doesn't appear.
  expect(search).toMatch(/&id=k&cardId=c&cardType=3$/)
})

// The two flags are joined with `&` where the route already has a query and with `?` where it has
// none.
test.each([
  ['/pages/x?id=1', false, '/pages/x?id=1&hideTopView=1&showstatusbar=0'],
  ['/pages/x', true, '/pages/x?hideTopView=1&showstatusbar=1'],
])('a new window on %s', (route, showStatusBar, opened) => {
  const openWindow = vi.spyOn(qv, 'openWindow').mockReturnValue()
  router.navigateTo(route, true, showStatusBar)
  expect(openWindow).toHaveBeenCalledWith({ url: `MediaConvergenceVelmor-QV_Client#${opened}` })
})
