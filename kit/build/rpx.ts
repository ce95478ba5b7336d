import type { Plugin } from 'postcss'

const SIZE = /(-?(?:\d*\.)?\d+)rpx\b/g

/**
 * Responsive pixels in style sheets: 750 of them span the window. They become multiples of the
 * custom property `--rpx`, so an app can decide by media query how wide a window counts.
 * A size of exactly 750 always spans the real window.
 */
export const rpx = (): Plugin => ({
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (!declaration.value.includes('rpx')) return
    declaration.value = declaration.value.replace(SIZE, (_, size: string) =>
      Number(size) === 750 ? '100vw' : `calc(var(--rpx) * ${Number(size)})`,
    )
  },
})
