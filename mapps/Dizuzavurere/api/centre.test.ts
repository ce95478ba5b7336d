import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { ResultPair } from 'kit/http'
import { setUser } from 'kit/user'
import { accounts } from '../../../stand-in/accounts'
import { createCentre, type Family } from '../../../stand-in/centre'
import { cases } from '../../../stand-in/centre/records/practice/activities'
import { listReviews, review } from '../../../stand-in/centre/records/practice/reviews'
import * as activities from '#api/activities'
import { pagesOf } from '#api/answer'
import * as areas from '#api/areas'
import { getCenterBaseList } from '#api/bases'
import * as messages from '#api/messages'
import * as news from '#api/news'
import * as orders from '#api/orders'
import * as shows from '#api/shows'
import * as love from '#api/love'
import { getMyFollow, queryByFollow, queryShareContent } from '#api/circle'
import * as signing from '#api/signing'
import * as stations from '#api/stations'
import * as teams from '#api/teams'
import { uploadActivityCover, uploadWishImages } from '#api/uploads'
import { fetchCpcUserInfo } from '#api/user'
import * as volunteers from '#api/volunteers'
import * as wishes from '#api/wishes'

vi.mock('kit/signedRequest', () => ({ centre: () => {} }))

const [lin, chen, wang] = accounts
const families = import.meta.glob<Family>('../../../stand-in/centre/*.ts', {
  eager: true,
  import: 'default',
})
const centre = createCentre(80, Object.values(families))
const server = createServer((request, response) => {
  const isContent = /^\/(json|contentapi)\//.test(request.url!)
  const host = `${isContent ? 'rownel' : 'practice'}.localhost`
  Object.assign(request.headers, {
    host,
    origin: `http://rownel.localhost`,
    referer: `http://${host}/`,
  })
  void centre.answer(request, response, host)
})

beforeAll(async () => {
  await new Promise<void>((ready) => server.listen(0, 'localhost', ready))
  const address = `http://localhost:${(server.address() as AddressInfo).port}`
  const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } }
  happyDOM.setURL(address)
  vi.stubEnv('VITE_PRACTICE_SERVER', address)
})
beforeEach(() => logIn(lin))
afterAll(() => void server.close())

const logIn = ({ id, phone }: (typeof accounts)[number] = lin!) =>
  setUser({ id, info: { id, phoneNum: phone } })

/** Why the platform doesn't do something. */
const refusal = async (call: Promise<ResultPair<unknown>>) => (await call)[1]?.msg

/** What a call gives, which must not fail. */
async function given<Body>(call: Promise<ResultPair<Body>>) {
  const [body, error] = await call
  expect(error).toBeUndefined()
  return body as Body
}

const page = { pageNum: 1, pageSize: 10 }
const first = async <Row>(call: Promise<ResultPair<{ list?: Row[] }>>) => {
  const { list } = await given(call)
  expect(list!.length).toBeGreaterThan(0)
  return list![0]!
}

test('a refusal is a failure with the reason that the platform gives', async () => {
  const { lesseeId } = (await given(areas.getAreaList())).areas![0]!
  const load = pagesOf(volunteers.getVolunteerList, { cLesseeId: lesseeId })
  const { rows, more } = (await load(1, 20)) as {
    rows: volunteers.VolunteerPerson[]
    more: boolean
  }
  expect(more).toBe(true)
  await given(volunteers.followVt(rows[3]!.vtId!, 1))
  const [, error] = await volunteers.followVt(rows[5]!.vtId!, 1)
  expect(error).toMatchObject({ msg: '对方已关闭关注' })
  const again = (await load(1, 20)) as { rows: volunteers.VolunteerPerson[] }
  expect(again.rows[3]!.isSubcribe).toBe(1)
  expect(again.rows[5]!.isSubcribe).toBe(0)
})

test('a picture is kept where it belongs', async () => {
  const { lesseeId } = (await given(areas.getAreaList())).areas![0]!
  const file = new File(['x'], 'a.jpg')
  expect(await uploadWishImages(lesseeId)(file, false, {})).toMatchObject({
    id: expect.any(String),
  })
  expect(await uploadActivityCover(lesseeId)(file, false, {})).toMatchObject({
    path: expect.any(String),
  })
  await expect(uploadWishImages('')(file, false, {})).rejects.toMatchObject({
    msg: '缺少所属地区',
  })
})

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
  await first(activities.queryMyActivity({ ...page, managerId: chen!.id }))
  await first(activities.queryMyJoinActivity({ ...page, volunteerId: vt!.id }))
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
  await first(getCenterBaseList({ ...page, cLesseeId: lesseeId }))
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

test('the news go on where the published ones end', async () => {
  const channel = await given(news.loadChannelConfigByCode())
  const [going, ending, link] = channel.list!
  const published = await given(news.loadNewsListJson(going!.jsonPath!))
  expect(published.list).toHaveLength(50)
  expect((await given(news.loadNewsListJson(ending!.jsonPath!))).list).toHaveLength(49)
  expect(link!.channelType).toBe(5)
  const further = await given(
    news.loadNewsPageList({ pageNum: 6, pageSize: 10, channelId: going!.id }),
  )
  const known = new Set(published.list!.map(({ id }) => id))
  expect(further.list!.filter(({ id }) => !known.has(id)).length).toBeGreaterThan(0)
  await first(news.loadCivilizationCarousel())
  await first(news.loadNewsStyleCardJson(channel.styleCardJsonPath!))
  await first(news.loadNewsPageListByCode({ ...page, channelCode: 'wenmingpai' }))
  await first(news.loadAllChannelContents({ ...page, channelCode: news.NEWS, keyword: '社区' }))
})

const region = { regionFirst: '临江区', regionFirstCode: '360101' }
const where = { ...region, region: '临江区', address: '滨江路1号' }
const contact = { contacts: '王秀兰', contactNumber: wang!.phone }

test('an application is rejected, corrected and approved; then its author takes part', async () => {
  logIn(wang)
  expect(await given(volunteers.getVtApplyDetail())).toEqual({})
  const [centre] = (await stations.getOrgListByPid())!
  expect((await stations.getOrgListByPid(centre!.id))!.length).toBeGreaterThan(0)
  const application = {
    ...{ userName: wang!.name, idCard: '36010319600615123X', phone: wang!.phone, gender: 2 },
    ...{ birth: '1960-06-15', politicalAffiliation: '4', topDegree: '2', volunteerType: '3' },
    ...{ skill: '剪纸', ...region, orgId: centre!.id, orgName: centre!.name },
  }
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
  const { vt } = await given(fetchCpcUserInfo(wang!.phone))
  const own = { volunteerId: vt!.id }
  expect(await given(volunteers.getVtDetail(vt!.id))).toMatchObject({ idCard: application.idCard })
  await given(signing.signUp({ ...own, activityId: cases.lastPlace!.id }))
  const open = { ...own, activityId: cases.open!.id }
  await given(signing.signUp(open))
  expect(await given(signing.isEnter(open))).toMatchObject({ enterState: 1 })
  expect(await refusal(signing.signUp({ ...own, activityId: cases.full!.id }))).toContain('来晚了')

  const team = await first(teams.getVolunteerGroupList({ ...page, cLesseeId: vt!.lesseeId }))
  await given(teams.joinVtGroup({ vtGroupId: team.id, vtId: vt!.id, vtName: wang!.name }))
  expect(await given(teams.getVtGroupDetail(team.id))).toMatchObject({ inGroup: 1 })
})

test('who is there signs in and out, and the minutes are kept', async () => {
  const { vt } = await given(fetchCpcUserInfo(lin!.phone))
  const at = (name: string) => ({ activityId: cases[name]!.id, volunteerId: vt!.id })
  const sign = async (name: string) => {
    const { status } = await given(signing.doSign({ ...at(name), lat: 25.0453, lon: 102.7097 }))
    return Number(status)
  }
  expect(await sign('here')).toBe(200)
  const { firstSignTime, lastSignTime } = await given(signing.queryTodaySign(at('here')))
  expect([firstSignTime, lastSignTime]).toEqual([expect.any(String), undefined])
  expect(await sign('here')).toBe(200)
  expect(await first(signing.querySignByVolunteer(at('here')))).toMatchObject({ serviceTime: 1 })
  const codes = ['there', 'pending', 'over', 'offline', 'early'].map(sign)
  expect(await Promise.all(codes)).toEqual([50011, 50010, 50012, 50013, 500])

  const all = { ...page, volunteerId: vt!.id, pageSize: 30, startTime: '', endTime: '' }
  expect(await given(signing.queryVolunteerSign(all))).toMatchObject({ hasNext: true })
})

test('an activity is written, handed in and joined, and its manager decides', async () => {
  logIn(chen)
  const { org } = await given(fetchCpcUserInfo(chen!.phone))
  const activity = {
    ...{
      title: '元宵灯谜会',
      type: '2',
      target: '附近居民',
      introduce: '',
      ...where,
      placeName: '公园',
    },
    ...{ contacts: chen!.name, contactNumber: chen!.phone, recruitNum: 8 },
    ...{ startTimeStr: '2099-02-01 18:00:00', endTimeStr: '2099-02-01 21:00:00' },
    isRecruit: 1,
    ...{ cover: 'https://static.velmor.example/a.jpg', regionLevel: '1', createrType: '3' },
    ...{ managerId: chen!.id, managerName: chen!.name, orgId: org!.id, orgName: org!.name! },
  } as const
  const { id } = await given(activities.createActivity(activity))
  await given(activities.updateActivity({ ...activity, id: id!, title: '元宵灯谜会（改期）' }))
  await given(activities.submitActivity(id!))
  expect(await refusal(activities.submitActivity(id!))).toContain('请勿重复操作')
  review(id!, true)
  expect(await given(activities.queryActivityDetail(id!))).toMatchObject({
    ...{ title: '元宵灯谜会（改期）', state: 2, status: '200', startTime: activity.startTimeStr },
  })

  const waiting = { ...page, activityId: cases.open!.id, state: 1 }
  const { id: enrolment } = await first(signing.queryEnterList(waiting))
  await given(signing.examineEnter({ id: enrolment!, state: 3, opinion: '人手已够' }))
  const rejected = await first(signing.queryEnterList({ ...waiting, state: 3 }))
  expect(rejected.vtId).toBeTruthy()
})

test('a wish is made, granted by somebody else and rated', async () => {
  const { lesseeId } = (await given(areas.getAreaList())).areas![0]!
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
  const { id: wishId } = await first(wishes.getMyWishList(page))
  review(wishId, true)

  logIn(lin)
  const { vt } = await given(fetchCpcUserInfo(lin!.phone))
  const claim = { wishId, claimId: lin!.id, volunteerId: vt!.id }
  await given(wishes.claimWish(claim))
  expect(await refusal(wishes.claimWish(claim))).toContain('已被他人认领')
  const report = { wishId, content: '教会了', volunteerId: vt!.id, volunteerName: lin!.name }
  const sender = { volunteerPortrait: '', volunteerContactNumber: lin!.phone, lesseeId, pics: '' }
  await given(wishes.feedbackWish({ ...report, ...sender }))
  const { feedbackList } = await given(wishes.getWishInfo(wishId))
  review((feedbackList![0] as { id: string }).id, true)
  expect(await first(wishes.getMyClaimWishList({ ...page, volunteerId: vt!.id }))).toMatchObject({
    claimState: 4,
  })

  logIn(chen)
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
  const { loveMember } = await given(fetchCpcUserInfo(wang!.phone))
  const { id: memberId } = loveMember!
  review(memberId, true)
  await given(love.modifyLoveMember({ ...form, id: memberId, introduce: '想多帮忙' }))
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
  const { id: loveId } = await first(love.getMyLoveList({ ...page, lesseeId, memberId }))
  review(loveId, true)
  expect(await first(love.getLoveList({ ...page, cLesseeId: lesseeId }))).toMatchObject({
    id: loveId,
  })

  logIn(lin)
  await given(love.addVisitCount(loveId))
  expect(await given(love.praiseLove({ loveId, lesseeId }, true))).toMatchObject({ praiseCount: 1 })
  const comment = { loveId, lesseeId, userPhone: '', userName: lin!.name, userPortrait: '' }
  await given(love.addLoveComment({ ...comment, content: '100%', level: 1 }))
  const talk = { ...page, loveId, childSize: 2 }
  expect((await given(love.getLoveCommentList(talk))).list).toEqual([])
  listReviews()
    .filter(({ title }) => title === '100%')
    .forEach(({ decide }) => decide(true))
  const { id: firstCommentId } = await first(love.getLoveCommentList(talk))
  const reply = { content: '谢谢', level: 2, firstCommentId, replyId: firstCommentId } as const
  await given(love.addLoveComment({ ...comment, ...reply }))
  await given(love.praiseLoveComment({ commentId: firstCommentId, loveId, lesseeId }, true))
  await given(love.getLoveChildCommentList({ ...page, commentId: firstCommentId }))
  expect(await given(love.getLoveInfo(loveId))).toMatchObject({ commentNum: 1, isPraise: 1 })
})

test('a team and its leader, shows and the circle', async () => {
  const { vt, vtGroup } = await given(fetchCpcUserInfo(lin!.phone))
  const { id: vtGroupId, name } = vtGroup!
  const waiting = { ...page, status: 1, vtGroupId }
  const { id: applyId } = await first(teams.getVtGroupApplyList(waiting))
  await given(teams.auditVtGroupApply({ applyId, pass: 1, userName: lin!.name }))
  const { list: members } = await given(teams.getMyVtGroupMemberList({ ...page, vtGroupId }))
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
  const plan = await first(shows.getPlanList(query))
  await given(shows.praiseShow('plan', plan, true))
  await given(shows.getShowInfo('plan', plan.id))

  await first(getMyFollow(page))
  await first(queryByFollow({ ...page, isParty: 2 }))
  await first(queryShareContent(page))
  await first(orders.queryServiceByVolId({ ...page, isParty: 2, volunteerId: vtGroupId }))
})
