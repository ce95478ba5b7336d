/*
 * Builds the user agent text that pages get from the phone's shared state. The chosen system
 * supplies the platform part and the status bar height, and the app decides which host details
 * follow.
 */
import { state, themeColor } from './state'

const SYSTEMS = {
  iphone: { text: 'iPhone; CPU iPhone OS 17_5 like Mac OS X', statusBar: 44 },
  ipad: { text: 'iPad; CPU OS 17_5 like Mac OS X', statusBar: 24 },
  android: { text: 'Linux; Android 14; V2309A', statusBar: 28 },
}
export const statusBarHeight = () => SYSTEMS[state.system].statusBar

export const VERSION = '5.2.0'

/** The browser's own text, as on the chosen phone, and what the host app adds for its pages. */
export function userAgent(own: string) {
  // Without the g flag only the first parenthesised group is swapped, so a later "(KHTML, like
  // Gecko)" stays.
  const browser = own.replace(/\(.*?\)/, `(${SYSTEMS[state.system].text})`)
  if (state.app === 'sister') return `${browser} tsrMediaX statusBarHeight/${statusBarHeight()}`
  return [
    browser,
    'MediaConvergenceVelmor',
    `currentSiteId/${state.site}`,
    `currentSiteVersion/${VERSION}`,
    ...(state.user ? [`userId/${state.user}`] : []),
    `statusBarHeight/${statusBarHeight()}`,
    `appId/${state.device}`,
    `subjectColor/${themeColor()}`,
    `DV/${state.player}`,
  ].join(' ')
}
