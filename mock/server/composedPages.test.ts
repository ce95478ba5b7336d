// @vitest-environment node
import { createDecipheriv } from 'node:crypto'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { accounts } from '../accounts.ts'
import { editions } from '../editions.ts'
import { settings } from '../settings.ts'
import { loadRoutes } from './loadRoutes.ts'
import { createMockServer } from './server.ts'
import { signatureOf } from './signature.ts'

/**
 * The helpers take the subdomain, the site ID and the signing secret from this one edition, so
 * signed requests match the site that they address.
 */
const edition = editions.find(({ subdomain }) => subdomain === 'rownel')!
const [lin] = accounts.map(({ id }) => id) as [string]

/**
 * The handler below reads this variable only when a request arrives, so the HTTP server can be
 * created before the routes are loaded.
 */
let mockServer: ReturnType<typeof createMockServer>
const httpServer = createServer((request, response) =>
  mockServer.handleRequest(request, response, String(request.headers['x-host'])),
)
beforeAll(async () => {
  mockServer = createMockServer(80, await loadRoutes())
  // Port 0 lets the system pick a free port, which `sendRequest` reads back from `address()`.
  // Listening starts after `mockServer` is assigned, so no request can find it undefined.
  await new Promise<void>((ready) => httpServer.listen(0, '127.0.0.1', ready))
})
afterAll(() => {
  httpServer.close()
})

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each response has fields of its own
type ApiResponse = any

/**
 * Resolves to the parsed body if the HTTP status is a success, and otherwise to the bare status
 * number. A refusal that a test matches as `{ status: '401' }` therefore came in the body of a
 * successful response.
 */
async function sendRequest(
  server: string,
  path: string,
  options: RequestInit = {},
): Promise<ApiResponse> {
  const url = `http://127.0.0.1:${(httpServer.address() as AddressInfo).port}${path}`
  // The spread copies the entries of a plain object. A `Headers` instance has no such entries, so
  // its headers would be lost here.
  const headers = { ...options.headers, 'x-host': `${server}.localhost` }
  const response = await fetch(url, { ...options, headers })
  return response.ok ? response.json() : response.status
}

const load = (path: string) => sendRequest(edition.subdomain, path)

/** Sends a request of a user or guest, signed with the secret for web pages. */
function requestSigned(route: string, data: object = {}, userId = '') {
  const [method, path] = route.split(' ') as [string, string]
  // The common fields come after `data` and so win over fields of the same name. An empty `userId`
  // stands for a guest.
  const fields = { ...data, siteId: edition.siteId, userId, currentTimeMillis: Date.now() }
  // The signature covers the fields as they are before `signature` itself is added. A field that
  // is added later would be sent unsigned.
  const signature = signatureOf(fields, edition.apiSign)
  const form = new URLSearchParams(
    Object.entries({ ...fields, signature }).map(([name, value]) => [name, String(value)]),
  )
  // A GET request carries the form in its query. For other methods it is the body, and `fetch`
  // sets the content type of a `URLSearchParams` body itself.
  return method === 'GET'
    ? sendRequest(edition.subdomain, `${path}?${form}`)
    : sendRequest(edition.subdomain, path, { method, body: form })
}

/**
 * Sends a request to the market. The default `lesseeCode` is what the market receives if a page sets the
 * header `lesseecode` twice: browsers join the two values with a comma.
 */
const postToMarket = (path: string, body: object, lesseeCode = 'rownel, rownel', headers = {}) =>
  sendRequest('shop', path, {
    method: 'POST',
    body: JSON.stringify(body),
    headers: {
      'content-type': 'application/json',
      ...(lesseeCode && { lesseecode: lesseeCode }),
      ...headers,
    },
  })

const page = { pageNum: 1, pageSize: 10 }

test('composed pages are served in all the formats that the real servers use', async () => {
  const loadPage = (code: string) => load(`/json/page-composer/${code}/assembly_content.json`)
  const { data } = await loadPage('all')
  // Here `content` is a string of JSON inside the JSON response and needs a second parse, whereas
  // the page `pictures` below has it as an object.
  const { componentList } = JSON.parse(data.content)
  expect(componentList).toHaveLength(23)
  expect(componentList).toContain(null)
  expect((await loadPage('pictures')).data.content.componentList[0].code).toBe(201)
  const invalidJson = (await loadPage('broken')).data.content
  expect(() => JSON.parse(invalidJson)).toThrow()
  expect((await loadPage('untenanted')).data.lesseeCode).toBeNull()
  expect(await loadPage('nowhere')).toBe(404)
  for (const host of ['corvel', 'talvyn']) {
    for (const code of 'navigation offers community films news localLife rvd ycy obn umq tvn'.split(
      ' ',
    )) {
      // Both hosts are asked for the same eleven codes, which makes 22 requests. The message names
      // the host and code that failed.
      const path = `/json/page-composer/${code}/assembly_content.json`
      expect(await sendRequest(host, path), `${host}/${code}`).toHaveProperty('data.name')
    }
  }
})

test('21 goods are listed on three pages; the market rejects a missing or wrong tenant', async () => {
  const search = '/shopapi/uvapi/mall/goods/customGoodsSearch'
  const query = { ...page, groupIds: [7001], sortName: 7, sortType: 2 }
  // With 21 goods and 10 per page, the third page holds 21 - 20 = 1 item. `toMatchObject` compares
  // the length of arrays, so `[{}]` demands exactly one.
  expect(await postToMarket(search, { ...query, pageNum: 3 })).toMatchObject({
    total: 21,
    list: [{}],
  })
  // An empty code is falsy, so `postToMarket` leaves the header out altogether. The status is a
  // number here but a string for a wrong tenant, and the matcher tells them apart.
  expect(await postToMarket(search, query, '')).toMatchObject({ status: 500 })
  expect(await postToMarket(search, query, 'rownel, medran')).toMatchObject({ status: '401' })
  const community = '/venueclientapi/uvapi/ycy/activity/findNewPage'
  const day = { ...page, typeIds: [91, 95], activityDate: '2027-01-02' }
  // The accepted tenant depends on the path: this one refuses the code that the goods search
  // accepts, and wants `zeb`.
  expect(await postToMarket(community, day, 'rownel')).toMatchObject({ status: '401' })
  expect(await postToMarket(community, day, 'zeb')).toMatchObject({ status: 200 })
})

test('the ticket of a mini program is exchanged for a login, a token and recommendations', async () => {
  const application = 'cloud-application-o2o-user-h5'
  const form = {
    ticket: `ticket-${lin}`,
    openId: 'o-1',
    application,
    appkey: '0'.repeat(32),
    ryredirect: `https://o2o.velmor.example/statics/${application}/pages/couponCenter/couponDetail`,
  }
  const exchange = { method: 'POST', body: new URLSearchParams(form) }
  const { msg } = await sendRequest(
    edition.subdomain,
    '/shopapi/api/ryPlatform/loginExchangeDH',
    exchange,
  )
  // The token request passes on both values from the login exchange, so the order of the two
  // requests is fixed.
  const tokenForm = new FormData()
  tokenForm.append('params', msg.params)
  tokenForm.append('timeStamp', msg.timeStamp)
  const { obj } = await sendRequest('tokens', '/token/api/token/getTokenInfo', {
    method: 'POST',
    body: tokenForm,
  })
  const { VITE_CLOUD_ANSWER_KEY: key, VITE_PARAMS_OFFSET: offset } = settings
  const cipher = createDecipheriv('aes-128-cbc', key!, offset!)
  // `obj` is Base64 of encrypted JSON. `update` has to run before `final`, which returns the last
  // block and throws if the padding is wrong, as it usually is after decryption with another key.
  const { utoken } = JSON.parse(cipher.update(obj, 'base64', 'utf8') + cipher.final('utf8'))
  const recommended = await postToMarket(
    '/shopapi/ulapi/mall/goods/recommendGoodsByTag',
    {},
    'rownel',
    { utoken },
  )
  expect(recommended.obj).toMatchObject({ recommendJob: 1, recommendGoods: { length: 8 } })
})

test('likes are counted in the community', async () => {
  const { list } = await requestSigned('POST /cityapi/home/getAllContentList', page, lin)
  // The count is read before the like is sent, so the test depends on the difference of one and
  // not on a fixed number.
  const { id, praiseCount } = list.at(-1)
  await requestSigned('POST /cityapi/home/addPraise', { contentId: id }, lin)
  const { obj } = await requestSigned('POST /cityapi/home/getContentDetail', { contentId: id }, lin)
  expect(obj.praiseCount).toBe(praiseCount + 1)
})

// Each row holds a route, its data and the part of the response that must match. An expected `{
// length: 17 }` checks only the size of a list.
test.each<[string, object, object]>([
  ['POST /miniprogramapi/app/appListByClassId', { classId: 4101 }, { list: { length: 17 } }],
  [
    'GET /markerapi/api/location/getLocationListPage',
    { ...page, scopeCodes: 'everyday', longitude: 0, latitude: 0 },
    { total: 24 },
  ],
  [
    'GET /auxiliaryapi/api/weather/getNowWeatherByLocation',
    { location: 101290101 },
    { now: { icon: expect.any(String) } },
  ],
  [
    'POST /contentapi/api/content/searchByLabel',
    { ...page, channelId: '', type: 1 },
    { total: 25 },
  ],
])('%s responds to signed requests of guests', async (route, data, expected) => {
  expect(await requestSigned(route, data)).toMatchObject(expected)
})

test('live streams can be listed without a signature on the shared server only', async () => {
  const query = new URLSearchParams({ columnId: '70', pageNum: '1', pageSize: '10' })
  const path = `/liveapi/live/getColumnLiveList?${query}`
  // The same unsigned query goes to two hosts, so only the host can explain the different results.
  const { list } = await sendRequest('live', `${path}&siteId=${edition.siteId}`)
  expect(list.length).toBeGreaterThan(2)
  expect(await load(`${path}&siteId=${edition.siteId}`)).toMatchObject({ status: '401' })
})
