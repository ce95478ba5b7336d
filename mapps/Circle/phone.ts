import { isInHost } from 'kit/env'
import { ask, fromHost, type HostLocation } from 'kit/host'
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

/** A place in the coordinates of Chinese maps. */
export interface Position {
  latitude: number
  longitude: number
}

let location: Position | undefined

/** Where the phone was when it was last asked. */
export const getLastLocation = () => location

/** Where the phone is; nothing when it doesn't say. */
export async function getAMapLocation(): Promise<Position | undefined> {
  if (!isInHost()) return
  const answer = ask<HostLocation>((success) => qv.getLocation({ success }))
  const told = await fromHost(answer).catch(() => undefined)
  const [latitude, longitude] = [Number(told?.latitude), Number(told?.longitude)]
  if (!latitude || !longitude) return
  const { toChineseMap } = await import('kit/chineseMap')
  return (location = toChineseMap({ latitude, longitude }))
}
