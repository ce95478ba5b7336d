import { getJsonData } from '#api/files'

type Point = [number, number]

/** GeoJSON with one feature for each district, named as in the dictionary. */
export interface CityMap {
  features: {
    properties: { name: string; center: Point }
    geometry:
      | { type: 'Polygon'; coordinates: Point[][] }
      | { type: 'MultiPolygon'; coordinates: Point[][][] }
  }[]
}

/** Those that the app brings along are built in: a page in the phone's storage can't fetch files. */
const ownMaps = import.meta.glob<CityMap>('../../public/static/map/*.json', {
  import: 'default',
})

export async function loadCityMap() {
  const path: string = import.meta.env.VITE_INQUIRY_MAP
  const own = ownMaps[`../../public${path}`]
  if (own) return own()
  const [map] = await getJsonData<CityMap>(path)
  return map
}

/** How far names stand from the centres of their districts, by the districts' place in the map. */
const SHIFTS: Record<number, Point> = {
  0: [0, 8],
  2: [6, 24],
  3: [0, -2],
  4: [10, -18],
  6: [6, 2],
  9: [0, -8],
  10: [-4, 0],
  16: [6, -8],
  17: [6, 6],
}

const ringsOf = ({ geometry }: CityMap['features'][number]) =>
  geometry.type === 'Polygon' ? geometry.coordinates : geometry.coordinates.flat()

/** Draws the districts as large as they fit into so many pixels, in their middle. */
export function drawMap({ features }: CityMap, width: number, height: number) {
  const points = features.flatMap((feature) => ringsOf(feature).flat())
  const longitudes = points.map(([longitude]) => longitude)
  const latitudes = points.map(([, latitude]) => latitude)
  const [west, east] = [Math.min(...longitudes), Math.max(...longitudes)]
  const [south, north] = [Math.min(...latitudes), Math.max(...latitudes)]

  const middle = [(west + east) / 2, (south + north) / 2] as const
  /** A degree to the east is shorter than one to the north. */
  const narrowing = Math.cos((middle[1] * Math.PI) / 180)
  const scale = Math.min(width / (east - west) / narrowing, height / (north - south))
  const place = ([longitude, latitude]: Point): Point => [
    width / 2 + (longitude - middle[0]) * narrowing * scale,
    height / 2 - (latitude - middle[1]) * scale,
  ]
  const draw = (ring: Point[]) =>
    `M${ring.map((point) => place(point).map((way) => way.toFixed(1))).join(' ')}Z`

  return features.map((feature, index) => {
    const { name, center } = feature.properties
    const [x, y] = place(center)
    const [right, down] = SHIFTS[index] ?? [0, 0]
    return { name, path: ringsOf(feature).map(draw).join(''), x: x + right, y: y + down }
  })
}
