import { drawCity } from './city.ts'
import { drawFood } from './food.ts'
import { drawIcon, drawPanel } from './icons.ts'
import { drawLandscape } from './landscape.ts'
import { svg, type Canvas } from './svg.ts'
import { createRandom } from '../random.ts'
import { drawPortrait } from './portrait.ts'
import { drawProduct } from './product.ts'
import { drawTown } from './town.ts'

/** Returns the SVG markup of an image, without the root element. */
type DrawContent = (canvas: Canvas, subject: string) => string

const KINDS: Record<string, DrawContent> = {
  city: drawCity,
  food: drawFood,
  icon: drawIcon,
  landscape: drawLandscape,
  panel: drawPanel,
  portrait: drawPortrait,
  product: drawProduct,
  town: drawTown,
}

/**
 * Draws an illustration as an SVG file. The same seed always gives the same image.
 *
 * @param seed text such as `lake-7`. The part before the first `-` is the subject of the image. If the kind
 * has no such subject, a random one is drawn
 * @returns `undefined` if there is no such kind
 */
export function drawImage(kind: string, seed: string, width: number, height: number) {
  if (!Object.hasOwn(KINDS, kind)) return
  const scale = 300 / Math.min(width, height)
  const w = width * scale
  const h = height * scale
  const random = createRandom(`${kind}/${seed}`)
  const subject = seed.split('-')[0]!
  const content = KINDS[kind]!({ w, h, random }, subject)
  return svg`
    <svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${w} ${h}">
      ${content}
    </svg>
  `.replace(/\n */g, '')
}
