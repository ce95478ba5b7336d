import type { Edition } from '../../editions.ts'
import { settings } from '../../settings.ts'

interface PlatformKeys {
  mallKey?: string
  coinKey?: string
  /** Id of the edition's app on the coin platform. */
  coinApp?: string
}

/** Keys of some editions, by subdomain. `platformKeysOf` adds missing keys. */
const EDITION_KEYS: Record<string, PlatformKeys> = JSON.parse(settings.VITE_TAB_EDITIONS!)

/**
 * Returns an edition's keys for the mall, the coin platform and the check-in platform. Pages need them to
 * request login tokens. `coinApp` is the id of the edition's app on the coin platform.
 */
export function platformKeysOf({ subdomain, cloudAppId, cloudAppKey }: Edition) {
  const {
    mallKey = cloudAppKey,
    coinKey = cloudAppKey,
    coinApp = cloudAppId,
  } = EDITION_KEYS[subdomain] ?? {}
  return { mallKey, coinKey, coinApp, checkInKey: cloudAppKey }
}
