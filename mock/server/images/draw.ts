import { city } from './city.ts'
import { food } from './food.ts'
import { icon, panel } from './icon.ts'
import { landscape } from './landscape.ts'
import { createDice, svg, type Sheet } from './pen.ts'
import { portrait } from './portrait.ts'
import { product } from './product.ts'
import { town } from './town.ts'

const KINDS: Record<string, (sheet: Sheet, named: string) => string> = {
  city,
  food,
  icon,
  landscape,
  panel,
  portrait,
  product,
  town,
}

/**
 * A picture as an SVG file, the same for the same seed.
 *
 * @param seed may begin with what is to be seen, as in `lake-7`
 */
export function draw(kind: string, seed: string, width: number, height: number) {
  if (!Object.hasOwn(KINDS, kind)) return
  const unit = 300 / Math.min(width, height)
  const [w, h] = [width * unit, height * unit]
  const drawn = KINDS[kind]!({ w, h, dice: createDice(`${kind}/${seed}`) }, seed.split('-')[0]!)
  return svg`
    <svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${w} ${h}">
      ${drawn}
    </svg>
  `.replace(/\n */g, '')
}
