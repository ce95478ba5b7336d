import { onBeforeUnmount, watch } from 'vue'
import { isInHost } from 'kit/host/env'
import { onPageHide } from 'kit/pages'
import type { Playable, Player } from 'kit/player/usePlayer'
import type { Id } from '#api/radioAndTv'
import { qvLocalDataUtils, type HistoryEntry } from '#components/history/hostHistory'
import { qv } from '#host'
import { router } from '#router'
import { formatDateTime } from '#utils/times'
import { useVariant } from './variant'

/** What a viewer watches, and how that is remembered. */
export interface Video extends Playable {
  title?: string
  cover?: string
  /** For the viewing history. */
  entry?: HistoryEntry
  /** Earns the viewer points under this id. */
  contentId?: Id
}

/** Seconds after which watching counts, and after which the place reached is saved again. */
const COUNTS = 10
const STEP = 15

const trackers = new Set<() => Promise<void>>()
const PATIENCE = 300

/** Goes back as soon as the host knows how far everything was watched: a closed window tells nothing. */
export function useLeaving() {
  let isLeaving = false
  return async () => {
    if (isLeaving) return
    isLeaving = true
    const saved = Promise.all([...trackers].map((persist) => persist()))
    await Promise.race([saved, new Promise((done) => setTimeout(done, PATIENCE))])
    isLeaving = false
    router.back()
  }
}

/** Tells the host how far videos are watched. `begin` comes before the player opens the next one. */
export function usePlaybackTracker(player: () => Player | undefined) {
  const { keepsHistory, counted } = useVariant()
  let video: Video | undefined
  let watched = 0
  let isCounted = false
  let savedAt = 0
  let lastSaved = ''

  /** What was never seen isn't saved, nor what hasn't changed since. */
  async function persist() {
    const { currentTime, duration, status } = player() ?? {}
    if (!keepsHistory || !isInHost() || !video?.entry || !currentTime || !watched) return
    const entry = {
      ...video.entry,
      currentSecond: Math.floor(currentTime.value),
      durationSecond: Math.floor(duration!.value),
      isFinished: status!.value === 'ended',
    }
    const signature = JSON.stringify(entry)
    if (signature === lastSaved) return
    lastSaved = signature
    await qvLocalDataUtils.saveHistory('tv', { ...entry, watchedAt: formatDateTime(new Date()) })
  }

  function begin(next?: Video) {
    persist()
    video = next
    watched = savedAt = 0
    isCounted = false
  }

  function count(contentId: Id) {
    isCounted = true
    for (const eventCode of counted) {
      const event = { contentId, type: '', lesseeId: '', appId: '', eventCode }
      qv.execCustomMethod('cloudTrackingPoint', event)
    }
    qv.execCustomMethod('addIntegral', { contentId, userId: '', code: 'view_video' })
  }

  watch(
    () => player()?.currentTime.value ?? 0,
    (now, before) => {
      const step = now - before
      if (player()?.status.value !== 'playing') return
      if (step > 0 && step < 2) watched += step // a longer one leads to another place
      if (watched >= COUNTS && !isCounted && video?.contentId) count(video.contentId)
      if (now < savedAt + STEP) return
      savedAt = now
      persist()
    },
  )
  watch(
    () => player()?.status.value,
    (status) => ['playing', 'paused', 'ended'].includes(status ?? '') && persist(),
  )

  trackers.add(persist)
  onPageHide(persist)
  onBeforeUnmount(() => {
    persist()
    trackers.delete(persist)
  })

  return { begin, persist }
}
