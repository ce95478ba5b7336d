import { reactive } from 'vue'
import { ensureContrast, toRgb } from 'kit/utils/contrast'
import { qv } from '#host'

/** The colour of the radio and TV pages, which the host sets. All others follow the edition's. */
export const themeState = reactive({
  /** Who said so: "ua" is the user agent, any other the host while the app runs. */
  code: 'hs',
  color: '#1D5ABE',
  get rgb() {
    return toRgb(this.color)
  },
  /** The same as a text, or as the ground of a white one. */
  get legible() {
    return ensureContrast(this.color)
  },
})

/** Takes the colour from the user agent; where that names none, it stays. */
export async function initThemeFromUserAgent() {
  const color = /subjectColor\/([^;|\s]+)/.exec(navigator.userAgent)?.[1]
  if (color) Object.assign(themeState, { code: 'ua', color })
  return themeState
}

let listening = false

/** Follows the colour when the reader changes it in the host. */
export function listenThemeChange() {
  if (listening) return
  listening = true
  qv.addEventListener('changeTheme', ({ code, color }) =>
    Object.assign(themeState, { code, color }),
  )
}

export const themeRgba = (alpha: number) => `rgba(${themeState.rgb.join(', ')}, ${alpha})`

export const themeGradient = () => `linear-gradient(90deg, ${themeRgba(0.1)}, ${themeRgba(0.5)})`

export const themeGradientDiagonal = () =>
  `linear-gradient(135deg, ${themeRgba(1)} 0%, ${themeRgba(0.4)} 100%)`
