import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick, shallowRef } from 'vue'
import { pageKey } from '../pages/pageHooks'
import { readRoute } from '../pages/route'
import { usePlayer, type Playable, type Player, type PlayerOptions } from './usePlayer'

/** What runs when the latest address can't be played. */
let breakOff: () => void

vi.mock('./source', () => ({
  async prepare({ address, onFail }: { address: string; onFail: () => void }) {
    if (address === 'slow') await new Promise((done) => setTimeout(done, 1000))
    breakOff = onFail
    return (media: { src: string }) => {
      media.src = address
      return () => {}
    }
  },
}))

beforeEach(() => {
  vi.useFakeTimers()
})

/** A player whose element does only what the test has it do. */
async function start(playable: Partial<Playable> = {}, options: PlayerOptions = {}) {
  const media = {
    src: '',
    paused: true,
    ended: false,
    muted: false,
    currentTime: 0,
    duration: 60,
    readyState: 4,
    play: vi.fn(async () => {
      media.paused = false
    }),
    pause: vi.fn(() => {
      media.paused = true
    }),
  }
  let player!: Player
  const shown = shallowRef(true)
  createApp({
    setup() {
      player = usePlayer(shallowRef(media as unknown as HTMLMediaElement), options)
      return () => null
    },
  })
    .provide(pageKey, {
      route: readRoute(''),
      element: shallowRef(null),
      onRefresh: shallowRef(),
      isVisible: shown,
    })
    .mount(document.createElement('div'))

  const see = (seconds: number) => {
    media.currentTime = seconds
    player.events.timeupdate()
  }
  const stop = async (wait = 1300) => {
    media.paused = true
    player.events.pause()
    await vi.advanceTimersByTimeAsync(wait)
  }
  await player.open({ source: 'a', ...playable })
  return { media, player, see, stop, shown }
}

test('it counts as playing when something was really seen', async () => {
  const { player, see } = await start()
  player.events.play()
  expect(player.status.value).toBe('starting')
  see(0)
  expect(player.status.value).toBe('starting')
  see(0.2)
  expect(player.status.value).toBe('playing')
})

test('a stall shows until there is something to go on with', async () => {
  const { media, player, see } = await start()
  see(1)
  media.readyState = 2
  player.events.waiting()
  see(1.2) // some tell the time once more
  expect(player.status.value).toBe('stalled')
  media.readyState = 3
  see(1.3)
  expect(player.status.value).toBe('playing')
})

test('a browser that refuses to play by itself leaves it to a tap', async () => {
  const { media, player } = await start({ autoplay: false })
  media.play.mockRejectedValueOnce(Object.assign(new Error(), { name: 'NotAllowedError' }))
  await player.open({ source: 'b' })
  await vi.advanceTimersByTimeAsync(0)
  expect([player.status.value, player.isOn.value]).toEqual(['ready', false])
})

test('a pause by the phone stays one, and so does playing on after it', async () => {
  const { media, player, see, stop } = await start()
  see(1)
  media.play.mockClear()
  await stop()
  expect([player.status.value, player.isOn.value]).toEqual(['paused', false])
  expect(media.play).not.toHaveBeenCalled()

  media.paused = false // by the same button of the headset
  player.events.play()
  see(2)
  expect(player.status.value).toBe('playing')
})

test('who insists goes on after a pause that nobody asked for, five times a minute', async () => {
  const { media, player, see, stop, shown } = await start({}, { insists: true, background: true })
  see(1)
  media.play.mockClear()
  for (let at = 0; at < 7; at++) await stop()
  expect(media.play).toHaveBeenCalledTimes(5)
  expect([player.status.value, player.isOn.value]).toEqual(['stalled', true])
  await vi.advanceTimersByTimeAsync(60_000)
  await stop()
  expect(media.play).toHaveBeenCalledTimes(6)

  shown.value = false // so it is known to be the phone's
  await vi.advanceTimersByTimeAsync(60_000)
  await stop()
  expect(player.status.value).toBe('paused')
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
  media.ended = true
  await stop()
  player.events.ended()
  expect(player.status.value).toBe('ended')
  expect(media.play).not.toHaveBeenCalled()
})

test('of overlapping calls the last one plays, however late the others are ready', async () => {
  const { media, player } = await start()
  media.play.mockClear()
  const both = Promise.all([player.open({ source: 'slow' }), player.open({ source: 'c' })])
  await vi.advanceTimersByTimeAsync(1000)
  await both
  expect(media.play).toHaveBeenCalledOnce()
  expect([media.src, player.current.value?.source]).toEqual(['c', 'c'])
})

test('what was closed before it was ready is not even loaded', async () => {
  const { media, player } = await start()
  player.open({ source: 'slow' })
  player.close()
  await vi.advanceTimersByTimeAsync(1000)
  expect([media.src, player.status.value]).toEqual(['a', 'empty'])
})

test('a pause right after a start holds, though the browser tells of the start later', async () => {
  const { media, player, stop } = await start({ autoplay: false })
  player.play()
  player.pause()
  media.play.mockClear()
  player.events.play()
  await stop()
  expect(media.play).not.toHaveBeenCalled()
  expect(player.status.value).toBe('ready')
})

test.each([
  ['a film', false],
  ['sound', true],
])('%s that is opened while its page is covered waits there', async (_what, isAudio) => {
  const { media, player, see, shown } = await start({ isAudio }, { background: isAudio })
  see(1)
  shown.value = false
  await nextTick()
  media.play.mockClear()
  await player.open({ source: 'b', isAudio })
  expect(media.play).not.toHaveBeenCalled()

  shown.value = true
  await nextTick()
  expect(media.play).toHaveBeenCalledOnce()
})

test.each([
  ['sound plays on', 0, 'playing', 'playing'],
  ['a film waits', 640, 'paused', 'stalled'],
])('behind another app %s', async (_what, videoWidth, hidden, found) => {
  const { media, player, see, shown } = await start({}, { background: true })
  Object.assign(media, { videoWidth })
  see(1)
  shown.value = false
  await nextTick()
  expect(player.status.value).toBe(hidden)
  shown.value = true
  await nextTick()
  expect(player.status.value).toBe(found)
})

test('after a failure another try goes on where it broke off', async () => {
  const { media, player, see } = await start({ startAt: 3 })
  player.events.loadedmetadata()
  see(20)
  breakOff()
  expect([player.status.value, media.paused]).toEqual(['failed', true])
  await player.play()
  media.currentTime = 0
  player.events.loadedmetadata()
  expect(media.currentTime).toBe(20)
})

test('a stream that was mended on the way plays on from there', async () => {
  const { media, player, see } = await start({ startAt: 3 })
  player.events.loadedmetadata()
  see(20)
  media.paused = true // browsers tell nobody
  player.events.loadedmetadata()
  expect([media.paused, media.currentTime]).toEqual([false, 20])
})

test('a channel that has ended is asked for anew', async () => {
  const { media, player, see } = await start({ isLive: true })
  see(1)
  player.events.ended()
  media.src = ''
  await player.play()
  expect(media.src).toBe('a')
})

test.each([
  [3, 3],
  [90, 59],
])('left at %i seconds it goes on at %i', async (startAt, expected) => {
  const { media, player } = await start({ startAt })
  player.events.loadedmetadata()
  expect(media.currentTime).toBe(expected)
})
