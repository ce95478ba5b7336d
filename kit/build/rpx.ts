import type { Plugin } from 'postcss'
import { rpxToCss } from '../utils/units.ts'

/**
 * PostCSS plugin for the unit `rpx`: 750 rpx are the width of the window. Values become multiples of the
 * custom property `--rpx`, so an app can limit their size in wide windows.
 */
export const rpx = (): Plugin => ({
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx')) declaration.value = rpxToCss(declaration.value)
  },
})
