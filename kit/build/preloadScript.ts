import { existsSync } from 'node:fs'
import { resolve } from 'node:path'
import { buildSync } from 'esbuild'
import type { Plugin } from 'vite'

/** Puts an app's `early.ts` into its page, so that it runs before any of the app's code has arrived. */
export function early(folder: string): Plugin {
  const entry = resolve(folder, 'early.ts')
  let settings: Record<string, string> = {}
  return {
    name: 'early',
    configResolved({ env }) {
      const named = Object.entries(env).map(([name, value]) => [
        `import.meta.env.${name}`,
        JSON.stringify(value),
      ])
      // What a deployment leaves out is nothing there, too.
      settings = { ...Object.fromEntries(named), 'import.meta.env': '{}' }
    },
    transformIndexHtml() {
      if (!existsSync(entry)) return
      const { outputFiles } = buildSync({
        entryPoints: [entry],
        bundle: true,
        minify: true,
        write: false,
        target: 'es2018',
        define: settings,
      })
      return [{ tag: 'script', children: outputFiles[0]!.text, injectTo: 'head' }]
    },
  }
}
