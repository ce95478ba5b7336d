// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import { accounts } from '../accounts.ts'
import { editions } from '../editions.ts'
import liveStreams from './routes/live/liveStreamLists.ts'
import logins from './routes/market/logins.ts'
import mediaAccounts from './routes/news/mediaAccounts.ts'
import reactions from './routes/news/reactions.ts'
import translation from './routes/news/translation.ts'
import messages from './routes/user/messages.ts'
import { createMockServer } from './server.ts'
import { signatureOf } from './signature.ts'

const edition = editions.find(({ subdomain }) => subdomain === 'pvtr')!
const mockServer = createMockServer(80, [
  liveStreams,
  mediaAccounts,
  messages,
  reactions,
  logins,
  translation,
])
const httpServer = createServer((request, response) =>
  mockServer.handleRequest(request, response, `${edition.subdomain}.localhost`),
)
// Port 0 lets the system choose a free port. `request` reads it from `address()`, which works only
// once the server listens.
beforeAll(() => new Promise<void>((ready) => httpServer.listen(0, '127.0.0.1', ready)))
// A rejected request fails the test after which it is listed, even if the test's own expectations
// hold.
afterEach(() => expect(mockServer.rejectedRequests()).toEqual([]))
afterAll(() => {
  httpServer.close()
})

/**
 * The order of `accounts` matters: the tests expect many rows for the first user, a few for the
 * second and none for the third.
 */
const [lin, chen, wang] = accounts.map(({ id }) => id) as [string, string, string]

interface ApiResponse {
  status: string | number
  msg: unknown
  total: number
  list: { id: string; title?: string; contentType: number; data?: { mediaId: string } }[]
}

/** Sends a signed request of a user, as JSON to the paths that require it, else as a form. */
async function request(path: string, userId: string, data: object = {}): Promise<ApiResponse> {
  // `data` comes last, so a test can replace a common field as well as add one.
  const fields: Record<string, unknown> = {
    siteId: edition.siteId,
    userId,
    currentTimeMillis: String(Date.now()),
    pageNum: '1',
    pageSize: '10',
    ...data,
  }
  // The signature covers all fields, so it has to be calculated after the last one is added.
  // Numbers are signed as their decimal text, so `liveState: 2` gives the same signature in JSON
  // and in a form.
  fields.signature = signatureOf(fields, edition.apiSign)
  const isJson = /translationapi|feedback\/list|liveapi/.test(path)
  const response = await fetch(
    `http://127.0.0.1:${(httpServer.address() as AddressInfo).port}${path}`,
    {
      method: 'POST',
      body: isJson ? JSON.stringify(fields) : new URLSearchParams(fields as Record<string, string>),
      headers: isJson ? { 'content-type': 'application/json' } : {},
    },
  )
  return response.json()
}

const CONTENT = '/contentapi/api/content'
const MEDIA_ACCOUNTS = '/mpapi/api/mp'

test.each<[string, object?]>([
  [`${CONTENT}/getCollectList`],
  [`${MEDIA_ACCOUNTS}/content/getMyCollectContentList`],
  [`${CONTENT}/getMyCommentList`],
  [`${CONTENT}/getAtMeCommentList`],
  [`${MEDIA_ACCOUNTS}/comment/getMyComment`],
  ['/operationapi/api/operation/feedback/list'],
  ['/operationapi/api/operation/push/pushContentList', { flatType: '2' }],
  ['/liveapi/live/getUserBookingLive', { liveState: 2 }],
])(
  '%s has several pages for one user, a few rows for another and none for the third',
  async (path, data = {}) => {
    // The requests start together; `Promise.all` keeps the results in the order of the users.
    const totals = [lin, chen, wang].map(
      async (userId) => (await request(path, userId, data)).total,
    )
    const [many, few, none] = await Promise.all(totals)
    // With ten rows per page, more than 20 rows means at least three pages.
    expect(many).toBeGreaterThan(20)
    expect(few).toBeGreaterThan(0)
    expect(few).toBeLessThan(20)
    expect(none).toBe(0)
  },
)

test('removing a favourite doesn’t change the list of another user', async () => {
  const favourites = async (userId: string) =>
    (await request(`${CONTENT}/getCollectList`, userId)).list
  const [{ id, contentType }] = (await favourites(lin)) as [ApiResponse['list'][0]]
  // The item must be in both lists beforehand; otherwise a failure of the last expectation
  // couldn't be blamed on the removal.
  expect(await favourites(chen)).toContainEqual(expect.objectContaining({ id }))
  await request(`${CONTENT}/deleteCollect`, lin, { contentIds: id, contentType })
  expect(await favourites(lin)).not.toContainEqual(expect.objectContaining({ id }))
  expect(await favourites(chen)).toContainEqual(expect.objectContaining({ id }))
})

test.each([
  [`ticket-${chen}`, { status: '200', userInfo: { id: chen } }],
  ['', { status: '500' }],
])(
  'exchanging the ticket “%s” responds with status 200 and the result in “msg”',
  async (ticket, msg) => {
    const application = 'cloud-application-o2o-user-h5'
    const response = await request('/shopapi/api/ryPlatform/loginExchangeDH', '', {
      ticket,
      openId: '',
      application,
      appkey: '0'.repeat(32),
      ryredirect: `https://o2o.velmor.example/statics/${application}/pages/couponCenter/couponDetail`,
    })
    // The outer status is 200 in both cases; a failed exchange shows only in `msg`.
    // `toMatchObject` lets the response have further fields.
    expect(response).toMatchObject({ status: '200', msg })
  },
)
