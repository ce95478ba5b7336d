import type { ComponentRecord } from '#assembly'
import { resolveImageUrl } from '#images'
import { cssUrl, designStyle } from './sizes'

const SIDES = {
  paddingTop: 'paddingTop',
  paddingBot: 'paddingBottom',
  paddingL: 'paddingLeft',
  paddingR: 'paddingRight',
} as const

/**
 * The background and the inner spacing that an operator gave a block, for its `style`.
 *
 * @param withImage false for who loads the picture itself
 */
export function buildContainerStyle(record?: ComponentRecord, withImage = true) {
  if (!record || record.showBg === 0) return {}
  const { bgImg } = record
  const style: Record<string, string | undefined> = bgImg
    ? {
        backgroundImage: withImage ? cssUrl(resolveImageUrl(bgImg)) : undefined,
        backgroundRepeat: 'no-repeat',
        backgroundPosition: 'center',
        backgroundSize: '100% 100%',
      }
    : {}
  for (const [given, side] of Object.entries(SIDES)) {
    const size = record[given as keyof typeof SIDES]
    if (Number.isFinite(size)) style[side] = `${size! * 2}px`
  }
  return designStyle(style)
}

/** Design pixels that the inner spacing adds above and below a block's content. */
export function spaceWithin({ showBg, paddingTop, paddingBot }: ComponentRecord) {
  const sizeOf = (size?: number) => (showBg !== 0 && Number.isFinite(size) ? size! * 2 : 0)
  return { above: sizeOf(paddingTop), below: sizeOf(paddingBot) }
}

/** Design pixels at either side of a header or a strip, where the block has no spacing of its own. */
export const insetOf = (record?: ComponentRecord) => (record?.showBg === 1 ? 0 : 24)
