/*
 * Loads places page by page around a position, sending its coordinates with each request and
 * turning the same position into the distance shown on each row.
 */
import { isDone } from '#api/answer'
import { getLocationListPage, type LifePlace } from '#api/city'
import { pageUpTo, useListAround } from '#bottomList'
import { formatDistance } from '#distance'
import { positionOf } from '#place'

/** The places of a scope, the nearest first, each with how far it is. */
export const usePlaces = (scopeCodes?: string, pageSize = 10) =>
  useListAround<LifePlace & { localDistance?: string }>(async (pageNum, size, from) => {
    if (!scopeCodes) return []
    const { longitude = 0, latitude = 0 } = from ?? {}
    const [answer] = await getLocationListPage({
      ...{ pageNum, pageSize: size, scopeCodes, longitude, latitude },
    })
    if (!isDone(answer)) return
    const list = answer.list ?? []
    const rows = list.map((one) => ({
      ...one,
      localDistance: formatDistance(from, positionOf(one)),
    }))
    // The last argument counts the rows up to the end of this page: page 3 of size 10 with 4 rows
    // gives 24.
    return pageUpTo(rows, answer.total, (pageNum - 1) * size + list.length)
  }, pageSize)
