import { expect, test, vi } from 'vitest'
import { silencedBy } from './exclusivePlayback'

function add(state: Partial<HTMLMediaElement>) {
  const media = document.createElement('video')
  for (const [name, value] of Object.entries(state)) Object.defineProperty(media, name, { value })
  const pause = vi.fn()
  silencedBy(media, pause)
  document.body.append(media)
  return { media, pause }
}

test('who starts silences the others, also one that still waits for its film', () => {
  const playing = add({ paused: false })
  const waiting = add({ paused: true })
  const mute = add({ paused: false, muted: true })
  const started = add({ paused: false })
  started.media.dispatchEvent(new Event('play'))
  const calls = [playing, waiting, mute, started].map(({ pause }) => pause.mock.calls.length)
  expect(calls).toEqual([1, 1, 0, 0])
})
