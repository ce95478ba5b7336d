/*
 * Runs `usePlayer` in a mounted component with a plain object as its media element. The object
 * fires no events, so the tests take the browser's part: they set its fields, call the handlers in
 * `events` and advance fake timers. `start` opens a first source, which by default also calls
 * `play` once; tests that count calls therefore clear the mock first.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, shallowRef } from 'vue'
import { usePlayer, type Playable, type Player } from './player'

// The release function has to be there: `open` takes a missing one for a failure and doesn't
// start.
vi.mock('./source', () => ({
  playFrom: async (media: { src: string }, { address }: { address: string }) => {
    media.src = address
    return () => {}
  },
}))

beforeEach(() => void vi.useFakeTimers())

/** A player whose element does only what the test has it do. */
async function start(playable: Partial<Playable> = {}) {
  // With `controls` or `ended` true, the `pause` handler wouldn't treat a pause as a stall.
  const media = {
    ...{ src: '', paused: true, ended: false, muted: false, controls: false },
    ...{ currentTime: 0, duration: 60 },
    play: vi.fn(async () => void (media.paused = false)),
    pause: vi.fn(() => (media.paused = true)),
  }
  let player!: Player
  createApp({
    setup() {
      player = usePlayer(shallowRef(media as unknown as HTMLMediaElement))
      return () => null
    },
  }).mount(document.createElement('div'))

  const see = (seconds: number) => {
    media.currentTime = seconds
    player.events.timeupdate()
  }
  // The default wait is longer than the 1200 ms required between two attempts, so the next stop
  // isn't ignored for coming too early.
  const stop = async (wait = 1300) => {
    media.paused = true
    player.events.pause()
    await vi.advanceTimersByTimeAsync(wait)
  }
  await player.open({ source: 'a', ...playable })
  return { media, player, see, stop }
}

test('it counts as playing when something was really seen', async () => {
  const { player, see } = await start()
  player.events.play()
  expect(player.status.value).toBe('starting')
  see(0)
  expect(player.status.value).toBe('starting')
  // Playing begins 0.05 seconds away from where it started: 0 is too close to 0, 0.2 is far
  // enough.
  see(0.2)
  expect(player.status.value).toBe('playing')
})

test('a browser that refuses to play by itself leaves it to a tap', async () => {
  const { media, player } = await start({ autoplay: false })
  media.play.mockRejectedValueOnce(Object.assign(new Error(), { name: 'NotAllowedError' }))
  await player.open({ source: 'b' })
  // `open` doesn't wait for the promise of `play`, so the refusal may be handled only after it has
  // returned.
  await vi.advanceTimersByTimeAsync(0)
  expect([player.status.value, player.isOn.value]).toEqual(['ready', false])
})

test('it goes on after a pause that nobody asked for, five times a minute', async () => {
  const { media, player, see, stop } = await start()
  see(1)
  media.play.mockClear()
  // Stops six and seven find the five attempts used up. The window began with the first stop, so
  // after another 60 seconds the count starts again.
  for (let at = 0; at < 7; at++) await stop()
  expect(media.play).toHaveBeenCalledTimes(5)
  expect([player.status.value, player.isOn.value]).toEqual(['stalled', true])
  await vi.advanceTimersByTimeAsync(60_000)
  await stop()
  expect(media.play).toHaveBeenCalledTimes(6)
})

test("the viewer's pause and the end stay as they are", async () => {
  const { media, player, see, stop } = await start()
  see(1)
  media.play.mockClear()
  player.pause()
  await stop()
  expect(player.status.value).toBe('paused')

  player.play()
  see(60)
  media.play.mockClear()
  // Has to be set before the pause event, which would otherwise count as a stall and start another
  // attempt.
  media.ended = true
  await stop()
  player.events.ended()
  expect(player.status.value).toBe('ended')
  expect(media.play).not.toHaveBeenCalled()
})

test('of overlapping calls the last one plays', async () => {
  const { media, player } = await start()
  media.play.mockClear()
  // Both calls get as far as `playFrom` before either goes on. By then `turn` belongs to the
  // second, so the first releases its source without starting.
  await Promise.all([player.open({ source: 'b' }), player.open({ source: 'c' })])
  expect(media.play).toHaveBeenCalledOnce()
  expect(player.current.value?.source).toBe('c')
})

// The length is 60, so the last allowed position is 59: 3 stays, 90 is cut.
test.each([
  [3, 3],
  [90, 59],
])('left at %i seconds it goes on at %i', async (startAt, expected) => {
  const { media, player } = await start({ startAt })
  player.events.loadedmetadata()
  expect(media.currentTime).toBe(expected)
})
