/**
 * What servers put around their answers. A success has the text "200" as its status, and the number
 * 200 where the type says `number`.
 */
export interface Answer<Status extends string | number = string> {
  status: Status
  msg?: string
}

export interface ListAnswer<Row, Status extends string | number = string> extends Answer<Status> {
  list?: Row[]
  /** Rows and pages of the whole list. */
  total?: number
  pages?: number
}

export interface PageQuery {
  pageNum: number
  pageSize: number
}
