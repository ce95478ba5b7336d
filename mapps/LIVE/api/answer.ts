/** What servers put around a record, and around a list. */
export interface Answer<Obj = unknown> {
  status?: number | string
  msg?: string
  obj?: Obj
}

export interface ListAnswer<Row> {
  list?: Row[]
  total?: number
}
