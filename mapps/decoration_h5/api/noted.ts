import type { ResultPair } from 'kit/http'

/** Has the console say why something can't be had, of which readers aren't told. */
export async function noted<Body>(
  complaint: string,
  call: Promise<ResultPair<Body>>,
  say = console.error,
) {
  const result = await call
  if (result[1]) say(complaint, result[1])
  return result
}
