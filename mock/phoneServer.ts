import { createCipheriv } from 'node:crypto'
import { readdirSync } from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { resolve } from 'node:path'
import { buildSync } from 'esbuild'
import { accounts } from './accounts.ts'
import { editions, type Edition } from './editions.ts'
import { findFile, sendResponse } from './files.ts'
import { addLegacyStyles } from './legacyStyles.ts'
import { settings, toLocalUrls } from './settings.ts'

const phoneFolder = resolve(import.meta.dirname, 'phone')

/**
 * Bundles a script with its imports and styles.
 *
 * @param constants values that replace global constants of the script, by name
 */
const bundle = (entryFile: string, constants: Record<string, unknown> = {}) =>
  buildSync({
    entryPoints: [`${phoneFolder}/${entryFile}`],
    bundle: true,
    minify: true,
    write: false,
    outdir: phoneFolder,
    charset: 'utf8',
    target: 'chrome64', // the oldest browser in which the mini-apps are tested
    define: Object.fromEntries(
      Object.entries(constants).map(([name, value]) => [name, JSON.stringify(value)]),
    ),
  }).outputFiles

function encryptClientSign(clientSign: string) {
  const { VITE_CLIENT_SIGN_KEY: key, VITE_CLIENT_SIGN_OFFSET: offset } = settings
  const cipher = createCipheriv('aes-128-cbc', key!, offset!)
  return cipher.update(clientSign, 'utf8', 'base64') + cipher.final('base64')
}

/**
 * Serves the page of the mock phone, and the script that connects mini-apps to it.
 *
 * @param startEdition edition of the host app until the user chooses another one
 * @param isDev whether a user is logged in at the start. Also bundles the phone's sources again for each
 * request, so that a reload shows changes
 */
export function createPhoneServer(port: number, startEdition: Edition, isDev: boolean) {
  const phoneEditions = editions.map((edition) => ({
    siteId: edition.siteId,
    name: edition.name,
    color: edition.color,
    subdomain: edition.subdomain,
    cs: encryptClientSign(edition.clientSign),
    cloudAppId: edition.cloudAppId,
    cloudAppKey: edition.cloudAppKey,
    serverUrl: toLocalUrls(`https://${edition.subdomain}.velmor.example`, port),
    marketUrl: toLocalUrls(`https://${edition.subdomain}.o2o.velmor.example`, port),
  }))

  const bundlePhone = () =>
    bundle('main.ts', {
      EDITIONS: phoneEditions,
      START: { siteId: startEdition.siteId, userId: isDev ? accounts[0]!.id : '' },
      APPS: readdirSync(`${phoneFolder}/../../mapps`),
    })
  let cachedBundle: ReturnType<typeof bundlePhone> | undefined
  function getPhoneBundle() {
    if (isDev) return bundlePhone()
    cachedBundle ??= bundlePhone()
    return cachedBundle
  }

  return {
    /**
     * Script tag for the `<head>` of mini-apps. The script connects a page to the mock phone that shows the
     * page.
     */
    bridgeScript: `<script>${bundle('bridge.ts')[0]!.text}</script>`,

    handleRequest(request: IncomingMessage, response: ServerResponse) {
      const { pathname } = new URL(request.url!, 'http://localhost')
      if (/^\/main\.(js|css)$/.test(pathname)) {
        const { text } = getPhoneBundle().find(({ path }) => path.endsWith(pathname))!
        if (pathname.endsWith('css')) {
          sendResponse(request, response, addLegacyStyles(text), 'text/css')
        } else {
          sendResponse(request, response, text, 'text/javascript')
        }
        return
      }
      const file = pathname === '/' && findFile(phoneFolder, pathname)
      if (file) sendResponse(request, response, file.body, file.type)
      else sendResponse(request, response, 'Not found', 'text/plain', { status: 404 })
    },
  }
}
