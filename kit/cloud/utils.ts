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

/** Letters and digits at random. Not for secrets. */
function generateRandomString(length: number): string {
  const pick = () => CHARACTERS[Math.floor(Math.random() * CHARACTERS.length)]
  return Array.from({ length }, pick).join('')
}

/** Hands the callback the parsed answer, or the error. */
export function qvFetch(
  address: string,
  options: RequestInit | undefined,
  callback: (answer: unknown) => void,
): void {
  fetch(address, options)
    .then((response) => response.json())
    .then(callback, callback)
}

const isInVelmorSdk = () => navigator.userAgent.includes('themeColor/')

export const isScriptLoaded = (address: string) =>
  Array.from(document.scripts).some((script) => script.getAttribute('src') === address)

/** What the cloud bridge carries for pages that keep logins of their own. */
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
