/** Places of the bubbles in the cloud: the middle of each in hundredths of its width and height. */
export const BUBBLES = [
  { size: 'large', x: 22, y: 13 },
  { size: 'medium', x: 55, y: 8 },
  { size: 'small', x: 84, y: 13 },
  { size: 'small', x: 12, y: 32 },
  { size: 'large', x: 50, y: 33 },
  { size: 'medium', x: 83, y: 34 },
  { size: 'medium', x: 20, y: 52 },
  { size: 'medium', x: 56, y: 57 },
  { size: 'small', x: 87, y: 56 },
  { size: 'large', x: 25, y: 78 },
  { size: 'small', x: 57, y: 78 },
  { size: 'medium', x: 82, y: 80 },
] as const

type BubbleSize = (typeof BUBBLES)[number]['size']

/** Widths of the text in a bubble, and its size where it fits, in pixels of a 750 wide design. */
const TEXTS: Record<BubbleSize, { width: number; size: number }> = {
  small: { width: 92, size: 28 },
  medium: { width: 140, size: 40 },
  large: { width: 164, size: 48 },
}
const LEAST = 12

let brush: CanvasRenderingContext2D | null | undefined

/** How large a label can be within its bubble. */
export function fitBubbleFontSize(label: string, of: BubbleSize) {
  const { width, size } = TEXTS[of]
  brush ??= document.createElement('canvas').getContext('2d')
  if (!label || !brush) return LEAST
  brush.font = `600 ${size}px sans-serif`
  const needed = brush.measureText(label).width
  return needed <= width ? size : Math.max(Math.floor((size * width) / needed), LEAST)
}
