import { createHash } from 'node:crypto'
import { resolve } from 'node:path'
import { buildSync } from 'esbuild'
import type { Plugin, Rolldown } from 'vite'

type Bundle = Rolldown.OutputBundle

/** Returns the name by which chunks import a file: "./main.js" for "assets/main.js". */
const toImportName = (fileName: string) => fileName.replace('assets', '.')

/**
 * Returns the scripts and styles that have to be loaded before a chunk can run. Styles are in cascade order.
 */
function findDependencies(
  chunk: Rolldown.OutputChunk,
  bundle: Bundle,
  dependencies = new Set<string>(),
) {
  for (const fileName of chunk.imports) {
    const imported = bundle[fileName]
    if (imported?.type !== 'chunk' || dependencies.has(toImportName(fileName))) continue
    dependencies.add(toImportName(fileName))
    findDependencies(imported, bundle, dependencies)
  }
  for (const style of chunk.viteMetadata?.importedCss ?? []) dependencies.add(toImportName(style))
  return dependencies
}

/**
 * Maps each chunk to the files that it depends on, such as `{ './view.js': ['./shared.js', './view.css'] }`.
 */
type DependencyMap = Record<string, string[]>

/**
 * Returns the chunks that `scriptLoader.ts` loads at the start (`initial`), those that it also loads at the
 * start in the host app (`host`), and a script with the dependencies of all other chunks.
 */
function groupChunks(bundle: Bundle) {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
  const mapDependencies = (
    someChunks: Rolldown.OutputChunk[],
    excludedFiles: string[] = [],
  ): DependencyMap =>
    Object.fromEntries(
      someChunks.map((chunk) => [
        toImportName(chunk.fileName),
        [...findDependencies(chunk, bundle)].filter((file) => !excludedFiles.includes(file)),
      ]),
    )
  const initialChunks = [
    ...chunks.filter(({ isEntry }) => isEntry),
    ...chunks.filter(({ name }) => name === 'view'),
  ]
  // In the host app, every mini-app needs AES at the start, to decrypt the secret that signs requests.
  const hostChunks = chunks.filter(({ name }) => name === 'aes')
  // Don't use `isDynamicEntry` to find the chunks that are imported dynamically: it is `false` if another
  // chunk also imports the chunk statically.
  const dynamicImports = new Set(chunks.flatMap((chunk) => chunk.dynamicImports))
  const knownChunks = [...initialChunks, ...hostChunks]
  const otherChunks = chunks.filter(
    (chunk) => dynamicImports.has(chunk.fileName) && !knownChunks.includes(chunk),
  )
  const initialMap = mapDependencies(initialChunks)
  const initialFiles = [...new Set(Object.entries(initialMap).flat(2))]
  return {
    initial: initialMap,
    host: mapDependencies(hostChunks),
    dependenciesScript: createDependenciesScript(
      mapDependencies(otherChunks, initialFiles),
      initialFiles,
    ),
  }
}

/**
 * Creates a script that adds the chunks which load later to the map `dependencies` in `scriptLoader.ts`. Each
 * of them also depends on the initial files, which may still be loading when the chunk is needed. To keep the
 * script short, the initial files are listed only once.
 */
function createDependenciesScript(otherChunks: DependencyMap, initialFiles: string[]) {
  const source =
    `{const initial=${JSON.stringify(initialFiles)},others=${JSON.stringify(otherChunks)};` +
    'for(const file in others)dependencies[file]=initial.concat(others[file]);' +
    'chunk=()=>{}}' // the loader expects a chunk in each script
  const hash = createHash('sha256').update(source).digest('hex').slice(0, 8)
  return { fileName: `assets/dependencies-${hash}.js`, source }
}

/** Bundles `scriptLoader.ts`, which is inlined into the page. */
function buildScriptLoader(initial: DependencyMap, host: DependencyMap, dependenciesFile: string) {
  const { outputFiles } = buildSync({
    entryPoints: [resolve(import.meta.dirname, 'scriptLoader.ts')],
    bundle: true,
    minify: true,
    write: false,
    target: 'es2018',
    define: {
      INITIAL_CHUNKS: JSON.stringify(initial),
      HOST_CHUNKS: JSON.stringify(host),
      DEPENDENCIES_FILE: JSON.stringify(dependenciesFile),
    },
  })
  return outputFiles[0]!.text
}

/**
 * Vite plugin that builds an app as classic scripts instead of modules. Then one build runs in all web
 * views, and also from a folder in the phone's storage.
 *
 * The app's `main.ts` and `view.ts` load at the same time. `main.ts` runs first and should end with a dynamic
 * import of `view.ts`: then it can send the first requests while `view.ts` is still loading.
 */
export const classicScripts = (): Plugin => ({
  name: 'classic-scripts',
  apply: 'build',
  config: () => ({
    build: {
      modulePreload: false,
      rolldownOptions: {
        output: {
          format: 'cjs',
          // Browsers compile a function in parentheses at once, instead of parsing it twice, so each chunk is
          // such a function. The comment `allFunctionsCalledOnLoad` makes browsers also compile the functions
          // inside the chunk while the next file is loading. Only chunks of the first screen have this
          // comment, because the first screen calls most of their functions.
          postBanner: ({ isEntry, name }) =>
            (isEntry || ['main', 'view'].includes(name) ? '//# allFunctionsCalledOnLoad\n' : '') +
            'chunk=(function(require,exports){"use strict";',
          postFooter: '})',
        },
        checks: { emptyImportMeta: false },
      },
    },
    // Classic scripts don't know their own URL, so URLs of images are relative to the page.
    experimental: {
      renderBuiltUrl: (file, { hostType }) =>
        hostType === 'js' ? { runtime: JSON.stringify(file) } : { relative: true },
    },
  }),
  generateBundle: {
    order: 'post', // after plugins that remove chunks
    handler(_options, bundle) {
      this.emitFile({ type: 'asset', ...groupChunks(bundle).dependenciesScript })
    },
  },
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle = {} }) {
      const { initial, host, dependenciesScript } = groupChunks(bundle)
      const files = Object.entries(initial).flatMap(([chunk, dependencies]) => [
        ...dependencies,
        chunk,
      ])
      const scripts = [...new Set(files)].filter((file) => file.endsWith('.js'))
      return {
        html: html.replace(/\s*<(script|link)[^>]* crossorigin.*/g, ''), // tags that load modules
        tags: [
          // Without a preload, browsers give a low priority to scripts that another script inserts.
          ...scripts.map((file) => ({
            tag: 'link',
            injectTo: 'head' as const,
            attrs: { rel: 'preload', as: 'script', href: `assets/${file}` },
          })),
          {
            tag: 'script',
            children: buildScriptLoader(initial, host, toImportName(dependenciesScript.fileName)),
            injectTo: 'body' as const,
          },
        ],
      }
    },
  },
})
