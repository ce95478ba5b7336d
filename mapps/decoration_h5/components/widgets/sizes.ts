import type { CSSProperties } from 'vue'
import { rpxToCss } from 'kit/utils/units'

/** Addresses may hold numbers that look like sizes. */
const SIZE = /(url\((?:"[^"]*"|'[^']*'|[^)]*)\))|(-?(?:\d+\.?\d*|\.\d+))px\b/gi

/** A size or several from a page's file, where "px" means design pixels: 750 span the window. */
export const fromDesign = (value: string | number) =>
  String(value).replace(
    SIZE,
    (_, address?: string, size?: string) => address ?? rpxToCss(`${size}rpx`),
  )

type DesignStyle = Record<string, string | number | undefined>

/** The same for a whole style. Only what a page's file sets goes through here: styles have `rpx`. */
export const designStyle = (style: DesignStyle): CSSProperties =>
  Object.fromEntries(
    Object.entries(style)
      .filter(([, value]) => value !== undefined)
      .map(([name, value]) => [name, fromDesign(value!)]),
  )

/** A background in a style, whatever its address holds. */
export const cssUrl = (address: string) =>
  `url("${address.replace(/["\\\n]/g, encodeURIComponent)}")`
