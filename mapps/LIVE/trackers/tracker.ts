import { loadScript } from 'kit/host/loadScript'
import type { LiveDetail, SiteInfo } from '#records'

/** Tells a service of the edition's what viewers do. */
export interface LiveTracker {
  /** The live was opened. Everything else comes later. */
  openTrack: (site: SiteInfo, live: LiveDetail) => Promise<void>
  commentTrack?: (live: LiveDetail) => void
  praiseTrack?: (live: LiveDetail) => void
  shareTrack?: (live: LiveDetail) => void
}

/** A service's own client, which its script leaves on the page under `name`. */
export async function loadAgent<Agent>(script: string, name: string) {
  await loadScript(script)
  return (window as unknown as Record<string, Agent>)[name]!
}
