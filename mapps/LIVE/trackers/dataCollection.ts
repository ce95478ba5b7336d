/*
 * Reports to a counting service that a live was opened, commented on, liked or shared, each as an
 * article with the live's id and a platform. `openTrack` has to finish first, as it assigns the
 * `agent` that `tell` uses; `track()` keeps to that by waiting for the opening.
 */
import { isIos } from 'kit/host/env'
import { isInApp } from '#globalData'
import type { LiveDetail } from '#records'
import { loadAgent, type LiveTracker } from './tracker'

type Deed = 'open' | 'comment' | 'like' | 'share'

interface DataCollection {
  init(settings: { tenant: string; key: string; host: string; debug: boolean }): void
  article(deed: Deed, article: { article_id: string; platform: string }): void
}

let agent: DataCollection

/**
 * Settled once, when the module loads: an iPhone counts as "IOS" in the app, but as "Mobile" in a
 * browser.
 */
const app = isIos() ? 'IOS' : 'Android'
const platform = isInApp() ? app : 'Mobile'
const tell = (deed: Deed, { id }: LiveDetail) => agent.article(deed, { article_id: id, platform })

export const tracker: LiveTracker = {
  async openTrack(_, live) {
    agent = await loadAgent<DataCollection>(
      import.meta.env.VITE_DATA_COLLECTION_SCRIPT,
      'dataCollection',
    )
    agent.init({
      tenant: import.meta.env.VITE_DATA_COLLECTION_TENANT,
      key: import.meta.env.VITE_DATA_COLLECTION_KEY,
      host: import.meta.env.VITE_DATA_COLLECTION_HOST,
      debug: true,
    })
    tell('open', live)
  },
  commentTrack: (live) => tell('comment', live),
  praiseTrack: (live) => tell('like', live),
  shareTrack: (live) => tell('share', live),
}
