import { currentScene, watched } from './scenes'
import { goToScene, showLiveStream } from './useScenes'

// What viewers choose themselves plays, whatever they had paused before.

export function chooseScene(id: string) {
  if (id === currentScene.value) return
  watched.isWanted = true
  goToScene(id)
}

/** Shows a recording, or the live stream if `id` is ''. */
export function chooseReview(id: string) {
  watched.isWanted = true
  if (id) watched.reviewId = id
  else showLiveStream()
}

export function chooseStream(address: string) {
  watched.isWanted = true
  watched.address = address
}
