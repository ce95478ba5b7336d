import { computed, shallowRef, watch } from 'vue'
import { updatePosition as askPhone, position, type Position } from 'kit/host/position'
import { onAppShow } from 'kit/pages'
import { tryParseJson } from 'kit/utils/json'
import { getStorage, setStorage } from 'kit/utils/storage'
import { isUserKnown, readerNamed, user } from '#reader'

export type { Position }

/** Where the reader is, or wants to be. */
export interface Place extends Position {
  /** Whether the reader picked it; else the phone told. */
  isManualSelected: boolean
  name?: string
  address?: string
  /** The user who has picked it; '' for a guest. Missing in places that older versions have stored. */
  userId?: string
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

/** The place in the storage, which windows share and where the next user of the phone may find it. */
const storedPlace = shallowRef<Place>()

const getUserId = () => user.value.id ?? ''

/** Whether the current user may see a place. */
const isVisibleToUser = ({ isManualSelected, userId = getUserId() }: Place) =>
  !isManualSelected || userId === getUserId()

/**
 * The place in use: the one that the user has picked, or else the position of the phone. `undefined` until one
 * of them is known.
 */
export const place = computed(() => {
  const stored = storedPlace.value
  return stored && isVisibleToUser(stored) ? stored : placeOf(position.value, false)
})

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
  const kept = next.isManualSelected ? { ...next, userId: getUserId() } : next
  setStorage(PLACE, JSON.stringify(kept))
  storedPlace.value = kept
  return kept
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

/** Reads the place again, because another window may have changed it. */
function readPlace() {
  const text = getStorage(PLACE)
  const stored = tryParseJson<Partial<Place> & { source?: string }>(text)
  if (stored) {
    storedPlace.value = placeOf(stored, stored.isManualSelected ?? stored.source === 'user')
  } else if (!text) {
    storedPlace.value = undefined
  }
}
onAppShow(readPlace)

/** Whether the stored place may turn out to be the user's own. */
const isWaitingForUser = () => !isUserKnown.value && !!storedPlace.value?.isManualSelected

// Uses the position of the phone, which may arrive late, unless the user has picked a place.
watch(
  position,
  (told) => {
    const here = placeOf(told, false)
    if (here && !place.value?.isManualSelected && !isWaitingForUser()) keep(here)
  },
  { flush: 'sync' },
)

watch([isUserKnown, () => user.value.id], ([isKnown], [wasKnown, previousId]) => {
  const stored = storedPlace.value
  if (!isKnown || !stored?.isManualSelected) return
  const hasLoggedIn = wasKnown && !previousId && !stored.userId
  if (hasLoggedIn || stored.userId === undefined) keep(stored)
  else if (!isVisibleToUser(stored)) getPlace() // replaces it
})

/** Where the phone is, for a reader who asks for that. */
export const locate = async () => placeOf(await askPhone(true), false)

/**
 * The place to use now: the picked one, else where the phone is or last was. Nothing when nobody knows.
 *
 * @param anew the reader has just asked for it
 */
export async function getPlace(anew = false) {
  if (isWaitingForUser()) await readerNamed()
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
