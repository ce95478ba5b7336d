/*
 * Builds the user agent for the system and host app chosen in `state`. Both functions read `state`
 * at each call, so a text made earlier doesn't follow a later change of user or system.
 */
import { PROGRAM } from '../weChat'
import { state, themeColor } from './state'

const SYSTEMS = {
  iphone: { text: 'iPhone; CPU iPhone OS 17_5 like Mac OS X', statusBar: 44 },
  ipad: { text: 'iPad; CPU OS 17_5 like Mac OS X', statusBar: 24 },
  android: { text: 'Linux; Android 14; V2309A', statusBar: 28 },
}
export const statusBarHeight = () => SYSTEMS[state.system].statusBar

/** The browser's own text, as on the chosen phone, and what the host app adds for its pages. */
export function userAgent(own: string) {
  // Without the `g` flag only the first parenthesis, the one with the system, is replaced; a later
  // `(KHTML, like Gecko)` stays.
  const browser = own.replace(/\(.*?\)/, `(${SYSTEMS[state.system].text})`)
  if (state.app === 'sister') return `${browser} tsrMediaX statusBarHeight/${statusBarHeight()}`
  if (state.app === 'weChat') return `${browser} MicroMessenger/8.0.49 miniProgram/${PROGRAM}`
  if (state.app === 'alipay') return `${browser} AlipayClient/10.6.0 MiniProgram APXWebView`
  return [
    browser,
    'MediaConvergenceVelmor',
    `currentSiteId/${state.site}`,
    `currentSiteVersion/${state.version}`,
    ...(state.user ? [`userId/${state.user}`] : []),
    `statusBarHeight/${statusBarHeight()}`,
    `appId/${state.device}`,
    `subjectColor/${themeColor()}`,
    `DV/${state.player}`,
  ].join(' ')
}
