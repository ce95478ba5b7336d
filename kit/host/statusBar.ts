import { getUserAgentValue } from './env'

/** Whether the phone's status bar is above the page. Otherwise, it covers the top of the page. */
const isAbovePage = /[?&]showstatusbar=1\b/i.test(location.href)

/** Height in px of the phone's status bar if it covers the top of the page, otherwise 0. */
export const statusBarHeight = isAbovePage ? 0 : Number(getUserAgentValue('statusBarHeight')) || 0

/** Height in px of the page's title bar, including `statusBarHeight`. */
export const headerHeight = statusBarHeight + 44
