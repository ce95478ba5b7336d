import { computed, reactive } from 'vue'
import { getUserAgentValue, isInHost, isIos } from 'kit/env'
import { serverTime } from '#clock'
import { globalData } from '#globalData'
import { liveStore } from '#liveStore'
import type { LiveDetail, LiveScene } from '#records'

const OLD_PLAYER = 6

/** What the viewer watches. */
export const watched = reactive({
  sceneId: '',
  /** The scene's stream; nothing until the scenes are known, and while their way changes. */
  address: '',
  /** A recording, watched instead. */
  reviewId: '',
  /** The producer has paused the picture; nobody else ends that. */
  isPaused: false,
  /** It plays as soon as it can. What the viewer has paused stays so, whatever the producer changes. */
  isWanted: true,
  /** Neither the scenes' list nor a stream could be had. */
  isMissing: false,
  reviews: 'awaited' as 'awaited' | 'known' | 'missing',
})

/** Kinds of scenes. */
const FILM = 4
const STILL = 5

/** A room that stands shows its main scene alone, whatever the producer says of any. */
const isTall = () => liveStore.liveDetail?.type === 2

export const findScene = (sceneId: string) =>
  isTall() ? liveStore.sceneJsonData[0] : liveStore.sceneJsonData.find(({ id }) => id === sceneId)

export const scene = computed(() => findScene(watched.sceneId))
const isSceneHidden = () => !isTall() && scene.value?.displayState === 0
const isStill = () => !isTall() && scene.value?.streamType === STILL

/** Whether there is no stream where one should play. */
export const lacksStream = () => !watched.address && !isStill() && !isSceneHidden()

export const review = computed(() => {
  const { liveState, reviewJsonData } = liveStore
  const chosen = reviewJsonData.find(({ id }) => id === watched.reviewId)
  return chosen ?? (liveState === 3 ? reviewJsonData[0] : undefined)
})

/** The producer hides what the viewer would see of the live. */
export const isHidden = computed(
  () => liveStore.liveState === 2 && !review.value && isSceneHidden(),
)

export const inQuality = ({ resource }: LiveScene) =>
  (resource.qualityType === 2 && resource.hlsTransUrl) || resource.hlsUrl || ''

/** Both qualities of a scene where viewers choose between them; those aren't delayed. */
export const qualitiesOf = ({ streamType, resource }: LiveScene) => {
  const { qualityType, hlsTransUrl, hlsUrl = '' } = resource
  if (isTall() || ![1, 2].includes(streamType) || qualityType !== 2 || !hlsTransUrl) return []
  return [
    { name: '高清', value: hlsTransUrl },
    { name: '原画', value: hlsUrl },
  ]
}

const addressOf = (scene: LiveScene) =>
  scene.delayStatus === 1 && !qualitiesOf(scene).length
    ? (scene.resource.hlsDelayUrl ?? '')
    : inQuality(scene)

export function watchScene(scene: LiveScene) {
  watched.sceneId = scene.id
  watched.address = addressOf(scene)
}

/** Leads to a scene whoever watches another one, or a recording. */
export function goToScene(id: string) {
  const chosen = findScene(id)
  if (!chosen || (id === watched.sceneId && !watched.reviewId)) return
  watched.reviewId = ''
  watchScene(chosen)
  watched.isMissing = lacksStream()
}

// What viewers choose themselves plays, whatever they had paused before.

export function chooseScene(id: string) {
  watched.isWanted = true
  goToScene(id)
}

/** Without an id the live itself. */
export function chooseReview(id: string) {
  watched.isWanted = true
  watched.reviewId = id
}

export function chooseStream(address: string) {
  watched.isWanted = true
  watched.address = address
}

interface Film {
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
  const { streamType, videoCirculate, coverImg } = scene.value
  const isRecorded = streamType === FILM
  return {
    source: watched.address,
    cover: backgroundImage || coverImg || liveDetail.coverImg,
    loop: isRecorded && videoCirculate === 1,
    isOnAir: true,
    isRecorded,
  }
})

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
