import { getUserAgentValue } from './env'

/** The host may keep a band of its own for the clock, above the page. */
const hasBand = /[?&]showstatusbar=1\b/i.test(location.href)

/** Pixels at the window's top that the phone's clock covers. */
export const statusBarHeight = hasBand ? 0 : Number(getUserAgentValue('statusBarHeight')) || 0

/** Where the page begins to show below its title bar. */
export const barHeight = statusBarHeight + 44
