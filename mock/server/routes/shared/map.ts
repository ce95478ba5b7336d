import { settings } from '../../../settings.ts'
import { isFound, pageOf } from '../../data/common.ts'
import { metresBetween, places, type Place } from '../../data/places.ts'
import { needs } from '../../requestFields.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'

/** The page of these places that a call asks for, as far as their names hold its words. */
function show({ query }: Call, found: (Place & { distance?: number })[]) {
  const named = found.filter(({ name }) => isFound(name, query.keywords))
  const { list } = pageOf(named, {
    pageNum: query.page_num ?? query.page,
    pageSize: query.page_size ?? query.offset,
  })
  return {
    status: '1',
    info: 'OK',
    infocode: '10000',
    count: String(list.length),
    pois: list.map(({ latitude, longitude, distance, ...place }) => ({
      ...place,
      location: `${longitude.toFixed(6)},${latitude.toFixed(6)}`,
      distance: String(distance ?? ''),
    })),
  }
}

/** How far from a position places are still around it. */
const AROUND = 5000

function showAround(call: Call) {
  const [longitude, latitude] = String(call.query.location).split(',').map(Number)
  if (!longitude || !latitude) return new Refusal('INVALID_PARAMS')
  const near = places
    .map((place) => ({ ...place, distance: metresBetween(place, latitude, longitude) }))
    .filter(({ distance }) => distance <= AROUND)
    .sort((one, other) => one.distance - other.distance)
  return show(call, near)
}

const showNamed = (call: Call) =>
  call.query.keywords ? show(call, places) : new Refusal('MISSING_REQUIRED_PARAMS')

const withKey =
  (handler: Handler): Handler =>
  (call) =>
    call.query.key === settings.VITE_MAP_KEY ? handler(call) : new Refusal('INVALID_USER_KEY')

/** A map service, which knows places around a position and by their names. */
export default {
  'GET map/v5/place/around': withKey(needs('location page_size page_num keywords', showAround)),
  'GET map/v5/place/text': withKey(needs('keywords', showNamed)),
} satisfies Family
