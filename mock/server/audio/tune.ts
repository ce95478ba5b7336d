import { createDice, times } from '../images/pen.ts'

/** A scale on which any notes sound well together, in hertz. */
const SCALE = [220, 247, 277, 330, 370, 440, 494, 554, 659]
const BEAT = 0.42

/** A plucked string: loud at once, then fading. */
const pluck = (pitch: number, age: number) =>
  age < 0 ? 0 : Math.sin(2 * Math.PI * pitch * age) * Math.exp(-3.2 * age)

/** A quiet melody, the same for the same seed, as samples from -1 to 1. */
export function playTune(seed: string, seconds: number, rate: number) {
  const dice = createDice(seed)
  let at = 4
  const melody = times(seconds / BEAT + 1, () => {
    at = Math.max(0, Math.min(SCALE.length - 1, at + Math.round(dice.between(-2, 2))))
    return dice.chance(0.2) ? 0 : SCALE[at]!
  })
  return Float32Array.from({ length: seconds * rate }, (_, sample) => {
    const time = sample / rate
    const beat = Math.floor(time / BEAT)
    const sung = [0, 1, 2].map((back) =>
      pluck(melody[beat - back] ?? 0, time - (beat - back) * BEAT),
    )
    const bar = Math.floor(beat / 4)
    const bass = pluck(SCALE[[0, 3, 1, 2][bar % 4]!]! / 2, time - bar * 4 * BEAT)
    const fade = Math.min(1, (seconds - time) / 2)
    return (sung[0]! + sung[1]! + sung[2]! + bass) * 0.28 * fade
  })
}

const ascii = (text: string) => Buffer.from(text, 'ascii')
const number = (value: number, bytes: number) => {
  const written = Buffer.alloc(bytes)
  written.writeUIntLE(value, 0, bytes)
  return written
}

const RATE = 8000

/** The melody as a WAV file of one byte a sample. */
export function recordTune(seed: string, seconds: number) {
  const samples = Buffer.from(playTune(seed, seconds, RATE).map((level) => 128 + level * 127))
  const format = [1, 1].map((value) => number(value, 2)) // plain samples, one channel
  const speed = [number(RATE, 4), number(RATE, 4), number(1, 2), number(8, 2)]
  return Buffer.concat([
    ascii('RIFF'),
    number(36 + samples.length, 4),
    ascii('WAVE'),
    ascii('fmt '),
    number(16, 4),
    ...format,
    ...speed,
    ascii('data'),
    number(samples.length, 4),
    samples,
  ])
}
