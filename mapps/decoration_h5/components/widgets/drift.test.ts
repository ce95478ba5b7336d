/*
 * Checks how `useDrift` moves a strip that is wider than its box: to the end and back, resting
 * under a finger or out of sight. A plain object plays the element and a stub the
 * `IntersectionObserver`, so a test decides by `look` whether the strip is seen. Fake timers drive
 * the movement.
 */
import { createApp, ref, shallowRef, type App } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useDrift } from './drift'

let app: App
let look: (isIntersecting: boolean) => void

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(tell: (entries: object[]) => void) {
        look = (isIntersecting) => tell([{ isIntersecting }])
      }
      observe() {}
      disconnect() {}
    },
  )
})
afterEach(() => {
  // Unmounted while the fake timers and the stub are still there, so that what the scope cleans up
  // meets the same globals it began with.
  app.unmount()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** A strip of which so many pixels don't fit, in a browser that knows whole pixels only. */
async function openStrip(hidden: number) {
  let left = 0
  const box = {
    scrollWidth: 300 + hidden,
    clientWidth: 300,
    get scrollLeft() {
      return left
    },
    set scrollLeft(wanted: number) {
      // Drops the fraction as such a browser does. A mover that added less than a pixel to what it
      // reads back here would never leave 0.
      left = Math.trunc(wanted)
    },
  }
  const entries = ref(1)
  let drift!: ReturnType<typeof useDrift>
  app = createApp({
    setup() {
      drift = useDrift(shallowRef(box as unknown as HTMLElement), {
        wanted: () => true,
        speed: () => 0.4,
        delay: () => 1000,
        restart: () => entries.value,
      })
      return () => null
    },
  })
  app.mount(document.createElement('div'))
  look(true)
  // Lets the delay pass, so each test begins as the strip sets off.
  await vi.advanceTimersByTimeAsync(1000)
  return { box, entries, ...drift }
}

test('a strip moves to its end and back, by parts of a pixel', async () => {
  const { box } = await openStrip(24)
  await vi.advanceTimersByTimeAsync(500)
  expect(box.scrollLeft).toBeGreaterThan(9)
  await vi.advanceTimersByTimeAsync(600)
  expect(box.scrollLeft).toBeGreaterThan(20)
  await vi.advanceTimersByTimeAsync(800)
  expect(box.scrollLeft).toBeLessThan(6)
})

test('it rests under a finger, even when entries arrive, and goes on from there', async () => {
  const { box, entries, hold, letGo } = await openStrip(200)
  hold()
  box.scrollLeft = 100
  // Changes what `restart` returns while the finger is down; the position of 100 must outlast it.
  entries.value++
  await vi.advanceTimersByTimeAsync(3000)
  expect(box.scrollLeft).toBe(100)
  // Rests for 500 milliseconds more, so about half of the next second is left for moving: some 8
  // to 14 pixels on from 100, not from the start.
  letGo(500)
  await vi.advanceTimersByTimeAsync(1000)
  expect(box.scrollLeft).toBeGreaterThan(108)
  expect(box.scrollLeft).toBeLessThan(114)
})

test('it rests out of sight', async () => {
  const { box } = await openStrip(200)
  look(false)
  // Leaves time for a step already under way before the position is noted.
  await vi.advanceTimersByTimeAsync(100)
  const left = box.scrollLeft
  await vi.advanceTimersByTimeAsync(3000)
  expect(box.scrollLeft).toBe(left)
})
