/*
 * Turns a venue's lists of facility codes and names into tags, and gives each tag name its icon.
 * Both lists are split alike and looked up in the dictionary's entries before they are merged.
 */
import { people } from 'kit/ui/icons'
import type { DictionaryEntry } from '#api/areas'

const OTHER =
  'M12 3.75a8.25 8.25 0 1 0 0 16.5 8.25 8.25 0 0 0 0-16.5ZM8.25 12h.01M12 12h.01M15.75 12h.01'

const ICONS: Record<string, string> = {
  会客厅: people,
  卫生间:
    'M7.5 4.5h.01M5 8h5v5.5H8.75v6h-2.5v-6H5ZM16.5 4.5h.01M14.5 8h4l1.25 6h-1.75v5.5h-3V14h-1.75Z',
  免费WIFI:
    'M4 9.5a12 12 0 0 1 16 0M7 13a7.5 7.5 0 0 1 10 0M10 16.25a3.25 3.25 0 0 1 4 0M12 19.5h.01',
  乒乓球馆:
    'M14.25 4.25a5.5 5.5 0 0 1 1.5 9.5c-1.5 1-3 1-4.25 2.25L8 19.5 5 16.5l3.5-3.5c1.25-1.25 1-2.75 2.25-4.25a5.5 5.5 0 0 1 3.5-4.5ZM18.5 18.5h.01',
  演播厅: 'M4 7h11v10H4ZM15 10.5l5-3v9l-5-3',
  休息室: 'M4 11.5 12 5l8 6.5M6.5 10v9h11v-9M10 19v-5h4v5',
  停车场: 'M5 4.5h14v15H5ZM10 16.5v-9h2.75a2.75 2.75 0 0 1 0 5.5H10',
}

export const facilityIcon = (name: string) => ICONS[name.trim()] ?? OTHER

/**
 * Empty parts are dropped, so " 1 / 停车场,,停车场" gives "1", "停车场", "停车场".
 */
const partsOf = (list?: string | number) =>
  String(list ?? '')
    .split(/[，,、/|]/)
    .map((part) => part.trim())
    .filter(Boolean)

/**
 * The names of what there is, each once. Records list codes and names; codes that the dictionary
 * doesn't know say nothing.
 */
export function resolveCategoryTags(
  codes: string | undefined,
  names: string | undefined,
  entries: DictionaryEntry[] = [],
) {
  // Codes are compared as text, since entries may hold 1 or "1". Names match too, so either list
  // may contain either.
  const find = (word: string) =>
    entries.find(({ code, name }) => String(code) === word || name === word)?.name
  const known = partsOf(codes).flatMap((code) => find(code) ?? [])
  // Tags from codes come first, and the set keeps the first of equal ones.
  return [...new Set([...known, ...partsOf(names).map((name) => find(name) ?? name)])]
}
