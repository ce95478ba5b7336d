import { shallowRef } from 'vue'
import { isInHost } from './env'
import { promisify, callNative, retryIfSilent, type HostLocation } from './index'

/** Position in degrees. Uses GCJ-02, the coordinate system of Chinese maps. */
export interface Position {
  latitude: number
  longitude: number
}

type PhonePosition = HostLocation & Position

/** Last known position of the phone. `undefined` until `updatePosition` has received one. */
export const position = shallowRef<PhonePosition>()

/** Milliseconds after which `updatePosition` stops waiting for the host. */
const TIMEOUT = 3000

/**
 * Whether the host didn't respond in time. If so, later calls don't wait for it again: the host never
 * responds if the user has denied access to the position.
 */
let hasTimedOut = false
let currentRequest: Promise<PhonePosition | undefined> | undefined

async function requestPosition(): Promise<PhonePosition | undefined> {
  const location = await retryIfSilent(() =>
    promisify<HostLocation | undefined>((success) =>
      callNative({ actionName: 'getLocation', success }),
    ),
  )
  hasTimedOut = false
  const [latitude, longitude] = [Number(location?.latitude), Number(location?.longitude)]
  if (!latitude || !longitude) return // the phone doesn't know its position
  const { wgs84ToGcj02 } = await import('./wgs84ToGcj02')
  position.value = { ...location, ...wgs84ToGcj02({ latitude, longitude }) }
  return position.value
}

function startRequest() {
  const request = requestPosition()
    .catch((error) => {
      console.warn('Failed to get the position:', error)
      return undefined
    })
    .finally(() => {
      if (currentRequest === request) currentRequest = undefined
    })
  return request
}

/**
 * Gets the phone's position from the host, stores it in `position` and returns it. Returns `undefined` in
 * browsers, or if the phone doesn't know its position.
 *
 * If the host doesn't respond within three seconds, returns the last known position. A later response still
 * updates `position`, so watch `position` to show distances.
 *
 * @param isUserRequest whether the user has just asked for the position. If so, calls the host again even
 * if it didn't respond before.
 */
export async function updatePosition(isUserRequest = false): Promise<PhonePosition | undefined> {
  if (!isInHost()) return
  if (hasTimedOut && !isUserRequest) return position.value
  if (hasTimedOut) currentRequest = undefined
  currentRequest ??= startRequest()
  const request = currentRequest
  return Promise.race([
    request,
    new Promise<PhonePosition | undefined>((resolve) =>
      setTimeout(() => {
        if (currentRequest === request) hasTimedOut = true
        resolve(position.value)
      }, TIMEOUT),
    ),
  ])
}
