import type { LiveScene } from '#api/liveProduction'

/** A scene with the address that its film is sent to. */
export interface SceneAddress extends LiveScene {
  rtmpUrl: string
}
