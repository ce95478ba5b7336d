import { isInHost } from 'kit/host/env'
import type { ComponentRecord } from '#assembly'
import { linkBuilders } from '#links/linkBuilders'
import { openWindow } from '#links/opening'

const LISTS = {
  circles: linkBuilders.interest.allCircle,
  topics: linkBuilders.topic.topicMore,
}

/**
 * What a block's "更多" does: it opens the community's home where the operator wants it, else the whole list.
 * Only the phone's app has these; elsewhere it does nothing, and isn't offered.
 */
export function moreOf(record: ComponentRecord | undefined, list: keyof typeof LISTS) {
  if (!isInHost()) return null
  const link = Number(record?.moreLink) === 1 ? linkBuilders.interest.interestHome : LISTS[list]
  return () => openWindow(link(), 2, true)
}
