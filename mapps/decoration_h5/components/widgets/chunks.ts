/** A list in pieces of so many entries; the last has what is left. */
export const chunksOf = <Entry>(entries: Entry[], size: number) =>
  Array.from({ length: Math.ceil(entries.length / size) }, (_, index) =>
    entries.slice(index * size, (index + 1) * size),
  )
