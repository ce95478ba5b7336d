/*
 * Serves the host app's screens and prepares the script that goes into pages. `createPhone`
 * enciphers the client signs and bundles the bridge once, then returns `head` for that script and
 * `answer` for requests. The start page and the main bundle are read or built again at each
 * request, so edits to them show on reload, while edits to the bridge need a new `createPhone`.
 */
import { createCipheriv } from 'node:crypto'
import { readFileSync } from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { resolve } from 'node:path'
import { buildSync } from 'esbuild'
import { editions } from './editions.ts'
import { send } from './files.ts'
import { playedHere, settings } from './settings.ts'

const folder = resolve(import.meta.dirname, 'phone')

/**
 * Nothing is written to disk; `outdir` just gives the outputs their paths, by which `answer` tells
 * script from style sheet.
 */
const bundle = (entry: string) =>
  buildSync({
    entryPoints: [`${folder}/${entry}`],
    bundle: true,
    minify: true,
    write: false,
    outdir: folder,
    charset: 'utf8',
    loader: { '.svg': 'dataurl' },
  }).outputFiles

function encipher(sign: string) {
  const { VITE_CLIENT_SIGN_KEY: key, VITE_CLIENT_SIGN_OFFSET: offset } = settings
  // This cipher takes a key and an offset of 16 bytes each and throws at other lengths, which
  // would stop `createPhone`.
  const cipher = createCipheriv('aes-128-cbc', key!, offset!)
  // Both parts need the same encoding, since bytes left over from the first are carried into the
  // second. A sign of 32 characters is padded to 48 bytes and gives 64 characters.
  return cipher.update(sign, 'utf8', 'base64') + cipher.final('base64')
}

/** The host app's own files: its screens, and the bridge that it puts into every page. */
export function createPhone(port: number) {
  /** What only the host knows of each edition: the page gets the client sign enciphered. */
  const known = editions.map(({ siteId, name, color, host, clientSign }) => ({
    ...{ siteId, name, color, cs: encipher(clientSign) },
    subDomain: playedHere(`https://${host}.velmor.example`, port),
    marketHost: playedHere(`https://${host}.o2o.velmor.example`, port),
  }))
  const bridge = `<script>${bundle('bridge.ts')[0]!.text}</script>`

  return {
    /** Goes before a page's own scripts. */
    head: () => bridge,

    answer(request: IncomingMessage, response: ServerResponse) {
      // `request.url` holds just path and query, so some base is needed to parse it; the host has
      // no effect.
      const { pathname } = new URL(request.url!, 'http://localhost')
      if (pathname === '/') {
        const page = readFileSync(`${folder}/index.html`, 'utf8')
        return send(request, response, page, 'text/html')
      }
      if (pathname === '/editions.json') {
        return send(request, response, JSON.stringify(known), 'application/json')
      }
      // The pattern comes before the build, so other paths get their 404 without bundling
      // anything.
      const file = /^\/main\.(js|css)$/.test(pathname)
        ? bundle('main.ts').find(({ path }) => path.endsWith(pathname))
        : undefined
      if (!file) return send(request, response, 'Not found', 'text/plain', { status: 404 })
      const type = pathname.endsWith('.css') ? 'text/css' : 'text/javascript'
      send(request, response, file.text, type)
    },
  }
}
