import { shallowRef, watch } from 'vue'
import { updatePosition as askPhone, position, type Position } from 'kit/host/position'
import { onAppShow } from 'kit/pages'
import { tryParseJson } from 'kit/utils/json'
import { getStorage, setStorage } from 'kit/utils/storage'

export type { Position }

/** Where the reader is, or wants to be. */
export interface Place extends Position {
  /** Whether the reader picked it; else the phone told. */
  isManualSelected: boolean
  name?: string
  address?: string
  [more: string]: unknown
}

/** Under which the windows of this app find the place in use. */
const PLACE = 'app_selected_location'
/** Metres that a phone may be off, or its owner walk, without anything else being near. */
const NEAR = 100

const degrees = (given: unknown) => (given == null || given === '' ? NaN : Number(given))

/** Where something lies, by whatever names its record has for that. Nothing when it is nowhere. */
export function positionOf(record?: object | null): Position | undefined {
  const { latitude, lat, longitude, lng, lon } = (record ?? {}) as Record<string, unknown>
  const found = {
    latitude: degrees(latitude ?? lat),
    longitude: degrees(longitude ?? lng ?? lon),
  }
  const isSomewhere =
    Object.values(found).every(Number.isFinite) && Object.values(found).some(Boolean)
  return isSomewhere ? found : undefined
}

/** Metres from one to the other as the crow flies. */
function metresBetween(one: Position, other: Position) {
  const radians = (angle: number) => (angle * Math.PI) / 180
  const across = Math.sin(radians(other.latitude - one.latitude) / 2) ** 2
  const along = Math.sin(radians(other.longitude - one.longitude) / 2) ** 2
  const a = across + Math.cos(radians(one.latitude)) * Math.cos(radians(other.latitude)) * along
  return 2 * Math.atan2(Math.sqrt(a), Math.sqrt(1 - a)) * 6_371_000
}

/** How far one thing is from another: "860m" or "1.2km"; empty if one of them is nowhere. */
export function formatDistance(one?: Position, other?: Position) {
  if (!one || !other) return ''
  const metres = metresBetween(one, other)
  return metres < 1000 ? `${Math.round(metres)}m` : `${(metres / 1000).toFixed(1)}km`
}

/** Whether what was near one of them isn't any more. */
export function isElsewhere(one?: Position, other?: Position) {
  if (!one || !other) return one !== other
  return metresBetween(one, other) >= NEAR
}

/** The place in use; nothing until the phone has told one or the reader has picked it. */
export const place = shallowRef<Place>()

function placeOf(record: object | undefined, isManualSelected: boolean): Place | undefined {
  const position = positionOf(record)
  if (!position) return
  const {
    lat: _lat,
    lng: _lng,
    lon: _lon,
    source: _source,
    ...rest
  } = record as Record<string, unknown>
  return { ...rest, ...position, isManualSelected }
}

function keep(next: Place) {
  setStorage(PLACE, JSON.stringify(next))
  return (place.value = next)
}

/**
 * Puts a place in use that the reader picked. One that is nowhere changes nothing.
 *
 * @param isManualSelected off when it is where the phone is: then it follows the phone
 */
export function choosePlace(record: object, isManualSelected = true) {
  const picked = placeOf(record, isManualSelected)
  return picked && keep(picked)
}

/** Takes over what another window of this app has put in use. */
function readPlace() {
  const written = getStorage(PLACE)
  if (!written) {
    place.value = undefined
    return
  } // the storage was emptied
  const kept = tryParseJson<Partial<Place> & { source?: string }>(written)
  if (kept) place.value = placeOf(kept, kept.isManualSelected ?? kept.source === 'user')
}
onAppShow(readPlace)

/** Follows the phone, which may answer late, unless the reader has picked a place. */
watch(
  position,
  (told) => {
    const here = placeOf(told, false)
    if (here && !place.value?.isManualSelected) keep(here)
  },
  { flush: 'sync' },
)

/** Where the phone is, for a reader who asks for that. */
export const locate = async () => placeOf(await askPhone(true), false)

/**
 * The place to use now: the picked one, else where the phone is or last was. Nothing when nobody knows.
 *
 * @param anew the reader has just asked for it
 */
export async function getPlace(anew = false) {
  if (!place.value?.isManualSelected) await askPhone(anew)
  return place.value
}

/** Milliseconds in which most phones tell their position. */
const MOMENT = 300

/** The same for what can begin without: it never waits for longer than a moment. `place` follows. */
export async function getPlaceAtOnce() {
  const asked = getPlace()
  const over = new Promise<undefined>((go) => setTimeout(go, MOMENT))
  return place.value ?? Promise.race([asked, over])
}
