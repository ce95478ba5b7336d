/*
 * Drives the practice API's calls over real HTTP against a mock platform that runs in the same
 * process, and checks the answers and refusals that come back. Requests go to one local server,
 * which rewrites their headers and hands them to the mock. Calls give a pair of body and error:
 * `given` and `first` unwrap the ones that must succeed, `refusal` the ones that must fail. Longer
 * tests switch readers with `logIn` and stand in for the platform's staff with `review`, so their
 * steps depend on each other's order. The mock is set up once for all tests, and only the
 * logged-in reader is reset between them.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { createPageLoader } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { setUser, user } from 'kit/user'
import * as activities from '#api/activities'
import * as addresses from '#api/addresses'
import * as areas from '#api/areas'
import * as bases from '#api/bases'
import { getMyFollow, queryByFollow, queryShareContent } from '#api/circle'
import * as messages from '#api/messages'
import * as news from '#api/news'
import * as orders from '#api/orders'
import * as shows from '#api/shows'
import * as signing from '#api/signing'
import * as stations from '#api/stations'
import * as tasks from '#api/tasks'
import * as teams from '#api/teams'
import {
  uploadActivityCover,
  uploadServiceCover,
  uploadSummaryAttach,
  uploadWishImages,
} from '#api/uploads'
import { fetchCpcUserInfo } from '#api/user'
import * as volunteers from '#api/volunteers'
import * as wishes from '#api/wishes'
import { accounts } from '../../../mock/accounts'
import { dateInDays } from '../../../mock/server/data/common'
import { exampleActivities } from '../../../mock/server/data/practice/activities'
import { exampleBases } from '../../../mock/server/data/practice/bases'
import { setRoles } from '../../../mock/server/data/practice/people'
import { practiceReviews } from '../../../mock/server/data/practice/reviews'
import { createMockServer, type Routes } from '../../../mock/server/server'
import * as love from './alliance'

/** The platform's staff decides on what waits with that id. */
const review = (id: string, passes: boolean, opinion?: string) =>
  practiceReviews()
    .find((one) => one.id === id)!
    .decide(passes, opinion)

// Replaces the whole module with this one function, so `setSiteBaseUrl` changes nothing during the
// tests. Vitest lifts the mock above the imports, so it is in place before the API modules load.
vi.mock('kit/api/signedRequest', () => ({ setSiteBaseUrl: () => {} }))

/**
 * Taken by position, so the order of the accounts matters. Each may be undefined to the type
 * checker, hence the exclamation marks further down.
 */
const [lin, chen, wang] = accounts
/**
 * Eager loading makes the route tables available at once instead of as functions that import them
 * later. The keys are file paths, and only the values go to the mock.
 */
const families = import.meta.glob<Routes>('../../../mock/server/routes/**/*.ts', {
  eager: true,
  import: 'default',
})
const centre = createMockServer(80, Object.values(families))
/**
 * One real server stands for two hosts. The mock is told which one is meant through the headers
 * and the last argument, since the address called is the same for both.
 */
const server = createServer((request, response) => {
  // Anchored at the start of the path: `/json/x` counts as content, while
  // `/cpcdr/json/arealist.json` starts with another segment and goes to the practice host.
  const isContent = /^\/(json|contentapi)\//.test(request.url!)
  const host = `${isContent ? 'rownel' : 'practice'}.localhost`
  // Overwrites the headers in place, because the client sends the local address with its port,
  // which names neither of the two hosts.
  Object.assign(request.headers, {
    host,
    origin: `http://rownel.localhost`,
    referer: `http://${host}/`,
  })
  // Inside the host app all orders' calls say who asks.
  if (/^\/cpcapi\/order\/(?!.*userId=)/.test(request.url!)) {
    // The lookahead above leaves alone a request that already carries `userId=`. Otherwise a path
    // ending in `?a=1` gets `&userId=…`, and one without a query gets `?userId=…`. The id is read
    // when the request arrives, so a test must await its order calls before it logs in somebody
    // else.
    request.url += `${request.url!.includes('?') ? '&' : '?'}userId=${user.value.id}`
  }
  void centre.handleRequest(request, response, host)
})

beforeAll(async () => {
  // Port 0 lets the system pick a free port. It is known only once the server listens, so the
  // address can't be put together before this promise resolves.
  await new Promise<void>((ready) => server.listen(0, 'localhost', ready))
  const address = `http://localhost:${(server.address() as AddressInfo).port}`
  const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } }
  // Moves the simulated page to the server's own origin, so relative paths resolve to it and
  // requests there are not cross-origin.
  happyDOM.setURL(address)
  vi.stubEnv('VITE_PRACTICE_SERVER', address)
})
// Undoes whatever login the previous test ended with. Bookings, roles and applications that a test
// leaves on the mock are not undone here, so a new test shouldn't assume untouched data for these
// three accounts.
beforeEach(() => logIn(lin))
afterAll(() => {
  server.close()
})

/**
 * The id appears twice, on the user and within its info. Calls that take no user id rely on this
 * login, so it has to come before them.
 */
const logIn = ({ id, phone }: (typeof accounts)[number] = lin!) =>
  setUser({ id, info: { id, phoneNum: phone } })

/** Why the platform doesn't do something. */
const refusal = async (call: Promise<ResultPair<unknown>>) => (await call)[1]?.msg

/** What a call gives, which must not fail. */
async function given<Body>(call: Promise<ResultPair<Body>>) {
  // The error is checked before the body is used, so a refused call fails here and shows its
  // reason, rather than later as a missing property. The cast is sound only after that check.
  const [body, error] = await call
  expect(error).toBeUndefined()
  return body as Body
}

/**
 * Spread first into most queries, so that fields written after it win: `{ ...page, pageSize: 30 }`
 * asks for 30 entries.
 */
const page = { pageNum: 1, pageSize: 10 }
/**
 * An absent list and an empty one both fail the test here. Callers often use this to fetch the
 * entry they have just made, which works only as long as the mock puts it at the front of the
 * list.
 */
const first = async <Row>(call: Promise<ResultPair<{ list?: Row[] }>>) => {
  const { list } = await given(call)
  expect(list!.length).toBeGreaterThan(0)
  return list![0]!
}

test('a refusal is a failure with the reason that the platform gives', async () => {
  const { lesseeId } = (await given(areas.getAreaList())).areas![0]!
  const load = createPageLoader(volunteers.getVolunteerList, {
    query: () => ({ cLesseeId: lesseeId }),
  })
  // The loader's result is cast because its type also allows for a load that gives no rows.
  const { rows, hasMore: more } = (await load(1, 20)) as {
    rows: volunteers.VolunteerPerson[]
    hasMore: boolean
  }
  expect(more).toBe(true)
  // The two rows are picked by position: the mock's fourth volunteer can be followed, the sixth
  // has closed following. Changing the order of the mock's volunteers breaks this test.
  await given(volunteers.followVt(rows[3]!.vtId!, 1))
  const [, error] = await volunteers.followVt(rows[5]!.vtId!, 1)
  expect(error).toMatchObject({ msg: '对方已关闭关注' })
  // Loaded afresh, so that the marks come from the platform and not from the rows in hand. The
  // refused follow must have left no trace.
  const again = (await load(1, 20)) as { rows: volunteers.VolunteerPerson[] }
  expect(again.rows[3]!.isSubcribe).toBe(1)
  expect(again.rows[5]!.isSubcribe).toBe(0)
})

test('each list goes on to its last entry, whatever its answers say beside', async () => {
  const { lesseeId } = (await given(areas.getAreaList())).areas![0]!
  const area = { cLesseeId: lesseeId }
  const lists = {
    activities: createPageLoader(activities.queryActivityList, { query: () => ({ lesseeId }) }),
    teams: createPageLoader(teams.getVolunteerGroupList, { query: () => area }),
    volunteers: createPageLoader(volunteers.getVolunteerList, { query: () => area }),
    messages: createPageLoader(messages.getUserMsgList),
    wishes: createPageLoader(wishes.getWishList, { query: () => area }),
  }
  for (const [name, load] of Object.entries(lists)) {
    let number = 1
    // Page numbers start at 1 and rise while the loader reports more. With 43 entries, pages 1 to
    // 4 report more and the loop stops at 5. A loader that never reports the end would keep this
    // running until the test times out.
    while (((await load(number, 10)) as { hasMore: boolean }).hasMore) number++
    // At least five pages are required, so a loader that gives up early is caught. The second
    // argument names the list in the failure message.
    expect(number, name).toBeGreaterThan(4)
  }
})

test('a picture is kept where it belongs', async () => {
  const { lesseeId } = (await given(areas.getAreaList())).areas![0]!
  const file = new File(['x'], 'a.jpg')
  // Each uploader is first bound to an area and then called with the file. What identifies the
  // stored picture differs: wish images come back with an id, activity covers with a path, and the
  // forms pass on whichever they got.
  expect(await uploadWishImages(lesseeId)(file, false, {})).toMatchObject({
    id: expect.any(String),
  })
  expect(await uploadActivityCover(lesseeId)(file, false, {})).toMatchObject({
    path: expect.any(String),
  })
  // Uploaders reject their promise instead of giving a pair with an error, so `refusal` can't be
  // used here.
  await expect(uploadWishImages('')(file, false, {})).rejects.toMatchObject({
    msg: '缺少所属地区',
  })
})

// A broad pass over the reading calls. `first` stands where the mock must have entries, `given`
// where an answer without entries is acceptable too.
test('the platform serves what the shell asks for', async () => {
  const { lesseeId } = (await given(areas.getAreaList())).areas![0]!
  await given(areas.getAreaTree())
  await first(areas.getDicProperties({ type: '' }))
  const { vt, vtGroup } = await given(fetchCpcUserInfo(lin!.phone))
  await first(messages.getUserMsgList(page))
  await given(messages.readMsg())

  await first(activities.getActivityCategoryList())
  const activity = await first(activities.queryActivityList({ ...page, lesseeId }))
  await first(activities.getTodayActivityList({ ...page, lesseeId }))
  // Asks by chen's id although lin is logged in, so the list has to follow the `managerId` in the
  // query and not the reader.
  await first(activities.queryMyActivity({ ...page, managerId: chen!.id }))
  await first(activities.queryMyJoinActivity({ ...page, volunteerId: vt!.id }))
  // The volunteer id carries the team's id here, and the type goes along with it.
  await first(activities.queryActivityByVolId({ ...page, volunteerId: vtGroup!.id, type: 2 }))
  await given(activities.queryActivityByOrg({ ...page, orgId: activity.orgId! }))
  await given(signing.queryEnterList({ ...page, activityId: activity.id, state: 2 }))
  await first(teams.getVolunteerGroupList({ ...page, cLesseeId: lesseeId, groupType: '1' }))

  const area = { ...page, lesseeId, cLesseeId: lesseeId }
  await first(shows.getShowList(area))
  await first(shows.searchShow({ ...area, keyword: '重阳' }))
  await first(shows.getMyShowList({ ...area, objIds: vtGroup!.id }))
  await first(shows.getPlanList(area))
  await first(wishes.searchWish({ ...page, cLesseeId: lesseeId, keyword: '鞋' }))
  await first(bases.getCenterBaseList({ ...page, cLesseeId: lesseeId }))
  await first(stations.getOrgListByLevel({ ...page, cLesseeId: lesseeId, level: 4 }))
  expect(await given(stations.getLesseeOrgStatistic(lesseeId))).toMatchObject({
    wishNum: expect.any(Number),
  })

  const own = { ...page, isParty: 1, managerId: lin!.id, volunteerId: vt!.id } as const
  await first(orders.queryMyService(own))
  await first(orders.queryDistribute(own))
  await first(orders.queryToBeReceived({ ...own, type: 2 }))
  await first(orders.queryMyAppraise(own))
  const places = { regionFirstCode: '', regionSecondCode: '', regionThirdCode: '' }
  const all = { ...own, ...places, serviceType: '', keyword: '', regionLevel: 0 }
  await first(orders.queryServiceList(all))
})

test('a channel that has published nothing is empty', async () => {
  // Nothing is stored under this path. The loader must turn that into an empty list without an
  // error, so a page can show an empty channel instead of a failure.
  const path = '/subDomain/json/channel/unpublished/list.json'
  expect(await news.loadNewsListJson(path)).toEqual([{ list: [] }, undefined])
})

test('the news go on where the published ones end', async () => {
  const channel = await given(news.loadChannelConfigByCode())
  // The channels are told apart by position: the first has 50 published entries, the second one
  // fewer, and the third is of type 5 and its list is not loaded.
  const [going, ending, link] = channel.list!
  const published = await given(news.loadNewsListJson(going!.jsonPath!))
  expect(published.list).toHaveLength(50)
  expect((await given(news.loadNewsListJson(ending!.jsonPath!))).list).toHaveLength(49)
  expect(link!.channelType).toBe(5)
  // Five pages of 10 cover the 50 published entries, so page 6 is the first that reaches beyond
  // them.
  const further = await given(
    news.loadNewsPageList({ pageNum: 6, pageSize: 10, channelId: going!.id }),
  )
  const known = new Set(published.list!.map(({ id }) => id))
  // Only some entry has to be new. Overlap with the published list is allowed, since the two
  // sources needn't be cut at exactly the same place.
  expect(further.list!.filter(({ id }) => !known.has(id)).length).toBeGreaterThan(0)
  await first(news.loadCivilizationCarousel())
  await first(news.loadNewsStyleCardJson(channel.styleCardJsonPath!))
  await first(news.loadNewsPageListByCode({ ...page, channelCode: 'wenmingpai' }))
  await first(news.loadAllChannelContents({ ...page, channelCode: news.NEWS, keyword: '社区' }))
})

/**
 * Shared by several tests. The district code also decides whether an address lies within a
 * service's range in the ordering test.
 */
const region = { regionFirst: '临江区', regionFirstCode: '360101' }
const where = { ...region, region: '临江区', address: '滨江路1号' }
const contact = { contacts: '王秀兰', contactNumber: wang!.phone }

test('an application is rejected, corrected and approved; then its author takes part', async () => {
  logIn(wang)
  // Without an application the answer is an empty record, not a refusal. This holds only while no
  // earlier step has applied for wang.
  expect(await given(volunteers.getVtApplyDetail())).toEqual({})
  // This call gives the list itself and not a pair. Without an id it starts from the top, with an
  // id it gives what lies below. The name hides the mock server's `centre` within this test.
  const [centre] = (await stations.getOrgListByPid())!
  expect((await stations.getOrgListByPid(centre!.id))!.length).toBeGreaterThan(0)
  const application = {
    userName: wang!.name,
    idCard: '36010319600615123X',
    phone: wang!.phone,
    gender: 2,
    birth: '1960-06-15',
    politicalAffiliation: '4',
    topDegree: '2',
    volunteerType: '3',
    skill: '剪纸',
    ...region,
    orgId: centre!.id,
    orgName: centre!.name,
  }
  // Rejection has to come first: it leaves the way open for a second application, while the
  // approval in the second round creates the volunteer that the rest of the test needs. In each
  // round a repeated application and a repeated decision must both be refused.
  for (const pass of [0, 1] as const) {
    logIn(wang)
    await given(volunteers.vtApplyV2(application))
    expect(await refusal(volunteers.vtApplyV2(application))).toContain('请勿重复提交')
    logIn(chen)
    const waiting = { ...page, status: 1, orgId: centre!.id }
    const { id: applyId } = await first(volunteers.getVtApplyList(waiting))
    expect(await given(volunteers.getVtApplyInfoById(applyId))).toMatchObject({ skill: '剪纸' })
    const decision = { applyId, pass, reason: pass ? '' : '请补充', userName: chen!.name }
    await given(volunteers.auditVtApply(decision))
    expect(await refusal(volunteers.auditVtApply(decision))).toContain('已被其他人审核')
  }

  logIn(wang)
  // The volunteer record is fetched only now, because it comes with the approval.
  const { vt } = await given(fetchCpcUserInfo(wang!.phone))
  const own = { volunteerId: vt!.id }
  expect(await given(volunteers.getVtDetail(vt!.id))).toMatchObject({ idCard: application.idCard })
  // Takes the last free place, which must still succeed. The full activity further down is the
  // other side of that limit.
  await given(signing.signUp({ ...own, activityId: exampleActivities.lastPlace!.id }))
  const open = { ...own, activityId: exampleActivities.open!.id }
  await given(signing.signUp(open))
  expect(await given(signing.isEnter(open))).toMatchObject({ enterState: 1 })
  expect(
    await refusal(signing.signUp({ ...own, activityId: exampleActivities.full!.id })),
  ).toContain('来晚了')

  const team = await first(teams.getVolunteerGroupList({ ...page, cLesseeId: vt!.lesseeId }))
  await given(teams.joinVtGroup({ vtGroupId: team.id, vtId: vt!.id, vtName: wang!.name }))
  expect(await given(teams.getVtGroupDetail(team.id))).toMatchObject({ inGroup: 1 })
})

test('who is there signs in and out, and the minutes are kept', async () => {
  const { vt } = await given(fetchCpcUserInfo(lin!.phone))
  const at = (name: string) => ({ activityId: exampleActivities[name]!.id, volunteerId: vt!.id })
  const sign = async (name: string) => {
    // A sign that is turned down still arrives as a successful answer, with the reason as a code
    // in `status`. That is why `given` passes even for 50011. `Number` evens out codes sent as
    // text.
    const { status } = await given(signing.doSign({ ...at(name), lat: 25.0453, lon: 102.7097 }))
    return Number(status)
  }
  expect(await sign('nearby')).toBe(200)
  const { firstSignTime, lastSignTime } = await given(signing.queryTodaySign(at('nearby')))
  // The first sign fills only the first time. The second call for the same activity is what sets
  // the last one.
  expect([firstSignTime, lastSignTime]).toEqual([expect.any(String), undefined])
  expect(await sign('nearby')).toBe(200)
  // The two signs are moments apart and still count as one minute.
  expect(await first(signing.querySignByVolunteer(at('nearby')))).toMatchObject({ serviceTime: 1 })
  const codes = ['distant', 'pending', 'ended', 'offline', 'upcoming'].map(sign)
  // `Promise.all` keeps the order of the names, so each code belongs to the activity in the same
  // position: `distant` gives 50011, `pending` 50010, and so on.
  expect(await Promise.all(codes)).toEqual([50011, 50010, 50012, 50013, 500])

  const all = { ...page, volunteerId: vt!.id, pageSize: 30, startTime: '', endTime: '' }
  expect(await given(signing.queryVolunteerSign(all))).toMatchObject({ hasNext: true })
})

test('an activity is written, handed in and joined, and its manager decides', async () => {
  logIn(chen)
  const { org } = await given(fetchCpcUserInfo(chen!.phone))
  const activity = {
    title: '元宵灯谜会',
    type: '2',
    target: '附近居民',
    introduce: '',
    ...where,
    placeName: '公园',
    contacts: chen!.name,
    contactNumber: chen!.phone,
    recruitNum: 8,
    startTimeStr: '2099-02-01 18:00:00',
    endTimeStr: '2099-02-01 21:00:00',
    isRecruit: 1,
    cover: 'https://static.velmor.example/a.jpg',
    regionLevel: '1',
    createrType: '3',
    managerId: chen!.id,
    managerName: chen!.name,
    orgId: org!.id,
    orgName: org!.name!,
  } as const
  const { id } = await given(activities.createActivity(activity))
  // Correcting has to happen before handing in. The new title is looked for again once the staff
  // has approved, which shows that the corrected text was the one handed in.
  await given(activities.updateActivity({ ...activity, id: id!, title: '元宵灯谜会（改期）' }))
  await given(activities.submitActivity(id!))
  expect(await refusal(activities.submitActivity(id!))).toContain('请勿重复操作')
  review(id!, true)
  expect(await given(activities.queryActivityDetail(id!))).toMatchObject({
    title: '元宵灯谜会（改期）',
    state: 2,
    status: '200',
    startTime: activity.startTimeStr,
  })

  const waiting = { ...page, activityId: exampleActivities.open!.id, state: 1 }
  const { id: enrolment } = await first(signing.queryEnterList(waiting))
  await given(signing.examineEnter({ id: enrolment!, state: 3, opinion: '人手已够' }))
  // Confirms that the rejected list has an entry with a volunteer, not that it is the same
  // enrolment.
  const rejected = await first(signing.queryEnterList({ ...waiting, state: 3 }))
  expect(rejected.vtId).toBeTruthy()
})

test('a wish is made, granted by somebody else and rated', async () => {
  const { lesseeId } = (await given(areas.getAreaList())).areas![0]!
  // The picture is uploaded first because the wish refers to it by id.
  const [{ id: pics }] = [await uploadWishImages(lesseeId)(new File(['x'], 'a.jpg'), false, {})]
  const text = {
    title: '想学用手机',
    content: '请教教我',
    ...where,
    ...contact,
    lesseeId,
    pics: pics!,
  }
  logIn(chen)
  await given(wishes.addWish({ ...text, userName: chen!.name, userPortrait: '' }))
  // The wish's id is read from its author's own list, which has the wish before the staff has
  // approved it.
  const { id: wishId } = await first(wishes.getMyWishList(page))
  review(wishId, true)

  logIn(lin)
  const { vt } = await given(fetchCpcUserInfo(lin!.phone))
  const claim = { wishId, claimId: lin!.id, volunteerId: vt!.id }
  await given(wishes.claimWish(claim))
  // Even the person who holds the claim can't claim again.
  expect(await refusal(wishes.claimWish(claim))).toContain('已被他人认领')
  const report = { wishId, content: '教会了', volunteerId: vt!.id, volunteerName: lin!.name }
  const sender = { volunteerPortrait: '', volunteerContactNumber: lin!.phone, lesseeId, pics: '' }
  await given(wishes.feedbackWish({ ...report, ...sender }))
  const { feedbackList } = await given(wishes.getWishInfo(wishId))
  // The report on a granted wish waits for the staff like the wish itself. Only after this
  // approval is the claim expected in state 4.
  review((feedbackList![0] as { id: string }).id, true)
  expect(await first(wishes.getMyClaimWishList({ ...page, volunteerId: vt!.id }))).toMatchObject({
    claimState: 4,
  })

  logIn(chen)
  // Back to chen, who made the wish, for the rating. It can be given once, so a second one is
  // refused even with another number of stars.
  await given(wishes.evaluateWish(wishId, 5))
  expect(await refusal(wishes.evaluateWish(wishId, 4))).toContain('已评价')
  await first(wishes.getWishList({ ...page, cLesseeId: lesseeId }))
})

test('the alliance admits somebody, whose help is praised and talked about', async () => {
  const { lesseeId } = (await given(areas.getAreaList())).areas![0]!
  logIn(wang)
  const application = { ...where, ...contact, type: 2, objName: '', introduce: '想帮忙' } as const
  const form = { ...application, userName: wang!.name, lesseeId }
  await given(love.applyLoveMember(form))
  expect(await refusal(love.applyLoveMember(form))).toContain('请勿重复提交')
  // The member record exists as soon as somebody has applied, so its id can be had before the
  // approval.
  const { loveMember } = await given(fetchCpcUserInfo(wang!.phone))
  const { id: memberId } = loveMember!
  review(memberId, true)
  await given(love.modifyLoveMember({ ...form, id: memberId, introduce: '想多帮忙' }))
  // Changing the text of an approved member leaves the state at 2, so no second approval is needed
  // before offering help.
  expect(await given(love.getLoveMemberInfo(memberId))).toMatchObject({
    introduce: '想多帮忙',
    state: 2,
  })
  const offer = { title: '送书', content: '一箱童书', ...where, ...contact, userName: wang!.name }
  await given(
    love.addLove({
      ...offer,
      userPortrait: '',
      lesseeId,
      pics: '',
      memberId,
      memberName: wang!.name,
    }),
  )
  // Found through the member's own list, as the offer still waits. After the approval it must lead
  // the public list.
  const { id: loveId } = await first(love.getMyLoveList({ ...page, lesseeId, memberId }))
  review(loveId, true)
  expect(await first(love.getLoveList({ ...page, cLesseeId: lesseeId }))).toMatchObject({
    id: loveId,
  })

  logIn(lin)
  await given(love.addVisitCount(loveId))
  expect(await given(love.praiseLove({ loveId, lesseeId }, true))).toMatchObject({ praiseCount: 1 })
  const comment = { loveId, lesseeId, userPhone: '', userName: lin!.name, userPortrait: '' }
  // A lone percent sign isn't valid in an encoded address unless it is escaped. The exact match on
  // the title further down shows that it came through whole.
  await given(love.addLoveComment({ ...comment, content: '100%', level: 1 }))
  const talk = { ...page, loveId, childSize: 2 }
  // A comment that waits for approval isn't listed, and a list without entries is left out of the
  // answer altogether instead of being empty.
  expect((await given(love.getLoveCommentList(talk))).list).toBeUndefined()
  practiceReviews()
    .filter(({ title }) => title === '100%')
    .forEach(({ decide }) => decide(true))
  const { id: firstCommentId } = await first(love.getLoveCommentList(talk))
  // The reply answers the top comment directly, so both ids are the same.
  const reply = { content: '谢谢', level: 2, firstCommentId, replyId: firstCommentId } as const
  await given(love.addLoveComment({ ...comment, ...reply }))
  await given(love.praiseLoveComment({ commentId: firstCommentId, loveId, lesseeId }, true))
  await given(love.getLoveChildCommentList({ ...page, commentId: firstCommentId }))
  // The reply has not been approved in this test, and the count stays at 1.
  expect(await given(love.getLoveInfo(loveId))).toMatchObject({ commentNum: 1, isPraise: 1 })
})

test('a team and its leader, shows and the circle', async () => {
  const { vt, vtGroup } = await given(fetchCpcUserInfo(lin!.phone))
  const { id: vtGroupId, name } = vtGroup!
  const waiting = { ...page, status: 1, vtGroupId }
  const { id: applyId } = await first(teams.getVtGroupApplyList(waiting))
  await given(teams.auditVtGroupApply({ applyId, pass: 1, userName: lin!.name }))
  const { list: members } = await given(teams.getMyVtGroupMemberList({ ...page, vtGroupId }))
  // Takes the fourth member, so the mock's team needs at least four.
  const vtIds = members![3]!.id
  await given(teams.removeVtGroupMembers({ userPhone: lin!.phone, vtIds, groupId: vtGroupId }))
  await first(teams.getMyJoinVtGroup(vt!.id))
  await given(teams.followVtGroup(vtGroupId, 1))

  const { lesseeId } = (await given(areas.getAreaList())).areas![0]!
  const text = {
    title: '灯谜会',
    content: '很热闹',
    pics: '',
    userName: lin!.name,
    userPortrait: '',
  }
  const subject = { operatorId: lin!.id, objId: vtGroupId, objName: name!, objType: 2 } as const
  await given(shows.addShow({ ...text, ...subject, orgType: 0, lesseeId }))
  const query = { ...page, lesseeId, cLesseeId: lesseeId }
  const show = await first(shows.getMyShowList({ ...query, objIds: vtGroupId }))
  expect(show.title).toBe('灯谜会')
  expect(await given(shows.praiseShow('show', show, true))).toMatchObject({ praiseCount: 1 })
  expect(await given(shows.getShowInfo('show', show.id))).toMatchObject({ isPraise: 1 })
  // Plans go through the same calls as shows; the first argument tells which kind is meant.
  const plan = await first(shows.getPlanList(query))
  await given(shows.praiseShow('plan', plan, true))
  await given(shows.getShowInfo('plan', plan.id))

  await first(getMyFollow(page))
  await first(queryByFollow({ ...page, isParty: 2 }))
  await first(queryShareContent(page))
  await first(orders.queryServiceByVolId({ ...page, isParty: 2, volunteerId: vtGroupId }))
})

test('a service is offered, ordered, dispatched to two, done, scored and appraised', async () => {
  const { lesseeId } = (await given(areas.getAreaList())).areas![0]!
  const file = new File(['x'], 'a.jpg')
  const party = { isParty: 2 } as const
  const all = { ...page, ...party }

  logIn(chen)
  const { org } = await given(fetchCpcUserInfo(chen!.phone))
  // The organisation's user id serves as the manager's from here on, in creating, dispatching and
  // appraising.
  const managerId = org!.userId
  const service = {
    name: '修收音机',
    summary: '老式的也修',
    serviceObj: '老人',
    ...contact,
    readyTime: '',
    serviceTime: 60,
    serviceType: '1',
    serviceScale: 1,
    endTimeStr: '2099-02-01 18:00:00',
    createrType: 3,
    createrId: managerId,
    creater: chen!.name,
    orgId: org!.id,
    orgName: org!.name!,
    areaJson: JSON.stringify([{ ...region, regionLevel: 1 }]),
    coverImg: (await uploadServiceCover(lesseeId)(file, false, {})).path,
  }
  await given(orders.createService(service))
  const { id: serviceId } = await first(orders.queryMyService({ ...all, managerId }))
  review(serviceId, true)
  expect((await given(orders.queryServiceDetail(serviceId))).data).toMatchObject({ state: 2 })

  logIn(wang)
  expect((await given(addresses.queryAddressList())).list).toBeUndefined()
  const street = { regionSecond: '', regionSecondCode: '', regionThird: '', regionThirdCode: '' }
  const home: addresses.AddressForm = {
    userName: wang!.name,
    connectNumber: wang!.phone,
    address: '滨江路1号',
    ...region,
    ...street,
    regionLevel: 1,
    isDefault: 1,
  }
  const need = { connects: wang!.name, connectNumber: wang!.phone, content: '想学修收音机' }
  await given(orders.addFeedback({ ...region, ...street, ...need, regionLevel: 1, lesseeId }))
  // The service covers district 360101 only. An address in 360102 can be saved but not used for an
  // order; once the same address is moved to 360101, the same order goes through.
  const far = { regionFirst: '城东区', regionFirstCode: '360102' }
  await given(addresses.addAddress({ ...home, ...far }))
  const { id: addressId } = await first(addresses.queryAddressList())
  const order = { ...party, serviceId, addressId, remarks: '收音机不响了' }
  expect(await refusal(orders.addOrder(order))).toBe('该地址超出服务范围')
  await given(addresses.updateAddress({ ...home, id: addressId }))
  await given(orders.addOrder(order))
  const { id: bookId } = await first(orders.queryMyOrder(all))
  // Asks anew each time, as whoever is logged in at that moment, so the steps below see the
  // order's current state.
  const detail = () => given(orders.queryOrderDetail({ id: bookId, volunteerId: '' }))
  expect(await refusal(orders.orderScore(bookId, 5))).toBe('服务尚未完成')

  logIn(chen)
  const candidates = { pageNum: 2, pageSize: 50, serviceId }
  // Has to come before the candidates are listed. Later wang accepts as the second of them, and
  // accepting under somebody else's volunteer id is refused.
  setRoles(wang!.id, 'volunteer')
  const { list: last, hasNext } = await given(orders.assignVolunteers(candidates))
  // The second page of 50 holds 10 and is the last, so the mock has 60 candidates.
  expect([last!.length, hasNext]).toEqual([10, false])
  const { list } = await given(orders.assignVolunteers({ ...candidates, pageNum: 1 }))
  // The first two candidates must be the volunteer records of lin and wang, in that order, as each
  // of them accepts below under their own id.
  const [volunteerId, other] = list!.map(({ id }) => id) as [string, string]
  const sent = { bookId, volunteerIds: `${volunteerId},${other}`, managerId }
  await given(orders.assignOrder(sent))
  expect(await refusal(orders.assignOrder(sent))).toContain('请勿重复操作')

  logIn(lin)
  const own = { bookId, volunteerId, managerId }
  expect(await refusal(orders.finishOrder(own))).toBe('请先接单')
  await given(orders.acceptOrder(own))
  expect(await refusal(orders.acceptOrder(own))).toContain('请勿重复操作')
  expect(await refusal(orders.acceptOrder({ ...own, volunteerId: other }))).toContain('不符')
  const received = await first(orders.queryToBeReceived({ ...all, volunteerId, type: 2 }))
  expect(received).toMatchObject({ id: bookId, userState: 2 })
  await given(orders.finishOrder(own))
  // One finished volunteer is enough to bring the order to status 3, though the other hasn't
  // accepted yet. The second can still accept and finish afterwards.
  expect((await detail()).orderDetail).toMatchObject({ status: 3 })

  logIn(wang)
  await given(orders.acceptOrder({ bookId, volunteerId: other }))
  await given(orders.finishOrder({ ...own, volunteerId: other }))
  // Scoring falls to wang, who placed the order. It was refused before the service was done and
  // now works exactly once.
  await given(orders.orderScore(bookId, 4))
  expect(await refusal(orders.orderScore(bookId, 5))).toContain('请勿重复操作')

  logIn(chen)
  // The attachment is uploaded for this booking first, and its id then goes into the appraisal.
  const { id: fileIds } = await uploadSummaryAttach(lesseeId, bookId)(file, false, {})
  const stars = { skillScore: 5, attitudeScore: 4, achievementScore: 3, securityScore: 2 }
  const appraisal = { ...stars, score: 70, serviceComment: '修好了', suggestions: '再来' }
  const appraised = { ...appraisal, bookId, managerId, fileIds: fileIds! }
  await given(orders.appraiseOrder(appraised))
  expect(await refusal(orders.appraiseOrder(appraised))).toContain('请勿重复操作')
  expect(await first(orders.queryMyAppraise({ ...all, managerId }))).toMatchObject({ id: bookId })
  // Gathers the traces of all the steps. The customer's score of 4 stays apart from the manager's
  // 70 in the summary, the address is put together from district and street, and both volunteers
  // stand at state 3.
  expect(await detail()).toMatchObject({
    serviceDetail: { id: serviceId, orderNum: 1 },
    orderDetail: { status: 4, score: 4, address: '临江区滨江路1号' },
    summaryDetail: { ...appraisal, files: [{ filePath: expect.any(String) }] },
    saList: [{ state: 3 }, { state: 3 }],
  })
})

test('a base is booked, refused on a full day, moved, and decided on', async () => {
  const { id, serviceNum } = await given(bases.getBaseDetail(exampleBases.busy!.id))
  const contact = { userName: lin!.name, phone: lin!.phone, description: '' }
  // Asks for exactly the base's capacity, which is the largest number allowed. One person more is
  // refused below.
  const booking = { ...contact, id, bookTimeStr: dateInDays(2), attendNum: serviceNum! }
  const today = { ...booking, bookTimeStr: dateInDays(0) }
  expect(await refusal(bases.bookBase(today))).toContain('已约满')
  const crowd = { ...booking, attendNum: serviceNum! + 1 }
  expect(await refusal(bases.bookBase(crowd))).toContain('接待容量')
  await given(bases.bookBase(booking))

  const { id: bookId } = await first(bases.getMyBookBaseList({ ...page, baseId: id }))
  // Moving a booking is checked like a new one, so a full day is no way in. The refused move must
  // leave the booking as it was.
  expect(await refusal(bases.updateBookBase({ ...today, bookId }))).toContain('已约满')
  await given(
    bases.updateBookBase({ ...booking, bookId, bookTimeStr: dateInDays(3), attendNum: 8 }),
  )
  // The number of people was sent as 8 and comes back as text.
  expect(await given(bases.getBaseBookDetail(bookId))).toMatchObject({
    id: bookId,
    bookTime: dateInDays(3),
    attendNum: '8',
  })
  const month = { baseIds: id, starDay: dateInDays(1), endDay: dateInDays(30), phone: lin!.phone }
  const marks = async () => (await given(bases.getDateForIReservationList(month))).list
  // One mark only: the booking has left the day it was first made for and waits on the new one.
  // The span starts tomorrow, so the full day today plays no part.
  expect(await marks()).toEqual([{ reservationDate: dateInDays(3), reservationResult: '0' }])
  review(bookId, false, '当天闭馆')
  expect(await marks()).toEqual([{ reservationDate: dateInDays(3), reservationResult: '2' }])
  // A refused booking keeps its mark with the new result but can no longer be changed.
  expect(await refusal(bases.updateBookBase({ ...booking, bookId }))).toContain('不能修改')

  logIn(chen)
  // For another reader the booking is said not to exist, which doesn't give away that the id is in
  // use.
  expect(await refusal(bases.getBaseBookDetail(bookId))).toBe('预约不存在')
})

test('stations are found by stars and below others, and tell what they have', async () => {
  const { lesseeId } = (await given(areas.getAreaList())).areas![0]!
  await first(stations.getStationList({ ...page, cLesseeId: lesseeId, starLevel: 5 }))
  const query = { ...page, cLesseeId: lesseeId, level: 1 }
  const { id } = await first(stations.getOrgListByLevel(query))
  const points = await given(stations.getChildOrgList({ ...page, centerId: id, level: 4 }))
  // Comparing sets proves two things at once: something was found, and nothing of another level is
  // among it.
  expect(new Set(points.list!.map(({ level }) => level))).toEqual(new Set([4]))
  const { groupPicList, layoutJson } = await given(stations.getOrgDetail(id))
  expect(groupPicList!.map(({ classiftCount }) => classiftCount)).toEqual([5, 7])
  expect(layoutJson!.text).toContain('<img')
})

test('a task goes to two organisations, and the answer of one counts for that one', async () => {
  // The role comes before the user's data is fetched, because the organisation used below comes
  // with it. It also replaces the role that the ordering test gave to wang.
  setRoles(wang!.id, 'station')
  logIn(wang)
  const { org } = await given(fetchCpcUserInfo(wang!.phone))
  const { phone } = chen!
  const found = (await given(tasks.getTaskOrgList({ phone, keyword: '' }))).list!
  // Any organisation but wang's will do. It never answers, which is what makes the counts at the
  // end differ.
  const other = found.find(({ id }) => id !== org!.id)!
  const { dics } = (await given(areas.getDicProperties({ type: '' }))).list!.find(
    ({ type }) => type === 9,
  )!
  const task = {
    phone,
    title: '清明文明祭扫',
    contacts: chen!.name,
    contactNumber: phone,
    serviceType: dics![0]!.id!,
    content: '请准备鲜花',
    endTime: `${dateInDays(9)} 18:00:00`,
    orgIds: `${org!.id},${other.id}`,
  }
  // One picture and one other file, to see how the platform sorts them.
  const files = [new File(['x'], 'a.jpg', { type: 'image/jpeg' }), new File(['x'], 'b.pdf')]
  await given(tasks.createTask(task, files))
  const late = { ...task, endTime: `${dateInDays(-1)} 18:00:00` }
  expect(await refusal(tasks.createTask(late, []))).toContain('截止时间已过')

  const got = { phone: wang!.phone, ...page }
  const { id: taskId, feedbackStatus } = await first(tasks.getReceiveTaskList(got))
  expect(feedbackStatus).toBe(0)
  const received = { phone: wang!.phone, taskId, type: 2 }
  const { taskSendList, imgList, attachList } = await given(tasks.getTaskDetail(received))
  // The receiver sees only the sending to their own organisation, though the task went to two. One
  // file counts as a picture, while the attachments number two.
  expect([taskSendList, imgList, attachList].map((list) => list!.length)).toEqual([1, 1, 2])
  // The answer is tied to this one sending, so the other organisation's remains open.
  const answer = { feedbackTitle: '已完成', feedbackInfo: '很顺利', sendId: taskSendList![0]!.id }
  await given(tasks.submitTaskFeedback({ phone: wang!.phone, taskId, ...answer }, [files[0]!]))

  expect(await first(tasks.getTaskList({ phone, ...page }))).toMatchObject({
    id: taskId,
    feedbackNum: 1,
    sendNum: 2,
  })
  const { taskSendList: sends } = await given(tasks.getTaskDetail({ phone, taskId, type: 1 }))
  // The default covers a sending that has no answers, as the other organisation's may come without
  // a list.
  const { id } = sends!.flatMap(({ feedbackList = [] }) => feedbackList)[0]!
  expect(await given(tasks.getTaskFeedbackDetail({ phone, id }))).toMatchObject({
    feedbackInfo: '很顺利',
    orgName: org!.name,
    feedbackImgList: [{ fileName: 'a.jpg' }],
  })
  expect(await refusal(tasks.getTaskList({ phone: lin!.phone, ...page }))).toContain('没有任务权限')
})
