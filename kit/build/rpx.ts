import type { Plugin } from 'postcss'
import { rpxToCss } from '../utils/units.ts'

/**
 * PostCSS plugin for the unit `rpx`: `750rpx` becomes the width of the window. Other sizes become multiples
 * of the custom property `--rpx`, such as `calc(var(--rpx) * 32)` for `32rpx`. The theme limits `--rpx` in
 * wide windows.
 */
export const rpx = (): Plugin => ({
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx')) declaration.value = rpxToCss(declaration.value)
  },
})
