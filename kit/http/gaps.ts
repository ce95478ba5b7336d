/** How many entries lists had before some were taken out. */
const lengths = new WeakMap<object, number>()

/** Leaves entries out of a list that a server sent. The page still counts as long as it was. */
export function sift<Entry>(entries: Entry[], isWanted: (entry: Entry) => boolean) {
  const wanted = entries.filter(isWanted)
  lengths.set(wanted, sentLength(entries))
  return wanted
}

/** For `JSON.parse`: an entry that is none must not keep the good ones around it from being shown. */
export const withoutGaps = (_name: string, value: unknown) =>
  Array.isArray(value) ? sift(value, (entry) => entry !== null) : value

/** As many entries as the server sent: a page with gaps isn't the last one because it is short. */
export const sentLength = (entries: unknown[]) => lengths.get(entries) ?? entries.length
