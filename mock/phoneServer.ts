import { createCipheriv } from 'node:crypto'
import { readdirSync } from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { resolve } from 'node:path'
import { buildSync } from 'esbuild'
import { accounts } from './accounts.ts'
import { editions, type Edition } from './editions.ts'
import { findFile, send } from './files.ts'
import { forOldest } from './legacyStyles.ts'
import { playedHere, settings } from './settings.ts'

const folder = resolve(import.meta.dirname, 'phone')

const bundle = (entry: string, known: Record<string, unknown> = {}) =>
  buildSync({
    entryPoints: [`${folder}/${entry}`],
    bundle: true,
    minify: true,
    write: false,
    outdir: folder,
    charset: 'utf8',
    target: 'chrome64', // the oldest web view in which pages are tried
    define: Object.fromEntries(
      Object.entries(known).map(([name, value]) => [name, JSON.stringify(value)]),
    ),
  }).outputFiles

function encipher(sign: string) {
  const { VITE_CLIENT_SIGN_KEY: key, VITE_CLIENT_SIGN_OFFSET: offset } = settings
  const cipher = createCipheriv('aes-128-cbc', key!, offset!)
  return cipher.update(sign, 'utf8', 'base64') + cipher.final('base64')
}

/**
 * The host app's own files: its screens, and the bridge that it puts into every page.
 *
 * @param start the edition that it is until somebody chooses another one
 * @param isLive somebody tries it: they begin logged in, and a change to its files shows at once
 */
export function createPhone(port: number, start: Edition, isLive: boolean) {
  /** What only the host knows of each edition: the page gets the client sign enciphered. */
  const EDITIONS = editions.map(({ siteId, name, color, host, clientSign, ...edition }) => ({
    siteId,
    name,
    color,
    host,
    cs: encipher(clientSign),
    cloudAppId: edition.cloudAppId,
    cloudAppKey: edition.cloudAppKey,
    subDomain: playedHere(`https://${host}.velmor.example`, port),
    marketHost: playedHere(`https://${host}.o2o.velmor.example`, port),
  }))
  /** The phone's own script and style, with the mini-apps that exist by now. */
  const draw = () =>
    bundle('main.ts', {
      EDITIONS,
      START: { site: start.siteId, user: isLive ? accounts[0]!.id : '' },
      APPS: readdirSync(`${folder}/../../mapps`),
    })
  let drawn: ReturnType<typeof draw> | undefined
  const screens = () => (isLive ? draw() : (drawn ??= draw()))
  const bridge = `<script>${bundle('bridge.ts')[0]!.text}</script>`

  return {
    /** Goes before a page's own scripts. */
    head: () => bridge,

    answer(request: IncomingMessage, response: ServerResponse) {
      const { pathname } = new URL(request.url!, 'http://localhost')
      if (/^\/main\.(js|css)$/.test(pathname)) {
        const { text } = screens().find(({ path }) => path.endsWith(pathname))!
        return pathname.endsWith('css')
          ? send(request, response, forOldest(text), 'text/css')
          : send(request, response, text, 'text/javascript')
      }
      const file = pathname === '/' && findFile(folder, pathname)
      if (file) send(request, response, file.body, file.type)
      else send(request, response, 'Not found', 'text/plain', { status: 404 })
    },
  }
}
