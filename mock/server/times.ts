/** Calls `create` with each index from 0 up to, not including, `count`. Returns the list of results. */
export const times = <T>(count: number, create: (index: number) => T) =>
  Array.from({ length: Math.max(0, Math.floor(count)) }, (_, index) => create(index))
