import { settings } from '../../../settings.ts'
import { matchesKeywords, paginate } from '../../data/common.ts'
import { metresBetween, places, type Place } from '../../data/places.ts'
import { requireFields } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes, type Handler } from '../../server.ts'

/** Responds with one page of the places whose names match the keywords of the request. */
function listPlaces({ query }: MockRequest, candidates: (Place & { distance?: number })[]) {
  const matchingPlaces = candidates.filter(({ name }) => matchesKeywords(name, query.keywords))
  const { list } = paginate(matchingPlaces, {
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

/** Search radius in metres. */
const RADIUS = 5000

function findPlacesNearby(request: MockRequest) {
  const [longitude, latitude] = String(request.query.location).split(',').map(Number)
  if (!longitude || !latitude) return new Rejection('INVALID_PARAMS')
  const nearbyPlaces = places
    .map((place) => ({ ...place, distance: metresBetween(place, latitude, longitude) }))
    .filter(({ distance }) => distance <= RADIUS)
    .sort((a, b) => a.distance - b.distance)
  return listPlaces(request, nearbyPlaces)
}

const findPlacesByName = (request: MockRequest) =>
  request.query.keywords ? listPlaces(request, places) : new Rejection('MISSING_REQUIRED_PARAMS')

/** Rejects requests without the key of the map service. */
const requireKey =
  (handler: Handler): Handler =>
  (request) =>
    request.query.key === settings.VITE_MAP_KEY
      ? handler(request)
      : new Rejection('INVALID_USER_KEY')

/** The search of the map service: places near a position, and places by name. */
export default {
  'GET map/v5/place/around': requireKey(
    requireFields('location page_size page_num keywords', findPlacesNearby),
  ),
  'GET map/v5/place/text': requireKey(requireFields('keywords', findPlacesByName)),
} satisfies Routes
