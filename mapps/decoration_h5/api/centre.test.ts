import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { ResultPair } from 'kit/http'
import { setUser } from 'kit/user'
import * as activities from '#api/activities'
import * as channels from '#api/channels'
import * as community from '#api/community'
import { getTokenInfo, loginExchange } from '#api/login'
import * as offers from '#api/offers'
import { getDecorationPageJson, getJsonData } from '#api/page'
import * as places from '#api/places'
import * as services from '#api/services'
import { blocksOf } from '#assembly'
import { lesseeCode } from '#tenant'
import { accounts } from '../../../mock/accounts'
import { editions } from '../../../mock/editions'
import { createMockServer, type Routes } from '../../../mock/server/server'

vi.mock('#variant', () => ({ variant: { shopUrl: '', liveUrl: '', tokenApi: '' } }))
vi.mock('kit/signing', () => ({ VelmorClient: { setUserId() {} } }))

const site = editions.find(({ subdomain }) => subdomain === 'rownel')!
const lin = accounts[0]!
const families = import.meta.glob<Routes>('../../../mock/server/routes/**/*.ts', {
  eager: true,
  import: 'default',
})
const centre = createMockServer(80, Object.values(families))
const server = createServer((request, response) => {
  const isLive = request.url!.startsWith('/liveapi/')
  void centre.handleRequest(request, response, `${isLive ? 'live' : site.subdomain}.localhost`)
})

beforeAll(async () => {
  await new Promise<void>((ready) => server.listen(0, 'localhost', ready))
  const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } }
  happyDOM.setURL(`http://localhost:${(server.address() as AddressInfo).port}/`)
})
beforeEach(() => setUser({ id: lin.id }))
afterAll(() => {
  server.close()
})

/** What a call gives, which must not fail. */
async function given<Body extends object>(call: Promise<ResultPair<Body>>) {
  const [body, error] = await call
  expect(error).toBeUndefined()
  expect(Number((body as { status?: number }).status ?? 200)).toBe(200)
  return body as Body
}

/** The first entry of a list, which must have some. */
async function first<Row>(call: Promise<ResultPair<{ list?: Row[] }>>) {
  const { list } = await given(call)
  expect(list!.length).toBeGreaterThan(0)
  return list![0]!
}

const page = { pageNum: 1, pageSize: 10 }
const sorted = { ...page, sortName: 7, sortType: 2 }

test('a page is found by its code alone, whatever that holds', async () => {
  const found = await given(getDecorationPageJson('all'))
  expect(blocksOf(found).length).toBe(22) // one of 23 is null
  lesseeCode.value = found.data!.lesseeCode!
  for (const code of ['..', '.', '../page-composer/all', 'all/assembly_content.json?']) {
    const [, error] = await getDecorationPageJson(code)
    expect(error, code).toBeDefined()
  }
})

test('the site signs every call by what it says of itself', async () => {
  const post = await first(community.getAllContentList(page))
  await given(community.addPraise(post.id))
  const { praiseContentList } = await given(community.getUserFollowLikeList())
  expect(praiseContentList!.map(String)).toContain(String(post.id))
  await given(community.delPraise(post.id))

  const plate = await first(community.getHotPlateList(page))
  await given(community.getPlateContentList({ ...page, plateId: plate.id }))
  await first(community.batchGetPlateInfo(String(plate.id)))
  await given(community.relatePlate(plate.id))
  await first(community.getPlateListByUser())
  await given(community.cancelRelatePlate(plate.id))
  const topic = await first(community.getTopicRankIndex(10))
  await given(community.getContentByTopic({ ...page, topicId: topic.id }))
  await first(community.batchGetTopicInfo(String(topic.id)))
  const here = { latitude: 30.57, longitude: 104.06, scopeCodes: 'culture' }
  await first(places.getLocationListPage({ ...page, ...here }))
  const { id } = await first(community.queryPage(page))
  await given(
    community.saveQuestionAndAnswer({ cityQuestionAndAnswerId: id, optionsOne: 1, optionsTwo: '' }),
  )
})

test('channels, services and what is near are served', async () => {
  await first(channels.fetchChannelList('wenlv'))
  const { id = '' } = await given(channels.fetchChannelJson('wenlv'))
  await first(channels.getChannelListPage({ ...page, channelId: id }))
  const labelled = { ...page, channelId: id, siteId: site.siteId }
  await given(activities.searchByLabel(labelled))
  await given(activities.labelSearchOf('searchTyTimeByLabel')!(labelled))
  expect(activities.labelSearchOf('constructor')).toBeUndefined()
  await given(
    activities.hotPoint({ channelId: id, startDate: '2026-03-01', endDate: '2026-03-31' }),
  )
  const licences = await given(services.requestIcList())
  await given(services.requestIcDetail(licences[0]!.code))
  await given(places.getHomeAddressData())
  await given(places.getWeatherData('101010100'))
  await given(getJsonData<object>('/json/composer/lives.json'))
})

test('the shops know their tenant', async () => {
  const goods = await first(offers.customGoodsSearchDianShang(sorted))
  expect(goods.goodsSn).toBeTruthy()
  await first(offers.customGoodsSearchDaoDian(sorted))
  const merchants = { ...page, orderType: 1, latitude: 0, longitude: 0, tagName: '' }
  await first(offers.customSearchMerchant(merchants))
  await first(offers.findCouponPage(page))
  const { obj } = await given(offers.batchQueryActivity({ 6101: { goodsNum: 6 } }))
  expect(obj![6101]!.goods).toHaveLength(6)
  await given(activities.findNewPage({ ...page, typeIds: [91, 95], activityDate: '2026-03-12' }))
})

test('a ticket stands for its reader, and for nobody when it is refused', async () => {
  const login = (await loginExchange(`ticket-${lin.id}`, 'open-1'))!
  expect(login.id).toBe(lin.id)
  expect((await given(getTokenInfo(login))).obj).toBeTruthy()
  expect(await loginExchange('nobody', 'open-1')).toBeUndefined()
})
