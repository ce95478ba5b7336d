// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { accounts } from '../accounts.ts'
import { editions } from '../editions.ts'
import { platformsOf } from './data/platforms.ts'
import coins from './routes/market/coins.ts'
import shop from './routes/market/logins.ts'
import mall from './routes/market/wallets.ts'
import practice from './routes/practice/platform.ts'
import member from './routes/user/members.ts'
import signing from './routes/user/signing.ts'
import { createCentre } from './server.ts'
import { signatureOf } from './signature.ts'

const site = editions.find(({ host }) => host === 'lurmos')!
const { mallKey, coinKey, signKey } = platformsOf(site)
const [lin, chen] = accounts.map(({ id }) => id) as [string, string]

let host = ''
const centre = createCentre(80, [coins, mall, member, practice, shop, signing])
const server = createServer((request, response) => centre.answer(request, response, host))
beforeAll(() => new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready)))
afterAll(() => {
  server.close()
})

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- every call has fields of its own
async function ask(address: string, body?: object, headers = {}): Promise<any> {
  const [name, ...path] = address.split('/')
  host = `${name}.localhost`
  const isForm = body instanceof URLSearchParams
  const answer = await fetch(
    `http://127.0.0.1:${(server.address() as AddressInfo).port}/${path.join('/')}`,
    {
      ...(body && { method: 'POST', body: isForm ? body : JSON.stringify(body) }),
      headers: { ...(!isForm && { 'content-type': 'application/json' }), ...headers },
    },
  )
  return answer.json()
}

function sign(userId: string, given = {}) {
  const fields = { siteId: site.siteId, userId, currentTimeMillis: Date.now(), ...given }
  return { ...fields, signature: signatureOf(fields, site.clientSign) }
}

/** Exchanges what the host app completes, as the personal tab does. */
async function tokenFor(userId: string, data: object) {
  const completed = await ask('lurmos/native/publicParams', { data, userId, appId: 'phone' })
  return ask(`lurmos/shopapi/api/ryPlatform/getLoginToken?${new URLSearchParams(completed)}`)
}

const statisticsFor = (userId: string, token: string) =>
  ask('market.lurmos/newCoinApi3/clapi/statistics/getStaticsInfo', sign(userId), { token })

test('a token is good for one person and one platform', async () => {
  const { token } = await tokenFor(lin, { application: 'cloud', appKey: coinKey })
  const other = await tokenFor(lin, { application: 'cloud', appKey: signKey })
  expect(await statisticsFor(lin, token)).toMatchObject({ obj: { todayCoin: 36, inviterId: 0 } })
  expect(await statisticsFor(chen, token)).toMatchObject({ status: '406' })
  expect(await statisticsFor(lin, other.token)).toMatchObject({ status: '406' })
})

test('a payment lowers the balance', async () => {
  const { utoken, lesseeCode } = await tokenFor(lin, { appKey: mallKey })
  const readBalance = async () => {
    const headers = { utoken, lesseeCode }
    const { obj } = await ask('market.lurmos/baseapi/ulapi/getUserInfo', {}, headers)
    return obj.cardAccountBalanceList.at(-1).balance
  }
  const wallet =
    'o2o.lurmos/statics/cloud-application-o2o-user-h5/pages/customization/medran/wallet/home'
  expect(await readBalance()).toBe(12.5)
  await ask(wallet, { reader: `token-${lin}`, action: 'pay' })
  expect(await readBalance()).toBe(7.5)
  expect(await ask(wallet, { reader: '', action: 'pay' })).toEqual({ said: '请先登录' })
})

test('a signed day is signed', async () => {
  const { token } = await tokenFor(chen, { application: 'cloud', appKey: signKey })
  const [, activity] = await ask(`sign-files/sign/activity/${site.cloudAppId}/publish/index.json`)
  const readState = async () => {
    const form = new URLSearchParams(sign(chen, { id: activity.id }) as never)
    return (await ask('signing/signapi/sign/getSimpleInfoById', form, { token })).obj
  }
  expect(await readState()).toMatchObject({ currentSign: 0, continuityDays: 0 })
  const opened = { reader: `token-${chen}`, action: 'open', type: '1', activityId: activity.id }
  const open = () =>
    ask('lurmos/statics/cloud-signIn-h5/index.html', { ...opened, cid: site.cloudAppId })
  expect([(await open()).said, (await open()).said]).toEqual(['签到成功', '今天已经签到了'])
  expect(await readState()).toMatchObject({ currentSign: 1, continuityDays: 1 })
})

test('only its owner sees a new name until the editors let it pass', async () => {
  const profile = { headimg: '', occupation: '医生', hobby: '', comment: '' }
  const save = (username: string) =>
    ask('lurmos/memberapi/api/member/updateUserInfo', sign(chen, { ...profile, username }))
  const readChen = async () =>
    (await ask('lurmos/native/members')).find(({ id }: { id: string }) => id === chen)

  expect(await save('管理员')).toMatchObject({ status: '500' })
  await save('跑步的陈')
  expect(await readChen()).toMatchObject({
    username: '陈志远',
    usernameStatus: 1,
    usernameUnaudit: '跑步的陈',
    occupation: '医生',
  })
  await ask('lurmos/native/approve', {})
  expect(await readChen()).toMatchObject({ username: '跑步的陈', usernameStatus: 0 })
})
