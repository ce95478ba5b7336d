import { keep, state } from '../state'
import type { Methods } from './index'

type Given = Record<string, unknown>

function insist(given: Given, name: string, values: number[]) {
  const value = given[name] as number
  if (!values.includes(value)) throw new Error(`${name} 不是 ${values.join('、')} 之一`)
  return value
}

const ON_OFF = [1, 2]
const STEPS = [1, 2, 3, 4]

/** Keeps what the reader chose under the name of the setting. */
const setting =
  (place: string, values: number[], name = 'value') =>
  (given: Given) =>
    keep(place, insist(given, name, values))

/** Megabytes that the host app has gathered before anybody clears them. */
const CACHE = '36.8'

/** What the reader sets in a page for the whole host app. */
export default {
  /** 0 asks, 1 turns messages on, 2 turns them off. */
  pushSwitch(given: Given) {
    const value = insist(given, 'value', [0, ...ON_OFF])
    if (value) keep('push', value)
    return { value: state.kept.push ?? 1 }
  },
  /** 0 asks for the size, 1 clears. */
  appCache(given: Given) {
    if (insist(given, 'value', [0, 1])) keep('cache', '0.0')
    return { value: state.kept.cache ?? CACHE }
  },
  imageWifiLoad: setting('wifiImages', ON_OFF),
  videoSmallWindow: setting('smallWindow', ON_OFF),
  darkMode: setting('dark', ON_OFF),
  setFontSize: setting('fontSize', STEPS, 'size'),
  newsVoiceRate: setting('voiceRate', STEPS),
} satisfies Methods
