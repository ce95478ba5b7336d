import { tryParseJson } from '../utils/json'
import { setStorage } from '../utils/storage'
import { cookieNames, setCookie } from './cookies'

const HOUR = 60 * 60 * 1000
const TOKEN_KEYS = ['token', 'utoken', 'btoken', 'refreshToken', 'urefreshToken']

interface TokenPayload {
  /** Seconds since 1970. */
  exp?: number
  /** The user's record as JSON text, in the tokens of users. */
  sub?: string
  [member: string]: unknown
}

interface TokenInfo {
  utoken?: string
  token?: string
  refreshToken?: string
  urefreshToken?: string
  lesseeId?: string
  lesseeCode?: string
}

/** What a token says. Nothing here vouches for it: servers check signature and expiry. */
export function decodeJwtMediaToken(token: string): TokenPayload {
  const [, payload = ''] = token.split('.')
  const text = atob(payload.replace(/-/g, '+').replace(/_/g, '/'))
  const bytes = Uint8Array.from(text, (char) => char.charCodeAt(0))
  return JSON.parse(new TextDecoder().decode(bytes))
}

/** What a user's token says, with the user's record as `userInfo`. */
export function decodeJwtToken(token: string): TokenPayload & { userInfo: unknown } {
  const payload = decodeJwtMediaToken(token)
  return { ...payload, userInfo: tryParseJson(payload.sub) }
}

/** Whole hours until a token expires; 0 also for one that can't be read, as after a logout. */
export function tokenLastHour(token: string): number {
  try {
    const { exp = 0 } = decodeJwtMediaToken(token)
    return Math.max(0, Math.floor((exp * 1000 - Date.now()) / HOUR))
  } catch {
    return 0
  }
}

const userText = (token: string) =>
  encodeURIComponent(JSON.stringify(decodeJwtToken(token).userInfo))

/** Logs in: a token that can't be read throws and leaves the earlier login as it was. */
export function setTokenInfo(info: TokenInfo, domain?: string): void {
  const { utoken, token, refreshToken, urefreshToken, lesseeId, lesseeCode } = info
  const cookies = {
    utoken,
    muser: utoken && userText(utoken),
    token,
    user: token && userText(token),
    refreshToken,
    urefreshToken,
    lesseeId,
    lesseeCode,
  }
  for (const [name, value] of Object.entries(cookies)) {
    if (value) setCookie(name, value, 0, domain)
  }
  if (utoken) setStorage('utoken', utoken)
}

/** Logs out: the stored tokens and all of the domain's cookies stay, emptied. */
export function clearToken(domain: string): void {
  for (const key of TOKEN_KEYS) setStorage(key, '')
  for (const name of cookieNames()) setCookie(name, '', 0, domain)
}
