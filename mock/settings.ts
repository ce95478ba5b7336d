import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { parseEnv } from 'node:util'

const rawSettings = parseEnv(readFileSync(resolve(import.meta.dirname, '../.env'), 'utf8'))

/** Replaces references to other settings, such as `$VITE_TICKET_PAGES`, with their values. */
const resolveReferences = (text = ''): string =>
  text.replace(/\$(VITE_\w+)/g, (_, name: string) => resolveReferences(rawSettings[name]))

/** The settings in `.env`, by name. */
export const settings: Record<string, string> = Object.fromEntries(
  Object.entries(rawSettings).map(([name, text]) => [name, resolveReferences(text)]),
)

/** Origin of a server, also percent-encoded as in the query of another URL. */
const SERVER_ORIGINS = /(http|ws)s(:\/\/|%3A%2F%2F)([\w.-]+)\.velmor\.example/g

/**
 * Replaces the URLs of real servers in a text with those of the mock server: `https://market.velmor.example` becomes
 * `http://market.localhost:<port>`. Different servers keep different origins.
 */
export const toLocalUrls = (text: string, port: number) =>
  text.replace(
    SERVER_ORIGINS,
    (_, protocol: string, separator: string, subdomain: string) =>
      `${protocol}${separator}${subdomain}.localhost:${port}`,
  )
