import { findUser, type User } from '../../data/users.ts'
import { platformKeysOf } from '../../data/platformKeys.ts'
import { coinTokens, createLogin, mallTokens, checkInTokens } from '../../data/tokens.ts'
import { requireFields, requireSignedFields } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const APPLICATION = 'cloud-application-o2o-user-h5'
/** Pages to which the user may return after the login. */
const RETURN_URL = new RegExp(
  `^https?://[^/]+/statics/${APPLICATION}/pages/couponCenter/couponDetail(?=[?#]|$)`,
)

const toUserInfo = ({ id, username, headimg }: User) => ({ id, username, headimg })

/**
 * Exchanges a ticket from the host app for a login. The status is 200 even if the ticket is invalid:
 * `msg` has the real status.
 */
function exchangeTicket({ edition, form }: MockRequest) {
  const { ticket, application, appkey, ryredirect } = form
  if (application !== APPLICATION) return new Rejection('应用不存在')
  if (!/^[0-9a-f]{32}$/.test(String(appkey))) return new Rejection('应用密钥无效')
  if (!RETURN_URL.test(String(ryredirect))) return new Rejection('回跳地址无效')

  const user = findUser(edition!, /^ticket-(\w+)$/.exec(String(ticket))?.[1])
  const msg = user
    ? { status: '200', ...createLogin(user.id), id: user.id, userInfo: toUserInfo(user) }
    : { status: '500', msg: '登录凭证无效或已过期' }
  return { status: '200', msg }
}

const exchangeWithFields = requireFields(
  'ticket openId application appkey ryredirect',
  exchangeTicket,
)

/**
 * Issues a token for the user who signed the request. `appKey` selects the platform that accepts the token.
 */
function issueToken({ edition, query }: MockRequest) {
  const { application, appKey, userId } = query
  const user = findUser(edition!, userId)
  if (!user) return { status: '500', msg: '用户未登录' }
  const owner = { edition: edition!, userId: user.id }
  const { mallKey, coinKey, checkInKey } = platformKeysOf(edition!)
  if (application === undefined && appKey === mallKey) {
    return { status: '200', utoken: mallTokens.issue(owner), lesseeCode: edition!.subdomain }
  }
  const tokens = { [coinKey]: coinTokens, [checkInKey]: checkInTokens }[String(appKey)]
  if (application !== 'cloud' || !tokens) return new Rejection('应用密钥无效')
  return { status: '200', token: tokens.issue(owner) }
}

/** Logins for the market, and tokens for the mall, the coin platform and the check-in platform. */
export default {
  'GET /shopapi/api/ryPlatform/getLoginToken': requireSignedFields('appKey userId', issueToken),
  /**
   * The signature is optional, because some pages send this request before they have the secret for
   * signatures.
   */
  'POST /shopapi/api/ryPlatform/loginExchangeDH'(request) {
    const isSigned = 'signature' in request.form
    const exchange = isSigned ? requireSignature(exchangeWithFields) : exchangeWithFields
    return exchange(request)
  },
} satisfies Routes
