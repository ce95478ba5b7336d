/*
 * Loads places around the reader page by page and keeps a readable distance on each row as the
 * position becomes known or changes.
 */
import { createPageLoader } from 'kit/api/responses'
import { getLocationListPage, type LifePlace } from '#api/places'
import { followDistances, useListAround } from '#bottomList'
import { formatDistance, positionOf, type Position } from '#place'

type NearPlace = LifePlace & { localDistance?: string }

/** The places of a scope, the nearest first, each with how far it is. */
export function usePlaces(scopeCodes?: string, pageSize = 10) {
  // Without a position the query carries 0 for both coordinates.
  const loadFrom = ({ longitude, latitude }: Position = { longitude: 0, latitude: 0 }) =>
    createPageLoader(getLocationListPage, {
      // The assertion holds because `loadFrom` is used only if there are scope codes; otherwise
      // the loader answers with an empty list.
      query: () => ({ scopeCodes: scopeCodes!, longitude, latitude }),
    })
  const list = useListAround<NearPlace>(scopeCodes ? loadFrom : () => async () => [], pageSize)
  followDistances(list.rows, (one, here) => {
    one.localDistance = formatDistance(here, positionOf(one))
  })
  return list
}
