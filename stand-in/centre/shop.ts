/*
 * Exchanges a ticket from the phone for the id of a member. Application, key and return address
 * are checked first, and a bad one ends in a refusal; only then is the ticket looked up among the
 * edition's members.
 */
import { signedWith } from '../asked.ts'
import { Refusal, type Call, type Family } from '../centre.ts'
import { findMember } from './records/members.ts'

const APPLICATION = 'cloud-application-o2o-user-h5'
/**
 * The lookahead demands that the path ends here, so `couponDetail?id=1` passes and `couponDetails`
 * doesn't.
 */
const RETURN = new RegExp(
  `^https?://[^/]+/statics/${APPLICATION}/pages/couponCenter/couponDetail(?=[?#]|$)`,
)

/** Tells whom a phone's ticket stands for. The envelope is fine also when the ticket isn't. */
function exchangeTicket({ site, form }: Call) {
  const { ticket, application, appkey, ryredirect } = form
  if (application !== APPLICATION) return new Refusal('应用不存在')
  if (!/^[0-9a-f]{32}$/.test(String(appkey))) return new Refusal('应用密钥无效')
  if (!RETURN.test(String(ryredirect))) return new Refusal('回跳地址无效')

  // A ticket of another form gives undefined, which matches no member and so ends in the inner
  // status 500.
  const member = findMember(site!, /^ticket-(\w+)$/.exec(String(ticket))?.[1])
  const msg = member
    ? { status: '200', userInfo: { id: member.id } }
    : { status: '500', msg: '登录凭证无效或已过期' }
  return { status: '200', msg }
}

/** The market's own logins. */
export default {
  'POST /shopapi/api/ryPlatform/loginExchangeDH': signedWith(
    'ticket openId application appkey ryredirect',
    exchangeTicket,
  ),
} satisfies Family
