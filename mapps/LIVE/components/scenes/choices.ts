import { currentScene, watched } from './scenes'
import { goToScene } from './useScenes'

// What viewers choose themselves plays, whatever they had paused before.

export function chooseScene(id: string) {
  if (id === currentScene.value) return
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
