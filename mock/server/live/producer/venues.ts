import { picture } from '../../data/common.ts'
import type { Scene } from '../room.ts'
import { on, type Control } from './control.ts'

/** The places from which a live is filmed, each by its place among all, from 1. */
export function runVenues({ room, send }: Control) {
  /** A venue by its place among all, from 1. */
  function sceneAt(place: number) {
    const scene = room.scenes[place - 1]
    if (!scene) throw new Error(`No venue ${place} in the live ${room.id}`)
    return scene
  }

  function setShown(place: number, isShown: boolean) {
    const scene = sceneAt(place)
    scene.displayState = on(isShown)
    send('live', 13, { sceneId: scene.id, displayState: scene.displayState })
  }

  return {
    hideScene: (place = 1) => setShown(place, false),
    showScene: (place = 1) => setShown(place, true),
    /** Makes a venue the first one. */
    setMainScene(place: number) {
      const scene = sceneAt(place)
      room.scenes = [scene, ...room.scenes.filter((one) => one !== scene)]
      send('live', 14, { sceneId: scene.id })
    },
    /** Films the venues in another way, such as with other streams. */
    setScenes(scenes: Scene[]) {
      room.scenes = scenes
      send('live', 12)
    },
    /** 1 as filmed, 2 smaller. */
    setQuality(qualityType: 1 | 2, place = 1) {
      const scene = sceneAt(place)
      scene.resource.qualityType = qualityType
      send('live', 17, { sceneId: scene.id, qualityType })
    },
    setDelay(isDelayed: boolean, place = 1) {
      const scene = sceneAt(place)
      scene.delayStatus = on(isDelayed)
      send('live', 18, { sceneId: scene.id, status: scene.delayStatus })
    },
    addPictures(name = Object.keys(room.walls)[0]!, count = 3) {
      const wall = (room.walls[name] ??= [])
      for (let at = 0; at < count; at++) {
        const id = room.id * 10_000 + wall.length
        wall.push({ id, imageUrl: picture('city/street', `added${id}`, 800, 600) })
      }
    },
  }
}
