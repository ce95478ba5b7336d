/** What the servers put around their answers. */
export interface Answer<Thing = unknown> {
  status?: number | string
  msg?: string
  obj?: Thing
}
