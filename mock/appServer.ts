import { existsSync } from 'node:fs'
import type { IncomingMessage, Server, ServerResponse } from 'node:http'
import { resolve } from 'node:path'
import type { ViteDevServer } from 'vite'
import { findFile, sendResponse } from './files.ts'
import { settings, toLocalUrls } from './settings.ts'

const root = resolve(import.meta.dirname, '..')

/**
 * Returns the folder with the sources of a mini-app. `playground` is a small app for the e2e tests of the
 * kit.
 */
export const sourceFolder = (app: string) =>
  resolve(root, app === 'playground' ? 'kit' : 'mapps', app)

/**
 * Returns the folder of a built mini-app. The environment variable `DIST` replaces `dist/`, so that several
 * builds can be tested side by side.
 */
const buildFolder = (app: string) => resolve(root, process.env.DIST ?? 'dist', app)

/** Serves the files of the mini-apps. */
interface AppServer {
  /**
   * Responds to a request for the file `path` of a mini-app. Returns `false` if it sent no response, because
   * the mini-app or the file doesn't exist.
   *
   * @param headHtml goes into the `<head>` of pages, before their own scripts
   */
  serve: (
    request: IncomingMessage,
    response: ServerResponse,
    app: string,
    path: string,
    headHtml: string,
  ) => Promise<boolean>
  close: () => Promise<void>
}

const addToHead = (page: string, headHtml: string) =>
  page.replace('<head>', () => `<head>${headHtml}`)

/** Creates a server for the built mini-apps. It reads each file only once. */
export function createBuiltAppServer(port: number): AppServer {
  const cache = new Map<string, { body: string | Buffer; type: string }>()
  return {
    async serve(request, response, app, path, headHtml) {
      const key = `${app}/${path}`
      let file = cache.get(key)
      if (!file) {
        const builtFile = findFile(buildFolder(app), path || 'index.html')
        if (!builtFile) return false
        const body = builtFile.isText ? toLocalUrls(String(builtFile.body), port) : builtFile.body
        file = { ...builtFile, body }
        cache.set(key, file)
      }
      const isPage = file.type === 'text/html'
      const body = isPage ? addToHead(String(file.body), headHtml) : file.body
      sendResponse(request, response, body, file.type, {
        headers: { 'cache-control': isPage ? 'no-cache' : 'max-age=31536000' },
      })
      return true
    },
    close: async () => {},
  }
}

/**
 * Creates a server for the sources of the mini-apps. Open pages update when a source file changes. Vite is
 * started for a mini-app on the first request for one of its files.
 *
 * @param httpServer server that also accepts the web sockets of Vite
 */
export function createDevAppServer(port: number, httpServer: Server): AppServer {
  const define = Object.fromEntries(
    Object.entries(settings).map(([name, value]) => [
      `import.meta.env.${name}`,
      JSON.stringify(toLocalUrls(process.env[name] ?? value, port)),
    ]),
  )
  const viteServers = new Map<string, Promise<ViteDevServer>>()

  async function startVite(app: string) {
    const { createServer } = await import('vite')
    return createServer({
      root: sourceFolder(app),
      base: `/mapps/${app}/`,
      appType: 'custom',
      logLevel: 'warn',
      define,
      server: { middlewareMode: true, hmr: { server: httpServer }, cors: true },
    })
  }

  return {
    async serve(request, response, app, path, headHtml) {
      if (!existsSync(resolve(sourceFolder(app), 'vite.config.ts'))) return false
      if (!viteServers.has(app)) viteServers.set(app, startVite(app))
      const vite = await viteServers.get(app)!
      if (path === '' || path === 'index.html') {
        const source = String(findFile(sourceFolder(app), 'index.html')!.body)
        const page = await vite.transformIndexHtml('/index.html', source)
        sendResponse(request, response, addToHead(page, headHtml), 'text/html')
        return true
      }
      // Published pages load their sources from `/h5/` or `/statics/`, but Vite only serves URLs that start
      // with `base`.
      request.url = request.url!.replace(/^\/(h5|statics)\/[\w-]+/, `/mapps/${app}`)
      vite.middlewares(request, response, () =>
        sendResponse(request, response, 'Not found', 'text/plain', { status: 404 }),
      )
      return true
    },
    close: async () => {
      for (const vite of viteServers.values()) await (await vite).close()
    },
  }
}
