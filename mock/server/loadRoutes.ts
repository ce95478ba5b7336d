/*
 * Collects the default exports of the TypeScript files in `routes` and its subfolders. Files are
 * imported in parallel, but the result keeps the order of the folder listing. One failing import
 * rejects the whole promise.
 */
import { readdirSync } from 'node:fs'
import { join, resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { Routes } from './server.ts'

/** Imports the routes of all files in the folder `routes`. */
export function loadRoutes(): Promise<Routes[]> {
  const folder = resolve(import.meta.dirname, 'routes')
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
  return Promise.all(
    files
      .filter((name) => name.endsWith('.ts'))
      .map(async (name) => (await import(pathToFileURL(join(folder, name)).href)).default),
  )
}
