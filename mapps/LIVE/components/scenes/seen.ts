import { computed } from 'vue'
import { getUserAgentValue, isInHost, isIos } from 'kit/host/env'
import { serverTime } from '#clock'
import { globalData } from '#globalData'
import { liveStore } from '#liveStore'
import type { LiveDetail } from '#records'
import { isFilm, isSceneHidden, isStill, scene, watched } from './scenes'

// What there is to see at this moment, or why there is nothing.

const OLD_PLAYER = 6

/** The recording that is watched: after the end there is nothing else. */
export const review = computed(() => {
  const { liveState, reviewJsonData } = liveStore
  const chosen = reviewJsonData.find(({ id }) => id === watched.reviewId)
  return chosen ?? (liveState === 3 ? reviewJsonData[0] : undefined)
})

/** The producer hides what the viewer would see of the live. */
export const isHidden = computed(
  () => liveStore.liveState === 2 && !review.value && isSceneHidden(),
)

export interface Film {
  source: string
  /** Seen until it begins. */
  cover?: string
  loop: boolean
  /** It is on air: nobody moves about in it. */
  isOnAir?: boolean
  /** What it shows is recorded, whether it is on air or not. */
  isRecorded?: boolean
}

function previewOf({ preResourceType, preCoverVideo, preCoverVideoImg }: LiveDetail) {
  if (preResourceType !== 2 || !preCoverVideo) return
  return { source: preCoverVideo, cover: preCoverVideoImg, loop: true, isRecorded: true }
}

/** On iPhones older apps have no player for pages. */
const hostPlaysRtmp =
  globalData.ways.playsRtmp &&
  !(isInHost() && isIos() && !(parseInt(getUserAgentValue('DV')) > OLD_PLAYER))

/** A stream that the host plays in place of the page. */
export const hostStream = computed(() => {
  const { liveState, isLocked } = liveStore
  const isForHost = hostPlaysRtmp && watched.address.startsWith('rtmp://')
  const isSeen = liveState === 2 && !isLocked && !isHidden.value && !review.value
  return isForHost && isSeen ? watched.address : ''
})

/** The producer has paused what is on air; recordings go on. */
export const isHalted = computed(
  () => watched.isPaused && liveStore.liveState === 2 && !review.value,
)

/** What a player has to play now, if anything. */
export const film = computed<Film | undefined>(() => {
  const { liveDetail, liveState, backgroundImage, isLocked } = liveStore
  if (!liveDetail || isLocked) return
  if (liveState === 1) return previewOf(liveDetail)
  if (review.value) {
    return { source: review.value.url, cover: review.value.coverImg, loop: true, isRecorded: true }
  }
  if (liveState !== 2 || !scene.value || still.value || isHidden.value) return
  if (!watched.address || hostStream.value) return
  const { videoCirculate, coverImg } = scene.value
  const isRecorded = isFilm()
  return {
    source: watched.address,
    cover: backgroundImage || coverImg || liveDetail.coverImg,
    loop: isRecorded && videoCirculate === 1,
    isOnAir: true,
    isRecorded,
  }
})

/** The live has ended, and nobody has published a recording. */
export const isOver = computed(
  () => liveStore.liveState === 3 && watched.reviews === 'known' && !review.value,
)

/** What is to be seen couldn't be had. */
export const isAbsent = computed(() => {
  if (film.value || liveStore.isLocked) return false
  if (liveStore.liveState === 3) return watched.reviews === 'missing'
  return watched.isMissing
})

/** A picture that is seen in place of a film. */
export const still = computed(() => {
  const { liveDetail, liveState, backgroundImage, isLocked } = liveStore
  if (!liveDetail) return
  if (liveState === 1 && !previewOf(liveDetail)) {
    return liveDetail.preCoverImg || backgroundImage || liveDetail.coverImg
  }
  if (liveState !== 2 || review.value || !isStill() || isLocked || isHidden.value) return
  const { resource, coverImg } = scene.value!
  return resource.url || backgroundImage || coverImg
})

/** How far, in seconds, a film that plays as a live has come by now. Nothing when it is over. */
export function placeOnAir() {
  const { videoDuration = 0, videoCirculate } = scene.value!
  const now = serverTime()
  const elapsed = Math.floor((now - (liveStore.liveDetail?.startTime ?? now)) / 1000)
  const length = Math.floor(videoDuration / 1000)
  if (elapsed <= 0 || !length) return 0
  if (videoCirculate) return elapsed % length
  return elapsed < length ? elapsed : undefined
}
