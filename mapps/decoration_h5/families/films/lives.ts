import type { LiveRecord } from '#api/lives'
import { openWindow } from '#links/opening'

/** Opens a live where it can be watched. */
export const openLive = ({ shareUrl, h5Url, url }: LiveRecord) =>
  openWindow(shareUrl || h5Url || url)
