import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { parseEnv } from 'node:util'

const written = parseEnv(readFileSync(resolve(import.meta.dirname, '../.env'), 'utf8'))

/** A value may name other settings, each for its own. */
const valueOf = (text = ''): string =>
  text.replace(/\$(VITE_\w+)/g, (_, name: string) => valueOf(written[name]))

/** What the deployment sets, as the root's settings file has it. */
export const settings: Record<string, string> = Object.fromEntries(
  Object.entries(written).map(([name, text]) => [name, valueOf(text)]),
)

/** Also within an address that another one carries. */
const HOSTS = /(http|ws)s(:\/\/|%3A%2F%2F)([\w.-]+)\.velmor\.example/g

/**
 * Every host under velmor.example is played by this machine: `https://market.velmor.example`
 * becomes `http://market.localhost:<port>`, an origin of its own like the real one.
 */
export const playedHere = (text: string, port: number) =>
  text.replace(
    HOSTS,
    (_, kind: string, mark: string, name: string) => `${kind}${mark}${name}.localhost:${port}`,
  )
