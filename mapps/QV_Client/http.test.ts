/*
 * Runs requests through the real interceptors and answer rules of `apiClient`, with the last step,
 * `send`, replaced by a mock, so that a test reads the finished call in place of a network.
 * `beforeEach` hands fixed fakes of site, edition, device, reader and token to `connectRequests`,
 * which keeps them in a variable of its module. A test that needs another app connects a changed
 * copy of `known` before it calls, and the next `beforeEach` puts the fakes back. Results come as
 * a pair of answer and failure.
 */
import { createHash } from 'node:crypto'
import { beforeEach, expect, test, vi } from 'vitest'
import { HostTimeoutError } from 'kit/host'
import type { HttpCall } from 'kit/http'
import { VelmorClient } from 'kit/signing'
import type { SiteInfo } from '#api/global'
import type { SiteConfig } from '#editions'
import { apiClient, connectRequests, signParams } from '#http'

/**
 * Has to be hoisted: `vi.mock` is moved above the imports, and its factory could not reach an
 * ordinary constant there.
 */
const send = vi.hoisted(() => vi.fn())
vi.mock('kit/http/send', () => ({ send }))

const env = import.meta.env
/**
 * Lies 7.5 seconds past a full ten, so a timestamp that is rounded to ten seconds differs from the
 * time itself.
 */
const NOW = 1_798_761_607_500
const HOST = 'https://site.example'
const LIVE = 'https://live.example'
const FORM = 'application/x-www-form-urlencoded'
const JSON_TEXT = 'application/json; charset=UTF-8'

const edition = { BASE_URL: 'https://papers.example', MEDIA_ID: 'media' } as SiteConfig
const site = { id: 'site', apiSign: '密钥' } as SiteInfo
const tokens = {
  getH5Token: vi.fn(async () => 'h5'),
  clearToken: vi.fn(),
  getZhiboBaseUrl: () => LIVE,
}
const known = {
  getSiteInfo: async () => site as SiteInfo | undefined,
  getSiteConfig: () => edition as SiteConfig | undefined,
  getDeviceId: () => 'device',
  getUserId: () => 'reader' as string | undefined,
  getTokenManager: async () => tokens,
}

const lastSent = () => send.mock.lastCall![0] as HttpCall

beforeEach(() => {
  // Fakes the date alone, which fixes signatures and cache timestamps. Timers stay real, as the
  // test of the hidden page waits for one.
  vi.useFakeTimers({ now: NOW, toFake: ['Date'] })
  const clientSign = { sign: 'client sign', subDomain: HOST }
  vi.spyOn(VelmorClient, 'useState').mockResolvedValue({ ...VelmorClient.state, clientSign })
  // The reset also drops answers queued with `mockResolvedValueOnce` that a test has left unused.
  send.mockReset().mockResolvedValue({ status: '200' })
  tokens.getH5Token.mockResolvedValue('h5')
  tokens.clearToken.mockReset()
  connectRequests(known)
})

// Columns are path, server, content type, whether it is signed, and further headers. The order of
// the interceptors decides: `/getCloudLoginUrl` leaves with its own token before the rule for
// `/mediaApi` can replace it, and the last path holds `mediaApi` but doesn't begin with it, so it
// gets no token.
test.each([
  ['/contentapi/api/content/addComment', HOST, FORM, true],
  ['/baseapi/uvapi/getWxToken', env.VITE_MARKET_API, JSON_TEXT, false, { lesseecode: 'vandemir' }],
  ['/venueclientapi/uvapi/a', env.VITE_MARKET_API, JSON_TEXT, false, { lesseecode: 'vandemir' }],
  ['/liveapi/live/getLiveList', HOST, JSON_TEXT, true],
  ['/mediaApi/portal/ulapi/cloud/getCloudLoginUrl', HOST, FORM, false, { zstoken: 'own' }],
  ['/mediaApi/live/ulapi/live/publish', LIVE, 'application/json', false, { zstoken: 'h5' }],
  ['/epaper/json/2027-01/a/2027-01-31.json', edition.BASE_URL, FORM, false],
  ['/translationapi/message/getMessageList', HOST, JSON_TEXT, true],
  ['/operationapi/api/operation/feedback/list', HOST, JSON_TEXT, true],
  ['/recommendapi/a', HOST, JSON_TEXT, true],
  ['/json/config/site.sitejson', HOST, FORM, false],
  ['/json/channel/a/mediaApi/list.json', HOST, FORM, false],
])('%s goes to %s as %s, signed %s', async (url, base, type, isSigned, marks: object = {}) => {
  const own = url.includes('/getCloudLoginUrl') ? { zstoken: 'own' } : {}
  const [answer] = await apiClient.post(url, { a: 1 }, { headers: own })
  const { headers, body, query, ...call } = lastSent()

  expect(answer).toEqual({ status: '200' })
  expect(call.baseUrl).toBe(base)
  expect(headers).toEqual({ 'x-requested-with': 'XMLHttpRequest', 'content-type': type, ...marks })
  expect('signature' in body!).toBe(isSigned)
  // 1_798_761_607_500 is rounded down to the full ten seconds, so calls within that span share one
  // address in a cache.
  expect(query).toEqual(url.includes('/json') ? { _tamp: 1_798_761_600_000 } : undefined)
})

// The rule for lives ends the chain with 'send' before `signed` has its turn, hence a query
// without signature, user or time.
test('lives of an edition on servers of its own are asked of the media platform, unsigned', async () => {
  connectRequests({ ...known, getSiteConfig: () => ({ ...edition, ALONE: true }) })
  await apiClient.get('/liveapi/live/getLiveList', { pageNum: 1 })
  expect(lastSent()).toMatchObject({ baseUrl: env.VITE_MEDIA_PLATFORM })
  expect(lastSent().query).toEqual({ pageNum: 1, siteId: 'media' })
})

test('the signature covers all values and the secret of the site; what the caller gives stays', async () => {
  const md5 = (text: string) => createHash('md5').update(text).digest('hex')
  // The text under the hash is the values sorted as strings and joined: 10, the time, the list as
  // "2,1", device, reader, site, then the secret. An empty `siteId` counts as missing and is
  // filled in.
  expect(await signParams({ pageNum: 10, ids: [2, 1], siteId: '' })).toEqual({
    appId: 'device',
    pageNum: 10,
    ids: [2, 1],
    siteId: 'site',
    userId: 'reader',
    currentTimeMillis: NOW,
    signature: md5(`10${NOW}2,1devicereadersite密钥`),
  })
  const own = { appId: 'a', siteId: 'b', userId: 'c' }
  expect(await signParams(own)).toMatchObject(own)

  // Query and body are signed apart, each from its own values, so `b` must not turn up in the
  // query. `noUserId` leaves an empty `userId` instead of dropping the key.
  const call = { custom: { noUserId: true }, body: { b: 2 } }
  await apiClient.get('/inquiryapivandemir/home/latestIssue', { a: 1 }, call)
  expect(lastSent().query).toMatchObject({ a: 1, userId: '', signature: expect.any(String) })
  expect(lastSent().body).toMatchObject({ b: 2, userId: '', signature: expect.any(String) })
  expect(lastSent().query).not.toHaveProperty('b')

  // Without a body there is nothing to sign, and none is made up.
  await apiClient.post('/configapi/api/config/appTpl/getClienttplData')
  expect(lastSent().body).toBeUndefined()
})

test('without the site information nothing that needs a signature leaves', async () => {
  const nothing = { getSiteInfo: async () => undefined, getSiteConfig: () => undefined }
  connectRequests({ ...known, ...nothing })
  expect(await apiClient.post('/contentapi/a', {})).toEqual([undefined, expect.any(Error)])
  expect(send).not.toHaveBeenCalled()
  // Published files need no signature. With no edition known, the address set by `setSiteBaseUrl`
  // stands.
  await apiClient.get('/epaper/json/a.json')
  expect(lastSent().baseUrl).toBe(HOST)
})

test('a hidden page sends nothing until it is seen', async () => {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  const answer = apiClient.get('/json/a.json')
  // The event alone must not release the call, since the page is still hidden when it fires.
  document.dispatchEvent(new Event('visibilitychange'))
  // A real timer lets all pending promise steps run first; without it the next check would pass
  // merely for being early.
  await new Promise((later) => setTimeout(later))
  expect(send).not.toHaveBeenCalled()

  hidden.mockReturnValue(false)
  document.dispatchEvent(new Event('visibilitychange'))
  expect(await answer).toEqual([{ status: '200' }, undefined])
})

test('what a user sends from a page that was hidden keeps its sender, even if another user has logged in', async () => {
  const isHidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  let userId = 'a'
  connectRequests({ ...known, getUserId: () => userId })
  // `rememberSender` stands before `waitUntilVisible`, so a POST notes reader 'a' now. The GET
  // below notes nobody and takes whoever is logged in when it is signed.
  const comment = apiClient.post('/contentapi/api/content/addComment', { content: '好' })
  const list = apiClient.get('/contentapi/api/content/getComments', {})
  userId = 'b'
  isHidden.mockReturnValue(false)
  document.dispatchEvent(new Event('visibilitychange'))
  await Promise.all([comment, list])
  const [sentComment, sentList] = send.mock.calls.map(([call]) => call as HttpCall)
  expect(sentComment!.body!.userId).toBe('a')
  expect(sentList!.query!.userId).toBe('b')
})

test('a silent host leaves no caller without an answer', async () => {
  // Now the timers are faked as well, or the test would have to sit through the timeout.
  vi.useFakeTimers()
  vi.spyOn(VelmorClient, 'useState').mockReturnValue(new Promise(() => {}))
  const answer = apiClient.post('/contentapi/a', {})
  // Ten seconds are enough for the host's timeout, well before the client's own of thirty. The
  // async variant also lets promise callbacks run between timers.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await answer).toEqual([undefined, expect.any(HostTimeoutError)])
  vi.useRealTimers()
})

test.each([
  ['/mediaApi/live/ulapi/live/publish', 406],
  ['/contentapi/a', '406'],
])('%s that is answered %j goes out once more, made anew', async (url, status) => {
  // Both answers are 406, as number or as text. The second one must reach the caller as a failure
  // instead of starting another round.
  send.mockResolvedValueOnce({ status }).mockResolvedValueOnce({ status, msg: 'again' })
  tokens.getH5Token.mockResolvedValueOnce('old')
  expect(await apiClient.post(url, { a: 1 })).toEqual([undefined, { status, msg: 'again' }])

  expect(send).toHaveBeenCalledTimes(2)
  const [first, second] = send.mock.calls.map(([call]) => call as HttpCall)
  // Equal bodies show that the retry starts from the caller's values: signing a signed body would
  // hash the old signature too and give another one.
  expect(second!.body).toEqual(first!.body)
  // Names the token that has failed, 'old' for the live path and undefined for the other, whose
  // calls carry none.
  expect(tokens.clearToken.mock.calls).toEqual([[first!.headers.zstoken]])
  expect(second!.headers.zstoken).toBe(first!.headers.zstoken && 'h5')
})

/** What a call gives, with the option that its service asks for. */
test.each<[string, string, object, object?]>([
  ['a success as a number', '/rftapi/a', { status: 200 }],
  ['a refusal', '/rftapi/a', { status: '500', msg: '频道维护中' }],
  ['a refusal beside a list', '/mediaApi/live/a', { status: 500, list: [{ id: 1 }] }],
  ['a number alone as success', '/liveapi/live/a', { status: 200 }, { saysNumber: true }],
  ['a text for a refusal', '/liveapi/live/a', { status: '200' }, { saysNumber: true }],
  ['success by a code', '/inquiryapivandemir/a', { code: 200, status: 200 }, { hasCode: true }],
  ['a refusal by a code', '/inquiryapivandemir/a', { code: 404, status: 404 }, { hasCode: true }],
  ['a refusal without a code', '/inquiryapivandemir/a', { status: 500 }, { hasCode: true }],
  ['a record that has a status', '/rftapi/a', { id: 7, status: 1 }, { isBare: true }],
  ['a refusal in place of a record', '/rftapi/a', { status: '500' }, { isBare: true }],
  ['a file whose subject has a status', '/json/content/a.detailjson', { status: 5 }],
])('a server may answer with %s', async (name, url, answer, custom) => {
  send.mockResolvedValue(answer)
  const result = await apiClient.get(url, {}, { custom: { ...custom } })
  // The name of a row decides what is expected: with "refusal" in it the answer must come back as
  // the failure, so rename rows with care.
  expect(result).toEqual(/refusal/.test(name) ? [undefined, answer] : [answer, undefined])
})

test('where an answer is the record alone, nothing says that there is none', async () => {
  const bare = { custom: { isBare: true } }
  // The first two are empty and become an empty record. The markup is a text that isn't empty and
  // has no `id`, so it goes on to the check for refusals and fails.
  send.mockResolvedValueOnce(undefined).mockResolvedValueOnce('').mockResolvedValueOnce('<html>')
  expect(await apiClient.get('/rftapi/a', {}, bare)).toEqual([{}, undefined])
  expect(await apiClient.get('/rftapi/a', {}, bare)).toEqual([{}, undefined])
  expect(await apiClient.get('/rftapi/a', {}, bare)).toEqual([undefined, expect.any(Error)])
})

test('a page of markup is no answer', async () => {
  send.mockResolvedValue('<html><body>Bad gateway</body></html>')
  // These two paths are judged by different parsers, and both have to turn markup down.
  for (const url of ['/rftapi/a', '/json/a.json']) {
    expect(await apiClient.get(url)).toEqual([undefined, expect.any(Error)])
  }
})

test('what a new token needs itself does not wait for one', async () => {
  send.mockResolvedValue({ status: 406 })
  // Never settles, so the test would hang if this 406 led to a request for a token.
  tokens.getH5Token.mockReturnValue(new Promise(() => {}))
  expect(await apiClient.get('/json/config/site.sitejson')).toEqual([{ status: 406 }, undefined])
})

test.each(['/mediaApi/live/ulapi/live/publish', '/contentapi/api/content/addComment'])(
  '%s is not done for whoever logs in while it waits for a token',
  async (url) => {
    vi.spyOn(console, 'error').mockReturnValue()
    let reader = 'reader'
    connectRequests({ ...known, getUserId: () => reader })
    send.mockResolvedValueOnce({ status: 406 })
    // The reader changes while the token is under way, which `takeToken` notices by comparing the
    // user before and after.
    tokens.getH5Token.mockImplementation(async () => {
      reader = 'another'
      return reader
    })
    expect(await apiClient.post(url, {})).toEqual([undefined, expect.any(Error)])
    // The live path needs its token before it is sent, so nothing leaves. The comment has gone out
    // once, got its 406 and must not be repeated.
    expect(send.mock.calls.length).toBeLessThan(2)
  },
)

test('a call fails when no token can be had', async () => {
  const report = vi.spyOn(console, 'error').mockReturnValue()
  const error = new Error('nobody')
  tokens.getH5Token.mockRejectedValue(error)
  expect(await apiClient.get('/mediaApi/a')).toEqual([undefined, error])
  expect(send).not.toHaveBeenCalled()
  expect(report).toHaveBeenLastCalledWith('获取 token 失败:', error)

  // The second way to fail: the call itself needs no token, but its 406 asks for one. The caller
  // gets the error of the token, not the 406.
  send.mockResolvedValueOnce({ status: 406 })
  expect(await apiClient.get('/contentapi/a')).toEqual([undefined, error])
  expect(report).toHaveBeenLastCalledWith('重新获取token或重试请求失败:', error)
})
