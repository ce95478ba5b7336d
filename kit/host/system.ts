import { getStorage, setStorage } from '../utils/storage'
import { statusBarHeight } from './statusBar'

const STORAGE_KEY = 'device-id'
let deviceId = ''

/** Returns a random id for this browser. Without local storage, the id changes when the page is reloaded. */
export function getDeviceId() {
  if (!deviceId) {
    const random = crypto.getRandomValues(new Uint32Array(4))
    deviceId = getStorage(STORAGE_KEY) || Array.from(random, (part) => part.toString(36)).join('')
    setStorage(STORAGE_KEY, deviceId)
  }
  return deviceId
}

/** Returns the part of the window that isn't covered by a notch, rounded corners or a home bar. */
function getSafeArea() {
  const element = document.createElement('div')
  // Each side has two values. Web views that don't support `env()` ignore the second one and use 0.
  element.style.cssText = `position: fixed; top: 0; right: 0; bottom: 0; left: 0;
    top: env(safe-area-inset-top); right: env(safe-area-inset-right);
    bottom: env(safe-area-inset-bottom); left: env(safe-area-inset-left)`
  document.body.append(element)
  const { top, right, bottom, left, width, height } = element.getBoundingClientRect()
  element.remove()
  return { top, right, bottom, left, width, height }
}

/**
 * Returns the sizes of the window, the screen and the safe area in px, and the device id. Not to be
 * confused with `qv.getSystemInfo`, which gets data from the host app.
 */
export const getSystemInfo = () => ({
  windowWidth: innerWidth,
  windowHeight: innerHeight,
  screenWidth: screen.width,
  screenHeight: screen.height,
  safeArea: getSafeArea(),
  deviceId: getDeviceId(),
})

/**
 * Sets the custom properties `--statusBarHeight` and `--safeAreaBottom`. With them, styles keep content
 * clear of the status bar and the home bar. Updates `--safeAreaBottom` when the window is resized.
 *
 * @param onChange called at once and after each resize
 */
export function watchWindowSize(
  onChange?: (systemInfo: ReturnType<typeof getSystemInfo>) => void,
): void {
  const { style } = document.body
  style.setProperty('--statusBarHeight', `${statusBarHeight}px`)
  const update = () => {
    const systemInfo = getSystemInfo()
    style.setProperty(
      '--safeAreaBottom',
      `${systemInfo.windowHeight - systemInfo.safeArea.bottom}px`,
    )
    onChange?.(systemInfo)
  }
  update()
  window.addEventListener('resize', update)
}
