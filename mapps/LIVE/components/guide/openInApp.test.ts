/*
 * Checks where each combination of phone, browser and edition is sent, and that `openInApp` gives
 * false without navigating where the expected address is `undefined`. Each row stubs the browser's
 * globals first and imports the module after that, since the edition's addresses are constants
 * worked out while the modules load.
 */
import { expect, test, vi } from 'vitest'

const IPHONE = 'iPhone; CPU iPhone OS 17_5 like Mac OS X'
const ANDROID = 'Linux; Android 14; V2309A'
const COMMON = 'a1'
const {
  VITE_MEDIA_ID_CORDEL: CORDEL,
  VITE_MEDIA_ID_FARUNE: FARUNE,
  VITE_MEDIA_ID_GELMIR: GELMIR,
} = import.meta.env
const SITE = { id: COMMON, downloadUrl: 'https://site.example/download' }

const { VITE_APP_LANDING, VITE_APP_LANDING_FARUNE } = import.meta.env

test.each([
  ['iPhone', COMMON, IPHONE, `${VITE_APP_LANDING}/a1?redirect_url=room`],
  [
    'WeChat on an iPhone',
    COMMON,
    `${IPHONE} MicroMessenger`,
    `${VITE_APP_LANDING}/a1?redirect_url=room`,
  ],
  ['QQ on an iPhone', COMMON, `${IPHONE} QQ/9`, SITE.downloadUrl],
  ['an edition with a landing page of its own', FARUNE, IPHONE, `${VITE_APP_LANDING_FARUNE}room`],
  ['an edition without one', CORDEL, IPHONE, 'kestrelmedia:///?fromVelmor=true&url=room'],
  ['Android', COMMON, ANDROID, 'velmormma1://h5?redirect_url=room'],
  [
    'an edition with an app of its own',
    GELMIR,
    ANDROID,
    `velmormm${import.meta.env.VITE_SITE_GELMIR}://h5?redirect_url=room`,
  ],
  ['WeChat on Android', COMMON, `${ANDROID} MicroMessenger`, undefined],
])('%s', async (_, siteId, userAgent, address) => {
  // Keeps the two-second fallback to the download page from running, which would add a second call
  // to `assign`.
  vi.useFakeTimers()
  // Otherwise later rows would get the constants worked out for the first row's `siteId`.
  vi.resetModules()
  vi.stubGlobal('navigator', { userAgent })
  const assign = vi.fn()
  vi.stubGlobal(
    'location',
    Object.assign(new URL(`https://room.example/#/?siteId=${siteId}`), { assign }),
  )
  const { openInApp } = await import('./openInApp')
  expect(openInApp(SITE, 'room')).toBe(address !== undefined)
  expect(assign.mock.calls).toEqual(address ? [[address]] : [])
})
