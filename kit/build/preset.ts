import { basename, resolve } from 'node:path'
import vue from '@vitejs/plugin-vue'
import { mergeConfig, type UserConfig } from 'vite'
import { inParts } from './inParts.ts'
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
      plugins: [vue({ features: { optionsAPI: false } }), inParts()],
      css: { postcss: { plugins: [rpx()] } },
      build: {
        outDir: resolve(root, process.env.DIST ?? 'dist', basename(folder)),
        emptyOutDir: true,
        target: OLDEST,
        reportCompressedSize: false,
        chunkSizeWarningLimit: 1000,
        // The debug console evaluates what a developer types; that is its job.
        rolldownOptions: { checks: { eval: false, pluginTimings: false } },
      },
    },
    own,
  )
}
