import { findEdition, type Edition } from '../../../editions.ts'
import { createActionPage, type ActionPageState } from '../../actionPage.ts'
import { platformKeysOf } from '../../data/platformKeys.ts'
import { addAmount, purseOf } from '../../data/purses.ts'
import { coinTokens } from '../../data/tokens.ts'
import { requireFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes, type Handler } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

type Purse = ReturnType<typeof purseOf>

/** Editions that use version 3 of the coin platform's API. The others use version 2. */
const VERSION_3_EDITIONS = ['lurmos', 'orbeln', 'pelsor', 'umbris']

/** Passes the user's purse to the handler. The token must belong to the user who signed the request. */
const withPurse = (handler: (purse: Purse, request: MockRequest) => unknown): Handler =>
  requireSignature((request) => {
    const owner = coinTokens.findOwner(request.headers.token)
    const isOwner =
      owner?.userId === userIdOf(request) && owner.edition.siteId === request.json.siteId
    if (!isOwner) return { status: '406', msg: 'token 已失效' }
    return handler(purseOf(owner.edition, owner.userId), request)
  })

const getStatistics = (version: 2 | 3) =>
  withPurse(({ todayCoin, cash: balance, inviterId }, { json }) => {
    const isVersion3 = VERSION_3_EDITIONS.includes(findEdition(json.siteId)!.subdomain)
    if (isVersion3 !== (version === 3)) return new Rejection('站点不在这个版本的平台上')
    return { status: '200', obj: { todayCoin, balance, inviterId } }
  })

/** The only invitation code that is valid, and the id of the user who sent it. */
const INVITATION_CODE = 'LG2027'
const INVITER_ID = 8

const acceptInvitation = withPurse((purse, { json, headers }) => {
  if (!headers.dn) return new Rejection('缺少设备号')
  if (purse.inviterId) return { status: '500', msg: '您已填写过邀请码' }
  if (json.inviteCode !== INVITATION_CODE) return { status: '500', msg: '邀请码不存在' }
  purse.inviterId = INVITER_ID
  return { status: '200', msg: '邀请成功' }
})

/** First part of the coin mall's folder, which is `<name>-coins-h5`. */
const MALL_NAMES: Record<string, string> = { lurmos: 'lrm', orbeln: 'obz' }
const mallNameOf = ({ subdomain }: Edition) => MALL_NAMES[subdomain] ?? 'earn'

const REWARD = 10

function runCoinAction(
  { edition, params, json }: MockRequest,
  userId: string,
): ActionPageState | Rejection {
  if (params.mall !== mallNameOf(edition!)) return new Rejection('没有这个商城')
  if (json.appId !== platformKeysOf(edition!).coinApp) return new Rejection('应用不存在')
  const purse = purseOf(edition!, userId)
  let message = ''
  if (json.action === 'earn') {
    purse.todayCoin = addAmount(purse.todayCoin, REWARD)
    message = `获得 ${REWARD} 金币`
  }
  if (json.action === 'cash') {
    message = purse.cash < 1 ? '不足 1 元' : '已提现 1 元'
    if (purse.cash >= 1) purse.cash = addAmount(purse.cash, -1)
  }
  return {
    message,
    rows: [
      ['今日金币', purse.todayCoin],
      ['现金收益', purse.cash],
    ],
    actions: { earn: '完成一个任务', cash: '提现 1 元' },
  }
}

/** The coin platform: coins that users earn and cash out, and invitations. */
export default {
  'POST */newCoinApi2/clapi/statistics/getStaticsInfo': getStatistics(2),
  'POST */newCoinApi3/clapi/statistics/getStaticsInfo': getStatistics(3),
  'POST */newCoinApi3/clapi/invite/invite': requireFields('inviteCode', acceptInvitation),

  ...createActionPage('*/statics/:mall-coins-h5/index.html', '金币商城', runCoinAction),
  ...createActionPage('*/statics/:mall-coins-h5/', '金币商城', runCoinAction),
} satisfies Routes
