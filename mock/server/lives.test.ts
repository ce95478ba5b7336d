// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { accounts } from '../accounts.ts'
import { editions } from '../editions.ts'
import { settings } from '../settings.ts'
import { columns, type LiveForm } from './data/lives.ts'
import { platformTokens } from './data/tokens.ts'
import live from './routes/live/lists.ts'
import media from './routes/live/production.ts'
import { createCentre } from './server.ts'

const centre = createCentre(80, [live, media])
/**
 * `ask` puts `/mediaApi` in front of its operations and so reaches the studio, while the path in
 * `seen` leads to the media host. A new path needs the right prefix to get to its routes.
 */
const server = createServer((request, response) =>
  centre.answer(
    request,
    response,
    request.url!.startsWith('/mediaApi') ? 'studio.localhost' : 'media.localhost',
  ),
)
const address = () => `http://127.0.0.1:${(server.address() as AddressInfo).port}`
// Until this promise resolves, `server.address()` has no port to return, so `address` must not be
// called while the module loads.
beforeAll(() => new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready)))
afterAll(() => {
  server.close()
})

const site = editions.find(({ host }) => host === 'lurmos')!
/**
 * Sent in two ways: `ask` puts it in the header `zstoken`, and the test of the room in the
 * parameter `mbktToken`.
 */
const token = platformTokens.give({ site, userId: accounts[0]!.id })

interface Answer {
  status: number
  list?: { id: number; title: string; coverImg: string; url: string; h5Url: string }[]
  obj?: { id: number; path: string }
}

/**
 * Ignores the HTTP status. A refused operation resolves like any other, with `status: 500` in its
 * JSON, so callers have to check `status` if they expect a refusal.
 */
async function ask(operation: string, body?: BodyInit, type?: string): Promise<Answer> {
  const response = await fetch(`${address()}/mediaApi/live/ulapi/live/${operation}`, {
    method: body ? 'POST' : 'GET',
    body,
    headers: { zstoken: token, ...(type && { 'content-type': type }) },
  })
  return response.json()
}
const run = (operation: string, json: object) =>
  ask(operation, JSON.stringify(json), 'application/json')

/** What viewers find in one state. */
async function seen(liveState: number) {
  const siteId = settings.VITE_MEDIA_ID_LURMOS
  // Reads a single page of 99. If a state had more lives than that, the new one could be missed.
  const query = `siteId=${siteId}&pageNum=1&pageSize=99&liveState=${liveState}`
  const answer = await fetch(`${address()}/liveapi/live/getLiveList?${query}`)
  return ((await answer.json()) as Answer).list!
}

const form: LiveForm = {
  type: 1,
  title: '试播',
  startTime: '2027-01-31 08:05:00',
  coverImg: '/root/static.velmor.example/uploads/a',
  liveState: 1,
  columnId: columns[0]!.id,
  linkUrl: '',
}

test('viewers see each step of a live once it is published', async () => {
  const { obj } = await run('saveLive', { id: '', ...form })
  const states = () => Promise.all([1, 2, 3].map(async (state) => (await seen(state)).some(isNew)))
  // `states` can use this function although it is declared later, because `states` is first called
  // further down.
  const isNew = ({ id }: { id: number }) => id === obj!.id

  expect(await states()).toEqual([false, false, false])
  await run('publish', obj!)
  expect(await states()).toEqual([true, false, false])
  // The form holds a storage path, but viewers get a URL on the local static host.
  expect((await seen(1)).find(isNew)!.coverImg).toMatch(/^http:\/\/static\.localhost/)
  await run('startLive', obj!)
  expect(await states()).toEqual([false, true, false])
  // Has to come between `startLive` and `endLive`, as it checks that a live can't be deleted while
  // it is running.
  expect(await run('deleteLive', obj!)).toMatchObject({ status: 500 })
  await run('endLive', obj!)
  expect(await states()).toEqual([false, false, true])
  await run('offline', obj!)
  expect(await states()).toEqual([false, false, false])
})

test.each([{ title: ' ' }, { coverImg: '' }, { columnId: 1 }, { type: 3, linkUrl: '' }])(
  'a live isn’t saved with %o',
  async (fault) => {
    expect(await run('saveLive', { id: '', ...form, ...fault })).toMatchObject({ status: 500 })
  },
)

test('a room is managed with a token that is encoded in its address', async () => {
  const { list } = await run('getLiveList', { pageNum: 1, pageSize: 9, type: 1 })
  const { pathname, search } = new URL(list![0]!.h5Url)
  const open = async (mbktToken: string) =>
    (await fetch(`${address()}${pathname}${search}&mbktToken=${mbktToken}`)).text()
  expect(await open(encodeURIComponent(token))).toContain('管理模式')
  expect(await open(token)).toContain('管理凭证无效')
})

test('a scene has an address to push to, and a cover finds its place', async () => {
  const { obj } = await run('saveLive', { id: '', ...form })
  const { list } = await ask(`getLiveSceneAll?liveId=${obj!.id}`)
  // Hides the function `address` within this test; `ask` still calls the outer one. The ids build
  // on each other: the saved live leads to its scenes, and a scene to its resource.
  const address = await ask(`getSceneResource?liveId=${obj!.id}&sceneId=${list![0]!.id}`)
  expect(address.list![0]!.url).toMatch(/^rtmp:/)

  const cover = new FormData()
  cover.append('scene', '2')
  cover.append('file', new Blob(['picture']), 'a.jpg')
  // No type is passed, so that `fetch` can add the multipart boundary.
  expect((await ask('uploadImg', cover)).obj!.path).toContain('/uploads/')
})
