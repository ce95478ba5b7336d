import type { LiveRecord } from '#api/town'
import { openWindow } from '#links'

/** Opens a live where it can be watched. */
export const openLive = ({ shareUrl, h5Url, url }: LiveRecord) =>
  openWindow(shareUrl || h5Url || url)
