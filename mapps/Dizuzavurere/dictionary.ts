import { computed } from 'vue'
import { reportErrors } from 'kit/http'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { getDicProperties, type DictionaryEntry, type DictionaryGroup } from '#api/areas'
import { readStored, store } from '#stored'

/** Groups of the dictionary, by what they hold. */
const GROUPS = {
  SITE: 1,
  BASE: 2,
  POLITICS: 3,
  EDUCATION: 4,
  VOLUNTEER: 5,
  TEAM: 6,
  RECRUIT: 7,
  ORDER: 8,
  TASK: 9,
}
export type DictionaryType = keyof typeof GROUPS

interface Kept {
  updatedAt: number
  groups: DictionaryGroup[]
}

const KEY = 'practice_dictionary_cache'
const FRESH = 10 * 60_000

let latest: ReturnType<typeof getDicProperties> | undefined

async function load() {
  const result = await getDicProperties({ type: '' })
  latest = undefined
  const [answer] = result
  if (answer) store(KEY, { updatedAt: Date.now(), groups: answer.list ?? [] } satisfies Kept)
  return result
}

/** All groups: for ten minutes as they were, later anew, and as they were if that fails. */
async function groupsOf() {
  const kept = readStored<Kept>(KEY)
  const isFresh = kept?.groups?.length && Date.now() - kept.updatedAt < FRESH
  if (isFresh) return kept.groups
  latest ??= load()
  const [answer] = await reportErrors(latest)
  return answer ? (answer.list ?? []) : kept?.groups
}

/** What can be chosen from a group; nothing when it can't be had. */
export async function getDictionaryGroup(
  type: DictionaryType,
): Promise<DictionaryEntry[] | undefined> {
  const groups = await groupsOf()
  return groups && (groups.find((group) => Number(group.type) === GROUPS[type])?.dics ?? [])
}

/** Loads a group for a page. The entries are `undefined` until then, and appear by themselves after an error. */
export const useDictionaryGroup = (type: DictionaryType) =>
  retryInBackground(useLoad(() => getDictionaryGroup(type))).data

/** Returns the name of the entry with a code, or '' if there is none. */
export const findEntryName = (entries: DictionaryEntry[], code: unknown) =>
  entries.find((entry) => String(entry.code) === String(code))?.name ?? ''

/** Like `findEntryName`. Resolves to `undefined` if the dictionary failed to load. */
export async function getDictionaryName(type: DictionaryType, code: unknown) {
  const entries = await getDictionaryGroup(type)
  return entries && findEntryName(entries, code)
}

/**
 * Returns the name of a code for a page: from the dictionary, or else from the record itself, or else the code.
 * Without the dictionary it is `recordName`.
 */
export function useDictionaryName(
  type: DictionaryType,
  code: () => unknown,
  recordName: () => string | undefined = () => '',
) {
  const entries = useDictionaryGroup(type)
  return computed(() => {
    if (!entries.value) return recordName() ?? ''
    return findEntryName(entries.value, code()) || recordName() || String(code() ?? '')
  })
}
