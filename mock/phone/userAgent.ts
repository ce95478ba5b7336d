/*
 * Turns the real browser's user agent into one for the host app chosen in the shared phone state,
 * which is read anew on each call. The chosen system fills the platform part and also gives the
 * status bar height, and the host decides which tokens follow. A host without a branch of its own
 * gets the longest list.
 */
import { MINI_PROGRAM_ID } from '../weChat'
import { getThemeColor, state } from './state'

const SYSTEMS = {
  iphone: { platform: 'iPhone; CPU iPhone OS 17_5 like Mac OS X', statusBarHeight: 44 },
  ipad: { platform: 'iPad; CPU OS 17_5 like Mac OS X', statusBarHeight: 24 },
  android: { platform: 'Linux; Android 14; V2309A', statusBarHeight: 28 },
}
export const getStatusBarHeight = () => SYSTEMS[state.system].statusBarHeight

/**
 * Creates the web view's user agent from the browser's user agent. Mini-apps read data about the host from
 * it.
 */
export function createUserAgent(browserUserAgent: string) {
  // The pattern is lazy and not global, so it replaces just the first parenthesised group; a later
  // `(KHTML, like Gecko)` stays.
  const webView = browserUserAgent.replace(/\(.*?\)/, `(${SYSTEMS[state.system].platform})`)
  if (state.hostApp === 'sister') {
    return `${webView} tsrMediaX statusBarHeight/${getStatusBarHeight()}`
  }
  if (state.hostApp === 'weChat') {
    return `${webView} MicroMessenger/8.0.49 miniProgram/${MINI_PROGRAM_ID}`
  }
  if (state.hostApp === 'alipay') {
    return `${webView} AlipayClient/10.6.0 MiniProgram APXWebView`
  }
  return [
    webView,
    'MediaConvergenceVelmor',
    `currentSiteId/${state.siteId}`,
    `currentSiteVersion/${state.hostVersion}`,
    ...(state.userId ? [`userId/${state.userId}`] : []),
    `statusBarHeight/${getStatusBarHeight()}`,
    `appId/${state.deviceId}`,
    `subjectColor/${getThemeColor()}`,
    `DV/${state.playerVersion}`,
  ].join(' ')
}
