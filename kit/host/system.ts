import { getStorage, setStorage } from '../utils/storage'
import { statusBarHeight } from './statusBar'

const DEVICE = 'device-id'
let deviceId = ''

/** Names this browser: the same after a reload and, where nothing can be kept, as long as the page lives. */
export function getDeviceId() {
  if (!deviceId) {
    const random = crypto.getRandomValues(new Uint32Array(4))
    deviceId = getStorage(DEVICE) || Array.from(random, (part) => part.toString(36)).join('')
    setStorage(DEVICE, deviceId)
  }
  return deviceId
}

/** The part of the window that no notch, corner or home bar covers. */
function getSafeArea() {
  const area = document.createElement('div')
  // Web views that don't know `env` drop the second half and keep the whole window.
  area.style.cssText = `position: fixed; top: 0; right: 0; bottom: 0; left: 0;
    top: env(safe-area-inset-top); right: env(safe-area-inset-right);
    bottom: env(safe-area-inset-bottom); left: env(safe-area-inset-left)`
  document.body.append(area)
  const { top, right, bottom, left, width, height } = area.getBoundingClientRect()
  area.remove()
  return { top, right, bottom, left, width, height }
}

/** The window as it is now, in pixels. The host's own answer comes from the bridge instead. */
export const getSystemInfo = () => ({
  windowWidth: innerWidth,
  windowHeight: innerHeight,
  screenWidth: screen.width,
  screenHeight: screen.height,
  safeArea: getSafeArea(),
  deviceId: getDeviceId(),
})

/**
 * Tells styles what the phone lays over the window: `--statusBarHeight` at its top, `--safeAreaBottom`
 * at its end. `run` hears of the window's sizes, too, now and whenever they change.
 */
export function followWindow(run?: (window: ReturnType<typeof getSystemInfo>) => void): void {
  const { style } = document.body
  style.setProperty('--statusBarHeight', `${statusBarHeight}px`)
  const measure = () => {
    const info = getSystemInfo()
    style.setProperty('--safeAreaBottom', `${info.windowHeight - info.safeArea.bottom}px`)
    run?.(info)
  }
  measure()
  window.addEventListener('resize', measure)
}
