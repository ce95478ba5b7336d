import { recordOf } from 'kit/api/responses'
import { getPlateDetail, type Plate } from '#api/circles'

/** Most films of a feed are from the same few circles. */
const known = new Map<string, Plate>()

export async function findCircle(id: string) {
  const circle = known.get(id) ?? (await recordOf(getPlateDetail(id)))
  if (circle) known.set(id, circle)
  return circle
}
