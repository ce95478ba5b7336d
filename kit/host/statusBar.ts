import { getUserAgentValue } from './env'

/** Whether the host shows the status bar above the page. Otherwise it covers the top of the page. */
const isAbovePage = /[?&]showstatusbar=1\b/i.test(location.href)

/** Height in px of the phone's status bar, as far as it covers the page. */
export const statusBarHeight = isAbovePage ? 0 : Number(getUserAgentValue('statusBarHeight')) || 0

/** Height in px of the status bar and the page's title bar together. */
export const headerHeight = statusBarHeight + 44
