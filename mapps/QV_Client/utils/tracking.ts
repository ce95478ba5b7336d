import { qv } from '#host'

/** Has the host count an event. */
export const trackShopEvent = (eventCode: string) =>
  qv.execCustomMethod('cloudTrackingPoint', { type: 'shop', eventCode })
