import { readdirSync } from 'node:fs'
import { build } from 'vite'
import { sourceFolder } from '../mock/appServer.ts'

/** Names of the mini-apps' folders. */
export const getAppNames = () => readdirSync('mapps')

/** Builds mini-apps into `dist/<App>/`, or into the folder that the environment variable `DIST` names. */
export async function buildApps(names = getAppNames()) {
  for (const name of names) {
    const startTime = performance.now()
    const root = sourceFolder(name)
    await build({ root, configFile: `${root}/vite.config.ts`, logLevel: 'warn' })
    console.log(`built ${name}  ${((performance.now() - startTime) / 1000).toFixed(1)} s`)
  }
}
