/** What the servers put around their answers. */
export interface Answer<Thing = unknown> {
  /** 200 is success; some servers say it as text. */
  status?: number | string
  msg?: string
  obj?: Thing
}

export interface ListAnswer<Row> extends Answer {
  list?: Row[]
  /** Entries of the whole list. */
  total?: number
}

export interface PageQuery {
  pageNum: number
  pageSize: number
}

/** Whether a server did what it was asked. Commerce and JSON lists mean it only by the number. */
export const isDone = <Given extends Answer>(answer?: Given): answer is Given =>
  Number(answer?.status) === 200
