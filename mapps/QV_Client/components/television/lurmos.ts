import { openOnce } from 'kit/host'
import { isInHost } from 'kit/host/env'
import { stringifyQuery } from 'kit/pages/route'
import { toast } from 'kit/ui/toast'
import type { Programme, RftChannel } from '#api/radioAndTv'
import { qv } from '#host'

/** Has the host count an event. */
const trackShopEvent = (eventCode: string) =>
  qv.execCustomMethod('cloudTrackingPoint', { type: 'shop', eventCode })

const FIVE_MINUTES = 300_000

/** Counts a visit, and once more who is still in the window after five minutes. */
export function countVisit(page: 'radio' | 'tv') {
  trackShopEvent(`${page}_home`)
  setTimeout(() => trackShopEvent(`${page}_online_time`), FIVE_MINUTES)
}

/** Opens a channel's web page, which the host replaces by one of its own where it has one. */
export function openChannel(channel: RftChannel, contentType: number) {
  const { id, url, shareUrl } = channel
  if (!shareUrl) return toast('这个频道暂时无法打开')
  const native = `&_qvOutLink=qv&${stringifyQuery({ contentType, id, url })}`
  qv.openWindow({ url: `${shareUrl}${native}` })
}

/** Only the host has pages for programmes. */
export const openProgramme = isInHost()
  ? (programme: Programme) =>
      openOnce(programme, () => qv.execCustomMethod('openProgramDetail', { ...programme }))
  : undefined
