const DAY = 24 * 60 * 60 * 1000

/** A cookie with a domain holds for the whole site, one without for the page's folder. */
export function setCookie(name: string, value: string, days = 0, domain = ''): void {
  const expires = days ? `expires=${new Date(Date.now() + days * DAY).toUTCString()};` : ''
  const place = domain ? `domain=${domain};path=/;` : ''
  // Other sites read these cookies, in the escape of old.
  document.cookie = `${name}=${escape(value)};${expires}${place}`
}

export function getCookie(name: string): string | undefined {
  const cookie = document.cookie.split('; ').find((text) => text.startsWith(`${name}=`))
  return cookie && unescape(cookie.slice(name.length + 1))
}

export const cookieNames = () =>
  document.cookie
    .split('; ')
    .filter(Boolean)
    .map((text) => text.split('=', 1)[0]!)

/** A cookie doesn't tell where it was written, so it is dropped from every place that reaches here. */
export function delCookie(name: string): void {
  const labels = location.hostname.split('.')
  const domains = labels.map((_, at) => `path=/;domain=${labels.slice(at).join('.')}`)
  for (const place of ['', 'path=/', ...domains]) {
    document.cookie = `${name}=;expires=${new Date(0).toUTCString()};${place}`
  }
}

export function clearAllCookie(): void {
  cookieNames().forEach(delCookie)
}
