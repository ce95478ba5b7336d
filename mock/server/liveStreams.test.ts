// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { accounts } from '../accounts.ts'
import { editions } from '../editions.ts'
import { settings } from '../settings.ts'
import { columns, type LiveStreamForm } from './data/liveStreams.ts'
import { platformTokens } from './data/tokens.ts'
import liveStreams from './routes/live/liveStreamLists.ts'
import studio from './routes/live/studio.ts'
import { createMockServer } from './server.ts'

const mockServer = createMockServer(80, [liveStreams, studio])
/**
 * Requests of both kinds reach the same local port, so the host name is derived from the path
 * instead: `/mediaApi` belongs to the studio, and everything else, such as `/liveapi`, to the
 * media host.
 */
const httpServer = createServer((request, response) =>
  mockServer.handleRequest(
    request,
    response,
    request.url!.startsWith('/mediaApi') ? 'studio.localhost' : 'media.localhost',
  ),
)
/**
 * A function, because the port is unknown until `httpServer` listens. Before that, `address()`
 * returns `null`.
 */
const baseUrl = () => `http://127.0.0.1:${(httpServer.address() as AddressInfo).port}`
// Port 0 makes the system choose a free port. The returned promise holds back the tests until the
// server accepts connections.
beforeAll(() => new Promise<void>((ready) => httpServer.listen(0, '127.0.0.1', ready)))
afterAll(() => {
  httpServer.close()
})

const edition = editions.find(({ subdomain }) => subdomain === 'lurmos')!
const token = platformTokens.issue({ edition, userId: accounts[0]!.id })

interface ApiResponse {
  status: number
  list?: { id: number; title: string; coverImg: string; url: string; h5Url: string }[]
  obj?: { id: number; path: string }
}

/**
 * Sends a POST request if there is a body, otherwise a GET request. Leave out `type` for a
 * `FormData` body: `fetch` then sets the content type itself, including the boundary between the
 * parts.
 */
async function request(operation: string, body?: BodyInit, type?: string): Promise<ApiResponse> {
  const response = await fetch(`${baseUrl()}/mediaApi/live/ulapi/live/${operation}`, {
    method: body ? 'POST' : 'GET',
    body,
    headers: { zstoken: token, ...(type && { 'content-type': type }) },
  })
  return response.json()
}
const post = (operation: string, json: object) =>
  request(operation, JSON.stringify(json), 'application/json')

/** Returns the live streams in a state, as the app's users see them. */
async function listForViewers(liveState: number) {
  const siteId = settings.VITE_MEDIA_ID_LURMOS
  const query = `siteId=${siteId}&pageNum=1&pageSize=99&liveState=${liveState}`
  const response = await fetch(`${baseUrl()}/liveapi/live/getLiveList?${query}`)
  return ((await response.json()) as ApiResponse).list!
}

const form: LiveStreamForm = {
  type: 1,
  title: '试播',
  startTime: '2027-01-31 08:05:00',
  coverImg: '/root/static.velmor.example/uploads/a',
  liveState: 1,
  columnId: columns[0]!.id,
  linkUrl: '',
}

test('a live stream is listed with its current state once it is published', async () => {
  const { obj } = await post('saveLive', { id: '', ...form })
  // Asks for the states 1 to 3 at once. `Promise.all` keeps their order, so `[false, true, false]`
  // means that the stream is listed in state 2 only.
  const states = () =>
    Promise.all([1, 2, 3].map(async (state) => (await listForViewers(state)).some(isNew)))
  const isNew = ({ id }: { id: number }) => id === obj!.id

  expect(await states()).toEqual([false, false, false])
  await post('publish', obj!)
  expect(await states()).toEqual([true, false, false])
  expect((await listForViewers(1)).find(isNew)!.coverImg).toMatch(/^http:\/\/static\.localhost/)
  await post('startLive', obj!)
  expect(await states()).toEqual([false, true, false])
  // A running stream can't be deleted. It still shows up in state 3 afterwards, so the refusal has
  // left it in place.
  expect(await post('deleteLive', obj!)).toMatchObject({ status: 500 })
  await post('endLive', obj!)
  expect(await states()).toEqual([false, false, true])
  await post('offline', obj!)
  expect(await states()).toEqual([false, false, false])
})

// Each case overrides part of a valid form, so the refusal is due to the overridden values. An
// empty `linkUrl` is accepted for type 1, which the other tests save, but not for type 3.
test.each([{ title: ' ' }, { coverImg: '' }, { columnId: 1 }, { type: 3, linkUrl: '' }])(
  'a live stream isn’t saved with %o',
  async (changes) => {
    expect(await post('saveLive', { id: '', ...form, ...changes })).toMatchObject({ status: 500 })
  },
)

test('moderators open a live room with a token in the URL, which must be encoded', async () => {
  const { list } = await post('getLiveList', { pageNum: 1, pageSize: 9, type: 1 })
  // Only the path and query are kept, because the request goes to the local port. The query must
  // not be empty, as the token is appended with `&`.
  const { pathname, search } = new URL(list![0]!.h5Url)
  const open = async (mbktToken: string) =>
    (await fetch(`${baseUrl()}${pathname}${search}&mbktToken=${mbktToken}`)).text()
  expect(await open(encodeURIComponent(token))).toContain('管理模式')
  // The token has characters that change when a query is decoded, so the raw token arrives as a
  // different one.
  expect(await open(token)).toContain('管理凭证无效')
})

test('a scene has a URL to stream to, and a cover image can be uploaded', async () => {
  const { obj } = await post('saveLive', { id: '', ...form })
  const { list } = await request(`getLiveSceneAll?liveId=${obj!.id}`)
  const resource = await request(`getSceneResource?liveId=${obj!.id}&sceneId=${list![0]!.id}`)
  expect(resource.list![0]!.url).toMatch(/^rtmp:/)

  const cover = new FormData()
  cover.append('scene', '2')
  cover.append('file', new Blob(['picture']), 'a.jpg')
  expect((await request('uploadImg', cover)).obj!.path).toContain('/uploads/')
})
