import { readdirSync } from 'node:fs'
import { build } from 'vite'
import { sources } from '../mock/appFiles.ts'

/** The mini-apps that exist, by the name of their folder. */
export const appNames = () => readdirSync('mapps')

/** Writes mini-apps to `dist/<App>/`. */
export async function buildApps(names = appNames()) {
  for (const name of names) {
    const started = Date.now()
    const root = sources(name)
    await build({ root, configFile: `${root}/vite.config.ts`, logLevel: 'warn' })
    console.log(`built ${name}  ${((Date.now() - started) / 1000).toFixed(1)} s`)
  }
}
