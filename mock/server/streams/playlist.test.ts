/*
 * Tests the text of the playlists: a small parser maps each segment's number to its repetition and
 * file, and the live test compares these maps over almost two minutes of simulated age, so no
 * clock is needed.
 */
import { expect, test } from 'vitest'
import { createLivePlaylist, createRecordingPlaylist } from './playlist.ts'

const SEQUENCE = /#EXT-X-(DISCONTINUITY-SEQUENCE|MEDIA-SEQUENCE):(\d+)/g

/**
 * Returns the segments of a playlist by sequence number. `2 video/0.mp4` is the first segment in the second
 * repetition of the video.
 */
function parsePlaylist(playlist: string) {
  const start = Object.fromEntries(
    [...playlist.matchAll(SEQUENCE)].map(([, name, value]) => [name, Number(value)]),
  )
  // The tag before segment 0 raises the count, so a stream that starts at 0 yields repetition 1.
  let repetition = start['DISCONTINUITY-SEQUENCE']!
  const segments = new Map<number, string>()
  for (const line of playlist.split('\n')) {
    if (line === '#EXT-X-DISCONTINUITY') repetition++
    const number = start['MEDIA-SEQUENCE']! + segments.size
    if (line.startsWith('video/')) segments.set(number, `${repetition} ${line}`)
  }
  return segments
}

test('segments keep their numbers and files while a live playlist moves on', () => {
  const files = new Map<number, string>()
  for (let second = 4; second < 120; second++) {
    const segments = parsePlaylist(createLivePlaylist('video', second * 1000)!)
    expect(Math.max(...segments.keys())).toBe(Math.floor(second / 4) - 1)
    for (const [number, segment] of segments) {
      // A number seen for the first time is compared with itself; only later playlists can
      // contradict it.
      expect(segment).toBe(files.get(number) ?? segment)
      files.set(number, segment)
    }
  }
  expect([...files.values()].slice(0, 4)).toEqual([
    '1 video/0.mp4',
    '1 video/1.mp4',
    '1 video/2.mp4',
    '2 video/0.mp4',
  ])
})

test('a stream has no playlist before its first segment; that of a recording has an end', () => {
  // The age 3999 is 1 ms short of the first complete segment.
  expect([-60_000, 3999].map((age) => createLivePlaylist('sound', age))).toEqual([
    undefined,
    undefined,
  ])
  expect(createRecordingPlaylist('video')).toMatch(/#EXT-X-ENDLIST\n$/)
})
