import { getUserAgentValue } from '../env'

/** Pixels at the window's top that the phone's clock covers. */
export const statusBarHeight = Number(getUserAgentValue('statusBarHeight')) || 0
