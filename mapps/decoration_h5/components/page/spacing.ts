import { rpxToCss } from 'kit/utils/units'
import type { ComponentRecord } from '#assembly'

const HALF = 12
const EDGE = 24
const SEAM = 12

const isHalf = (block?: ComponentRecord) => block?.span === HALF

/** A pop-up takes no place. */
const isPopup = ({ type, componentCode }: ComponentRecord) =>
  type === 7 && componentCode === 'rvd_tuijian'

/** Room around a block: less towards the other half of its row. */
export function spacingOf(blocks: ComponentRecord[], index: number) {
  const block = blocks[index]!
  if (isPopup(block)) return { width: '100%' }
  const sideTo = (other?: ComponentRecord) => rpxToCss(isHalf(block) && isHalf(other) ? SEAM : EDGE)
  return {
    width: isHalf(block) ? '50%' : '100%',
    padding: `${rpxToCss(SEAM)} ${sideTo(blocks[index + 1])} ${rpxToCss(SEAM)} ${sideTo(blocks[index - 1])}`,
  }
}
