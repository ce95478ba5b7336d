import { readdirSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { Family } from './server.ts'

/** Every file of the folder, however deep, is one family of the centre's paths. */
export function loadFamilies(): Promise<Family[]> {
  const folder = resolve(import.meta.dirname, 'routes')
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
  return Promise.all(
    files
      .filter((name) => name.endsWith('.ts'))
      .map(async (name) => (await import(pathToFileURL(join(folder, name)).href)).default),
  )
}
