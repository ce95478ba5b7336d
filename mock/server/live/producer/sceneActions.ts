import { imageUrl } from '../../data/common.ts'
import type { Scene } from '../room.ts'
import { toFlag, type RoomControl } from './roomControl.ts'

/**
 * Actions for the scenes and the photo wall. `position` is the place of a scene in the list, starting at 1.
 */
export function createSceneActions({ room, send }: RoomControl) {
  function getScene(position: number) {
    const scene = room.scenes[position - 1]
    if (!scene) throw new Error(`No scene ${position} in the live room ${room.id}`)
    return scene
  }

  function setSceneVisible(position: number, isVisible: boolean) {
    const scene = getScene(position)
    scene.displayState = toFlag(isVisible)
    send('live', 13, { sceneId: scene.id, displayState: scene.displayState })
  }

  return {
    hideScene: (position = 1) => setSceneVisible(position, false),
    showScene: (position = 1) => setSceneVisible(position, true),
    /** Moves a scene to the start of the list. */
    setMainScene(position: number) {
      const mainScene = getScene(position)
      room.scenes = [mainScene, ...room.scenes.filter((scene) => scene !== mainScene)]
      send('live', 14, { sceneId: mainScene.id })
    },
    /** Replaces all scenes, for example to change their streams. */
    setScenes(scenes: Scene[]) {
      room.scenes = scenes
      send('live', 12)
    },
    /** @param qualityType 1 original quality, 2 lower quality */
    setSceneQuality(qualityType: 1 | 2, position = 1) {
      const scene = getScene(position)
      scene.resource.qualityType = qualityType
      send('live', 17, { sceneId: scene.id, qualityType })
    },
    setSceneDelay(isDelayed: boolean, position = 1) {
      const scene = getScene(position)
      scene.delayStatus = toFlag(isDelayed)
      send('live', 18, { sceneId: scene.id, status: scene.delayStatus })
    },
    /** Adds images to an album of the photo wall, by default to the first one. */
    addAlbumImages(albumName = Object.keys(room.albums)[0]!, count = 3) {
      const album = (room.albums[albumName] ??= [])
      for (let added = 0; added < count; added++) {
        const id = room.id * 10_000 + album.length
        album.push({ id, imageUrl: imageUrl('city/street', `added${id}`, 800, 600) })
      }
    },
  }
}
