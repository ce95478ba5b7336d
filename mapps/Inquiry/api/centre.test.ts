/*
 * Runs the API modules against a mock server over real HTTP, so that paths, parameters and answers
 * are tried together. One server is started for all tests, the page's address is set to it, and
 * the client state names the first account and the first edition. Most calls go through `given` or
 * `first`, which fail the test on an error or an empty list. Ids from earlier answers feed later
 * calls, so the order within a test matters.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { createPageLoader } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { toPage } from 'kit/lists/usePaging'
import { VelmorClient } from 'kit/signing'
import * as advice from '#api/advice'
import * as collect from '#api/collect'
import * as comments from '#api/comments'
import * as departments from '#api/departments'
import * as experts from '#api/experts'
import { getJsonData, uploadFile } from '#api/files'
import * as news from '#api/news'
import * as posts from '#api/posts'
import * as questions from '#api/questions'
import * as votes from '#api/votes'
import { accounts } from '../../../mock/accounts'
import { editions } from '../../../mock/editions'
import { createMockServer, type Routes } from '../../../mock/server/server'

// Keeps the rest of the module and replaces only `isInHost`. Vitest hoists this above the imports,
// so the API modules see it when they load.
vi.mock('kit/host/env', async (load) => ({ ...(await load<object>()), isInHost: () => true }))

const site = editions[0]!
const lin = accounts[0]!
/**
 * Each route file gives its default export. Eager loading makes them plain values here, and a new
 * file under the folder is picked up without a change to this test.
 */
const families = import.meta.glob<Routes>('../../../mock/server/routes/**/*.ts', {
  eager: true,
  import: 'default',
})
const centre = createMockServer(80, Object.values(families))
/**
 * Requests arrive under plain localhost, so the edition's host name is handed over separately.
 */
const server = createServer((request, response) =>
  centre.handleRequest(request, response, `${site.subdomain}.localhost`),
)
let subDomain = ''

beforeAll(async () => {
  // Port 0 lets the system choose a free one. Its number is only known once the server listens, so
  // the address is built after this promise.
  await new Promise<void>((ready) => server.listen(0, 'localhost', ready))
  subDomain = `http://localhost:${(server.address() as AddressInfo).port}/`
  const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } }
  // Puts the page on the server's own origin, so that relative addresses lead there and requests
  // aren't cross-origin.
  happyDOM.setURL(subDomain)
})
beforeEach(() => {
  vi.spyOn(VelmorClient, 'useState').mockImplementation(async () => ({
    siteId: site.siteId,
    userId: lin.id,
    statusBarHeight: 0,
    clientSign: { sign: site.clientSign, subDomain },
  }))
})
afterAll(() => {
  server.close()
})

/** What a call gives, which must not fail. */
async function given<Body>(call: Promise<ResultPair<Body>>) {
  // A failure ends the test here, so the cast below never passes off a missing body as a real one.
  const [body, error] = await call
  expect(error).toBeUndefined()
  return body as Body
}

const page = { pageNum: 1, pageSize: 10 }
const all = { industryList: '', regionalList: '' }
/**
 * Services name their rows `results` or `list`. The check for length comes first, so the entry
 * returned exists.
 */
const first = async <Row>(call: Promise<ResultPair<{ results?: Row[]; list?: Row[] }>>) => {
  const { results, list } = await given(call)
  expect((results ?? list)!.length).toBeGreaterThan(0)
  return (results ?? list)![0]!
}

test('a question with a film is asked from a department and stands among the own ones', async () => {
  const [kept, office] = [
    await uploadFile(new File(['x'], 'a.mp4'), true, {}),
    (await given(departments.getAllDepartment())).data![0]!,
  ]
  // The cover's id comes before the film's. The detail is expected to give both back in this
  // order, the cover with file type 0 and the film with 1.
  const annexIds = `${kept.videoCover!.annexId},${kept.annexId}`
  const form = {
    title: '路灯坏了',
    content: '请尽快修理',
    realName: lin.name,
    mobile: lin.phone,
    problemClassify: '101',
    industryClassify: '201',
    regionalClassify: '301',
    isPublic: true,
    verificationCode: '',
    annexIds,
    fileType: 1 as const,
  }
  // The code is empty, which is accepted with the account's own phone number; the last step sends
  // the same form with another number and is refused.
  await given(questions.postPublish({ ...form, departmentId: office.id }))
  // Expects the new question at the head of the list, still with review status 0.
  const own = await first(questions.getMyIssueList(page))
  expect(own).toMatchObject({ title: form.title, reviewStatus: 0, annexType: 1 })
  const { data } = await given(questions.questionDetails(own.id))
  // An array has to match in length too, so exactly two attachments are allowed.
  expect(data).toMatchObject({
    departmentId: office.id,
    annex: [{ fileType: 0 }, { fileType: 1, filePath: kept.path }],
  })
  // Read without `given`, since an error is what this call should bring.
  const [, error] = await questions.postPublish({ ...form, mobile: '13900000000' })
  expect(error).toMatchObject({ msg: '验证码错误' })
})

test('lists tell by their pages whether they go on', async () => {
  const load = createPageLoader(questions.getMyIssueList)
  const sizes = []
  // Goes on for as long as the page itself says that there is more. Two full pages and a third one
  // mean that the list has more than 40 entries and at most 60.
  for (let number = 1, more = true; more; number++) {
    const loaded = toPage((await load(number, 20))!, 20)
    sizes.push(loaded.rows.length)
    more = loaded.hasMore
  }
  expect(sizes.slice(0, 2)).toEqual([20, 20])
  expect(sizes).toHaveLength(3)
})

test('the centre serves every call', async () => {
  const latest = { ...page, ...all, businessType: 1, byMe: false } as const
  const question = await first(questions.getLatestIssue(latest))
  const reply = await first(questions.getLatestReply({ ...page, classify: 'jiaoyu' }))
  // Wide enough that the period leaves out nothing the mock server is likely to hold.
  const days = { startTime: '2020-01-01', endTime: '2099-01-01' }
  await first(questions.getHotContentList({ ...page, ...all, businessType: 1, ...days }))
  await first(questions.getIssueByPage({ ...page, ...all, businessType: 1, keywords: '公交' }))
  await given(questions.sendMsgCode(lin.phone))
  await given(questions.sendMsgCode2(lin.phone))
  const access = { id: question.id, phone: lin.phone, code: '123456' }
  await given(questions.checkPrivateAccess(access))
  const appraisal = { contentId: reply.id, satisfaction: 4, evaluateContent: '' }
  await given(questions.userEvaluate(appraisal))

  const office = (await given(departments.getAllDepartment())).data![0]!
  await given(departments.getDepartmentReplyStatistics(office.id))
  await given(departments.getRankList(4))

  const below = { ...page, findRoot: true }
  const said = await first(comments.getComments({ ...below, id: question.id }))
  await given(comments.comment({ linkId: question.id, content: '支持', commentId: said.id }))
  const liked = (await given(comments.doLike(2, said.id))).data!
  // A second like by the same reader takes the first one back, and the answer is the new count:
  // after 5 it must be 4.
  expect((await given(comments.doLike(2, said.id))).data).toBe(liked - 1)

  const told = await first(advice.getAdviceContentList({ ...page, keywords: '' }))
  await first(advice.getMyAdviceList(page))
  await given(advice.adviceDetails(told.id))
  await first(comments.getAdviceComments({ ...below, id: told.id }))
  await given(comments.adviceComment({ linkId: told.id, content: '支持' }))
  await given(comments.doAdviceLike(1, told.id))
  await first(comments.getMyAdviceReceiveComments(page))
  await first(comments.getMyAdviceComment(page))
  expect((await given(advice.getFeildRank())).data).toHaveLength(15)
  expect((await given(advice.getAreaRank())).data).toHaveLength(15)
  const newest = { ...page, queryType: 1, scopeType: 2 } as const
  const topics = (await given(collect.getActivityHotList(newest))).results!
  // The list can hold topics that haven't started, and the advice below is meant for one that has.
  // This goes by the real clock, and without such a topic the test stops at reading the id.
  const isOn = ({ startTime }: collect.CollectActivity) => new Date(startTime) < new Date()
  const activityId = topics.find(isOn)!.id
  await given(collect.getCollectDetail(activityId))
  const idea = { title: '种树', content: '多种', involveFields: '401', regionalClassify: '301' }
  await given(advice.postAdvice({ ...idea, activityId }))
  await first(experts.getExpertTeamList({ ...page, teamType: '', keyword: '' }))
  await given(experts.getClueList())

  const vote = await first(votes.getVotePage(page))
  await given(votes.doVote(vote.id, 'button1'))
  // The file is named after the vote, so the id has to be the one from the list above.
  await given(getJsonData(`/json/inquiry/vote_${vote.id}.json`))
  await given(getJsonData('/json/inquiry/dict_config.json'))

  const topic = await first(posts.getTopicList({ ...page, plateCode: 'share' }))
  await given(posts.getTopicInfo(topic.id))
  const post = await first(posts.getPostByTopic({ ...page, topicId: topic.id, type: 4 }))
  await given(posts.addPraise(post.id))
  // Takes back the praise just given, so the post is left as it was found.
  await given(posts.delPraise(post.id))
  await first(comments.getTopicCommentList({ ...page, contentId: post.id }))
  await given(comments.addTopicComment({ contentId: post.id, content: '好看' }))
  const writing = { title: '新帖', content: '你好', address: '', fileIds: '', plateCode: 'talk' }
  await given(posts.publishPost({ ...writing, topicIds: topic.id, topicName: topic.title }))

  const { list = [] } = await given(news.getChannelList('yangguangwl'))
  const [channel] = list
  // The news calls want the alias as `code` and the id as `channelId`. With no channel at all,
  // this line throws.
  const { alias: code, id: channelId } = channel!
  expect((await given(news.getChannelNewsList({ code }))).list).toHaveLength(15)
  // `pageNum` has to follow the spread, which would otherwise set it back to 1. With 25 entries
  // and 10 to a page, the third page holds the last 5.
  const next = await given(news.getChannelNewsList({ code, channelId, ...page, pageNum: 3 }))
  expect(next).toMatchObject({ total: 25, list: { length: 5 } })
  await first(news.getSwiperNewsList('sbgc'))
  await given(news.countRead('question', question.id))
  await given(news.countRead('post', post.id))
  // Asks the server for its own account: even where every call above got an answer, a request it
  // has noted as rejected fails the test.
  expect(centre.rejectedRequests()).toEqual([])
})
