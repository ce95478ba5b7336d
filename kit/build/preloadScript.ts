import { existsSync } from 'node:fs'
import { resolve } from 'node:path'
import { buildSync } from 'esbuild'
import type { Plugin } from 'vite'

/**
 * Vite plugin that inlines an app's `preload.ts`, if there is one, into the app's page. This script runs
 * while the browser is still loading the app's other scripts, so it can send the first requests earlier.
 */
export function preloadScript(folder: string): Plugin {
  const entry = resolve(folder, 'preload.ts')
  let define: Record<string, string> = {}
  return {
    name: 'preload-script',
    configResolved({ env }) {
      const variables = Object.entries(env).map(([name, value]) => [
        `import.meta.env.${name}`,
        JSON.stringify(value),
      ])
      // With the entry `import.meta.env`, variables that aren't set are `undefined`. Without it, reading them
      // would throw.
      define = { ...Object.fromEntries(variables), 'import.meta.env': '{}' }
    },
    transformIndexHtml() {
      if (!existsSync(entry)) return
      const { outputFiles } = buildSync({
        entryPoints: [entry],
        bundle: true,
        minify: true,
        write: false,
        target: 'es2018',
        define,
      })
      return [{ tag: 'script', children: outputFiles[0]!.text, injectTo: 'head' }]
    },
  }
}
