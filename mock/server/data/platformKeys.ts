import type { Edition } from '../../editions.ts'
import { settings } from '../../settings.ts'

interface PlatformKeys {
  mallKey?: string
  coinKey?: string
  /** Id of the edition's coin mall. */
  coinApp?: string
}

/** Keys by subdomain. If a key is missing, the id or key of the edition's cloud app is used instead. */
const EDITION_KEYS: Record<string, PlatformKeys> = JSON.parse(settings.VITE_TAB_EDITIONS!)

/**
 * Returns the keys with which apps get login tokens for the mall, the coin mall and the sign-in
 * platform, and the id of the coin mall.
 */
export function platformKeysOf({ subdomain, cloudAppId, cloudAppKey }: Edition) {
  const {
    mallKey = cloudAppKey,
    coinKey = cloudAppKey,
    coinApp = cloudAppId,
  } = EDITION_KEYS[subdomain] ?? {}
  return { mallKey, coinKey, coinApp, signKey: cloudAppKey }
}
