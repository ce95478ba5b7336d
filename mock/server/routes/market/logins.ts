import { findMember, type Member } from '../../data/members.ts'
import { platformsOf } from '../../data/platforms.ts'
import { coinTokens, loginOf, mallTokens, signTokens } from '../../data/tokens.ts'
import { needs, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

const APPLICATION = 'cloud-application-o2o-user-h5'
const RETURN = new RegExp(
  `^https?://[^/]+/statics/${APPLICATION}/pages/couponCenter/couponDetail(?=[?#]|$)`,
)

const toInfo = ({ id, username, headimg }: Member) => ({ id, username, headimg })

/** Tells whom a phone's ticket stands for. The envelope is fine also when the ticket isn't. */
function exchangeTicket({ site, form }: Call) {
  const { ticket, application, appkey, ryredirect } = form
  if (application !== APPLICATION) return new Refusal('应用不存在')
  if (!/^[0-9a-f]{32}$/.test(String(appkey))) return new Refusal('应用密钥无效')
  if (!RETURN.test(String(ryredirect))) return new Refusal('回跳地址无效')

  const member = findMember(site!, /^ticket-(\w+)$/.exec(String(ticket))?.[1])
  const msg = member
    ? { status: '200', ...loginOf(member.id), id: member.id, userInfo: toInfo(member) }
    : { status: '500', msg: '登录凭证无效或已过期' }
  return { status: '200', msg }
}

const exchange = needs('ticket openId application appkey ryredirect', exchangeTicket)

/** Gives the token of the platform whose key is sent, to the person in whose name the host app signed. */
function giveToken({ site, query }: Call) {
  const { application, appKey, userId } = query
  const member = findMember(site!, userId)
  if (!member) return { status: '500', msg: '用户未登录' }
  const owner = { site: site!, userId: member.id }
  const { mallKey, coinKey, signKey } = platformsOf(site!)
  if (application === undefined && appKey === mallKey) {
    return { status: '200', utoken: mallTokens.give(owner), lesseeCode: site!.host }
  }
  const tokens = { [coinKey]: coinTokens, [signKey]: signTokens }[String(appKey)]
  if (application !== 'cloud' || !tokens) return new Refusal('应用密钥无效')
  return { status: '200', token: tokens.give(owner) }
}

/** The market's own logins, and those of its neighbours. */
export default {
  'GET /shopapi/api/ryPlatform/getLoginToken': signedWith('appKey userId', giveToken),
  /** Who can't sign yet may ask, too. */
  'POST /shopapi/api/ryPlatform/loginExchangeDH': (call) =>
    ('signature' in call.form ? signed(exchange) : exchange)(call),
} satisfies Family
