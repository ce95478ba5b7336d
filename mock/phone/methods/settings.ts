import { saveItem, state } from '../state'
import type { HostMethods } from './index'

type MethodParameters = Record<string, unknown>

/** Returns a parameter, or throws if it isn't one of `allowedValues`. */
function getAllowedValue(parameters: MethodParameters, name: string, allowedValues: number[]) {
  const value = parameters[name] as number
  if (!allowedValues.includes(value)) {
    throw new Error(`${name} 不是 ${allowedValues.join('、')} 之一`)
  }
  return value
}

const ON_OFF = [1, 2]
const STEPS = [1, 2, 3, 4]

/**
 * Creates a method that saves a setting.
 *
 * @param key key of the setting in `state.storage`
 * @param name name of the method's parameter that contains the new value
 */
const createSetter =
  (key: string, allowedValues: number[], name = 'value') =>
  (parameters: MethodParameters) =>
    saveItem(key, getAllowedValue(parameters, name, allowedValues))

/** Size of the host app's cache in megabytes, until it is cleared. */
const INITIAL_CACHE_SIZE = '36.8'

/** Methods for the settings of the host app. */
export default {
  /** Turns notifications on (`value` 1) or off (2), and returns the setting. The value 0 changes nothing. */
  pushSwitch(parameters: MethodParameters) {
    const value = getAllowedValue(parameters, 'value', [0, ...ON_OFF])
    if (value) saveItem('push', value)
    return { value: state.storage.push ?? 1 }
  },
  /** Clears the cache (`value` 1), and returns its size. The value 0 clears nothing. */
  appCache(parameters: MethodParameters) {
    if (getAllowedValue(parameters, 'value', [0, 1])) saveItem('cache', '0.0')
    return { value: state.storage.cache ?? INITIAL_CACHE_SIZE }
  },
  imageWifiLoad: createSetter('wifiImages', ON_OFF),
  videoSmallWindow: createSetter('smallWindow', ON_OFF),
  darkMode: createSetter('dark', ON_OFF),
  setFontSize: createSetter('fontSize', STEPS, 'size'),
  newsVoiceRate: createSetter('voiceRate', STEPS),
} satisfies HostMethods
