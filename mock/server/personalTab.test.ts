// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { accounts } from '../accounts.ts'
import { editions } from '../editions.ts'
import { platformKeysOf } from './data/platformKeys.ts'
import coins from './routes/market/coins.ts'
import logins from './routes/market/logins.ts'
import wallets from './routes/market/wallets.ts'
import practice from './routes/practice/platform.ts'
import dailyCheckIn from './routes/user/dailyCheckIn.ts'
import members from './routes/user/members.ts'
import { createMockServer } from './server.ts'
import { signatureOf } from './signature.ts'

const edition = editions.find(({ subdomain }) => subdomain === 'lurmos')!
const { mallKey, coinKey, checkInKey } = platformKeysOf(edition)
/**
 * Needs at least two accounts. Payments are made as `lin`; the check-in and the new name belong to
 * `chen`, so these tests don't change each other's user.
 */
const [lin, chen] = accounts.map(({ id }) => id) as [string, string]

/**
 * Host name for the next request. `request` sets it and the HTTP server reads it when the request
 * arrives, so requests to different hosts must be awaited one after another. In parallel, one
 * could be handled under the host name of the other.
 */
let hostname = ''
const mockServer = createMockServer(80, [coins, wallets, members, practice, logins, dailyCheckIn])
const httpServer = createServer((request, response) =>
  mockServer.handleRequest(request, response, hostname),
)
beforeAll(() => new Promise<void>((ready) => httpServer.listen(0, '127.0.0.1', ready)))
afterAll(() => {
  httpServer.close()
})

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each response has fields of its own
async function request(serverAndPath: string, body?: object, headers = {}): Promise<any> {
  // The part before the first slash is the server: `market.lurmos/baseapi/ulapi/getUserInfo`
  // becomes the host `market.lurmos.localhost` and the path `/baseapi/ulapi/getUserInfo`.
  const [server, ...path] = serverAndPath.split('/')
  hostname = `${server}.localhost`
  // For a form, `fetch` sets the content type itself. Other bodies are sent as JSON, and even `{}`
  // counts as a body and makes it a POST request.
  const isForm = body instanceof URLSearchParams
  const response = await fetch(
    `http://127.0.0.1:${(httpServer.address() as AddressInfo).port}/${path.join('/')}`,
    {
      ...(body && { method: 'POST', body: isForm ? body : JSON.stringify(body) }),
      headers: { ...(!isForm && { 'content-type': 'application/json' }), ...headers },
    },
  )
  return response.json()
}

function signFields(userId: string, data = {}) {
  // The signature covers `data` and the time as well, so pass extra fields in here instead of
  // adding them to the result.
  const fields = { siteId: edition.siteId, userId, currentTimeMillis: Date.now(), ...data }
  return { ...fields, signature: signatureOf(fields, edition.clientSign) }
}

/** Requests a token with parameters that the host app signed, as the personal tab does. */
async function requestToken(userId: string, data: object) {
  // Takes two steps: the native endpoint returns the signed parameters, which then become the
  // query of the token request.
  const params = await request('lurmos/native/publicParams', { data, userId, appId: 'phone' })
  return request(`lurmos/shopapi/api/ryPlatform/getLoginToken?${new URLSearchParams(params)}`)
}

const requestStatistics = (userId: string, token: string) =>
  request('market.lurmos/newCoinApi3/clapi/statistics/getStaticsInfo', signFields(userId), {
    token,
  })

test('a token is only valid for one user and one platform', async () => {
  const { token } = await requestToken(lin, { application: 'cloud', appKey: coinKey })
  // Differs from the first token only in `appKey`, so its refusal below is due to the platform and
  // not to the user.
  const signInToken = await requestToken(lin, { application: 'cloud', appKey: checkInKey })
  expect(await requestStatistics(lin, token)).toMatchObject({
    obj: { todayCoin: 36, inviterId: 0 },
  })
  expect(await requestStatistics(chen, token)).toMatchObject({ status: '406' })
  expect(await requestStatistics(lin, signInToken.token)).toMatchObject({ status: '406' })
})

test('a payment lowers the balance', async () => {
  const { utoken, lesseeCode } = await requestToken(lin, { appKey: mallKey })
  const loadBalance = async () => {
    const headers = { utoken, lesseeCode }
    const { obj } = await request('market.lurmos/baseapi/ulapi/getUserInfo', {}, headers)
    // The balance is read from the last entry of the list.
    return obj.cardAccountBalanceList.at(-1).balance
  }
  const wallet =
    'o2o.lurmos/statics/cloud-application-o2o-user-h5/pages/customization/medran/wallet/home'
  // The payment takes 5 from the initial balance of 12.5. Another payment by `lin` before this
  // test would break both numbers.
  expect(await loadBalance()).toBe(12.5)
  await request(wallet, { userToken: `token-${lin}`, action: 'pay' })
  expect(await loadBalance()).toBe(7.5)
  expect(await request(wallet, { userToken: '', action: 'pay' })).toEqual({ message: '请先登录' })
})

test('the daily check-in counts once', async () => {
  const { token } = await requestToken(chen, { application: 'cloud', appKey: checkInKey })
  // Skips the first activity in the index and uses the second.
  const [, activity] = await request(
    `sign-files/sign/activity/${edition.cloudAppId}/publish/index.json`,
  )
  const loadCheckInProgress = async () => {
    // The cast is needed because the fields include a number, while the type of `URLSearchParams`
    // expects strings. It converts them itself.
    const form = new URLSearchParams(signFields(chen, { id: activity.id }) as never)
    return (await request('signing/signapi/sign/getSimpleInfoById', form, { token })).obj
  }
  expect(await loadCheckInProgress()).toMatchObject({ currentSign: 0, continuityDays: 0 })
  const openRequest = {
    userToken: `token-${chen}`,
    action: 'open',
    type: '1',
    activityId: activity.id,
  }
  const openSignInPage = () =>
    request('lurmos/statics/cloud-signIn-h5/index.html', {
      ...openRequest,
      cid: edition.cloudAppId,
    })
  // The items are evaluated in order, so the second visit starts after the first has been
  // answered.
  expect([(await openSignInPage()).message, (await openSignInPage()).message]).toEqual([
    '签到成功',
    '今天已经签到了',
  ])
  expect(await loadCheckInProgress()).toMatchObject({ currentSign: 1, continuityDays: 1 })
})

test('a new name replaces the old one when it is approved', async () => {
  const profile = { headimg: '', occupation: '医生', hobby: '', comment: '' }
  const saveName = (username: string) =>
    request(
      'lurmos/memberapi/api/member/updateUserInfo',
      signFields(chen, { ...profile, username }),
    )
  const loadChen = async () =>
    (await request('lurmos/native/members')).find(({ id }: { id: string }) => id === chen)

  expect(await saveName('管理员')).toMatchObject({ status: '500' })
  await saveName('跑步的陈')
  // The occupation changes at once, while the new name waits in `usernameUnaudit` and the old one
  // stays visible.
  expect(await loadChen()).toMatchObject({
    username: '陈志远',
    usernameStatus: 1,
    usernameUnaudit: '跑步的陈',
    occupation: '医生',
  })
  await request('lurmos/native/approve', {})
  expect(await loadChen()).toMatchObject({ username: '跑步的陈', usernameStatus: 0 })
})
