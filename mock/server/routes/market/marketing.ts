import { createHash } from 'node:crypto'
import { webPage } from '../../html.ts'
import { needs } from '../../requestFields.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'

const HOUR = 3600

const done = (obj: unknown) => ({ status: 200, msg: 'success', obj })
const failed = (msg: string) => ({ status: 500, msg })

const part = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url')
const seal = (text: string) => createHash('sha256').update(text).digest('base64url')

/** A token that says itself until when it is good. */
function createToken(wxId: string) {
  const text = `${part({ alg: 'HS256' })}.${part({ sub: wxId, exp: Date.now() / 1000 + 24 * HOUR })}`
  return `${text}.${seal(text)}`
}

const isToken = (token: unknown) => {
  const [head, body, sign] = String(token).split('.')
  return sign === seal(`${head}.${body}`)
}

const refreshTokens = new Map<string, string>()

function tokensOf(wxId: string) {
  const urefreshToken = seal(`${wxId}/${refreshTokens.size}`)
  refreshTokens.set(urefreshToken, wxId)
  return { utoken: createToken(wxId), urefreshToken }
}

/** Lets a call through that names whose market it is. */
const rented =
  (handler: Handler): Handler =>
  (call) =>
    call.headers.lesseecode === 'vandemir' ? handler(call) : new Refusal('缺少租户编码')

const call = (names: string, handler: Handler) => rented(needs(names, handler))

const wxIdOf = (wxToken: unknown) => /^wx-(\w+)$/.exec(String(wxToken))?.[1]

const login = ({ json }: Call) => {
  const wxId = wxIdOf(json.wxToken)
  return wxId ? done(tokensOf(wxId)) : failed('微信登录已失效，请重试')
}

const tickets = new Map<string, string>()

/** The marketing platform's logins; it asks for no signature. */
export default {
  'POST market/baseapi/uvapi/getWxToken': call('appId code', ({ json }) => {
    const wxId = seal(`${json.appId}/${json.code}`).replace(/\W/g, '').slice(0, 24)
    return done({ wxId, wxToken: `wx-${wxId}` })
  }),
  'POST market/baseapi/uvapi/loginOrRegisterForWx': call('encryptedData iv wxToken', login),
  'POST market/baseapi/uvapi/loginByOpenid': call('wxToken', login),
  'POST market/baseapi/uvapi/refreshToken': rented(({ headers }) => {
    const wxId = refreshTokens.get(String(headers.urefreshtoken))
    return wxId ? done(tokensOf(wxId)) : failed('登录已过期')
  }),
  'POST market/venueclientapi/uvapi/access/getTicketByToken': call('token type url', ({ json }) => {
    if (!isToken(json.token)) return failed('登录已过期')
    const ticket = seal(`${json.url}/${tickets.size}`)
    tickets.set(ticket, String(json.url))
    return done({ ticket })
  }),
  /** A ticket is good for one visit. */
  'GET market/venueclientapi/uvapi/access/jump'({ query }) {
    const ticket = String(query.ticket)
    const url = tickets.get(ticket)
    tickets.delete(ticket)
    return url ? webPage('已登录的活动页面', url) : webPage('链接已失效', '请返回后重新打开。')
  },
  /** Without a ticket nobody is logged in. */
  'GET activity/:name': () => webPage('周末集市', '登录后可以领取入场券。'),
} satisfies Family
