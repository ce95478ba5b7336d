import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { parseEnv } from 'node:util'

/** What the deployment sets, as the root's settings file has it. */
export const settings: Record<string, string> = parseEnv(
  readFileSync(resolve(import.meta.dirname, '../.env'), 'utf8'),
) as Record<string, string>

const HOSTS = /https:\/\/([\w.-]+)\.velmor\.example/g

/**
 * Every host under velmor.example is played by this machine: `https://market.velmor.example`
 * becomes `http://market.localhost:<port>`, an origin of its own like the real one.
 */
export const playedHere = (text: string, port: number) =>
  text.replace(HOSTS, (_, name: string) => `http://${name}.localhost:${port}`)
