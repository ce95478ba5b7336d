import type { Edition } from '../../editions.ts'
import { settings } from '../../settings.ts'

interface Own {
  mallKey?: string
  coinKey?: string
  /** Id by which its coin mall is known. */
  coinApp?: string
}

/** Editions that have keys and apps of their own on the cloud's platforms. */
const OWN: Record<string, Own> = JSON.parse(settings.VITE_TAB_EDITIONS!)

/** Keys against which the platforms give tokens, and the id of the coin mall. */
export function platformsOf({ host, cloudAppId, cloudAppKey }: Edition) {
  const { mallKey = cloudAppKey, coinKey = cloudAppKey, coinApp = cloudAppId } = OWN[host] ?? {}
  return { mallKey, coinKey, coinApp, signKey: cloudAppKey }
}
