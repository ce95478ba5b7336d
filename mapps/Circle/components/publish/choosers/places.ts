/*
 * Builds a page loader that searches a map service by keywords, near a position if there is one.
 * `where` is called for each page, so a request uses the position and keywords of that moment.
 */
import type { Position } from 'kit/host/position'
import { createHttp } from 'kit/http'
import type { PageLoader } from 'kit/lists/usePaging'

export interface Place {
  id: string
  name: string
  address?: string
}

interface Found {
  /** "1" when the service has looked. */
  status?: string
  pois?: Place[]
}

const { get } = createHttp({ timeout: 60_000, interceptors: [] })

/** Places by keywords, around a position where that is known. */
export const findPlaces =
  (where: () => { position?: Position; keywords: string }): PageLoader<Place> =>
  async (page, size) => {
    const { position, keywords } = where()
    const service = import.meta.env.VITE_MAP_SERVICE
    const key = import.meta.env.VITE_MAP_KEY
    // Longitude goes first: latitude 30 and longitude 120 give "120,30".
    const around = position && { location: `${position.longitude},${position.latitude}` }
    const query = { key, ...around, page_size: size, page_num: page, keywords }
    const [answer] = await get<Found>(`${service}/v5/place/${around ? 'around' : 'text'}`, query)
    // Status "1" without places is an empty page; otherwise missing places give `undefined`, so a
    // failure does not pass for no results.
    return answer?.pois ?? (answer?.status === '1' ? [] : undefined)
  }
