/*
 * Dispatches `play` on one of four registered videos and counts the calls of each pause function,
 * so nothing really has to play.
 */
import { expect, test, vi } from 'vitest'
import { registerPlayer } from './exclusivePlayback'

/** Adds a video with a registered player to the page. */
function addPlayer(state: Partial<HTMLMediaElement>) {
  const media = document.createElement('video')
  // `paused` is read-only on media elements, so an own property has to hide the inherited one.
  for (const [name, value] of Object.entries(state)) Object.defineProperty(media, name, { value })
  const pause = vi.fn()
  registerPlayer(media, pause)
  // Outside the document, `querySelectorAll` and the capturing listener would miss it.
  document.body.append(media)
  return { media, pause }
}

test('a player that starts pauses the others, also one that still waits for its source', () => {
  const playing = addPlayer({ paused: false })
  const waiting = addPlayer({ paused: true })
  const muted = addPlayer({ paused: false, muted: true })
  const started = addPlayer({ paused: false })
  started.media.dispatchEvent(new Event('play'))
  const callCounts = [playing, waiting, muted, started].map(({ pause }) => pause.mock.calls.length)
  expect(callCounts).toEqual([1, 1, 0, 0])
})
