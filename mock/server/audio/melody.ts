import { createRandom } from '../random.ts'
import { times } from '../times.ts'

/** Frequencies of the notes, in hertz. All notes of this scale sound good together. */
const SCALE = [220, 247, 277, 330, 370, 440, 494, 554, 659]
/** Length of a beat, in seconds. */
const BEAT = 0.42

/** Returns the level of a note that fades like a plucked string, `age` seconds after its start. */
const noteLevel = (frequency: number, age: number) =>
  age < 0 ? 0 : Math.sin(2 * Math.PI * frequency * age) * Math.exp(-3.2 * age)

/**
 * Returns the samples of a quiet melody, from -1 to 1. The same seed always gives the same melody.
 *
 * @param sampleRate samples per second
 */
export function createMelody(seed: string, seconds: number, sampleRate: number) {
  const random = createRandom(seed)
  let noteIndex = 4
  const melody = times(seconds / BEAT + 1, () => {
    const nextIndex = noteIndex + Math.round(random.between(-2, 2))
    noteIndex = Math.max(0, Math.min(SCALE.length - 1, nextIndex))
    return random.chance(0.2) ? 0 : SCALE[noteIndex]!
  })
  return Float32Array.from({ length: seconds * sampleRate }, (_, index) => {
    const time = index / sampleRate
    const beat = Math.floor(time / BEAT)
    const latestNotes = [0, 1, 2].map((beatsAgo) =>
      noteLevel(melody[beat - beatsAgo] ?? 0, time - (beat - beatsAgo) * BEAT),
    )
    const bar = Math.floor(beat / 4)
    const bass = noteLevel(SCALE[[0, 3, 1, 2][bar % 4]!]! / 2, time - bar * 4 * BEAT)
    const fade = Math.min(1, (seconds - time) / 2)
    return (latestNotes[0]! + latestNotes[1]! + latestNotes[2]! + bass) * 0.28 * fade
  })
}

const ascii = (text: string) => Buffer.from(text, 'ascii')
function uint(value: number, byteLength: number) {
  const buffer = Buffer.alloc(byteLength)
  buffer.writeUIntLE(value, 0, byteLength)
  return buffer
}

const SAMPLE_RATE = 8000

/** Returns a melody as a WAV file with 8 bits per sample. */
export function createWavFile(seed: string, seconds: number) {
  const samples = Buffer.from(
    createMelody(seed, seconds, SAMPLE_RATE).map((level) => 128 + level * 127),
  )
  const format = [uint(1, 2), uint(1, 2)] // uncompressed, one channel
  // Samples per second, bytes per second, bytes per sample, bits per sample
  const rates = [uint(SAMPLE_RATE, 4), uint(SAMPLE_RATE, 4), uint(1, 2), uint(8, 2)]
  return Buffer.concat([
    ascii('RIFF'),
    uint(36 + samples.length, 4),
    ascii('WAVE'),
    ascii('fmt '),
    uint(16, 4),
    ...format,
    ...rates,
    ascii('data'),
    uint(samples.length, 4),
    samples,
  ])
}
