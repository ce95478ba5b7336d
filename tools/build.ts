/*
 * Builds the apps named as arguments, or else those from `getAppNames`.
 */
import { getAppNames, buildApps } from './apps.ts'

const requestedApps = process.argv.slice(2)
await buildApps(requestedApps.length ? requestedApps : getAppNames())
