import { createHash } from 'node:crypto'
import { createWebPage } from '../../html.ts'
import { requireFields } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes, type Handler } from '../../server.ts'

const HOUR = 3600

const success = (obj: unknown) => ({ status: 200, msg: 'success', obj })
const failure = (msg: string) => ({ status: 500, msg })

const encodePart = (value: unknown) => Buffer.from(JSON.stringify(value)).toString('base64url')
const sign = (text: string) => createHash('sha256').update(text).digest('base64url')

/** Creates a token in the format of JSON Web Tokens, which expires after a day. */
function createToken(wxId: string) {
  const text = `${encodePart({ alg: 'HS256' })}.${encodePart({ sub: wxId, exp: Date.now() / 1000 + 24 * HOUR })}`
  return `${text}.${sign(text)}`
}

function isValidToken(token: unknown) {
  const [header, body, signature] = String(token).split('.')
  return signature === sign(`${header}.${body}`)
}

/** WeChat ids by refresh token. */
const refreshTokens = new Map<string, string>()

function issueTokens(wxId: string) {
  const urefreshToken = sign(`${wxId}/${refreshTokens.size}`)
  refreshTokens.set(urefreshToken, wxId)
  return { utoken: createToken(wxId), urefreshToken }
}

/** Accepts only requests of the edition `vandemir`, which must be named in the header `lesseecode`. */
const requireTenant =
  (handler: Handler): Handler =>
  (request) =>
    request.headers.lesseecode === 'vandemir' ? handler(request) : new Rejection('缺少租户编码')

const requireTenantAndFields = (names: string, handler: Handler) =>
  requireTenant(requireFields(names, handler))

const parseWxToken = (wxToken: unknown) => /^wx-(\w+)$/.exec(String(wxToken))?.[1]

function login({ json }: MockRequest) {
  const wxId = parseWxToken(json.wxToken)
  return wxId ? success(issueTokens(wxId)) : failure('微信登录已失效，请重试')
}

/** URLs by the ticket that opens them. */
const tickets = new Map<string, string>()

/** The logins of the marketing platform. They need no signature. */
export default {
  'POST market/baseapi/uvapi/getWxToken': requireTenantAndFields('appId code', ({ json }) => {
    const wxId = sign(`${json.appId}/${json.code}`).replace(/\W/g, '').slice(0, 24)
    return success({ wxId, wxToken: `wx-${wxId}` })
  }),
  'POST market/baseapi/uvapi/loginOrRegisterForWx': requireTenantAndFields(
    'encryptedData iv wxToken',
    login,
  ),
  'POST market/baseapi/uvapi/loginByOpenid': requireTenantAndFields('wxToken', login),
  'POST market/baseapi/uvapi/refreshToken': requireTenant(({ headers }) => {
    const wxId = refreshTokens.get(String(headers.urefreshtoken))
    return wxId ? success(issueTokens(wxId)) : failure('登录已过期')
  }),
  'POST market/venueclientapi/uvapi/access/getTicketByToken': requireTenantAndFields(
    'token type url',
    ({ json }) => {
      if (!isValidToken(json.token)) return failure('登录已过期')
      const ticket = sign(`${json.url}/${tickets.size}`)
      tickets.set(ticket, String(json.url))
      return success({ ticket })
    },
  ),
  /** Opens the URL that belongs to a ticket. Each ticket can be used only once. */
  'GET market/venueclientapi/uvapi/access/jump'({ query }) {
    const ticket = String(query.ticket)
    const url = tickets.get(ticket)
    tickets.delete(ticket)
    return url
      ? createWebPage('已登录的活动页面', url)
      : createWebPage('链接已失效', '请返回后重新打开。')
  },
  /** The page of an activity for guests, who open it without a ticket. */
  'GET activity/:name': () => createWebPage('周末集市', '登录后可以领取入场券。'),
} satisfies Routes
