import { decrypt, encrypt } from './cipher'
import { clearAllCookie, delCookie, getCookie, setCookie } from './cookies'
import {
  clearToken,
  decodeJwtMediaToken,
  decodeJwtToken,
  setTokenInfo,
  tokenLastHour,
} from './tokens'

const CHARACTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789'

/** Returns random letters and digits. Not random enough for secrets. */
function generateRandomString(length: number): string {
  const randomCharacter = () => CHARACTERS[Math.floor(Math.random() * CHARACTERS.length)]
  return Array.from({ length }, randomCharacter).join('')
}

/** Sends a request. Calls `callback` with the parsed JSON response or, if that fails, with the error. */
export function qvFetch(
  url: string,
  options: RequestInit | undefined,
  callback: (result: unknown) => void,
): void {
  fetch(url, options)
    .then((response) => response.json())
    .then(callback, callback)
}

const isInVelmorSdk = () => navigator.userAgent.includes('themeColor/')

/** Returns whether the page has a script element with exactly this `src`, even if it is still loading. */
export const isScriptLoaded = (url: string) =>
  Array.from(document.scripts).some((script) => script.getAttribute('src') === url)

/** Helper functions of the cloud bridge, e.g. for cookies, login tokens and encryption. */
export const outSdkUtils = {
  setCookie,
  getCookie,
  delCookie,
  clearAllCookie,
  clearToken,
  setTokenInfo,
  decodeJwtToken,
  decodeJwtMediaToken,
  tokenLastHour,
  mediaTokenLastHour: tokenLastHour,
  encrypt,
  decrypt,
  generateRandomString,
  qvFetch,
  isInVelmorSdk,
  isScriptLoaded,
}
