const DAY = 24 * 60 * 60 * 1000

/**
 * Sets a cookie.
 *
 * @param days number of days until the cookie expires. By default, it expires when the browser is closed.
 * @param domain makes the cookie available on all pages of the domain. By default, only in the folder of
 * this page.
 */
export function setCookie(name: string, value: string, days = 0, domain = ''): void {
  const expires = days ? `expires=${new Date(Date.now() + days * DAY).toUTCString()};` : ''
  const scope = domain ? `domain=${domain};path=/;` : ''
  // Other sites read these cookies and expect the old encoding of `escape`.
  document.cookie = `${name}=${escape(value)};${expires}${scope}`
}

export function getCookie(name: string): string | undefined {
  const cookie = document.cookie.split('; ').find((pair) => pair.startsWith(`${name}=`))
  return cookie && unescape(cookie.slice(name.length + 1))
}

export const cookieNames = () =>
  document.cookie
    .split('; ')
    .filter(Boolean)
    .map((pair) => pair.split('=', 1)[0]!)

/**
 * Deletes a cookie. That requires the cookie's domain and path, which scripts can't read, so this function
 * tries all likely ones.
 */
export function delCookie(name: string): void {
  const labels = location.hostname.split('.')
  const domains = labels.map((_, index) => `path=/;domain=${labels.slice(index).join('.')}`)
  for (const scope of ['', 'path=/', ...domains]) {
    document.cookie = `${name}=;expires=${new Date(0).toUTCString()};${scope}`
  }
}

export function clearAllCookie(): void {
  cookieNames().forEach(delCookie)
}
