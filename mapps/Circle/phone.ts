import { qv } from '#host'
import { variant } from '#variant'

/** Tells the host's statistics what somebody did. */
export const reportEvent = (eventCode: string) =>
  qv.execCustomMethod('cloudTrackingPoint', { type: 'shop', eventCode })

type PointsCode = 'cityposting' | 'citycomments' | 'citypraise' | 'cityshare'

/** Has the host give the reader points for what they did. */
export function addClientIntegral(code: PointsCode) {
  if (variant.awardsPoints) qv.execCustomMethod('addIntegral', { code })
}
