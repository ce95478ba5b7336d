import { needs } from '../asked.ts'
import { Refusal, type Call, type Family, type Handler } from '../centre.ts'
import { settings } from '../settings.ts'
import { isFound, pageOf } from './records/common.ts'

/** The park where the phone is, in the map's own coordinates: some 350 m from what satellites say. */
const PARK = { latitude: 25.042324, longitude: 102.711137 }
const METRES_A_DEGREE = 111_320

const STREETS = '青年路 翠湖南路 人民东路 学府街 湖滨路 文林街'.split(' ')
const KINDS =
  `人民公园东门 公共图书馆 市民服务中心 第一小学 中心菜市场 湖滨咖啡 老城面馆 新知书店 社区医院
  体育馆 地铁站 文化馆 青年公寓 便民药店 儿童乐园`.split(/\s+/)
const PARTS = ['', '（北区）', '（停车场）']

/** 45 places: the park's gate is where the phone is, and each further one lies 60 m farther away. */
const places = PARTS.flatMap((part) => KINDS.map((kind) => kind + part)).map((name, at) => {
  const north = (Math.sin(at * 2.4) * at * 60) / METRES_A_DEGREE
  const east = (Math.cos(at * 2.4) * at * 60) / METRES_A_DEGREE
  return {
    ...{ id: `B0FF${String(at + 1).padStart(6, '0')}`, name },
    address: `${STREETS[at % STREETS.length]}${at * 3 + 1}号`,
    latitude: PARK.latitude + north,
    longitude: PARK.longitude + east / Math.cos((PARK.latitude * Math.PI) / 180),
  }
})
type Place = (typeof places)[number]

function metresBetween(place: Place, latitude: number, longitude: number) {
  const north = place.latitude - latitude
  const east = (place.longitude - longitude) * Math.cos((latitude * Math.PI) / 180)
  return Math.round(Math.hypot(north, east) * METRES_A_DEGREE)
}

/** The page of these places that a call asks for, as far as their names hold its words. */
function show({ query }: Call, found: (Place & { distance?: number })[]) {
  const named = found.filter(({ name }) => isFound(name, query.keywords))
  const { list } = pageOf(named, { pageNum: query.page_num, pageSize: query.page_size })
  return {
    ...{ status: '1', info: 'OK', infocode: '10000', count: String(list.length) },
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
  'GET map/v5/place/text': withKey(needs('page_size page_num keywords', showNamed)),
} satisfies Family
