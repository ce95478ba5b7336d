import { toast } from 'kit/toast'
import type { Page } from 'kit/widgets/paging'
import { succeeded, type ListAnswer } from '#api/answer'
import type { Id } from '#api/rft'

/** The rows of an answer. A failure is told in the server's words, or in those given. */
export function toRows<Row extends { id: Id }>(
  answer: ListAnswer<Row> | undefined,
  failure: string,
) {
  if (succeeded(answer)) return (answer.list ?? []).filter(({ id }) => id)
  toast(answer?.msg || failure)
}

/** The same as a page, which is the last when `asked` rows are all that there are. */
export function toPage<Row extends { id: Id }>(
  answer: ListAnswer<Row> | undefined,
  asked: number,
  failure: string,
): Page<Row> | undefined {
  const rows = toRows(answer, failure)
  return rows && { rows, more: asked < Number(answer?.total ?? 0) }
}
