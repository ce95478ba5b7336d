/*
 * Runs the user centre's API modules over real HTTP against a mock server on a local port. Before
 * all tests, the page's address and the edition's servers are pointed at that port and one account
 * becomes the user; before each test, the signing state is filled in for the same account. One
 * test walks through channels, files and member data. The other goes from refusal without tokens,
 * through an exchange of signed parameters, to answers once the tokens are kept.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { ResultPair } from 'kit/http'
import { VelmorClient } from 'kit/signing'
import { setUser } from 'kit/user'
import * as channels from '#api/channels'
import { saveUserTags } from '#api/interests'
import * as member from '#api/member'
import * as files from '#api/permissions'
import * as wallet from '#api/wallet'
import { signingIn } from '#components/sign-in/signIn'
import { edition } from '#editions'
import { cloud } from '#settings'
import { keepTokens } from '#tokens'
import { accounts } from '../../../mock/accounts'
import { editions } from '../../../mock/editions'
import { createMockServer, type Routes } from '../../../mock/server/server'

const site = editions.find(({ subdomain }) => subdomain === 'lurmos')!
const lin = accounts[0]!

// Vitest hoists this above the imports, so modules that look up the host or the site while they
// load already get these answers. Every user agent value but currentSiteId is empty.
vi.mock('kit/host/env', async (load) => ({
  ...(await load<object>()),
  isInHost: () => true,
  getUserAgentValue: (name: string) =>
    name === 'currentSiteId' ? import.meta.env.VITE_SITE_LURMOS : '',
}))

const families = import.meta.glob<Routes>('../../../mock/server/routes/**/*.ts', {
  eager: true,
  import: 'default',
})
const centre = createMockServer(80, Object.values(families))
/**
 * Requests arrive under localhost, so the site is handed over as a host name of its own.
 */
const server = createServer((request, response) =>
  centre.handleRequest(request, response, `${site.subdomain}.localhost`),
)
let subDomain = ''

beforeAll(async () => {
  // Port 0 lets the system pick a free one. It is known only once the server listens, so all
  // addresses built from it have to be set after this.
  await new Promise<void>((ready) => server.listen(0, 'localhost', ready))
  subDomain = `http://localhost:${(server.address() as AddressInfo).port}`
  const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } }
  // Relative addresses resolve against the page's own, so this sends them to the mock server.
  happyDOM.setURL(subDomain)
  const servers = ['mallApi', 'coinApi', 'signApi', 'signFiles'] as const
  for (const name of servers) edition[name] = subDomain
  cloud.value = { ...site, cloudBaseUrl: '', O2OBaseUrl: '' }
  setUser({ id: lin.id, info: { id: lin.id } })
})
beforeEach(() => {
  vi.stubEnv('VITE_RECOMMENDATION_API', subDomain)
  const state = {
    siteId: site.siteId,
    userId: lin.id,
    statusBarHeight: 0,
    clientSign: { sign: site.clientSign, subDomain },
  }
  VelmorClient.state = state
  // stateInit does nothing and useState hands out the object above, so what is signed belongs to
  // this account and site.
  vi.spyOn(VelmorClient, 'stateInit').mockResolvedValue()
  vi.spyOn(VelmorClient, 'useState').mockResolvedValue(state)
})
afterAll(() => {
  server.close()
})

/** What a call gives, which must not fail. */
async function given<Body>(call: Promise<ResultPair<Body>>) {
  const [body, error] = await call
  expect(error).toBeUndefined()
  return body as Body
}

test('the centre serves what the tab and its pages ask for', async () => {
  expect((await given(channels.getChannelInfo('user_common_tool'))).list).not.toHaveLength(0)
  expect((await given(channels.getCarouseljson('xc_user_task'))).list).not.toHaveLength(0)
  expect(await given(channels.getSitejsonInfo())).toMatchObject({ logo: expect.any(String) })
  expect(await given(channels.requestHotWords())).toContainEqual({ name: expect.any(String) })
  for (const read of Object.values(files)) await given<unknown>(read(lin.id))

  expect(await given(member.getUserIntegral(lin))).toMatchObject({ userId: lin.id })
  expect(await given(member.getMessageUnReadCount(lin))).toHaveProperty('unreadCount')
  expect((await given(member.getUserDefaultPortrait())).list).not.toHaveLength(0)
  // Has to come before the next call, which expects to read the same words back.
  await given(member.updateCitySignature(lin.id, '慢慢走'))
  expect(await given(member.getCityThirdUserInfo(lin))).toMatchObject({
    obj: { content: '慢慢走' },
  })
  const profile = { username: lin.name, occupation: '教师', hobby: '美食佳饮', comment: '慢慢走' }
  await given(member.updateUserInfo({ ...profile, headimg: `${subDomain}/face.svg` }))
  await given(saveUserTags({ tag: ['财经', '政治'], userId: lin.id, appId: 'device' }))
})

test('platforms know people by tokens, which the centre gives and they may refuse', async () => {
  // Both calls must run before keepTokens: they show the 406 that people without tokens get, and
  // are repeated below with tokens.
  expect((await wallet.getUserInfo())[1]).toMatchObject({ status: 406 })
  expect(await signingIn.load()).toMatchObject({ status: 406 })

  const exchange = async (params: object) =>
    given(wallet.requestUtokenInfo(await VelmorClient.getSignRequestParams(params)))
  // The app key decides whose token comes back. This exchange gives utoken and lesseeCode; the two
  // with an application give a token each, hence the renaming of the second.
  const { utoken, lesseeCode } = await exchange({ appKey: edition.mallKey })
  const application = 'cloud'
  const { token } = await exchange({ application, appKey: edition.coinKey })
  const { token: signToken } = await exchange({ application, appKey: cloud.value.cloudAppKey })
  keepTokens(lin.id, { utoken, lesseeCode, token, signToken })

  const { obj } = await given(wallet.getUserInfo())
  expect(obj?.cardAccountBalanceList).toContainEqual({ payType: 6, balance: 12.5 })
  expect(await given(wallet.myCoupon())).toMatchObject({ total: 3 })
  expect(await given(wallet.getStaticsInfo())).toMatchObject({ obj: { inviterId: 0 } })
  // A refusal lands in the second place of the pair, so this call can't go through given, which
  // expects no error.
  expect((await wallet.requestInvite('wrong', 'device'))[1]).toMatchObject({ status: '500' })
  // load resolves to its error, so undefined means success; the result itself is then in
  // signingIn.data.
  expect(await signingIn.load()).toBeUndefined()
  expect(signingIn.data.value).toMatchObject({ progress: { currentSign: expect.any(Number) } })
})
