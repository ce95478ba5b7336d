import { onScopeDispose, watch } from 'vue'
import { isFileMissing } from 'kit/api/missingFiles'
import { retryTogether } from 'kit/loading/retryTogether'
import { onMessage } from '#channel/messages'
import { getFileData, getJsonData } from '#http'
import { liveStore } from '#liveStore'
import type { LiveScene, ReviewVideo } from '#records'
import { currentScene, findScene, inQuality, lacksStream, watched, watchScene } from './scenes'

/** What the producer has said of scenes since their list was asked for, which may not know it. */
let said: (() => void)[] = []
let question = 0
let reviewQuestion = 0

/** What is due is asked for so often, and then now and then: it may be published at any time. */
const TRIES = 10
const PAUSE = 1000
const LATER = 10_000

/** So long after the start its stream may still be on the way. */
const LATE = 5 * 60_000
let begunAt = -Infinity
export const hasJustBegun = () => Date.now() - begunAt < LATE

export async function loadScenes(refresh = false, tries = TRIES) {
  const { liveDetail, liveState } = liveStore
  if (liveState !== 2) return
  const mine = ++question
  said = []
  const scenes = await getFileData<LiveScene[]>(liveDetail?.staticData.LIVE_SCENE, refresh)
  if (mine !== question || liveStore.liveState !== 2) return
  if (scenes?.length) receive(scenes)
  const isAwaited = lacksStream()
  if (!isAwaited) watched.isMissing = false
  else if (!tries) watched.isMissing = !hasJustBegun()
  if (scenes?.length && !isAwaited) return
  const again = () => mine === question && loadScenes(!!tries, Math.max(0, tries - 1))
  setTimeout(again, tries ? PAUSE : LATER)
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

/** Longest time between two requests for recordings while the network or the server fails. */
const MAX_REVIEW_PAUSE = 60_000

/** A file that isn't there may be written later; until then there are no recordings. */
async function loadReviews(refresh: boolean, pause = PAUSE) {
  const mine = ++reviewQuestion
  const address = liveStore.liveDetail?.staticData.LIVE_REVIEW_VIDEO
  const [file, error] = address
    ? await getJsonData<{ data?: ReviewVideo[] }>(address, { refresh })
    : [{}]
  if (mine !== reviewQuestion) return
  watched.reviews = file || isFileMissing(error) ? 'known' : 'missing'
  if (file) {
    liveStore.reviewJsonData = file.data ?? []
    return
  }
  const nextPause =
    watched.reviews === 'missing' ? Math.min(pause * 2, MAX_REVIEW_PAUSE) : pause * 2
  setTimeout(() => mine === reviewQuestion && loadReviews(true, nextPause), pause)
}

/** Asks anew for what is to be seen now, and lets go of the stream: the live may have moved on. */
export function renewScenes() {
  watched.isMissing = false
  watched.address = ''
  loadScenes(true)
  if (liveStore.liveState !== 3) return
  watched.reviews = 'awaited'
  loadReviews(true)
}

/** Shows the live stream, also to viewers of a recording. Its stream may have been published just now. */
export function showLiveStream() {
  watched.reviewId = ''
  watched.isMissing = false
  if (lacksStream()) loadScenes(true)
}

/** Leads to a scene whoever watches another one, or a recording. */
export function goToScene(id: string) {
  const scene = findScene(id)
  if (!scene || id === currentScene.value) return
  watchScene(scene)
  showLiveStream()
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
  if (id !== watched.sceneId || (!watched.address && !watched.isMissing)) return
  watched.address = address
  if (!address) loadScenes(true)
}

const REVIEW_STATES = { awaited: 'loading', known: 'ready', missing: 'failed' } as const

/** Keeps up with what the live shows as long as the stage stands. */
export function useScenes() {
  watched.isPaused = liveStore.liveState === 2 && liveStore.liveConfigData.livePictureState === 0
  watch(
    () => liveStore.liveState,
    (state, before) => {
      const isNew = before !== undefined
      if (isNew) watched.isPaused = false
      begunAt = isNew && state === 2 ? Date.now() : -Infinity
      watched.isMissing = false
      loadScenes(isNew)
      watched.reviews = 'awaited'
      if (state > 1) loadReviews(isNew)
    },
    { immediate: true },
  )
  retryTogether(
    () => REVIEW_STATES[watched.reviews],
    () => loadReviews(true),
  )
  onScopeDispose(() => {
    question++
    reviewQuestion++
  })

  onMessage('pause', () => {
    watched.isPaused = true
  })
  onMessage('resume', () => {
    watched.isPaused = false
  })
  onMessage('changeWay', renewScenes)
  onMessage('mainScene', ({ sceneId }) => {
    goToScene(sceneId)
    setTimeout(() => loadScenes(true), 1200) // by then it is published
  })
  onMessage('sceneState', ({ sceneId, displayState }) =>
    change(sceneId, (scene) => {
      scene.displayState = displayState
    }),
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
