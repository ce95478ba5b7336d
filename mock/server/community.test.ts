// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { accounts } from '../accounts.ts'
import { editions } from '../editions.ts'
import { approvedOf, findPost } from './data/community/posts.ts'
import circles from './routes/community/circles.ts'
import comments from './routes/community/comments.ts'
import feeds from './routes/community/feeds.ts'
import city from './routes/community/people.ts'
import posts from './routes/community/posts.ts'
import { createCentre } from './server.ts'
import { signatureOf } from './signature.ts'

const site = editions.find(({ host }) => host === 'orbeln')!
const [lin, chen, wang] = accounts.map(({ id }) => id) as [string, string, string]
const centre = createCentre(80, [city, circles, comments, feeds, posts])
const server = createServer((request, response) =>
  centre.answer(request, response, `${site.host}.localhost`),
)
beforeAll(() => new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready)))
afterAll(() => {
  server.close()
})

interface Answer {
  status: unknown
  total: number
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- every call has fields of its own
  [field: string]: any
}

/** Asks as a reader, signed; a record goes out as JSON when the path says so. */
async function ask(path: string, userId: string, given: Record<string, unknown> = {}) {
  const fields: Record<string, unknown> = {
    siteId: site.siteId,
    userId,
    currentTimeMillis: Date.now(),
    ...given,
  }
  fields.signature = signatureOf(fields, site.clientSign)
  const isJson = path.endsWith('JSON')
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) {
    form.append(name, value instanceof Blob ? value : String(value))
  }
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}/cityapi/${path}`
  const answer = await fetch(address, {
    method: 'POST',
    body: isJson ? JSON.stringify(fields) : form,
    headers: isJson ? { 'content-type': 'application/json' } : {},
  })
  return answer.json() as Promise<Answer>
}

const page = { pageNum: 1, pageSize: 10 }
const postsOf = async (userId: string, state = '') =>
  (await ask('personal/getUserCityContentList', userId, { ...page, userId, state })).list

const upload = async (fileType: 0 | 1) =>
  (await ask('common/uploadFile', wang, { fileType, infoType: 0, file: new Blob(['x']) })).list[0]

test('a film is sent as two files and read as one, and an edit keeps the vote', async () => {
  const [cover, film] = [await upload(0), await upload(1)]
  const form = {
    title: '江边的晚霞',
    content: '停下来看了十分钟',
    fileIds: `${cover.id},${film.id}`,
    address: '',
    topicList: '',
    plateId: '',
    type: 1,
    isOpenComment: 1,
    latitude: '',
    longitude: '',
    isVote: true,
    voteContent: '好看吗？',
    optionList: '好看,再看看',
  }
  expect(await ask('home/saveOrdinaryContentJSON', wang, form)).toMatchObject({ status: 200 })
  const [post] = await postsOf(wang)
  expect(post).toMatchObject({
    state: 1,
    files: [{ fileType: 2, id: film.id, coverId: cover.id, coverImg: cover.path }],
  })
  expect(approvedOf(site)).not.toContainEqual(expect.objectContaining({ id: post.id }))

  findPost(site, post.id)!.state = 2
  const optionId = post.optionInfo[1].optionId
  await ask('home/addVote', chen, { contentId: post.id, optionId })
  const again = { ...form, id: post.id, title: '湖边的晚霞' }
  expect(await ask('home/updateOrdinaryContentJSON', chen, again)).toMatchObject({ status: '401' })
  await ask('home/updateOrdinaryContentJSON', wang, again)
  expect(await postsOf(wang)).toMatchObject([
    { title: '湖边的晚霞', state: 1, optionInfo: [{ scale: 0 }, { scale: 100 }] },
  ])
})

test('an answer reaches whom it is meant for, until it is opened or taken back', async () => {
  const post = approvedOf(site).find(({ userId }) => userId === lin)!
  const say = (userId: string, content: string, pid = '') =>
    ask('comment/addContentComment', userId, { contentId: post.id, content, pid, type: 1 })
  const below = async () =>
    (await ask('comment/getFirstContentCommentList', '', { ...page, contentId: post.id })).list[0]
  const unread = async () => (await ask('personal/commentsCount', wang)).obj

  await say(wang, '在哪里呀？')
  const { id } = await below()
  await say(lin, '在东门', id)
  expect(await below()).toMatchObject({ id, commentCount: 1 })
  const received = (await ask('comment/getReplyCommentList', wang, page)).list[0]
  expect(received).toMatchObject({ superContent: '在哪里呀？', type: 2, redType: 1, userId: lin })
  expect(await unread()).toBe(1)
  await ask('personal/clickOn', wang, { id: received.id, commentsUserId: lin })
  expect(await unread()).toBe(0)

  expect(await ask('comment/deleteContentComment', lin, { id })).toMatchObject({ status: '401' })
  await ask('comment/deleteContentComment', wang, { id })
  expect((await ask('comment/getReplyCommentList', wang, page)).total).toBe(0)
})

test('what somebody changes in their profile stands on their posts, and the rest stays', async () => {
  const before = (await ask('personal/theThirdDetails', lin)).obj
  await ask('personal/updateSignature', lin, { userName: '小雨', headimg: 'new.png' })
  expect((await ask('personal/theThirdDetails', chen, { userId: lin })).obj).toEqual({
    ...before,
    userName: '小雨',
    headImg: 'new.png',
  })
  expect((await postsOf(lin))[0]).toMatchObject({ userName: '小雨', userImg: 'new.png' })
})

test('a page with fewer posts than asked for is not the last', async () => {
  const first = await ask('home/getAllContentList', '', page)
  expect(first).toMatchObject({ size: 7, list: { length: 7 } })
  expect(first.pages).toBeGreaterThan(6)
})
