import { pagesOf } from 'kit/answer'
import { getLocationListPage, type LifePlace } from '#api/places'
import { useListAround } from '#bottomList'
import { formatDistance, positionOf, type Position } from '#place'

type NearPlace = LifePlace & { localDistance?: string }

/** The places of a scope, the nearest first, each with how far it is. */
export function usePlaces(scopeCodes?: string, pageSize = 10) {
  const loadFrom = (here?: Position) => {
    const { longitude = 0, latitude = 0 } = here ?? {}
    return pagesOf(getLocationListPage, {
      query: () => ({ scopeCodes: scopeCodes!, longitude, latitude }),
      rows: ({ list = [] }): NearPlace[] =>
        list.map((one) => ({ ...one, localDistance: formatDistance(here, positionOf(one)) })),
    })
  }
  return useListAround(scopeCodes ? loadFrom : () => async () => [], pageSize)
}
