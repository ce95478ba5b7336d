import { watchEffect } from 'vue'
import type { ByEdition } from 'kit/host/editions'
import { globalData } from '#globalData'
import { liveStore } from '#liveStore'
import type { LiveDetail, SiteInfo } from '#records'
import { absence } from '#start'
import type { LiveTracker } from './tracker'

type Load = () => Promise<{ tracker: LiveTracker }>

/** Editions that count by a service of their own. */
const TRACKERS: ByEdition<Load> = {
  gelmir: () => import('./dataCollection'),
  kelwyn: () => import('./analyticsAgent'),
}
const load: Load = TRACKERS[globalData.siteEnv!] ?? (() => import('./pushData'))

/** Milliseconds that the picture has to itself before anything is counted. */
const HEAD_START = 2000

/** There may be none to open: that is counted, too. */
const currentLive = () =>
  liveStore.liveDetail ?? ({ id: globalData.liveId, title: '' } as LiveDetail)

let opened: Promise<LiveTracker> | undefined

async function open(site: SiteInfo) {
  await new Promise((over) => setTimeout(over, HEAD_START))
  const { tracker } = await load()
  await tracker.openTrack(site, currentLive())
  return tracker
}

/** Counts that a viewer did something. What can't be counted is no loss to anybody. */
export function track(deed: 'commentTrack' | 'praiseTrack' | 'shareTrack') {
  opened?.then((tracker) => tracker[deed]?.(currentLive())).catch(() => {})
}

/** Counts who comes, once the site is known and whether there is a live. */
export function useTracker() {
  // Such services read the page's address, which holds a moderator's key.
  if (globalData.mbktToken) return
  watchEffect(() => {
    const isSettled = liveStore.liveDetail || absence.value !== undefined
    if (opened || !isSettled || !liveStore.siteInfoData) return
    opened = open(liveStore.siteInfoData)
    opened.catch(() => {})
  })
}
