/**
 * Position of the mock phone in the coordinates of the map service. In this city, they differ from GPS
 * coordinates by about 350 m.
 */
const PHONE_POSITION = { latitude: 25.042324, longitude: 102.711137 }
const METRES_PER_DEGREE = 111_320

const STREETS = '青年路 翠湖南路 人民东路 学府街 湖滨路 文林街'.split(' ')
const NAMES =
  `人民公园东门 公共图书馆 市民服务中心 第一小学 中心菜市场 湖滨咖啡 老城面馆 新知书店 社区医院
  体育馆 地铁站 文化馆 青年公寓 便民药店 儿童乐园`.split(/\s+/)
const NAME_SUFFIXES = ['', '（北区）', '（停车场）']

/** Places around the mock phone, nearest first. They are 0 m, 60 m, 120 m and so on away from it. */
export const places = NAME_SUFFIXES.flatMap((suffix) => NAMES.map((name) => name + suffix)).map(
  (name, index) => {
    const north = (Math.sin(index * 2.4) * index * 60) / METRES_PER_DEGREE
    const east = (Math.cos(index * 2.4) * index * 60) / METRES_PER_DEGREE
    return {
      id: `B0FF${String(index + 1).padStart(6, '0')}`,
      name,
      address: `${STREETS[index % STREETS.length]}${index * 3 + 1}号`,
      latitude: PHONE_POSITION.latitude + north,
      longitude:
        PHONE_POSITION.longitude + east / Math.cos((PHONE_POSITION.latitude * Math.PI) / 180),
    }
  },
)
export type Place = (typeof places)[number]

/** Returns the distance between a place and a position, in metres. */
export function metresBetween(place: Place, latitude: number, longitude: number) {
  const north = place.latitude - latitude
  const east = (place.longitude - longitude) * Math.cos((latitude * Math.PI) / 180)
  return Math.round(Math.hypot(north, east) * METRES_PER_DEGREE)
}
