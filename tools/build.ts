import { appNames, buildApps } from './apps.ts'

const named = process.argv.slice(2)
await buildApps(named.length ? named : appNames())
