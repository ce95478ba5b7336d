import { promisify } from 'kit/host'
import { toPlainText } from 'kit/html/markup'
import { createHttp } from 'kit/http'
import { originalLength } from 'kit/utils/json'
import { positionOf, type Position } from '#place'
import { loadMapScript } from './mapScript'

/** A place that the map service knows. */
export interface Address extends Position {
  id: string
  name: string
  address: string
}

interface Found {
  id?: string
  name?: string
  /** "longitude,latitude", or a record of both under various names. */
  location?: string | object
  pname?: string
  cityname?: string
  district?: string
  adname?: string
  /** The text search gives an empty list for none. */
  address?: string | []
}

function locationOf({ location }: Found) {
  if (typeof location !== 'string') return positionOf(location)
  const [longitude, latitude] = location.split(',')
  return positionOf({ longitude, latitude })
}

/** Those that lie somewhere, with the words that `describe` finds for them. */
const addressesOf = <Words>(found: Found[], describe: (one: Found) => Words) =>
  found.flatMap((one, at) => {
    const position = locationOf(one)
    if (!position) return []
    const id = one.id || `${position.longitude}_${position.latitude}_${at}`
    return [{ id, ...position, ...describe(one) }]
  })

const textOf = (given: unknown) => (typeof given === 'string' ? given.trim() : '')
const plain = (markup: string) => toPlainText(markup).trim()

/**
 * An address says where a place is, not once more what it is called. What is displayed keeps the marks
 * that the service gave it.
 */
function describeNear({ name: marked, district, adname, address }: Found) {
  const name = plain(textOf(marked)) || '未命名地点'
  const displayName = plain(textOf(marked)) ? textOf(marked) : name
  const parts = new Map(
    [district || adname, address].map(textOf).map((part) => [plain(part), part] as const),
  )
  parts.delete('')
  parts.delete(name)
  return {
    name,
    displayName,
    address: Array.from(parts.keys()).join(' ') || name,
    displayAddress: Array.from(parts.values()).join(' ') || displayName,
  }
}

const describeNamed = ({ name, pname, cityname, adname, address }: Found) => ({
  name: textOf(name) || '未命名地点',
  address:
    [pname, cityname, adname, address].map(textOf).filter(Boolean).join(' ') || '暂无详细地址',
})

const NEAR = 1000
/** Milliseconds until a search counts as failed: the service's script may keep silent for ever. */
const PATIENCE = 15_000

/** The places around a position. Rejects when the map service doesn't answer. */
export async function findNear({ longitude, latitude }: Position) {
  const search = (await loadMapScript()).createSearch({ pageSize: 10, page: 1 })
  const found = await promisify<Found[] | undefined>(
    (tell) =>
      search.searchNearBy('', [longitude, latitude], NEAR, (status, result) =>
        tell(status === 'error' ? undefined : (result?.list ?? [])),
      ),
    PATIENCE,
  )
  if (!found) throw new Error('The map service failed')
  return addressesOf(found, describeNear)
}

const { get } = createHttp({ timeout: 30_000, interceptors: [] })

interface Question {
  keywords: string
  around: Position
  page: number
  size: number
}

/** A page of places by their names, those around a position first. */
export async function findNamed({ keywords, around, page, size }: Question) {
  const [answer] = await get<{ status?: string; pois?: Found[] }>(
    `${import.meta.env.VITE_MAP_SERVICE}/v5/place/text`,
    {
      key: import.meta.env.VITE_MAP_KEY,
      keywords,
      location: `${around.longitude},${around.latitude}`,
      radius: 50_000,
      offset: size,
      page,
      extensions: 'all',
      output: 'json',
    },
  )
  if (answer?.status !== '1') return
  const { pois = [] } = answer
  return { rows: addressesOf(pois, describeNamed), hasMore: originalLength(pois) >= size }
}
