import { shallowRef } from 'vue'
import { loadScript } from 'kit/host/loadScript'

export type Point = [longitude: number, latitude: number]

interface ServiceMap {
  getZoom: () => number
  setZoomAndCenter: (zoom: number, center: Point) => void
  destroy: () => void
}

/** What the map service's script puts into the window. */
export interface MapScript {
  createMap: (
    element: HTMLElement,
    view: { center: Point; zoom: number; zooms: Point; pitch: number; rotation: number },
  ) => ServiceMap
  createMarker: (
    map: ServiceMap,
    marker: { position: Point; image: string; size: [width: number, height: number] },
  ) => { setPosition: (position: Point) => void }
  createSearch: (options: { pageSize: number; page: number }) => {
    searchNearBy: (
      keyword: string,
      center: Point,
      metres: number,
      tell: (
        status: 'complete' | 'no_data' | 'error',
        result?: { list?: object[] | null } | null,
      ) => void,
    ) => void
  }
}

declare global {
  interface Window {
    velmorMap?: MapScript
    /** The script works only for who has put this here before. */
    velmorMapCode?: string
  }
}

/** The script, once it is there. */
export const mapScript = shallowRef<MapScript>()

/**
 * Milliseconds after which the script has another address for whoever asks again: browsers go on waiting for one
 * that hangs, however often a page asks for it.
 */
const PATIENCE = 7000
let hangs = 0

/** Rejects when the script is lost; the next call tries again. */
export async function loadMapScript() {
  window.velmorMapCode = import.meta.env.VITE_MAP_SCRIPT_CODE
  const address = new URL(import.meta.env.VITE_MAP_SCRIPT, location.href)
  if (hangs) address.searchParams.set('again', String(hangs))
  const timer = setTimeout(() => hangs++, PATIENCE)
  await loadScript(address.href).finally(() => clearTimeout(timer))
  return (mapScript.value = window.velmorMap!)
}
