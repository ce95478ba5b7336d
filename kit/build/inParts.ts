import { resolve } from 'node:path'
import { buildSync } from 'esbuild'
import type { Plugin, Rolldown } from 'vite'

type Bundle = Rolldown.OutputBundle

/** The page and its scripts know each other's files by these names. */
const nameOf = (file: string) => file.replace('assets', '.')

/** The scripts and styles without which a script can't run, in the order of their styles. */
function needsOf(chunk: Rolldown.OutputChunk, bundle: Bundle, found = new Set<string>()) {
  for (const file of chunk.imports) {
    const imported = bundle[file]
    if (imported?.type !== 'chunk' || found.has(nameOf(file))) continue
    found.add(nameOf(file))
    needsOf(imported, bundle, found)
  }
  for (const style of chunk.viteMetadata?.importedCss ?? []) found.add(nameOf(style))
  return found
}

/** The script that loads the others. */
function start(bundle: Bundle) {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
  const entry = chunks.find(({ isEntry }) => isEntry)!
  const view = chunks.filter(({ name }) => name === 'view')
  const known = needsOf(entry, bundle).add(nameOf(entry.fileName))
  const needs = chunks
    .filter(({ isEntry, isDynamicEntry }) => isEntry || isDynamicEntry)
    .map((chunk) => {
      const files = [...needsOf(chunk, bundle)]
      return [nameOf(chunk.fileName), files.filter((file) => chunk === entry || !known.has(file))]
    })
  const { outputFiles } = buildSync({
    entryPoints: [resolve(import.meta.dirname, 'start.ts')],
    bundle: true,
    minify: true,
    write: false,
    target: 'es2018',
    define: {
      FIRST: JSON.stringify([entry, ...view].map(({ fileName }) => nameOf(fileName))),
      NEEDS: JSON.stringify(Object.fromEntries(needs)),
    },
  })
  return outputFiles[0]!.text
}

/**
 * Builds an app as scripts that are no modules, so that one build serves all web views and starts
 * from a folder, too. Its `view` is fetched together with its entry, which imports it as its last
 * step: the app's first data can set out meanwhile.
 */
export const inParts = (): Plugin => ({
  name: 'in-parts',
  apply: 'build',
  config: () => ({
    build: {
      modulePreload: false,
      rolldownOptions: {
        output: {
          format: 'cjs',
          postBanner: 'part=function(require,exports){"use strict";',
          postFooter: '}',
        },
        checks: { emptyImportMeta: false },
      },
    },
    // Only modules know their own address. Pictures are found from the page.
    experimental: {
      renderBuiltUrl: (file, { hostType }) =>
        hostType === 'js' ? { runtime: JSON.stringify(file) } : { relative: true },
    },
  }),
  transformIndexHtml: {
    order: 'post',
    handler: (page, { bundle = {} }) => ({
      html: page.replace(/\s*<(script|link)[^>]* crossorigin.*/g, ''),
      tags: [{ tag: 'script', children: start(bundle), injectTo: 'body' }],
    }),
  },
})
