// @vitest-environment node
import { createDecipheriv } from 'node:crypto'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { accounts } from '../accounts.ts'
import { editions } from '../editions.ts'
import { settings } from '../settings.ts'
import { loadFamilies } from './routes.ts'
import { createCentre } from './server.ts'
import { signatureOf } from './signature.ts'

const site = editions.find(({ host }) => host === 'rownel')!
const [lin] = accounts.map(({ id }) => id) as [string]

let centre: ReturnType<typeof createCentre>
/**
 * The handler looks up `centre` when a request arrives, so it may be assigned later, as long as
 * that happens before the server listens.
 */
const server = createServer((request, response) =>
  centre.answer(request, response, String(request.headers['x-host'])),
)
beforeAll(async () => {
  centre = createCentre(80, await loadFamilies())
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready))
})
afterAll(() => {
  server.close()
})

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- every call has fields of its own
type Answer = any

/**
 * Returns the parsed body, or just the HTTP status number if the request failed. Refusals such as
 * `'401'` arrive in the body of a successful response, so tests find them in the `status` field
 * instead.
 */
async function call(host: string, path: string, options: RequestInit = {}): Promise<Answer> {
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}${path}`
  // Every request goes to the same local address, and `x-host` selects the server. The spread
  // copies headers from a plain object only; a `Headers` instance would add nothing.
  const headers = { ...options.headers, 'x-host': `${host}.localhost` }
  const answer = await fetch(address, { ...options, headers })
  return answer.ok ? answer.json() : answer.status
}

const read = (path: string) => call(site.host, path)

/** Asks as a reader, or as nobody, signed as pages sign that know the site alone. */
function ask(route: string, given: object = {}, userId = '') {
  const [method, path] = route.split(' ') as [string, string]
  // The common fields follow `given` and win over fields of the same name, unlike a merge that
  // lets the caller override them.
  const fields = { ...given, siteId: site.siteId, userId, currentTimeMillis: Date.now() }
  const signature = signatureOf(fields, site.apiSign)
  const form = new URLSearchParams(
    Object.entries({ ...fields, signature }).map(([k, v]) => [k, String(v)]),
  )
  // GET carries the signed fields in the query, other methods in the body, where `fetch` sets the
  // content type for URL-encoded forms by itself.
  return method === 'GET'
    ? call(site.host, `${path}?${form}`)
    : call(site.host, path, { method, body: form })
}

/** Asks the market for a tenant, whose name may come in two headers that browsers join. */
const buy = (path: string, body: object, tenant = 'rownel, rownel', headers = {}) =>
  call('shop', path, {
    method: 'POST',
    body: JSON.stringify(body),
    headers: {
      'content-type': 'application/json',
      ...(tenant && { lesseecode: tenant }),
      ...headers,
    },
  })

const page = { pageNum: 1, pageSize: 10 }

test('every composed page reads, however its blocks are written', async () => {
  const assembly = (code: string) => read(`/json/page-composer/${code}/assembly_content.json`)
  const { data } = await assembly('all')
  // The content of this page is JSON inside JSON and needs a second parse, whereas `pictures`
  // below delivers its content as an object. Readers of composed pages must accept both.
  const { componentList } = JSON.parse(data.content)
  expect(componentList).toHaveLength(23)
  // The 23 entries include `null`, so code that goes through the blocks can't assume that each one
  // is an object.
  expect(componentList).toContain(null)
  expect((await assembly('pictures')).data.content.componentList[0].code).toBe(201)
  const broken = (await assembly('broken')).data.content
  // Only the inner text is malformed. The response around it still parses, otherwise `call` would
  // have thrown before.
  expect(() => JSON.parse(broken)).toThrow()
  expect((await assembly('untenanted')).data.lesseeCode).toBeNull()
  expect(await assembly('nowhere')).toBe(404)
  for (const host of ['corvel', 'talvyn']) {
    for (const code of 'navigation offers community films news localLife rvd ycy obn umq tvn'.split(
      ' ',
    )) {
      const path = `/json/page-composer/${code}/assembly_content.json`
      // The second argument of `expect` names the host and page in a failure, as this line runs
      // for 22 combinations.
      expect(await call(host, path), `${host}/${code}`).toHaveProperty('data.name')
    }
  }
})

test('21 goods come in three pages, for a tenant and in the order that blocks ask for', async () => {
  const search = '/shopapi/uvapi/mall/goods/customGoodsSearch'
  const asked = { ...page, groupIds: [7001], sortName: 7, sortType: 2 }
  // With 10 goods per page, 21 goods fill pages of 10, 10 and 1, so the third page holds a single
  // item.
  expect(await buy(search, { ...asked, pageNum: 3 })).toMatchObject({ total: 21, list: [{}] })
  // An empty tenant leaves the header out altogether, which gives another status than a tenant
  // that is refused.
  expect(await buy(search, asked, '')).toMatchObject({ status: 500 })
  // The default `rownel, rownel` is accepted because both halves agree; two different names are
  // refused.
  expect(await buy(search, asked, 'rownel, medran')).toMatchObject({ status: '401' })
  const community = '/venueclientapi/uvapi/ycy/activity/findNewPage'
  const day = { ...page, typeIds: [91, 95], activityDate: '2027-01-02' }
  // The same body is refused for one tenant and answered for the other, so the tenant alone
  // decides.
  expect(await buy(community, day, 'rownel')).toMatchObject({ status: '401' })
  expect(await buy(community, day, 'zeb')).toMatchObject({ status: 200 })
})

test('a mini program’s ticket becomes a login, a token and recommendations', async () => {
  const application = 'cloud-application-o2o-user-h5'
  const form = {
    ticket: `ticket-${lin}`,
    openId: 'o-1',
    application,
    appkey: '0'.repeat(32),
    ryredirect: `https://o2o.velmor.example/statics/${application}/pages/couponCenter/couponDetail`,
  }
  const exchange = { method: 'POST', body: new URLSearchParams(form) }
  const { msg } = await call(site.host, '/shopapi/api/ryPlatform/loginExchangeDH', exchange)
  // The token request passes on `params` and `timeStamp` exactly as the ticket exchange returned
  // them, so the order of the calls matters.
  const parts = new FormData()
  parts.append('params', msg.params)
  parts.append('timeStamp', msg.timeStamp)
  const { obj } = await call('tokens', '/token/api/token/getTokenInfo', {
    method: 'POST',
    body: parts,
  })
  const { VITE_CLOUD_ANSWER_KEY: key, VITE_PARAMS_OFFSET: offset } = settings
  const cipher = createDecipheriv('aes-128-cbc', key!, offset!)
  // `final` returns the last decrypted block, without which the JSON would be cut off. It throws
  // if the padding is wrong, for example after a change of key.
  const { utoken } = JSON.parse(cipher.update(obj, 'base64', 'utf8') + cipher.final('utf8'))
  const recommended = await buy('/shopapi/ulapi/mall/goods/recommendGoodsByTag', {}, 'rownel', {
    utoken,
  })
  expect(recommended.obj).toMatchObject({ recommendJob: 1, recommendGoods: { length: 8 } })
})

test('what is praised on a composed page is praised in the community', async () => {
  const { list } = await ask('POST /cityapi/home/getAllContentList', page, lin)
  // The count is read before praising, so the test compares with this value and doesn't depend on
  // the sample data.
  const { id, praiseCount } = list.at(-1)
  await ask('POST /cityapi/home/addPraise', { contentId: id }, lin)
  const { obj } = await ask('POST /cityapi/home/getContentDetail', { contentId: id }, lin)
  expect(obj.praiseCount).toBe(praiseCount + 1)
})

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
])('%s answers whoever signs for the site, also nobody', async (route, given, expected) => {
  // No user is passed, so these requests are signed with an empty user ID. The expected objects
  // are partial: further fields in an answer don't matter.
  expect(await ask(route, given)).toMatchObject(expected)
})

test('lives are told to whoever names their site, and to nobody else', async () => {
  const query = new URLSearchParams({ columnId: '70', pageNum: '1', pageSize: '10' })
  const path = `/liveapi/live/getColumnLiveList?${query}`
  const { list } = await call('live', `${path}&siteId=${site.siteId}`)
  expect(list.length).toBeGreaterThan(2)
  // Neither request is signed. The `live` host is content with the site ID, while the site's own
  // host refuses the same path and query.
  expect(await read(`${path}&siteId=${site.siteId}`)).toMatchObject({ status: '401' })
})
