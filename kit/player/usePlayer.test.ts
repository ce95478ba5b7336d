/*
 * Checks the status and position of `usePlayer` and its decisions to play, with a fake media
 * element, a fake page and fake timers. `openPlayer` mounts the player in a small app and opens a
 * source. From there, a test changes the element's fields first and then calls the matching
 * listener, because the listeners read the element to decide what an event means. Sources come
 * from a mock of `prepareSource`, which can be slow and whose error callback the tests trigger
 * through `failSource`.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick, shallowRef } from 'vue'
import { pageKey } from '../pages/pageHooks'
import { parseRoute } from '../pages/route'
import { usePlayer, type Playable, type Player, type PlayerOptions } from './usePlayer'

/** Reports an error of the source that was opened last. */
let failSource: () => void

vi.mock('./prepareSource', () => ({
  async prepareSource({ url, onError }: { url: string; onError: () => void }) {
    if (url === 'slow') await new Promise((resolve) => setTimeout(resolve, 1000))
    failSource = onError
    return (media: { src: string }) => {
      media.src = url
      // Letting go leaves `src` as it is, so it shows which source was attached last, even after
      // `close`.
      return () => {}
    }
  },
}))

beforeEach(() => {
  vi.useFakeTimers()
})

/** Opens a player with a fake media element. The tests send its events themselves. */
async function openPlayer(playable: Partial<Playable> = {}, options: PlayerOptions = {}) {
  const media = {
    src: '',
    paused: true,
    ended: false,
    muted: false,
    currentTime: 0,
    duration: 60,
    readyState: 4,
    play: vi.fn(async () => {
      // Changes only the state and sends no event, so a test decides when the player hears of it.
      media.paused = false
    }),
    pause: vi.fn(() => {
      media.paused = true
    }),
  }
  let player!: Player
  const isPageVisible = shallowRef(true)
  // `usePlayer` needs the provided page and registers lifecycle hooks, so it has to run in the
  // setup of a component.
  createApp({
    setup() {
      player = usePlayer(shallowRef(media as unknown as HTMLMediaElement), options)
      return () => null
    },
  })
    .provide(pageKey, {
      route: parseRoute(''),
      element: shallowRef(null),
      refreshHandler: shallowRef(),
      isVisible: isPageVisible,
    })
    .mount(document.createElement('div'))

  const playTo = (seconds: number) => {
    media.currentTime = seconds
    player.listeners.timeupdate()
  }
  /** Pauses the media element directly, not through the player, as the phone does. */
  const pauseByPhone = async () => {
    media.paused = true
    player.listeners.pause()
    await vi.advanceTimersByTimeAsync(1300)
  }
  await player.open({ source: 'a', ...playable })
  return { media, player, playTo, pauseByPhone, isPageVisible }
}

test('the status is playing as soon as the position has moved', async () => {
  const { player, playTo } = await openPlayer()
  player.listeners.play()
  expect(player.status.value).toBe('starting')
  // Progress is measured from 0 here: 0 s is below the minimum of 0.05 s, 0.2 s is above it.
  playTo(0)
  expect(player.status.value).toBe('starting')
  playTo(0.2)
  expect(player.status.value).toBe('playing')
})

test('the status is stalled until enough is loaded to play on', async () => {
  const { media, player, playTo } = await openPlayer()
  playTo(1)
  media.readyState = 2
  player.listeners.waiting()
  // The position has moved, but a `readyState` of 2 is below the 3 that counts as enough data, so
  // the status stays.
  playTo(1.2) // some browsers send one more `timeupdate`
  expect(player.status.value).toBe('stalled')
  media.readyState = 3
  playTo(1.3)
  expect(player.status.value).toBe('playing')
})

test('if the browser refuses to play without a tap, the player waits for one', async () => {
  const { media, player } = await openPlayer({ autoplay: false })
  media.play.mockRejectedValueOnce(Object.assign(new Error(), { name: 'NotAllowedError' }))
  await player.open({ source: 'b' })
  await vi.advanceTimersByTimeAsync(0)
  expect([player.status.value, player.canPause.value]).toEqual(['ready', false])
})

test('the phone can pause and resume the player', async () => {
  const { media, player, playTo, pauseByPhone } = await openPlayer()
  playTo(1)
  media.play.mockClear()
  await pauseByPhone()
  expect([player.status.value, player.canPause.value]).toEqual(['paused', false])
  expect(media.play).not.toHaveBeenCalled()

  // Has to change before the event, as the `play` listener ignores an element that is still
  // paused.
  media.paused = false // with the button of the headset
  player.listeners.play()
  playTo(2)
  expect(player.status.value).toBe('playing')
})

test('the player does not resume after a pause by the user or after the end', async () => {
  const { media, player, playTo, pauseByPhone } = await openPlayer()
  playTo(1)
  media.play.mockClear()
  player.pause()
  await pauseByPhone()
  expect(player.status.value).toBe('paused')

  player.play()
  playTo(60)
  media.play.mockClear()
  // `pause` arrives before `ended` here, and only this flag keeps the listener from treating it as
  // a real pause.
  media.ended = true
  await pauseByPhone()
  player.listeners.ended()
  expect(player.status.value).toBe('ended')
  expect(media.play).not.toHaveBeenCalled()
})

test('of overlapping calls of open the last one plays, even if another is ready later', async () => {
  const { media, player } = await openPlayer()
  media.play.mockClear()
  // 'c' is ready first. When 'slow' follows after a second, its generation is outdated, so it
  // returns before it is attached.
  const calls = Promise.all([player.open({ source: 'slow' }), player.open({ source: 'c' })])
  await vi.advanceTimersByTimeAsync(1000)
  await calls
  expect(media.play).toHaveBeenCalledOnce()
  expect([media.src, player.currentMedia.value?.source]).toEqual(['c', 'c'])
})

test('a source that is closed before it is ready is never loaded', async () => {
  const { media, player } = await openPlayer()
  player.open({ source: 'slow' })
  player.close()
  await vi.advanceTimersByTimeAsync(1000)
  expect([media.src, player.status.value]).toEqual(['a', 'empty'])
})

test('a pause right after play counts, although the play event arrives later', async () => {
  const { media, player, pauseByPhone } = await openPlayer({ autoplay: false })
  player.play()
  player.pause()
  media.play.mockClear()
  // The element is paused again by now, which keeps this late event from being taken for a start
  // with the phone's controls.
  player.listeners.play()
  await pauseByPhone()
  expect(media.play).not.toHaveBeenCalled()
  expect(player.status.value).toBe('ready')
})

test.each([
  ['a video', false],
  ['sound', true],
])('%s that is opened on a hidden page starts when the page is shown', async (_, isAudio) => {
  const { media, player, playTo, isPageVisible } = await openPlayer(
    { isAudio },
    { playInBackground: isAudio },
  )
  playTo(1)
  isPageVisible.value = false
  await nextTick()
  media.play.mockClear()
  // On a hidden page, `open` only notes that playback is due when the page is shown, even for
  // sound that may play in the background.
  await player.open({ source: 'b', isAudio })
  expect(media.play).not.toHaveBeenCalled()

  isPageVisible.value = true
  await nextTick()
  expect(media.play).toHaveBeenCalledOnce()
})

test.each([
  ['sound plays on', 0, 'playing', 'playing'],
  ['a video pauses and resumes', 640, 'paused', 'stalled'],
])('with playInBackground, %s', async (_, videoWidth, statusWhileHidden, statusAfterwards) => {
  const { media, player, playTo, isPageVisible } = await openPlayer({}, { playInBackground: true })
  // Must be set before `playTo`, because `timeupdate` reads it to tell a video from sound. With 0,
  // the source counts as sound although `isAudio` isn't set.
  Object.assign(media, { videoWidth })
  playTo(1)
  isPageVisible.value = false
  await nextTick()
  expect(player.status.value).toBe(statusWhileHidden)
  isPageVisible.value = true
  await nextTick()
  expect(player.status.value).toBe(statusAfterwards)
})

test('play after an error continues at the same position', async () => {
  const { media, player, playTo } = await openPlayer({ startAt: 3 })
  player.listeners.loadedmetadata()
  playTo(20)
  failSource()
  expect([player.status.value, media.paused]).toEqual(['failed', true])
  await player.play()
  // Imitates a freshly loaded source. The 20 then comes from the position that `play` has passed
  // on to `open`, which takes precedence over the first `startAt` of 3.
  media.currentTime = 0
  player.listeners.loadedmetadata()
  expect(media.currentTime).toBe(20)
})

test('after an error, playback continues when the phone is online, unless the user has paused it', async () => {
  const { player, playTo } = await openPlayer({}, { retryWhenOnline: true })
  const goOnline = async () => {
    window.dispatchEvent(new Event('online'))
    // Lets the reopened source become ready, so that `failSource` belongs to it; errors of the
    // earlier source would be ignored.
    await vi.advanceTimersByTimeAsync(0)
  }
  playTo(20)
  failSource()
  await goOnline()
  expect(player.status.value).toBe('starting')

  failSource()
  // The status stays `failed`, but the interruption is forgotten, so the source is opened again
  // without autoplay.
  player.pause()
  await goOnline()
  expect(player.status.value).toBe('ready')
})

test('a stream that is reset to recover from an error plays on at the same position', async () => {
  const { media, player, playTo } = await openPlayer({ startAt: 3 })
  player.listeners.loadedmetadata()
  playTo(20)
  media.paused = true // browsers send no event for it
  // The first event has used up the start position of 3, so this one doesn't jump back and only
  // calls `play`.
  player.listeners.loadedmetadata()
  expect([media.paused, media.currentTime]).toEqual([false, 20])
})

test('play loads a live stream again after it has ended', async () => {
  const { media, player, playTo } = await openPlayer({ isLive: true })
  playTo(1)
  player.listeners.ended()
  media.src = ''
  await player.play()
  expect(media.src).toBe('a')
})

// The limit is 60 - 1 = 59, so 90 becomes 59, while 3 is below it and stays.
test.each([
  [3, 3],
  [90, 59],
])('startAt %i starts a recording of 60 s at %i', async (startAt, expected) => {
  const { media, player } = await openPlayer({ startAt })
  player.listeners.loadedmetadata()
  expect(media.currentTime).toBe(expected)
})
