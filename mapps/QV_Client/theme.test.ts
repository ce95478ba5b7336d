/*
 * Walks the one shared theme state through its sources in turn: the default, the user agent, then
 * the host's event. Each step starts from what the last one left, so their order counts.
 */
import { expect, test, vi } from 'vitest'
import { qv } from '#host'
import {
  initThemeFromUserAgent,
  listenThemeChange,
  themeGradientDiagonal,
  themeRgba,
  themeState,
} from './theme'

test('the colour comes from the user agent, if that names one, and follows the host', async () => {
  expect(await initThemeFromUserAgent()).toMatchObject({ code: 'hs', color: '#1D5ABE' })
  expect(themeRgba(0.5)).toBe('rgba(29, 90, 190, 0.5)')

  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Host subjectColor/#E02717;appId/1')
  expect(await initThemeFromUserAgent()).toMatchObject({ code: 'ua', rgb: [224, 39, 23] })

  const listen = vi.spyOn(qv, 'addEventListener').mockImplementation(() => {})
  listenThemeChange()
  listenThemeChange()
  expect(listen).toHaveBeenCalledOnce()
  // Plays the host by calling the registered handler; `#f80` widens to 255, 136, 0 in the
  // gradient.
  listen.mock.calls[0]![1]({ code: 'night', color: '#f80' } as never)
  expect(themeState.code).toBe('night')
  expect(themeGradientDiagonal()).toBe(
    'linear-gradient(135deg, rgba(255, 136, 0, 1) 0%, rgba(255, 136, 0, 0.4) 100%)',
  )
})
