/*
 * Loads a counting service's script when a live is opened outside the app, starts it with nearly
 * all of its automatic counting off, and reports one "share" event with the live's id. Inside the
 * app it returns before any script is fetched. Comments, praise and shares have no method here, so
 * `track()` passes over them.
 */
import { isInApp } from '#globalData'
import { loadAgent, type LiveTracker } from './tracker'

/** What it counts by itself. */
const COUNTED = {
  pageViews: false,
  clicks: false,
  heatMaps: false,
  stays: false,
  profiles: false,
  pageDurations: true,
}

interface AnalyticsAgent {
  init(settings: { appKey: string; collector: string; method: 'POST' } & typeof COUNTED): void
  track(event: string, properties: object): void
}

/** Only counts who came by a link that was shared. */
export const tracker: LiveTracker = {
  async openTrack(_, { id }) {
    if (isInApp()) return
    const agent = await loadAgent<AnalyticsAgent>(
      import.meta.env.VITE_ANALYTICS_AGENT_SCRIPT,
      'analyticsAgent',
    )
    agent.init({
      appKey: import.meta.env.VITE_ANALYTICS_AGENT_KEY,
      collector: import.meta.env.VITE_ANALYTICS_AGENT_COLLECTOR,
      method: 'POST',
      ...COUNTED,
    })
    agent.track('share', { url: id })
  },
}
