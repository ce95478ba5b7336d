import { Refusal, type Call, type Family, type Handler } from '../centre.ts'
import { pageOf } from './records/common.ts'
import { columns, livesOf } from './records/lives.ts'
import { loginTickets, loginTokens, platformTokens } from './records/tokens.ts'

/** Makes every token that opens the media platform too old. */
export const expireTokens = () => platformTokens.expire()

const expired = { status: 406, msg: '登录已过期' }

/** Lets a call through whose token is still good, as that of the site where it was given. */
const opened =
  (handler: Handler): Handler =>
  (call) => {
    const owner = platformTokens.ownerOf(call.headers.zstoken)
    return owner ? handler({ ...call, site: owner.site }) : expired
  }

/** Where a login token is good for one that opens the media platform. */
function tellLoginAddress({ site, form, headers }: Call) {
  const owner = loginTokens.ownerOf(headers.zstoken)
  if (!owner) return new Refusal('登录凭证无效')
  if (form.siteId !== site!.siteId) return new Refusal('站点不符')
  if (!['1', '2'].includes(String(form.deviceType)) || !form.deviceNo) {
    return new Refusal('设备信息不全')
  }
  const address = `https://media.velmor.example/cloudLogin?ticket=${loginTickets.give(owner)}`
  return { status: 200, msg: 'success', obj: encodeURIComponent(address) }
}

function listOwnLives({ site, json }: Call) {
  const rows = livesOf(site!).filter(({ liveState, type }) => {
    return liveState === (json.liveState ?? liveState) && type === (json.type ?? type)
  })
  return { status: 200, msg: 'success', ...pageOf(rows, json) }
}

/** The media platform, and how a phone's user gets in. */
export default {
  'POST /mediaApi/portal/ulapi/cloud/getCloudLoginUrl': tellLoginAddress,
  'POST media/cloudLogin'({ query }) {
    const owner = loginTickets.ownerOf(query.ticket)
    if (!owner) return new Refusal('登录地址无效')
    return { status: 200, msg: 'success', obj: { token: platformTokens.give(owner) } }
  },

  'POST media/mediaApi/live/ulapi/live/getLiveList': opened(listOwnLives),
  'POST media/mediaApi/live/ulapi/liveColumn/getColumnList': opened(() => ({
    status: 200,
    msg: 'success',
    list: columns,
  })),
} satisfies Family
