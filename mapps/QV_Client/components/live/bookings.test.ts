/*
 * Checks that bookings are kept in localStorage per user and shown on the lives of a list. The
 * list helper hands useBookings an empty list and fills it afterwards, as a page would once its
 * lives arrive, so the tests wait a tick before they look. Taps go through the toggle of
 * useBooking.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { setUser } from 'kit/user'
import { useBooking, useBookings, type BookableLive } from './bookings'

const KEY = 'u1_live_appointment'
const logIn = (id?: string) => setUser(id ? { id, info: { id } } : {})

/** A list of lives, and which of them are shown as booked. */
function list(...ids: number[]) {
  const lives = ref<BookableLive[]>([])
  useBookings(lives)
  lives.value = ids.map((id) => ({ id }) as BookableLive)
  return {
    booked: () => lives.value.filter((live) => live.appointmentState).map(({ id }) => id),
    tap: (id: number) => useBooking(() => lives.value.find((live) => live.id === id)!).toggle(),
  }
}

// Fakes just the performance clock, which the tests move on between taps; timers and promises run
// as usual.
vi.useFakeTimers({ toFake: ['performance'] })
beforeEach(() => {
  vi.advanceTimersByTime(1000) // the tap before was one of its own
  localStorage.clear()
  logIn('u1')
})

// Ids are compared whole, so 123 does not count as 12. A tap removes both copies of 12 and leaves
// 7, which this list does not show.
test.each([
  ['', '12', [12]],
  ['123', '123,12', [12, 123]],
  ['7,12,123,12', '7,123', [123]],
  ['12', '', []],
])('with "%s" kept, a tap on live 12 keeps "%s"', async (kept, then, shown) => {
  localStorage.setItem(KEY, kept)
  const { tap, booked } = list(12, 123)
  await nextTick()
  await tap(12)
  expect(localStorage.getItem(KEY)).toBe(then)
  expect(booked()).toEqual(shown)
})

test('bookings are those of who reads', async () => {
  localStorage.setItem(KEY, '12')
  const { booked } = list(12)
  await nextTick()
  expect(booked()).toEqual([12])
  logIn('u2')
  await nextTick()
  expect(booked()).toEqual([])
})

test('nothing is shown as booked that could not be kept, or whose reader is unknown', async () => {
  const { tap, booked } = list(12)
  logIn()
  await tap(12)
  expect(booked()).toEqual([])
  logIn('u1')
  vi.advanceTimersByTime(1000)
  // Reads as empty and refuses to write, like a full storage.
  vi.stubGlobal('localStorage', {
    getItem: () => null,
    setItem() {
      throw new DOMException('', 'QuotaExceededError')
    },
  })
  await tap(12)
  expect(booked()).toEqual([])
})
