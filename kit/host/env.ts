const agentHolds = (mark: RegExp) => mark.test(navigator.userAgent)

/** Whether the page runs in the web view of the host app. */
export const isInHost = () => agentHolds(/MediaConvergenceVelmor/)

/** Whether the page runs in WeChat, be it the browser or the web view of a mini program. */
export const isWeChat = () => agentHolds(/MicroMessenger/)

/** Whether the page runs in the web view of a mini program. */
export const isMiniProgram = () => agentHolds(/miniprogram/i)

export const isAlipay = () => agentHolds(/alipayclient/i)

export const isIos = () => agentHolds(/iphone|ipad|ipod/i)

/** What the host says in the user agent, in a token such as "currentSiteId/…"; else "". */
export function getUserAgentValue(name: string): string {
  const token = navigator.userAgent.split(' ').find((piece) => piece.startsWith(`${name}/`))
  return token?.split('/')[1] ?? ''
}

/**
 * A member of the query, wherever in the page's address it stands; else "". Pages that were opened by
 * a route read it from there.
 */
export function getQueryParam(key: string): string {
  const value = new RegExp(`[?&|]${key}=([^&;]+?)(?:[&#;]|$)`).exec(location.href)?.[1] ?? ''
  try {
    return decodeURIComponent(value.replace(/\+/g, '%20'))
  } catch {
    return value
  }
}
