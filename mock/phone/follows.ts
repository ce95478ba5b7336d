import { edition, state } from './state'

/** Asks the media centre, or tells it, whether the reader follows an account. */
export async function follow(given: { mediaId: string; isSubscribe?: number }) {
  const answer = await fetch(`${edition().subDomain}/native/follow`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ ...given, userId: state.user }),
  })
  return answer.json() as Promise<{ isSubscribe: number }>
}
