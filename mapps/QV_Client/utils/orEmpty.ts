import { isOutcomeUnknown, type ResultPair } from 'kit/http'

/** For a list that counts as empty when the server refuses it. What fails otherwise is asked for again. */
export async function orEmpty<List extends object>(
  call: Promise<ResultPair<List>>,
): Promise<ResultPair<List>> {
  const result = await call
  return result[1] && !isOutcomeUnknown(result[1]) ? [{} as List, undefined] : result
}
