import type { Plugin } from 'postcss'
import { rpx as converted } from '../utils/units.ts'

/**
 * Responsive pixels in style sheets: 750 of them span the window. They become multiples of the
 * custom property `--rpx`, so an app can decide by media query how wide a window counts.
 */
export const rpx = (): Plugin => ({
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx')) declaration.value = converted(declaration.value)
  },
})
