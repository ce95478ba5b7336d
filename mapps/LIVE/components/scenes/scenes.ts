import { computed, reactive } from 'vue'
import { liveStore } from '#liveStore'
import type { LiveScene } from '#records'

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
export const isSceneHidden = () => !isTall() && scene.value?.displayState === 0
export const isStill = () => !isTall() && scene.value?.streamType === STILL
export const isFilm = () => scene.value?.streamType === FILM

/** Whether there is no stream where one should play. */
export const lacksStream = () => !watched.address && !isStill() && !isSceneHidden()

/** Those that viewers may choose. */
export const shownScenes = computed(() =>
  liveStore.sceneJsonData.filter(({ displayState }) => displayState === 1),
)
/** None while a recording is watched. */
export const currentScene = computed(() => (watched.reviewId ? '' : watched.sceneId))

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
