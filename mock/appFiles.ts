import { existsSync } from 'node:fs'
import type { IncomingMessage, Server, ServerResponse } from 'node:http'
import { resolve } from 'node:path'
import type { ViteDevServer } from 'vite'
import { findFile, send } from './files.ts'
import { playedHere, settings } from './settings.ts'

const root = resolve(import.meta.dirname, '..')

/** Sources of a mini-app; `trial` is the kit's own small app, which only the journeys open. */
export const sources = (app: string) => resolve(root, app === 'playground' ? 'kit' : 'mapps', app)

/** Where built apps go. A setting, so that several people can build side by side. */
const built = (app: string) => resolve(root, process.env.DIST ?? 'dist', app)

interface AppFiles {
  /**
   * Answers a request for `path` within a mini-app, unless there is no such thing; `head` is put
   * before the page's own scripts.
   */
  serve: (
    request: IncomingMessage,
    response: ServerResponse,
    app: string,
    path: string,
    head: string,
  ) => Promise<boolean>
  close: () => Promise<void>
}

const withHead = (page: string, head: string) => page.replace('<head>', () => `<head>${head}`)

/** The mini-apps as they were built. */
export function builtApps(port: number): AppFiles {
  const ready = new Map<string, { body: string | Buffer; type: string }>()
  return {
    async serve(request, response, app, path, head) {
      const key = `${app}/${path}`
      let file = ready.get(key)
      if (!file) {
        const found = findFile(built(app), path || 'index.html')
        if (!found) return false
        file = { ...found, body: found.isText ? playedHere(String(found.body), port) : found.body }
        ready.set(key, file)
      }
      const isPage = file.type === 'text/html'
      send(request, response, isPage ? withHead(String(file.body), head) : file.body, file.type, {
        headers: { 'cache-control': isPage ? 'no-cache' : 'max-age=31536000' },
      })
      return true
    },
    close: async () => {},
  }
}

/** The mini-apps as they stand in the editor: a change shows at once. */
export function liveApps(port: number, http: Server): AppFiles {
  const define = Object.fromEntries(
    Object.entries(settings).map(([name, value]) => [
      `import.meta.env.${name}`,
      JSON.stringify(playedHere(process.env[name] ?? value, port)),
    ]),
  )
  const servers = new Map<string, Promise<ViteDevServer>>()

  async function start(app: string) {
    const { createServer } = await import('vite')
    return createServer({
      root: sources(app),
      base: `/mapps/${app}/`,
      appType: 'custom',
      logLevel: 'warn',
      define,
      server: { middlewareMode: true, hmr: { server: http }, cors: true },
    })
  }

  return {
    async serve(request, response, app, path, head) {
      if (!existsSync(resolve(sources(app), 'vite.config.ts'))) return false
      if (!servers.has(app)) servers.set(app, start(app))
      const vite = await servers.get(app)!
      if (path === '' || path === 'index.html') {
        const page = String(findFile(sources(app), 'index.html')!.body)
        const ready = await vite.transformIndexHtml('/index.html', page)
        send(request, response, withHead(ready, head), 'text/html')
        return true
      }
      // The sources have one base address.
      request.url = request.url!.replace(/^\/(h5|statics)\/[\w-]+/, `/mapps/${app}`)
      vite.middlewares(request, response, () =>
        send(request, response, 'Not found', 'text/plain', { status: 404 }),
      )
      return true
    },
    close: async () => {
      for (const server of servers.values()) await (await server).close()
    },
  }
}
