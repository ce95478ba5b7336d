// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { accounts } from '../accounts.ts'
import { editions } from '../editions.ts'
import { approvedPostsOf, findPost } from './data/community/posts.ts'
import circles from './routes/community/circles.ts'
import comments from './routes/community/comments.ts'
import feeds from './routes/community/feeds.ts'
import people from './routes/community/people.ts'
import posts from './routes/community/posts.ts'
import { createMockServer } from './server.ts'
import { signatureOf } from './signature.ts'

const edition = editions.find(({ subdomain }) => subdomain === 'orbeln')!
const [lin, chen, wang] = accounts.map(({ id }) => id) as [string, string, string]
const mockServer = createMockServer(80, [people, circles, comments, feeds, posts])
/**
 * The server name is fixed here, because the tests call a plain IP address that doesn't say which
 * edition they want.
 */
const httpServer = createServer((request, response) =>
  mockServer.handleRequest(request, response, `${edition.subdomain}.localhost`),
)
// Port 0 takes any free port. `request` reads the real one from the server's address, so listening
// must finish before the first test.
beforeAll(() => new Promise<void>((ready) => httpServer.listen(0, '127.0.0.1', ready)))
afterAll(() => {
  httpServer.close()
})

interface ApiResponse {
  /**
   * Successes below carry the number 200 but refusals the text `'401'`, so no single type is
   * promised.
   */
  status: unknown
  total: number
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- each response has fields of its own
  [field: string]: any
}

/** Sends a signed request of a user: as JSON if the path ends in `JSON`, else as a form. */
async function request(path: string, userId: string, data: Record<string, unknown> = {}) {
  // `data` comes last and overrides the common fields, so a `userId` in it replaces the one from
  // the parameter.
  const fields: Record<string, unknown> = {
    siteId: edition.siteId,
    userId,
    currentTimeMillis: Date.now(),
    ...data,
  }
  // The signature covers the fields present at this point. It must follow the merge with `data`
  // and precede the building of either body.
  fields.signature = signatureOf(fields, edition.clientSign)
  const isJson = path.endsWith('JSON')
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) {
    // Forms hold only text and files: numbers and booleans become text, while an uploaded file
    // must stay a blob.
    form.append(name, value instanceof Blob ? value : String(value))
  }
  const url = `http://127.0.0.1:${(httpServer.address() as AddressInfo).port}/cityapi/${path}`
  // A form gets no content type here, because `fetch` has to write the multipart header itself,
  // with the boundary that separates the fields.
  const response = await fetch(url, {
    method: 'POST',
    body: isJson ? JSON.stringify(fields) : form,
    headers: isJson ? { 'content-type': 'application/json' } : {},
  })
  return response.json() as Promise<ApiResponse>
}

const page = { pageNum: 1, pageSize: 10 }
const postsOf = async (userId: string, state = '') =>
  (await request('personal/getUserCityContentList', userId, { ...page, userId, state })).list

const upload = async (fileType: 0 | 1) =>
  (await request('common/uploadFile', wang, { fileType, infoType: 0, file: new Blob(['x']) }))
    .list[0]

test('a video and its cover image become one file of the post; editing it keeps the votes', async () => {
  const [cover, video] = [await upload(0), await upload(1)]
  // `fileIds` names the cover first and then the video, and `optionList` separates the two vote
  // options with a comma.
  const form = {
    title: '江边的晚霞',
    content: '停下来看了十分钟',
    fileIds: `${cover.id},${video.id}`,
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
  expect(await request('home/saveOrdinaryContentJSON', wang, form)).toMatchObject({ status: 200 })
  const [post] = await postsOf(wang)
  // Two uploaded IDs go in, but one file comes out: it keeps the video's ID and refers to the
  // image through `coverId` and `coverImg`.
  expect(post).toMatchObject({
    state: 1,
    files: [{ fileType: 2, id: video.id, coverId: cover.id, coverImg: cover.path }],
  })
  expect(approvedPostsOf(edition)).not.toContainEqual(expect.objectContaining({ id: post.id }))

  // Moves the post out of state 1. Otherwise the last check couldn't tell an edit that resets the
  // state from one that leaves it alone.
  findPost(edition, post.id)!.state = 2
  const optionId = post.optionInfo[1].optionId
  await request('home/addVote', chen, { contentId: post.id, optionId })
  const changedForm = { ...form, id: post.id, title: '湖边的晚霞' }
  expect(await request('home/updateOrdinaryContentJSON', chen, changedForm)).toMatchObject({
    status: '401',
  })
  await request('home/updateOrdinaryContentJSON', wang, changedForm)
  // Array matching also checks the length, so the edit changed the post instead of adding a second
  // one. The single vote went to option 1, hence 0 and 100 percent, and it outlives the edit.
  expect(await postsOf(wang)).toMatchObject([
    { title: '湖边的晚霞', state: 1, optionInfo: [{ scale: 0 }, { scale: 100 }] },
  ])
})

test('a reply is unread until the comment’s author opens it, and is deleted with the comment', async () => {
  // The post belongs to `lin`, so `wang` comments on somebody else's post and `lin` can reply.
  const post = approvedPostsOf(edition).find(({ userId }) => userId === lin)!
  const addComment = (userId: string, content: string, pid = '') =>
    request('comment/addContentComment', userId, { contentId: post.id, content, pid, type: 1 })
  const firstComment = async () =>
    (await request('comment/getFirstContentCommentList', '', { ...page, contentId: post.id }))
      .list[0]
  const unreadCount = async () => (await request('personal/commentsCount', wang)).obj

  await addComment(wang, '在哪里呀？')
  const { id } = await firstComment()
  await addComment(lin, '在东门', id)
  expect(await firstComment()).toMatchObject({ id, commentCount: 1 })
  const receivedReply = (await request('comment/getReplyCommentList', wang, page)).list[0]
  expect(receivedReply).toMatchObject({
    superContent: '在哪里呀？',
    type: 2,
    redType: 1,
    userId: lin,
  })
  // Expects exactly one, so `wang` must have no other unread comments when this test starts.
  expect(await unreadCount()).toBe(1)
  await request('personal/clickOn', wang, { id: receivedReply.id, commentsUserId: lin })
  expect(await unreadCount()).toBe(0)

  // `lin` wrote the post and the reply, yet may not delete the comment of `wang`.
  expect(await request('comment/deleteContentComment', lin, { id })).toMatchObject({
    status: '401',
  })
  await request('comment/deleteContentComment', wang, { id })
  // The reply was never deleted by its own ID, so an empty list shows that it went with its
  // parent.
  expect((await request('comment/getReplyCommentList', wang, page)).total).toBe(0)
})

test('a changed profile keeps its other fields and is shown with the user’s posts', async () => {
  const profile = (await request('personal/theThirdDetails', lin)).obj
  await request('personal/updateSignature', lin, { userName: '小雨', headimg: 'new.png' })
  // The picture is sent as `headimg` but returned as `headImg`, and as `userImg` in posts.
  // `toEqual` also fails if the update drops or changes another field.
  expect((await request('personal/theThirdDetails', chen, { userId: lin })).obj).toEqual({
    ...profile,
    userName: '小雨',
    headImg: 'new.png',
  })
  expect((await postsOf(lin))[0]).toMatchObject({ userName: '小雨', userImg: 'new.png' })
})

test('a page can have fewer posts than its size without being the last one', async () => {
  const firstPage = await request('home/getAllContentList', '', page)
  // Ten posts are requested and seven arrive although more pages follow, so a short list must not
  // be taken as the end; `pages` tells that.
  expect(firstPage).toMatchObject({ size: 7, list: { length: 7 } })
  expect(firstPage.pages).toBeGreaterThan(6)
})
