import type { ListResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { toastError } from 'kit/http/errorMessages'
import type { Id } from '#api/radioAndTv'

/** The entries that can be opened. */
export const withIds = <Row extends { id: Id }>({ list = [] }: ListResponse<Row>) =>
  list.filter(({ id }) => id)

/** Says why a call failed, in the server's words or in those given, if anybody still waits for it. */
export async function telling<Answer>(
  call: Promise<ResultPair<Answer>>,
  otherwise: string,
  isAwaited = () => true,
) {
  const result = await call
  if (result[1] && isAwaited()) toastError(result[1], otherwise)
  return result
}
