import { basename, resolve } from 'node:path'
import vue from '@vitejs/plugin-vue'
import { mergeConfig, normalizePath, type Rolldown, type UserConfig } from 'vite'
import { classicScripts } from './classicScripts.ts'
import { deferImages } from './deferImages.ts'
import { preloadScript } from './preloadScript.ts'
import { rpx } from './rpx.ts'

/** The oldest web views that the host app runs on. */
const OLDEST_WEB_VIEWS = ['chrome64', 'ios12']

/**
 * Returns the Vite configuration of a mini-app. The build puts the app into one folder with relative URLs, so
 * that it also runs from the phone's storage, where the host app copies the folder.
 *
 * @param folder path of the mini-app's folder
 * @param overrides more options, such as those that `splitByScreen` returns
 */
export function defineMiniAppConfig(folder: string, overrides: UserConfig = {}): UserConfig {
  const root = resolve(import.meta.dirname, '../..')
  return mergeConfig<UserConfig, UserConfig>(
    {
      root: folder,
      base: './',
      envDir: root,
      cacheDir: resolve(root, '.cache', basename(folder)),
      plugins: [
        preloadScript(folder),
        deferImages(),
        vue({ features: { optionsAPI: false } }),
        classicScripts(),
      ],
      css: { postcss: { plugins: [rpx()] } },
      build: {
        outDir: resolve(root, process.env.DIST ?? 'dist', basename(folder)),
        emptyOutDir: true,
        target: OLDEST_WEB_VIEWS,
        reportCompressedSize: false,
        chunkSizeWarningLimit: 1000,
        rolldownOptions: {
          checks: {
            eval: false, // the debug console needs `eval` to run what developers type
            ineffectiveDynamicImport: false, // some apps import statically what others load later
            pluginTimings: false,
          },
        },
      },
    },
    overrides,
  )
}

/** Whether a module is from this repository. Modules from npm go into the chunk that imports them. */
const isOwnModule = (id: string) => /\/(kit|mapps)\//.test(id)

/** Returns the Vite option that distributes modules to chunks. */
const splitIntoChunks = (...groups: Rolldown.CodeSplittingGroup[]): UserConfig => ({
  build: { rolldownOptions: { output: { codeSplitting: { groups } } } },
})

/** Returns a function that puts all modules which `root` imports, also indirectly, into the chunk `name`. */
function assignImportsToChunk(root: string, name: string): Rolldown.CodeSplittingGroup['name'] {
  let modules: Set<string> | undefined
  return (id, graph) => {
    if (!modules) {
      modules = new Set([root])
      // The set grows during this loop, which also visits the new modules.
      for (const module of modules) {
        const { importedIds = [] } = graph.getModuleInfo(module) ?? {}
        for (const importedId of importedIds.filter(isOwnModule)) modules.add(importedId)
      }
      modules.delete(root) // the root needs a chunk of its own, which the page loads by its name
    }
    return modules.has(id) ? name : null
  }
}

/**
 * Returns the Vite option that distributes the modules of an app to three chunks: modules that `main.ts`
 * imports, modules that only `view.ts` imports, and modules that several other pages share.
 *
 * @param minShareCount number of pages, or other components with a chunk of their own, that must import a
 * module before it moves to the shared chunk
 * @param exclude paths of modules that never move to the shared chunk, so that this chunk stays small
 */
export function splitByScreen(folder: string, minShareCount: number, exclude?: RegExp) {
  const [main, view] = ['main', 'view'].map((name) =>
    assignImportsToChunk(normalizePath(resolve(folder, `${name}.ts`)), name),
  )
  return splitIntoChunks(
    { name: main!, priority: 3 },
    { name: view!, priority: 2 },
    {
      name: 'shared',
      minShareCount,
      test: (id) => isOwnModule(id) && !exclude?.test(id),
      priority: 1,
    },
  )
}
