import { basename, resolve } from 'node:path'
import legacy from '@vitejs/plugin-legacy'
import vue from '@vitejs/plugin-vue'
import { mergeConfig, type UserConfig } from 'vite'
import { rpx } from './rpx.ts'
import { viewAhead } from './viewAhead.ts'

/** The oldest web views that the host still runs on. */
const OLDEST = ['chrome >= 64', 'ios >= 12']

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
      plugins: [vue({ features: { optionsAPI: false } }), legacy({ targets: OLDEST }), viewAhead()],
      css: { postcss: { plugins: [rpx()] } },
      build: {
        outDir: resolve(root, process.env.DIST ?? 'dist', basename(folder)),
        emptyOutDir: true,
        cssTarget: ['chrome64', 'ios12'],
        reportCompressedSize: false,
        chunkSizeWarningLimit: 1000,
        // The debug console evaluates what a developer types; that is its job.
        rolldownOptions: { checks: { eval: false, pluginTimings: false } },
      },
    },
    own,
  )
}
