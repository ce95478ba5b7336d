import { tryParseJson } from '../utils/json'
import { setStorage } from '../utils/storage'
import { cookieNames, setCookie } from './cookies'

const HOUR = 60 * 60 * 1000
const TOKEN_KEYS = ['token', 'utoken', 'btoken', 'refreshToken', 'urefreshToken']

interface TokenPayload {
  /** When the token expires, in seconds since 1970. */
  exp?: number
  /** The user as JSON. Only in tokens of users. */
  sub?: string
  [claim: string]: unknown
}

interface TokenInfo {
  utoken?: string
  token?: string
  refreshToken?: string
  urefreshToken?: string
  lesseeId?: string
  lesseeCode?: string
}

/** Returns the payload of a token (JWT) without verifying it: servers do that. Throws if it isn't a JWT. */
export function decodeJwtMediaToken(token: string): TokenPayload {
  const [, payload = ''] = token.split('.')
  const binary = atob(payload.replace(/-/g, '+').replace(/_/g, '/'))
  const bytes = Uint8Array.from(binary, (char) => char.charCodeAt(0))
  return JSON.parse(new TextDecoder().decode(bytes))
}

/** Returns the payload of a user's token, with the user as `userInfo`. Throws if it isn't a JWT. */
export function decodeJwtToken(token: string): TokenPayload & { userInfo: unknown } {
  const payload = decodeJwtMediaToken(token)
  return { ...payload, userInfo: tryParseJson(payload.sub) }
}

/** Returns the number of whole hours until a token expires, or 0 if the token is empty or not a JWT. */
export function tokenLastHour(token: string): number {
  try {
    const { exp = 0 } = decodeJwtMediaToken(token)
    return Math.max(0, Math.floor((exp * 1000 - Date.now()) / HOUR))
  } catch {
    return 0
  }
}

const encodeUser = (token: string) =>
  encodeURIComponent(JSON.stringify(decodeJwtToken(token).userInfo))

/** Stores the tokens of a login in cookies. Stores nothing and throws if `utoken` or `token` isn't a JWT. */
export function setTokenInfo(info: TokenInfo, domain?: string): void {
  const { utoken, token, refreshToken, urefreshToken, lesseeId, lesseeCode } = info
  const cookies = {
    utoken,
    muser: utoken && encodeUser(utoken),
    token,
    user: token && encodeUser(token),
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

/** Logs the user out: replaces the stored tokens, and all cookies that the page can read, with ''. */
export function clearToken(domain: string): void {
  for (const key of TOKEN_KEYS) setStorage(key, '')
  for (const name of cookieNames()) setCookie(name, '', 0, domain)
}
