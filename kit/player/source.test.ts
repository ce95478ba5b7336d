/*
 * Checks how often `prepare` asks for a source again before it reports a failure, against a fake
 * library and fake timers. `start` attaches a stream and hands back the fake, which holds the
 * handlers that the code under test has registered. A test then sends library events or element
 * errors, lets the one-second pauses pass and counts the calls. The film test goes without the
 * library and sends its errors straight to a fake element.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { prepare } from './source'

type Handler = (event: string, data: object) => void
const NETWORK = { fatal: true, type: 'network' }
const MEDIA = { fatal: true, type: 'media' }

/** The library, which does only what a test has it do. */
class Library {
  static latest: Library
  static Events = { DESTROYING: 'destroying', FRAG_CHANGED: 'seen', ERROR: 'error' }
  static ErrorTypes = { MEDIA_ERROR: 'media', NETWORK_ERROR: 'network' }
  media = { currentTime: 0 }
  handlers: Record<string, Handler> = {}
  on = (event: string, handler: Handler) => {
    this.handlers[event] = handler
  }
  tell = (event: string, data = {}) => this.handlers[event]!(event, data)
  loadSource = vi.fn()
  startLoad = vi.fn()
  recoverMediaError = vi.fn()
  attachMedia = () => {
    Library.latest = this
  }
  destroy = () => this.tell('destroying')
}
// Vitest hoists this call above the class, which works because `prepare` imports the library
// dynamically: the factory runs only then.
vi.mock('hls.js/light', () => ({ default: Library }))

beforeEach(() => {
  vi.useFakeTimers()
  // `prepare` looks for this name in `window`; without it, the element would get the stream
  // directly.
  vi.stubGlobal('MediaSource', class {})
})

async function start(isLive: boolean) {
  const onFail = vi.fn()
  const media = document.createElement('video')
  const attach = await prepare({ address: 'a.m3u8', isLive, onFail })
  const letGo = attach(media)
  const library = Library.latest
  // Attaching has already loaded the source once; only repeated requests should count.
  library.loadSource.mockClear()
  const cannotShow = (seconds: number) => {
    library.media.currentTime = seconds
    media.dispatchEvent(new Event('error'))
  }
  return { library, onFail, letGo, cannotShow }
}

test('a piece that cannot be shown is tried once more; a channel then goes on without it', async () => {
  for (const isLive of [false, true]) {
    const { library, onFail, cannotShow } = await start(isLive)
    library.tell('seen')
    cannotShow(20)
    cannotShow(40)
    expect(library.recoverMediaError).toHaveBeenCalledTimes(2)
    expect(onFail).not.toHaveBeenCalled()
    // 0.2 s from the last mended place, 40, is within the limit of 1 s, so this is the same piece,
    // unlike 40 after 20. A recording has 0 tries and fails at once.
    cannotShow(40.2)
    await vi.advanceTimersByTimeAsync(1000)
    expect(onFail).toHaveBeenCalledTimes(isLive ? 0 : 1)
    expect(library.loadSource).toHaveBeenCalledTimes(isLive ? 1 : 0)
  }
})

test.each([
  ['a recording', false, false, NETWORK, 0],
  ['what no browser here can show', false, false, MEDIA, 0],
  ['a channel that was never there', true, false, NETWORK, 5],
  ['a channel that broke off', true, true, NETWORK, 30],
])('%s fails after so many tries', async (_what, isLive, wasSeen, error, tries) => {
  const { library, onFail } = await start(isLive)
  if (wasSeen) library.tell('seen')
  for (let at = 0; at < tries; at++) {
    library.tell('error', error)
    // Ignored while the timer of the first one is pending, so it uses up no try.
    library.tell('error', error) // of the same trouble
    await vi.advanceTimersByTimeAsync(1000)
  }
  expect(onFail).not.toHaveBeenCalled()
  expect(library[wasSeen ? 'startLoad' : 'loadSource']).toHaveBeenCalledTimes(tries)
  library.tell('error', error)
  expect(onFail).toHaveBeenCalledOnce()
})

test('whoever says so has a film asked for again, too, from where it broke off', async () => {
  const onFail = vi.fn()
  // A plain object keeps `src` as written, where a real element would resolve it to a full URL.
  const media = Object.assign(new EventTarget(), { src: '', currentTime: 0 })
  const attach = await prepare({ address: 'a.mp4', isLive: false, tries: 2, onFail })
  attach(media as unknown as HTMLMediaElement)
  for (let at = 0; at < 2; at++) {
    Object.assign(media, { src: '', currentTime: 20 })
    media.dispatchEvent(new Event('error'))
    await vi.advanceTimersByTimeAsync(1000)
    expect([media.src, media.currentTime]).toEqual(['a.mp4', 20])
  }
  expect(onFail).not.toHaveBeenCalled()
  media.dispatchEvent(new Event('error'))
  expect(onFail).toHaveBeenCalledOnce()
})

test('nothing is asked for after it was let go', async () => {
  const { library, letGo } = await start(true)
  library.tell('error', NETWORK)
  // This destroys the library, whose `destroying` event clears the pending timer.
  letGo()
  await vi.advanceTimersByTimeAsync(5000)
  expect(library.loadSource).not.toHaveBeenCalled()
})
