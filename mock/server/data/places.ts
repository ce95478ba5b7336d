/** The park where the phone is, in the map's own coordinates: some 350 m from what satellites say. */
const PARK = { latitude: 25.042324, longitude: 102.711137 }
const METRES_A_DEGREE = 111_320

const STREETS = '青年路 翠湖南路 人民东路 学府街 湖滨路 文林街'.split(' ')
const KINDS =
  `人民公园东门 公共图书馆 市民服务中心 第一小学 中心菜市场 湖滨咖啡 老城面馆 新知书店 社区医院
  体育馆 地铁站 文化馆 青年公寓 便民药店 儿童乐园`.split(/\s+/)
const PARTS = ['', '（北区）', '（停车场）']

/** 45 places: the park's gate is where the phone is, and each further one lies 60 m farther away. */
export const places = PARTS.flatMap((part) => KINDS.map((kind) => kind + part)).map((name, at) => {
  const north = (Math.sin(at * 2.4) * at * 60) / METRES_A_DEGREE
  const east = (Math.cos(at * 2.4) * at * 60) / METRES_A_DEGREE
  return {
    id: `B0FF${String(at + 1).padStart(6, '0')}`,
    name,
    address: `${STREETS[at % STREETS.length]}${at * 3 + 1}号`,
    latitude: PARK.latitude + north,
    longitude: PARK.longitude + east / Math.cos((PARK.latitude * Math.PI) / 180),
  }
})
export type Place = (typeof places)[number]

export function metresBetween(place: Place, latitude: number, longitude: number) {
  const north = place.latitude - latitude
  const east = (place.longitude - longitude) * Math.cos((latitude * Math.PI) / 180)
  return Math.round(Math.hypot(north, east) * METRES_A_DEGREE)
}
