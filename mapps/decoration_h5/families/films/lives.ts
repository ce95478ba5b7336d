import type { LiveRecord } from '#api/lives'
import { openWindow } from '#links/opening'

/** Opens a live where it can be watched. */
export const openLive = ({ shareUrl, h5Url, url }: LiveRecord) =>
  openWindow(shareUrl || h5Url || url)

/** Lives, of which a single one may stand in place of the list. */
export const livesIn = (found: unknown) =>
  [found].flat().filter((live): live is LiveRecord => live instanceof Object)
