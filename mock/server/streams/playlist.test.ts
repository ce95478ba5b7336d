import { expect, test } from 'vitest'
import { livePlaylist, recordedPlaylist } from './playlist.ts'

const SEQUENCE = /#EXT-X-(DISCONTINUITY-SEQUENCE|MEDIA-SEQUENCE):(\d+)/g

/** The pieces as a player numbers them: which one, of which showing, is what file. */
function read(playlist: string) {
  const start = Object.fromEntries(
    [...playlist.matchAll(SEQUENCE)].map(([, name, value]) => [name, Number(value)]),
  )
  let showing = start['DISCONTINUITY-SEQUENCE']!
  const pieces = new Map<number, string>()
  for (const line of playlist.split('\n')) {
    if (line === '#EXT-X-DISCONTINUITY') showing++
    const number = start['MEDIA-SEQUENCE']! + pieces.size
    if (line.startsWith('picture/')) pieces.set(number, `${showing} ${line}`)
  }
  return pieces
}

test('a piece keeps its number, its showing and its file while the playlist moves', () => {
  const seen = new Map<number, string>()
  for (let second = 4; second < 120; second++) {
    const pieces = read(livePlaylist('picture', second * 1000)!)
    expect(Math.max(...pieces.keys())).toBe(Math.floor(second / 4) - 1)
    for (const [number, piece] of pieces) {
      expect(piece).toBe(seen.get(number) ?? piece)
      seen.set(number, piece)
    }
  }
  expect([...seen.values()].slice(0, 4)).toEqual([
    '1 picture/0.mp4',
    '1 picture/1.mp4',
    '1 picture/2.mp4',
    '2 picture/0.mp4',
  ])
})

test('a stream shows nothing before it has begun, and a recording has an end', () => {
  expect([-60_000, 3999].map((age) => livePlaylist('sound', age))).toEqual([undefined, undefined])
  expect(recordedPlaylist('picture')).toMatch(/#EXT-X-ENDLIST\n$/)
})
