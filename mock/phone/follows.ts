import { getEdition, state } from './state'

async function postFollow(fields: { mediaId: string; isSubscribe?: number }) {
  const response = await fetch(`${getEdition().serverUrl}/native/follow`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ ...fields, userId: state.userId }),
  })
  return response.json() as Promise<{ isSubscribe: number }>
}

/** Loads whether the user follows a media account: `isSubscribe` is 1 or 0. */
export const loadFollow = (mediaId: string) => postFollow({ mediaId })

/** Follows a media account if `isSubscribe` is 1, and unfollows it if it is 0. Returns the new state. */
export const saveFollow = (mediaId: string, isSubscribe: number) =>
  postFollow({ mediaId, isSubscribe })
