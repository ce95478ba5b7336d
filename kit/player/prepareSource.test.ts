/*
 * Checks how streams and files recover from errors, with hls.js replaced by a fake and one-second
 * retry delays run on fake timers. `playStream` prepares and attaches a stream, then hands out the
 * fake instance, through which tests report fragments and errors. What counts is which loading
 * method is called, how often, and when `onError` ends the retries.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { prepareSource } from './prepareSource'

type Handler = (event: string, data: object) => void

const NETWORK = { fatal: true, type: 'network' }
const MEDIA = { fatal: true, type: 'media' }

/** Replaces hls.js. Tests trigger its events. */
class FakeHls {
  /**
   * The code under test creates the instance itself and returns only a detach function, so
   * `attachMedia` leaves it here.
   */
  static latest: FakeHls
  static Events = { DESTROYING: 'destroying', FRAG_CHANGED: 'fragmentChanged', ERROR: 'error' }
  static ErrorTypes = { MEDIA_ERROR: 'media', NETWORK_ERROR: 'network' }
  media = { currentTime: 0 }
  handlers: Record<string, Handler> = {}
  on = (event: string, handler: Handler) => {
    this.handlers[event] = handler
  }
  emit = (event: string, data = {}) => this.handlers[event]!(event, data)
  loadSource = vi.fn()
  startLoad = vi.fn()
  recoverMediaError = vi.fn()
  attachMedia = () => {
    FakeHls.latest = this
  }
  /**
   * The retry timer is cleared in the handler of this event, so the fake has to emit it as well.
   */
  destroy = () => this.emit('destroying')
}
// hls.js is imported only when a stream is prepared, so `FakeHls` is already defined when this
// factory runs.
vi.mock('hls.js/light', () => ({ default: FakeHls }))

beforeEach(() => {
  vi.useFakeTimers()
  // Without `MediaSource`, even an .m3u8 address would be played as a file, without hls.js.
  vi.stubGlobal('MediaSource', class {})
})

async function playStream(isLive: boolean) {
  const onError = vi.fn()
  const media = document.createElement('video')
  const attach = await prepareSource({ url: 'a.m3u8', isLive, onError })
  const detach = attach(media)
  const hls = FakeHls.latest
  // Attaching has already loaded the source once; from here on only retries count.
  hls.loadSource.mockClear()
  const failAt = (seconds: number) => {
    // The position is read from `hls.media`, while the error event comes from the element.
    hls.media.currentTime = seconds
    media.dispatchEvent(new Event('error'))
  }
  return { hls, onError, detach, failAt }
}

test('after a second media error at one position a recording fails, and a live stream loads again', async () => {
  for (const isLive of [false, true]) {
    const { hls, onError, failAt } = await playStream(isLive)
    hls.emit('fragmentChanged')
    failAt(20)
    failAt(40)
    expect(hls.recoverMediaError).toHaveBeenCalledTimes(2)
    expect(onError).not.toHaveBeenCalled()
    // 40.2 is less than one second from the last error at 40, so recovery is given up for a retry.
    // A recording has none and fails at once; a live stream loads again a second later.
    failAt(40.2)
    await vi.advanceTimersByTimeAsync(1000)
    expect(onError).toHaveBeenCalledTimes(isLive ? 0 : 1)
    expect(hls.loadSource).toHaveBeenCalledTimes(isLive ? 1 : 0)
  }
})

// A media error before the first fragment goes the way of a network error, so a recording fails
// without an attempt to recover.
test.each([
  ['a recording', false, false, NETWORK, 0],
  ['a recording in an unsupported format', false, false, MEDIA, 0],
  ['a live stream that never started', true, false, NETWORK, 5],
  ['a live stream that has played', true, true, NETWORK, 30],
])('retries of %s', async (_, isLive, hasPlayed, error, retries) => {
  const { hls, onError } = await playStream(isLive)
  if (hasPlayed) hls.emit('fragmentChanged')
  for (let retry = 0; retry < retries; retry++) {
    hls.emit('error', error)
    // It is ignored while the retry timer runs, so each round uses up one retry, not two.
    hls.emit('error', error) // a second error of the same problem
    await vi.advanceTimersByTimeAsync(1000)
  }
  expect(onError).not.toHaveBeenCalled()
  expect(hls[hasPlayed ? 'startLoad' : 'loadSource']).toHaveBeenCalledTimes(retries)
  // No fragment came in between to reset the count, so this error is one over the limit.
  hls.emit('error', error)
  expect(onError).toHaveBeenCalledOnce()
})

test('with maxRetries, a file is loaded again and continues at the same position', async () => {
  const onError = vi.fn()
  const media = Object.assign(new EventTarget(), { src: '', currentTime: 0 })
  const attach = await prepareSource({ url: 'a.mp4', isLive: false, maxRetries: 2, onError })
  attach(media as unknown as HTMLMediaElement)
  for (let retry = 0; retry < 2; retry++) {
    Object.assign(media, { src: '', currentTime: 20 })
    media.dispatchEvent(new Event('error'))
    await vi.advanceTimersByTimeAsync(1000)
    expect([media.src, media.currentTime]).toEqual(['a.mp4', 20])
  }
  expect(onError).not.toHaveBeenCalled()
  // `canplay` was never dispatched, which would have restored both retries, so the third error is
  // final.
  media.dispatchEvent(new Event('error'))
  expect(onError).toHaveBeenCalledOnce()
})

test('nothing is loaded after the player was detached', async () => {
  const { hls, detach } = await playStream(true)
  hls.emit('error', NETWORK)
  // The error has started a retry timer, which detaching must clear before its second is over.
  detach()
  await vi.advanceTimersByTimeAsync(5000)
  expect(hls.loadSource).not.toHaveBeenCalled()
})
