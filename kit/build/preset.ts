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

/** Comes with what it belongs to: a question, or the form for which it is. */
const LATER = /\/confirm|\/crypto\/aes|\/frame\/use|\/uploads|\/widgets\/(Limited|Upload)/

/**
 * Puts what many pages use into one file: thirty small ones would hold up the first screen.
 *
 * @param many how many scripts have to use something
 * @param others what the first screen shouldn't wait for either
 */
export function inOneFile(many: number, others = LATER): UserConfig {
  const test = (id: string) => /\/(kit|mapps)\//.test(id) && !LATER.test(id) && !others.test(id)
  const common = { name: 'common', minShareCount: many, test }
  return { build: { rolldownOptions: { output: { codeSplitting: { groups: [common] } } } } }
}
