import { onScopeDispose, watch } from 'vue'
import { onMessage } from '#channel/messages'
import { getFileData } from '#http'
import { liveStore } from '#liveStore'
import type { LiveScene, ReviewVideo } from '#records'
import { chooseScene, findScene, inQuality, lacksStream, watched, watchScene } from './scenes'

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
  if (scenes?.length) {
    receive(scenes)
    if (!lacksStream()) return
  }
  if (tries) setTimeout(() => mine === question && loadScenes(true, tries - 1), PAUSE)
  else watched.isMissing = lacksStream()
}

/** A scene whose stream isn't there yet may have none of its addresses, nor a place for them. */
const complete = ({ resource = {}, ...scene }: LiveScene): LiveScene => ({ ...scene, resource })

/** The viewer stays with the scene that they watch as long as there is one. */
function receive(scenes: LiveScene[]) {
  liveStore.sceneJsonData = scenes.map(complete)
  for (const repeat of said) repeat()
  const next = findScene(watched.sceneId) ?? liveStore.sceneJsonData[0]!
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
  if (id !== watched.sceneId || !watched.address) return
  watched.address = address
  if (!address) loadScenes(true) // it may be published a little later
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
