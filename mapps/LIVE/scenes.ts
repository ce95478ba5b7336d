import { computed, onScopeDispose, reactive, watch } from 'vue'
import { globalData } from '#globalData'
import { getFileData } from '#http'
import { liveStore } from '#liveStore'
import { onMessage } from '#messages'
import type { LiveDetail, LiveScene, ReviewVideo } from '#records'

/** What the viewer watches. */
export const watched = reactive({
  sceneId: '',
  /** The scene's stream; nothing until the scenes are known, and while their way changes. */
  address: '',
  /** A recording, watched instead. */
  reviewId: '',
  /** The producer has paused the picture; nobody else ends that. */
  isPaused: false,
  /** No scene could be had. */
  isMissing: false,
  areReviewsKnown: false,
})

/** Kinds of scenes. */
const FILM = 4
const STILL = 5

/** A room that stands shows its main scene alone, whatever the producer says of any. */
const isTall = () => liveStore.liveDetail?.type === 2

const findScene = (sceneId: string) =>
  isTall() ? liveStore.sceneJsonData[0] : liveStore.sceneJsonData.find(({ id }) => id === sceneId)

export const scene = computed(() => findScene(watched.sceneId))
export const isHidden = computed(() => !isTall() && scene.value?.displayState === 0)

export const review = computed(() => {
  const { liveState, reviewJsonData } = liveStore
  const chosen = reviewJsonData.find(({ id }) => id === watched.reviewId)
  return chosen ?? (liveState === 3 ? reviewJsonData[0] : undefined)
})

const inQuality = ({ resource }: LiveScene) =>
  (resource.qualityType === 2 && resource.hlsTransUrl) || resource.hlsUrl || ''

/** Both qualities of a scene where viewers choose between them; those aren't delayed. */
export const qualitiesOf = ({ streamType, resource }: LiveScene) => {
  const { qualityType, hlsTransUrl, hlsUrl = '' } = resource
  if (isTall() || ![1, 2].includes(streamType) || qualityType !== 2 || !hlsTransUrl) return []
  return [
    { name: '高清', address: hlsTransUrl },
    { name: '原画', address: hlsUrl },
  ]
}

const addressOf = (scene: LiveScene) =>
  scene.delayStatus === 1 && !qualitiesOf(scene).length
    ? (scene.resource.hlsDelayUrl ?? '')
    : inQuality(scene)

function watchScene(scene: LiveScene) {
  watched.sceneId = scene.id
  watched.address = addressOf(scene)
}

export function chooseScene(id: string) {
  const chosen = findScene(id)
  if (!chosen || (id === watched.sceneId && !watched.reviewId)) return
  watched.reviewId = ''
  watchScene(chosen)
}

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

/** A stream that the host plays in place of the page. */
export const hostStream = computed(() => {
  const { liveState, isLocked } = liveStore
  const isForHost = globalData.ways.playsRtmp && watched.address.startsWith('rtmp://')
  const isSeen = liveState === 2 && !isLocked && !isHidden.value && !review.value
  return isForHost && isSeen ? watched.address : ''
})

/** The producer has paused what is on air; recordings go on. */
export const isHalted = computed(
  () => watched.isPaused && liveStore.liveState === 2 && !review.value,
)

/** What a player has to play now, if anything. */
export const film = computed<Film | undefined>(() => {
  const { liveDetail, liveState, isLocked } = liveStore
  if (!liveDetail || isLocked) return
  if (liveState === 1) return previewOf(liveDetail)
  if (review.value) {
    return { source: review.value.url, cover: review.value.coverImg, loop: true, isRecorded: true }
  }
  if (liveState !== 2 || !scene.value || still.value || isHidden.value) return
  if (!watched.address || hostStream.value) return
  const { streamType, videoCirculate } = scene.value
  const isRecorded = streamType === FILM
  return {
    source: watched.address,
    loop: isRecorded && videoCirculate === 1,
    isOnAir: true,
    isRecorded,
  }
})

/** A picture that is seen in place of a film. */
export const still = computed(() => {
  const { liveDetail, liveState, backgroundImage, isLocked } = liveStore
  if (!liveDetail) return
  if (liveState === 1 && !previewOf(liveDetail)) {
    return liveDetail.preCoverImg || backgroundImage || liveDetail.coverImg
  }
  if (liveState !== 2 || review.value || isTall() || scene.value?.streamType !== STILL) return
  if (isLocked || isHidden.value) return
  return scene.value.resource.url || backgroundImage || scene.value.coverImg
})

/**
 * How far, in seconds, a film that plays as a live has come by now. Nothing when it is over.
 */
export function placeOnAir() {
  const { videoDuration = 0, videoCirculate } = scene.value!
  const elapsed = Math.floor((Date.now() - (liveStore.liveDetail?.startTime ?? Date.now())) / 1000)
  const length = Math.floor(videoDuration / 1000)
  if (elapsed <= 0 || !length) return 0
  if (videoCirculate) return elapsed % length
  return elapsed < length ? elapsed : undefined
}

/** What the producer has said of scenes since their list was asked for, which may not know it. */
let said: (() => void)[] = []
let question = 0
let reviewQuestion = 0

const TRIES = 10
const PAUSE = 3000

export async function loadScenes(refresh = false, tries = TRIES) {
  const { liveDetail, liveState } = liveStore
  if (liveState !== 2) return
  const mine = ++question
  said = []
  watched.isMissing = false
  const scenes = await getFileData<LiveScene[]>(liveDetail?.staticData.LIVE_SCENE, refresh)
  if (mine !== question || liveStore.liveState !== 2) return
  if (scenes?.length) return receive(scenes)
  if (tries) setTimeout(() => mine === question && loadScenes(true, tries - 1), PAUSE)
  else watched.isMissing = !watched.address
}

/** The viewer stays with the scene that they watch as long as there is one. */
function receive(scenes: LiveScene[]) {
  liveStore.sceneJsonData = scenes
  for (const repeat of said) repeat()
  const next = findScene(watched.sceneId) ?? scenes[0]!
  if (next.id !== watched.sceneId || !watched.address) watchScene(next)
}

async function loadReviews(refresh: boolean) {
  const mine = ++reviewQuestion
  watched.areReviewsKnown = false
  const address = liveStore.liveDetail?.staticData.LIVE_REVIEW_VIDEO
  const reviews = await getFileData<ReviewVideo[]>(address, refresh)
  if (mine !== reviewQuestion) return
  liveStore.reviewJsonData = reviews ?? []
  watched.areReviewsKnown = true
}

/** Lets go of the stream and asks where the live is now. */
export function renewScenes() {
  watched.address = ''
  loadScenes(true)
}

function change(sceneId: string, run: (scene: LiveScene) => void) {
  const repeat = () => {
    const changed = findScene(sceneId)
    if (changed) run(changed)
  }
  repeat()
  said.push(repeat)
}

/** Has those who watch a scene go over to another of its streams. */
const goOver = ({ id }: LiveScene, address = '') => {
  if (id === watched.sceneId && watched.address) watched.address = address
}

/** So long after the start its stream may still be on the way. */
const LATE = 5 * 60_000
let begunAt = -Infinity
export const hasJustBegun = () => Date.now() - begunAt < LATE

/** Keeps up with what the live shows as long as the stage stands. */
export function useScenes() {
  watched.isPaused = liveStore.liveState === 2 && liveStore.liveConfigData.livePictureState === 0
  watch(
    () => liveStore.liveState,
    (state, before) => {
      const isNew = before !== undefined
      if (isNew) watched.isPaused = false
      if (isNew && state === 2) begunAt = Date.now()
      loadScenes(isNew)
      if (state > 1) loadReviews(isNew)
    },
    { immediate: true },
  )
  onScopeDispose(() => question++)

  onMessage('pause', () => (watched.isPaused = true))
  onMessage('resume', () => (watched.isPaused = false))
  onMessage('changeWay', renewScenes)
  onMessage('mainScene', ({ sceneId }) => {
    chooseScene(sceneId)
    setTimeout(() => loadScenes(true), 1200) // by then it is published
  })
  onMessage('sceneState', ({ sceneId, displayState }) =>
    change(sceneId, (scene) => (scene.displayState = displayState)),
  )
  onMessage('quality', ({ sceneId, qualityType }) =>
    change(sceneId, (scene) => {
      scene.resource.qualityType = qualityType
      goOver(scene, inQuality(scene))
    }),
  )
  onMessage('delay', ({ sceneId, status }) =>
    change(sceneId, (scene) => {
      scene.delayStatus = status
      goOver(scene, status === 1 ? scene.resource.hlsDelayUrl : inQuality(scene))
    }),
  )
}
