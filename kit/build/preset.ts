import { basename, resolve } from 'node:path'
import vue from '@vitejs/plugin-vue'
import { mergeConfig, normalizePath, type Rolldown, type UserConfig } from 'vite'
import { inParts } from './classicScripts.ts'
import { textFirst } from './deferImages.ts'
import { early } from './preloadScript.ts'
import { rpx } from './rpx.ts'

/** The oldest web views that the host still runs on. */
const OLDEST = ['chrome64', 'ios12']

/**
 * How every mini-app is built: complete in one folder, with relative addresses, because the host
 * copies that folder into the phone.
 */
export function mapp(folder: string, own: UserConfig = {}): UserConfig {
  const root = resolve(import.meta.dirname, '../..')
  return mergeConfig<UserConfig, UserConfig>(
    {
      root: folder,
      base: './',
      envDir: root,
      cacheDir: resolve(root, '.cache', basename(folder)),
      plugins: [early(folder), textFirst(), vue({ features: { optionsAPI: false } }), inParts()],
      css: { postcss: { plugins: [rpx()] } },
      build: {
        outDir: resolve(root, process.env.DIST ?? 'dist', basename(folder)),
        emptyOutDir: true,
        target: OLDEST,
        reportCompressedSize: false,
        chunkSizeWarningLimit: 1000,
        rolldownOptions: {
          checks: {
            eval: false, // the debug console evaluates what a developer types; that is its job
            ineffectiveDynamicImport: false, // what one app loads later, another has from the start
            pluginTimings: false,
          },
        },
      },
    },
    own,
  )
}

/** Packages come with those of our modules that use them. */
const isOurs = (id: string) => /\/(kit|mapps)\//.test(id)

/** Rules by which modules share files. */
const group = (...groups: Rolldown.CodeSplittingGroup[]): UserConfig => ({
  build: { rolldownOptions: { output: { codeSplitting: { groups } } } },
})

/** Names the file of all modules of ours without which `root` can't run. */
function neededBy(root: string, name: string): Rolldown.CodeSplittingGroup['name'] {
  let needed: Set<string> | undefined
  return (id, graph) => {
    if (!needed) {
      needed = new Set([root])
      for (const one of needed) {
        const { importedIds = [] } = graph.getModuleInfo(one) ?? {}
        for (const next of importedIds.filter(isOurs)) needed.add(next)
      }
      needed.delete(root) // a file of its own, by which the page knows it
    }
    return needed.has(id) ? name : null
  }
}

/**
 * Puts what an app starts with into one file, what its first view needs besides into another, and
 * what many later pages share into a third.
 *
 * @param others what they shouldn't wait for, though many share it
 */
export function byScreens(folder: string, many: number, others?: RegExp) {
  const [start, view] = ['main', 'view'].map((name) =>
    neededBy(normalizePath(resolve(folder, `${name}.ts`)), name),
  )
  return group(
    { name: start!, priority: 3 },
    { name: view!, priority: 2 },
    {
      name: 'shared',
      minShareCount: many,
      test: (id) => isOurs(id) && !others?.test(id),
      priority: 1,
    },
  )
}
