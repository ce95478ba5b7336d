import { createHash } from 'node:crypto'
import { resolve } from 'node:path'
import { buildSync } from 'esbuild'
import type { Plugin, Rolldown } from 'vite'

type Bundle = Rolldown.OutputBundle

/** The app's page and its scripts know each other's files by these names. */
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

type Needs = Record<string, string[]>

/** What `start.ts` is to know of the app's parts: of the first ones at once, of others later. */
function partsOf(bundle: Bundle) {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
  const needs = (some: Rolldown.OutputChunk[], standing: string[] = []): Needs =>
    Object.fromEntries(
      some.map((chunk) => [
        nameOf(chunk.fileName),
        [...needsOf(chunk, bundle)].filter((file) => !standing.includes(file)),
      ]),
    )
  const first = [
    ...chunks.filter(({ isEntry }) => isEntry),
    ...chunks.filter(({ name }) => name === 'view'),
  ]
  // Some are fetched by themselves here and come along with others there: those are no entries.
  const fetched = new Set(chunks.flatMap(({ dynamicImports }) => dynamicImports))
  // In the host every app begins with deciphering what signs its calls.
  const signing = chunks.filter(({ name }) => name === 'aes')
  const known = [...first, ...signing]
  const others = chunks.filter((chunk) => fetched.has(chunk.fileName) && !known.includes(chunk))
  const atOnce = needs(first)
  const standing = [...new Set(Object.entries(atOnce).flat(2))]
  return {
    first: atOnce,
    host: needs(signing),
    table: tableOf(needs(others, standing), standing),
  }
}

/**
 * The file that says what all but the first parts need. Those build on the first ones, which may well
 * arrive after them.
 */
function tableOf(others: Needs, standing: string[]) {
  const source =
    `{const first=${JSON.stringify(standing)},more=${JSON.stringify(others)};` +
    'for(const file in more)needs[file]=first.concat(more[file]);part=()=>{}}' // a part without code
  const mark = createHash('sha256').update(source).digest('hex').slice(0, 8)
  return { fileName: `assets/parts-${mark}.js`, source }
}

/** The script that loads the others, ready to stand in a page. */
function start(first: Needs, host: Needs, table: string) {
  const { outputFiles } = buildSync({
    entryPoints: [resolve(import.meta.dirname, 'scriptLoader.ts')],
    bundle: true,
    minify: true,
    write: false,
    target: 'es2018',
    define: {
      FIRST: JSON.stringify(first),
      HOST: JSON.stringify(host),
      TABLE: JSON.stringify(table),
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
          // The brackets have the browser read the function at once, not first skim it. The remark has it
          // read those within, too, while the next file is on its way: most run on the first screen.
          postBanner: ({ isEntry, name }) =>
            (isEntry || ['main', 'view'].includes(name) ? '//# allFunctionsCalledOnLoad\n' : '') +
            'part=(function(require,exports){"use strict";',
          postFooter: '})',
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
  generateBundle: {
    order: 'post', // when no part will be dropped any more
    handler(_options, bundle) {
      this.emitFile({ type: 'asset', ...partsOf(bundle).table })
    },
  },
  transformIndexHtml: {
    order: 'post',
    handler(page, { bundle = {} }) {
      const { first, host, table } = partsOf(bundle)
      const files = Object.entries(first).flatMap(([part, needs]) => [...needs, part])
      const scripts = [...new Set(files)].filter((file) => file.endsWith('.js'))
      return {
        html: page.replace(/\s*<(script|link)[^>]* crossorigin.*/g, ''), // those that ask for modules
        tags: [
          // Browsers put off scripts that another script adds.
          ...scripts.map((file) => ({
            tag: 'link',
            injectTo: 'head' as const,
            attrs: { rel: 'preload', as: 'script', href: `assets/${file}` },
          })),
          {
            tag: 'script',
            children: start(first, host, nameOf(table.fileName)),
            injectTo: 'body' as const,
          },
        ],
      }
    },
  },
})
