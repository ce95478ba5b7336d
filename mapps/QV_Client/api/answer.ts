import type { ResultPair } from 'kit/http'

/**
 * What servers put around their answers. A success has the text "200" as its status, and the number
 * 200 where the type says `number`.
 */
export interface Answer<Status extends string | number = string> {
  status: Status
  msg?: string
}

/** Marks an answer as that of a call that did what it was asked. */
declare const success: unique symbol

/** Whether a server did what it was asked. Services say so as a text or a number, and one as `code`. */
export function succeeded<Given>(answer?: Given): answer is Given & { [success]: true } {
  const { status, code } = Object(answer)
  return Number(status ?? code) === 200
}

/** What became of something that the reader did. */
export async function outcome(call: Promise<ResultPair<Answer<string | number>>>) {
  const [answer] = await call
  return { done: succeeded(answer), msg: answer?.msg }
}

export interface ListAnswer<Row, Status extends string | number = string> extends Answer<Status> {
  list?: Row[]
  /** Rows and pages of the whole list. */
  total?: number
  pages?: number
}

/** The rows of an answer. One without any is a failure when the server refused the call. */
export const rowsOf = <Row>(answer?: ListAnswer<Row, string | number>) =>
  answer?.list ?? (succeeded(answer) ? [] : undefined)

export interface PageQuery {
  pageNum: number
  pageSize: number
}
