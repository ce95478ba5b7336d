/** How many entries lists had before those that are none were taken out. */
const lengths = new WeakMap<object, number>()

/** For `JSON.parse`: an entry that is none must not keep the good ones around it from being shown. */
export function withoutGaps(_name: string, value: unknown) {
  if (!Array.isArray(value)) return value
  const entries = value.filter((entry) => entry !== null)
  lengths.set(entries, value.length)
  return entries
}

/** As many entries as the server sent: a page with gaps isn't the last one because it is short. */
export const sentLength = (entries: unknown[]) => lengths.get(entries) ?? entries.length
