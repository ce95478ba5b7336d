import type { Channel } from '#api/channels'
import { edition, type Permission } from '#editions'
import { permissions } from '#permissions'
import { reader } from '#reader'
import { isInReview } from '#settings'

/** Links that open something only for a few. */
const LINKS: [part: string, permission: Permission][] = [
  ['innerModule:55', 'collaboration'],
  ['innerModule:56', 'manuscripts'],
  [import.meta.env.VITE_PLANNING_PAGE, 'planning'],
]

/** Which permissions open an item, one of them being enough; nothing when it's for everybody. */
function gateOf({ alias, linkUrl }: Channel): Permission[] | undefined {
  const byAlias = Object.entries(edition.gates).find(([name]) => name === alias)?.[1]
  if (byAlias || edition.layout === 'one') return byAlias
  const byLink = LINKS.find(([part]) => linkUrl?.includes(part))
  return byLink && [byLink[1]]
}

const isTester = (description: string) => {
  const { phoneNum } = reader.value ?? {}
  return !!phoneNum && description.includes(phoneNum)
}

/** Whether an item is for whoever reads, as things stand: templates that ask follow every change. */
export function isVisible(item: Channel) {
  const description = item.description ?? ''
  if (description.includes('innerTest-') && !isTester(description)) return false
  if (description.includes('isAppCheckingNotShow') && isInReview.value) return false
  return gateOf(item)?.some((name) => permissions.data.value?.[name]) ?? true
}

/** All items of a section, even of one that isn't to be shown. */
export const listOf = (section?: Channel | null): Channel[] =>
  Array.isArray(section?.list) ? section.list.filter(Boolean) : []

/** All items of a section; none when it isn't to be shown. */
export const itemsOf = (section?: Channel | null) =>
  Number(section?.isshow) === 1 ? listOf(section) : []

/** Those that are for whoever reads. */
export const visibleItems = (section?: Channel | null) => itemsOf(section).filter(isVisible)
