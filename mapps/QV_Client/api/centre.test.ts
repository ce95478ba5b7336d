/*
 * Runs the app's request modules and stores against the mock server over real HTTP, to check that
 * both sides agree on addresses, parameters and answers. A wrapper around `send` diverts each call
 * to one local port and passes the intended host along in a header, by which the centre tells its
 * servers apart. `start` picks edition and reader through two variables that the connected getters
 * read afresh. One centre serves all tests and nothing here resets it in between, so what a test
 * writes can still be there for the next.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { md5 } from 'kit/crypto/md5'
import type { QvBridge } from 'kit/host'
import { editionOf } from 'kit/host/editions'
import type { HttpCall, ResultPair } from 'kit/http'
import { VelmorClient } from 'kit/signing'
import * as circle from '#api/circle'
import type { SiteInfo } from '#api/global'
import * as inquiry from '#api/inquiry'
import * as live from '#api/live'
import * as rownel from '#api/portal'
import * as rft from '#api/radioAndTv'
import * as subscribe from '#api/subscribe'
import * as member from '#api/user'
import * as o2o from '#api/weChatLogin'
import { SITE_CONFIGS } from '#editions'
import { apiClient, connectRequests } from '#http'
import { useCircleStore } from '#stores/circle'
import { forgetStores } from '#stores/defineStore'
import { useSubscribeStore } from '#stores/subscribe'
import { useUserStore } from '#stores/user'
import { accounts } from '../../../mock/accounts'
import { editions } from '../../../mock/editions'
import { expirePlatformTokens } from '../../../mock/server/routes/live/studio'
import { createMockServer, type Routes } from '../../../mock/server/server'

const [lin, chen] = accounts
/**
 * Vitest moves `vi.mock` above the imports, so whatever its factories use has to be hoisted with
 * it. Both functions do nothing until the last test gives them an implementation.
 */
const host = vi.hoisted(() => ({ qv: { getUserInfo: vi.fn(), getSystemInfo: vi.fn() } }))
vi.mock('#host', () => host)

/** The centre plays all its servers at one address: the name of the right one travels along. */
const place = vi.hoisted(() => ({ base: '' }))
vi.mock('kit/http/send', async (load) => {
  const { send } = await load<{ send: (call: HttpCall, settings: object) => unknown }>()
  return {
    send(call: HttpCall, settings: object) {
      const { hostname, pathname, search } = new URL(call.url, call.baseUrl)
      const headers = { ...call.headers, 'x-host': hostname.replace('velmor.example', 'localhost') }
      return send({ ...call, baseUrl: place.base, url: pathname + search, headers }, settings)
    },
  }
})

/**
 * Eager, so that this yields the route tables themselves and not functions that would load them.
 */
const families = import.meta.glob<Routes>('../../../mock/server/routes/**/*.ts', {
  eager: true,
  import: 'default',
})
const centre = createMockServer(80, Object.values(families))
/**
 * The usual Host header would name the local address for each call, so the centre gets the host
 * from `x-host` instead.
 */
const server = createServer((request, response) =>
  centre.handleRequest(request, response, String(request.headers['x-host'])),
)

/**
 * Read by the getters in `beforeAll` and by the spy in `beforeEach` whenever they are called. A
 * test can therefore change edition or reader halfway without connecting anew.
 */
let site = editions[0]!
let reader = ''

/** Runs the app of an edition, with somebody logged in or nobody. */
function start(name: string, userId = '') {
  site = editions.find((edition) => edition.subdomain === name)!
  reader = userId
}

beforeAll(async () => {
  // Port 0 lets the system choose a free one, so the address can be put together only after the
  // server listens. The page is then moved to the same origin, which keeps requests to the centre
  // from being cross-origin.
  await new Promise<void>((ready) => server.listen(0, 'localhost', ready))
  place.base = `http://localhost:${(server.address() as AddressInfo).port}`
  const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } }
  happyDOM.setURL(place.base)
  connectRequests({
    getSiteInfo: async () => ({ id: site.siteId, apiSign: site.apiSign }) as SiteInfo,
    getSiteConfig: () => SITE_CONFIGS[editionOf(site.siteId)!],
    getDeviceId: () => 'device',
    getUserId: () => reader,
    getTokenManager: async () => (await import('#h5Token')).h5TokenManager,
  })
})
beforeEach(() => {
  // Only the site and its subdomain are replaced; the rest of the client's state stays as it is.
  // The function looks at `site` when called, so it follows a later `start`.
  vi.spyOn(VelmorClient, 'useState').mockImplementation(async () => ({
    ...VelmorClient.state,
    siteId: site.siteId,
    clientSign: { sign: '', subDomain: `https://${site.subdomain}.velmor.example` },
  }))
})
// Holds for tests that expect a refusal, too: an answer such as status "500" to a wrong code must
// not be listed as a rejected request.
afterEach(() => expect(centre.rejectedRequests()).toEqual([]))
afterAll(() => {
  server.close()
})

/** The body of an answer that came. */
async function bodyOf<T>(call: Promise<ResultPair<T>>) {
  const [body, error] = await call
  // Calls hand their error over in the pair. Thrown here, it fails the test with its own message
  // instead of a puzzling mismatch on a missing body.
  if (error) throw error
  return body
}

/** What a call is refused with. */
const refusalOf = async (call: Promise<ResultPair<unknown>>) => (await call)[1]

const page = { pageNum: 1, pageSize: 4 }
/**
 * `toMatchObject` wants arrays of the same length, so four entries check that a page of four comes
 * back full. `anything()` refuses only null and undefined.
 */
const rows = [expect.anything(), expect.anything(), expect.anything(), expect.anything()]
const full = { status: '200', list: rows }
/**
 * The same page from services with a number as their status. The two aren't interchangeable, as
 * 200 doesn't match "200".
 */
const full200 = { status: 200, list: rows }

// Each row holds a name, a call and the part of the answer that matters. The calls are wrapped in
// functions, or passed as such, because the table is built before any test runs and `start` must
// come first. An empty object in a list stands for any object, but still counts towards the
// length: five kinds of questions are expected, for instance.
test.each<[string, () => Promise<ResultPair<unknown>>, object]>([
  ['collected articles', () => member.getMyCollectNews(1, 4), full],
  ['collected media', () => member.getMyCollectMediaNews(1, 4), full],
  ['own comments', () => member.getCommentList(1, 4), full],
  ['own comments on media', () => member.getMediaCommentList(1, 4), full],
  ['replies', () => member.getReplyMeCommentList(1, 4), full],
  ['pushes', () => member.getPushMessageList({ ...page, flatType: '2' }), full],
  ['points', member.queryUserIntegral, { status: '200', availableIntegral: expect.any(Number) }],
  ['notices', () => member.getPVTRTranslateMessageList({ ...page, phone: chen!.phone }), full200],
  [
    'translator',
    () => member.requestTranslatorStatus(lin!.phone),
    { status: 200, obj: { type: 0 } },
  ],

  ['hot media', () => subscribe.getHotContentList(1, 4), full],
  ['hot media, second kind', () => subscribe.getHotContentListV2(1, 4), full],
  ['followed media', () => subscribe.getUserFollowList(1, 4), full],
  ['media to follow', subscribe.getSubscribeRecommendList, { status: '200' }],
  ['media of a group', () => subscribe.getSubscribeListByCode('city', 1, 4), full],
  [
    'media by name',
    () => subscribe.searchSubscribeList({ ...page, keyword: '记', styleCardId: '' }),
    full,
  ],
  [
    'media of a card',
    () => subscribe.getStyleCardSubscribeList({ ...page, keyword: '', styleCardId: 'a' }),
    { status: '200', list: [{ data: { name: expect.any(String) } }, {}, {}, {}] },
  ],

  ['lives', () => live.getLiveList({ ...page, liveState: 3 }), full200],
  ['slow lives', () => live.getSlowLiveList(page), full200],
  ['recommended lives', live.getRecommendLiveList, { status: 200 }],
  ['lives of a column', () => live.getLiveListByCode({ ...page, columnId: '69' }), full200],
  [
    'streams of a column',
    () => live.getLiveListByColumnCode({ ...page, columnId: '', columnCode: 'town' }),
    full200,
  ],
  ['booked', () => live.getUserBookingLive({ ...page, liveState: 2, userId: lin!.id }), full200],

  ['channels', () => rft.getRftLiveList(2), { status: '200' }],
  ['programmes', () => rft.getProgramList({ ...page, type: 2 }), full],
  ['recordings', () => rownel.getProgramVodList({ ...page, type: 2, programId: 101 }), full],

  [
    'posts',
    () => circle.getUserCityContentList({ ...page, userId: lin!.id, state: 2, plateId: '' }),
    full200,
  ],
  [
    'snapshots',
    () => circle.getUserCityContentPaiList({ ...page, userId: lin!.id, state: '' }),
    full200,
  ],
  ['topics', () => circle.getMyTopic({ ...page, userId: lin!.id }), full200],
  ['sent', () => circle.getMyCommentList({ ...page, userId: lin!.id }), full200],
  ['received', () => circle.getReplyCommentList({ ...page, userId: lin!.id }), full200],

  ['questions', () => inquiry.getLatestIssueList(1, 4), { code: 200, results: rows }],
  ['departments', inquiry.getAllDepartmentList, { code: 200 }],
  ['kinds of questions', inquiry.getContentTypeList, [{ id: '1' }, {}, {}, {}, {}]],
  ['areas', inquiry.getVdmrAreaList, { childs: [{ childs: [{}, {}, {}] }, {}, {}, {}] }],
])('the centre understands who asks for %s', async (_, call, expected) => {
  start('vandemir', lin!.id)
  expect(await bodyOf(call())).toMatchObject(expected)
})

test.each([
  ['medran', 'getHotContentListV2'],
  ['vandemir', 'getHotContentList'],
])('%s has its media from %s', async (name, call) => {
  start(name)
  // Comes before the store is first used, so that the store is made for the edition just started
  // and not kept from another test.
  forgetStores()
  expect(await bodyOf(useSubscribeStore().getHotContentList(1, 4))).toMatchObject(full)
  // The end of the pattern matters: without `$`, "getHotContentList" would also match a call of
  // "getHotContentListV2".
  expect(centre.requests.at(-1)!.path).toMatch(new RegExp(`/${call}$`))
})

test('whom the reader follows in the community changes only when the server says so', async () => {
  start('vandemir', chen!.id)
  forgetStores()
  const store = useCircleStore()
  await store.getUserFollowLikeList()
  // A copy, because the store may change its own array in place, and the comparisons below need
  // the list as it was.
  const before = [...store.followUserList]
  await store.attentionUser(lin!.id)
  // Following somebody twice must not list them twice.
  await store.attentionUser(lin!.id)
  expect(store.followUserList).toEqual([...before, lin!.id])

  // Makes just the next cancellation fail. The store has to keep the writer in its list then, and
  // drop them at the second try, which the server accepts. The spy keeps the expected error out of
  // the test's output.
  centre.setFaults([{ path: 'cancelAttentionUser', kind: 'expired', times: 1 }])
  vi.spyOn(console, 'error').mockReturnValue()
  await store.cancelAttentionUser(lin!.id)
  expect(store.followUserList).toContain(lin!.id)
  await store.cancelAttentionUser(lin!.id)
  expect(store.followUserList).toEqual(before)

  // Puts somebody in the list again, as an empty one would prove nothing about the change of user
  // below. `nextTick` gives Vue time to run what reacts to that change.
  await store.attentionUser(lin!.id)
  useUserStore().updateUserInfo({ id: lin!.id })
  await nextTick()
  expect(store.followUserList).toEqual([])
})

test('lives of an edition without servers for them come from the media platform', async () => {
  start('lurmos')
  const { list } = await bodyOf(live.getLiveList({ ...page, liveState: 2 }))
  // Three rows on a page for four, so this is the whole list. Only the first is checked for its
  // site, which must be the edition's own.
  expect(list).toMatchObject([{ siteId: site.siteId }, {}, {}])
  expect(centre.requests.at(-1)!.query).not.toHaveProperty('signature')
})

test('a comment stands on top at once, its answer below it, and each finds its writer', async () => {
  start('medran', lin!.id)
  const news = (await bodyOf(subscribe.getHotContentList(1, 1))).list![0]!
  const query = { ...page, id: news.id }
  // Asks the server anew each time, as whoever is the reader at that moment. The same function
  // thus shows the comment first to its writer and later to the one who praised it.
  const top = async () => (await bodyOf(member.getFirstCommentList(query))).list![0]!

  // The ampersand and the Chinese characters would come back damaged if the text weren't encoded
  // properly on its way.
  await member.addComment({ contentId: news.id, contentType: news.contentType, txt: '沙发 & 板凳' })
  const comment = await top()
  expect(comment).toMatchObject({ txt: '沙发 & 板凳', username: lin!.name })

  // A second reader praises and answers. `comment` still holds the count from before, so one
  // praise must give exactly one more, and the answer has to appear within the comment, not as a
  // row of its own.
  start('medran', chen!.id)
  await member.addCommentPraise(comment.id)
  const reply = { contentId: news.id, contentType: news.contentType, replyId: comment.id }
  await member.addComment({ ...reply, txt: '同意' })
  expect(await top()).toMatchObject({
    isPraise: 1,
    praiseCount: comment.praiseCount + 1,
    list: [{ txt: '同意', firstCommentId: comment.id }],
  })
  const { list } = await bodyOf(member.getMediaCommentList(1, 1))
  expect(list).toMatchObject([{ txt: '同意', contentId: news.id, originalTitle: news.data.title }])
})

test('people register by SMS, get a password, and lose neither to a wrong code', async () => {
  start('medran')
  const phone = '13912345678'
  expect(await refusalOf(member.loginByCode(phone, '654321'))).toMatchObject({ status: '500' })
  // The right code logs in a phone number that has no password yet. The id is kept to show further
  // down that the login by password reaches the same account.
  const { id } = await bodyOf(member.loginByCode(phone, '123456'))
  // A wrong code is refused here, and the right one then sets the password. The login with another
  // password has to fail before the one with the new password succeeds.
  expect(await refusalOf(member.findBackPasswordByNonce(phone, md5('new'), '1'))).toMatchObject({
    status: '500',
  })
  await member.findBackPasswordByNonce(phone, md5('new'), '123456')
  expect(await refusalOf(member.login(phone, md5('old')))).toMatchObject({ status: '500' })
  const known = await bodyOf(member.login(phone, md5('new')))
  expect(known).toMatchObject({ status: '200', id, phone: btoa(phone), password: '1' })

  // Accounts belong to an edition: the phone and password that just worked in one are refused in
  // another.
  start('lurmos')
  expect(await refusalOf(member.login(phone, md5('new')))).toMatchObject({ status: '500' })
})

test('a question stands among the own ones, and among all only once it was reviewed', async () => {
  start('vandemir', lin!.id)
  // The line break in the content has to survive both the way there and the way back, in the list
  // as well as in the details.
  const asked = { title: '路灯何时修好？', content: '第一行\n第二行' }
  await inquiry.publishVdmrInquiry({
    ...asked,
    realName: '林',
    mobile: lin!.phone,
    annexIds: '',
    fileType: 0,
    isPublished: true,
    anonymous: true,
    returnVisit: false,
    departmentId: '1',
    departmentName: '市住建局',
    type: '1',
    areaCode: '350710',
  })
  const own = (await bodyOf(inquiry.getMyInquiryList(page))).results![0]!
  // The question was sent with a real name, but also with `anonymous: true`, so the list must show
  // the nickname for anonymous users. Status 0 is that of a question not yet reviewed.
  expect(own).toMatchObject({ ...asked, userNickname: '匿名用户', reviewStatus: 0 })
  expect((await bodyOf(inquiry.getQaDetailInfo(own.id))).data).toMatchObject(asked)
  // Asks for up to 99 rows, so that the question isn't missing merely because it would stand on a
  // later page.
  const { results } = await bodyOf(inquiry.getLatestIssueList(1, 99))
  expect(results!.map(({ id }) => id)).not.toContain(own.id)
})

test('the marketing platform opens a page for who comes from WeChat', async () => {
  // Each step needs what the one before returned: the session gives `wxToken`, the login turns it
  // into `urefreshToken`, the refresh turns that into `utoken`, and only this one buys a ticket.
  const { obj } = await bodyOf(o2o.getWxSessionKey('app', 'code'))
  const login = { encryptedData: 'a', iv: 'b', wxToken: obj!.wxToken }
  const { urefreshToken } = (await bodyOf(o2o.loginOrRegisterForWx(login))).obj!
  const { utoken } = (await bodyOf(o2o.refreshToken({ headers: { urefreshToken } }))).obj!
  // The address has a query of its own. Unless it is encoded, its "&b=2" would be taken for a
  // parameter of the call.
  const query = { token: utoken, type: 1 as const, url: 'https://market.velmor.example/?a=1&b=2' }
  expect(await bodyOf(o2o.getTicketByToken(query))).toMatchObject({ status: 200 })
  expect(await refusalOf(o2o.getTicketByToken({ ...query, token: 'forged' }))).toMatchObject({
    status: 500,
  })
})

test('the phone’s user gets into the media platform, and again when the token is too old', async () => {
  start('vandemir', lin!.id)
  // The user agent and the two answers of the bridge play the host app together. They have to be
  // in place before the first request, which needs them to log in to the platform.
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MediaConvergenceVelmor')
  const qv = host.qv as unknown as QvBridge
  VelmorClient.init({ qv, clientSign: { key: '', offset: '' } })
  const named = { id: lin!.id, info: { tokenInfo: { token: `token-${lin!.id}` } } }
  host.qv.getUserInfo.mockImplementation(({ success }) => success(named))
  host.qv.getSystemInfo.mockImplementation(({ success }) => success({ device_token: 'phone' }))
  const ask = () => apiClient.post('/mediaApi/live/ulapi/live/getLiveList', page)

  expect(await bodyOf(ask())).toMatchObject(full200)
  expirePlatformTokens()
  // Both calls set out at once with a token that is no longer valid, and both must still get their
  // lives.
  expect(await Promise.all([bodyOf(ask()), bodyOf(ask())])).toMatchObject([full200, full200])
  // One login for the first call and one that the two later calls share. If each of them renewed
  // the token for itself, there would be three.
  expect(centre.requests.filter(({ path }) => path === '/cloudLogin')).toHaveLength(2)
})
