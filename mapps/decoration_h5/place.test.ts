/*
 * Checks how a reader's place is found, picked, kept and measured, against a simulated phone. The
 * mocks make the code believe it runs in the host app and send its native calls to `phone`, whose
 * fields decide whether and what it answers. Emptying the module registry stands for opening
 * another window: module state is lost while local storage stays. Tests therefore load the module
 * themselves, after they have set up the phone.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'

/**
 * The mock factories are lifted above the imports, so what they use has to be hoisted too.
 */
const phone = vi.hoisted(() => ({
  /** Where it says it is; it keeps silent without. */
  at: undefined as object | undefined,
  asked: 0,
  // Replaced at each native call by that call's success callback, so a test can answer late.
  answer: (_at: object) => {},
}))
vi.mock('kit/host/env', async (load) => ({ ...(await load<object>()), isInHost: () => true }))
vi.mock('kit/host', async (load) => ({
  ...(await load<object>()),
  callNative({ success }: { success: (answer: object) => void }) {
    phone.asked++
    if (phone.at) success(phone.at)
    phone.answer = success
  },
}))

const load = () => import('#place')
/** Logs in a user, or logs them out if there is no id. */
async function logIn(id?: string) {
  const { setUser } = await import('kit/user')
  setUser({ id })
  // Gives watchers of the user a chance to run before the test goes on.
  await nextTick()
}
beforeEach(() => {
  vi.resetModules()
  localStorage.clear()
  // The phone outlives a module reset, so its position and its count are restored by hand.
  Object.assign(phone, { at: { latitude: 30, longitude: 104 }, asked: 0 })
})

test('what has no position is nowhere, however its record says so', async () => {
  const { positionOf } = await load()
  // Both coordinates at zero count as no position, and so does a record with only one of them. A
  // single zero is valid, as the longitude below shows.
  const nowhere = [undefined, null, {}, { latitude: 0, longitude: 0 }, { lat: null, lng: '104' }]
  for (const record of nowhere) expect(positionOf(record)).toBeUndefined()
  expect(positionOf({ lat: '30.5', lon: 0 })).toEqual({ latitude: 30.5, longitude: 0 })
})

test('the phone is asked once for all, and a picked place counts before it', async () => {
  const { choosePlace, getPlace, isElsewhere, place } = await load()
  const [here, same] = await Promise.all([getPlace(), getPlace()])
  expect(phone.asked).toBe(1)
  expect(here).toEqual(same)
  // 0.0005 degrees of latitude are about 56 metres, 0.002 about 222: the limit for being elsewhere
  // lies between them.
  expect(isElsewhere(here, { ...here!, latitude: here!.latitude + 0.0005 })).toBe(false)
  expect(isElsewhere(here, { ...here!, latitude: here!.latitude + 0.002 })).toBe(true)

  expect(choosePlace({ name: 'nowhere', latitude: 0, longitude: 0 })).toBeUndefined()
  choosePlace({ name: 'Square', lat: 31, lng: 105 })
  expect(await getPlace()).toMatchObject({ name: 'Square', latitude: 31, isManualSelected: true })
  expect(phone.asked).toBe(1)

  // Another window finds it.
  vi.resetModules()
  expect((await load()).place.value).toEqual(place.value)
})

test('a picked place is visible only to its user, and to a guest who then logs in', async () => {
  const square = { name: 'Square', lat: 31, lng: 105 }
  const { choosePlace, place } = await load()
  await logIn()
  choosePlace(square)
  await logIn('first')
  expect(place.value?.name).toBe('Square')

  // Another window opens before the host app says who the user is.
  vi.resetModules()
  const window = await load()
  // Asked before the user is known and awaited only after the login, so the answer has to take
  // that login into account.
  const placeAtStart = window.getPlace()
  await logIn('first')
  expect((await placeAtStart)?.name).toBe('Square')

  await logIn('second')
  expect(window.place.value?.name).toBeUndefined()
  // The stored pick is cleared some time after the visible one, hence the waiting.
  await vi.waitFor(() =>
    expect(localStorage.getItem('app_selected_location')).not.toContain('Square'),
  )

  // The phone has another user when the app starts again.
  window.choosePlace(square)
  vi.resetModules()
  const nextWindow = await load()
  await logIn('third')
  // The third user gets the phone's position, not the pick stored for the second.
  expect((await nextWindow.getPlace())?.isManualSelected).toBe(false)
})

test('a phone that has no position leaves the reader nowhere', async () => {
  phone.at = { latitude: 0, longitude: 0 }
  expect(await (await load()).getPlace()).toBeUndefined()
})

test('what needs a place begins with the last known one, and a late answer still counts', async () => {
  phone.at = undefined
  const { getPlaceAtOnce, place } = await load()
  const started = Date.now()
  expect(await getPlaceAtOnce()).toBeUndefined()
  expect(Date.now() - started).toBeLessThan(1000)
  // The first request has already been given up, yet its callback still has to update the place.
  phone.answer({ latitude: 31, longitude: 104 })
  await vi.waitFor(() => expect(place.value?.latitude).toBeCloseTo(31, 1))

  vi.resetModules()
  const again = await load()
  expect((await again.getPlaceAtOnce())?.latitude, 'as another window knew it').toBeCloseTo(31, 1)
})

test('distances are whole metres, from a kilometre on with one decimal', async () => {
  const { formatDistance } = await load()
  const here = { latitude: 25, longitude: 102 }
  // A degree of latitude is about 111.2 kilometres, so 0.005 degrees give 556 metres and 0.02 give
  // 2.22 kilometres, shown as 2.2.
  expect(formatDistance(here, { latitude: 25.005, longitude: 102 })).toBe('556m')
  expect(formatDistance(here, { latitude: 25.02, longitude: 102 })).toBe('2.2km')
  expect(formatDistance(here)).toBe('')
})
