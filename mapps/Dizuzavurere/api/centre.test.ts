import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import type { ResultPair } from 'kit/http'
import { setUser } from 'kit/user'
import { accounts } from '../../../stand-in/accounts'
import { createCentre, type Family } from '../../../stand-in/centre'
import * as activities from '#api/activities'
import { pagesOf } from '#api/answer'
import * as areas from '#api/areas'
import { getCenterBaseList } from '#api/bases'
import * as messages from '#api/messages'
import * as news from '#api/news'
import * as orders from '#api/orders'
import * as shows from '#api/shows'
import { queryEnterList } from '#api/signing'
import * as stations from '#api/stations'
import { getVolunteerGroupList } from '#api/teams'
import { uploadActivityCover, uploadWishImages } from '#api/uploads'
import { fetchCpcUserInfo } from '#api/user'
import * as volunteers from '#api/volunteers'
import { searchWish } from '#api/wishes'

vi.mock('kit/signedRequest', () => ({ centre: () => {} }))

const [lin, chen] = accounts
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
  setUser({ id: lin!.id, info: { id: lin!.id, phoneNum: lin!.phone } })
})
afterAll(() => void server.close())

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
  await given(queryEnterList({ ...page, activityId: activity.id, state: 2 }))
  await first(getVolunteerGroupList({ ...page, cLesseeId: lesseeId, groupType: '1' }))

  const area = { ...page, lesseeId, cLesseeId: lesseeId }
  await first(shows.getShowList(area))
  await first(shows.searchShow({ ...area, keyword: '重阳' }))
  await first(shows.getMyShowList({ ...area, objIds: vtGroup!.id }))
  await first(shows.getPlanList(area))
  await first(searchWish({ ...page, cLesseeId: lesseeId, keyword: '鞋' }))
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
