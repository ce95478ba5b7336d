// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import { accounts } from '../accounts.ts'
import { editions } from '../editions.ts'
import live from './routes/live/lists.ts'
import shop from './routes/market/logins.ts'
import mp from './routes/news/mediaAccounts.ts'
import reactions from './routes/news/reactions.ts'
import translation from './routes/news/translation.ts'
import operation from './routes/user/messages.ts'
import { createCentre } from './server.ts'
import { signatureOf } from './signature.ts'

const site = editions.find(({ host }) => host === 'pvtr')!
const centre = createCentre(80, [live, mp, operation, reactions, shop, translation])
const server = createServer((request, response) =>
  centre.answer(request, response, `${site.host}.localhost`),
)
beforeAll(() => new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready)))
afterEach(() => expect(centre.refused()).toEqual([]))
afterAll(() => {
  server.close()
})

const [lin, chen, wang] = accounts.map(({ id }) => id) as [string, string, string]

interface Answer {
  status: string | number
  msg: unknown
  total: number
  list: { id: string; title?: string; contentType: number; data?: { mediaId: string } }[]
}

/** Asks as a reader, in a signed form or, where the service wants it, in JSON. */
async function ask(path: string, userId: string, given: object = {}): Promise<Answer> {
  const fields: Record<string, unknown> = {
    siteId: site.siteId,
    userId,
    currentTimeMillis: String(Date.now()),
    pageNum: '1',
    pageSize: '10',
    ...given,
  }
  fields.signature = signatureOf(fields, site.apiSign)
  const isJson = /translationapi|feedback\/list|liveapi/.test(path)
  const answer = await fetch(`http://127.0.0.1:${(server.address() as AddressInfo).port}${path}`, {
    method: 'POST',
    body: isJson ? JSON.stringify(fields) : new URLSearchParams(fields as Record<string, string>),
    headers: isJson ? { 'content-type': 'application/json' } : {},
  })
  return answer.json()
}

const CONTENT = '/contentapi/api/content'
const MP = '/mpapi/api/mp'

test.each<[string, object?]>([
  [`${CONTENT}/getCollectList`],
  [`${MP}/content/getMyCollectContentList`],
  [`${CONTENT}/getMyCommentList`],
  [`${CONTENT}/getAtMeCommentList`],
  [`${MP}/comment/getMyComment`],
  ['/operationapi/api/operation/feedback/list'],
  ['/operationapi/api/operation/push/pushContentList', { flatType: '2' }],
  ['/liveapi/live/getUserBookingLive', { liveState: 2 }],
])(
  '%s has pages for one reader, a few rows for another, none for the third',
  async (path, given = {}) => {
    const totals = [lin, chen, wang].map(async (reader) => (await ask(path, reader, given)).total)
    const [many, few, none] = await Promise.all(totals)
    expect(many).toBeGreaterThan(20)
    expect(few).toBeGreaterThan(0)
    expect(few).toBeLessThan(20)
    expect(none).toBe(0)
  },
)

test('what a reader no longer keeps is gone from their list alone', async () => {
  const list = async (reader: string) => (await ask(`${CONTENT}/getCollectList`, reader)).list
  const [{ id, contentType }] = (await list(lin)) as [Answer['list'][0]]
  expect(await list(chen)).toContainEqual(expect.objectContaining({ id }))
  await ask(`${CONTENT}/deleteCollect`, lin, { contentIds: id, contentType })
  expect(await list(lin)).not.toContainEqual(expect.objectContaining({ id }))
  expect(await list(chen)).toContainEqual(expect.objectContaining({ id }))
})

test.each([
  [`ticket-${chen}`, { status: '200', userInfo: { id: chen } }],
  ['', { status: '500' }],
])('the ticket “%s” is exchanged in an envelope that is always fine', async (ticket, msg) => {
  const application = 'cloud-application-o2o-user-h5'
  const answer = await ask('/shopapi/api/ryPlatform/loginExchangeDH', '', {
    ticket,
    openId: '',
    application,
    appkey: '0'.repeat(32),
    ryredirect: `https://o2o.velmor.example/statics/${application}/pages/couponCenter/couponDetail`,
  })
  expect(answer).toMatchObject({ status: '200', msg })
})
