const matchesUserAgent = (pattern: RegExp) => pattern.test(navigator.userAgent)

/** Whether the page runs in the web view of the host app. */
export const isInHost = () => matchesUserAgent(/MediaConvergenceVelmor/)

/** Whether the page runs in WeChat: in its browser or in a mini program. */
export const isWeChat = () => matchesUserAgent(/MicroMessenger/)

/** Whether the page runs in the web view of a mini program. */
export const isMiniProgram = () => matchesUserAgent(/miniprogram/i)

export const isAlipay = () => matchesUserAgent(/alipayclient/i)

export const isIos = () => matchesUserAgent(/iphone|ipad|ipod/i)

/**
 * Returns a value that the host app adds to the user agent, or '' if it's missing. The token
 * "currentSiteId/7" has the name "currentSiteId" and the value "7".
 */
export function getUserAgentValue(name: string): string {
  const token = navigator.userAgent.split(' ').find((part) => part.startsWith(`${name}/`))
  return token?.split('/')[1] ?? ''
}

/**
 * Returns a query parameter of the page's URL, or '' if it's missing. The parameter may be before or after
 * the "#", because routes have queries of their own.
 */
export function getQueryParam(key: string): string {
  const value = new RegExp(`[?&|]${key}=([^&;]+?)(?:[&#;]|$)`).exec(location.href)?.[1] ?? ''
  try {
    return decodeURIComponent(value.replace(/\+/g, '%20'))
  } catch {
    return value
  }
}
