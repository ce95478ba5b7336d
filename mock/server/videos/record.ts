/** Draws the sample films anew: `npx tsx stand-in/centre/films/record.ts`. */
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { chromium } from 'playwright-core'
import { findBrowser } from '../../../tools/browser.ts'
import { playTune } from '../audio/tune.ts'
import { draw } from '../images/draw.ts'
import { toWebm, type Chunk } from './webm.ts'

/**
 * `repack.ts` swaps width and height in the MP4 head for names that end in `-upright`, so that
 * ending must go with 270 × 480.
 */
const FILMS: [name: string, cover: string, width: number, height: number][] = [
  ['terraces', 'landscape/terraces', 480, 270],
  ['river', 'city/river', 480, 270],
  ['street', 'city/street', 480, 270],
  ['noodles', 'food/noodles', 480, 270],
  ['elder', 'portrait/elder', 480, 270],
  ['lake-upright', 'landscape/lake', 270, 480],
  ['street-upright', 'city/street', 270, 480],
  ['skewers-upright', 'food/skewers', 270, 480],
  ['village-upright', 'landscape/village', 270, 480],
]
const SECONDS = 12

interface Take {
  picture: string
  sound: number[]
  width: number
  height: number
  seconds: number
}

/** In the browser: a slow move over the picture, with its sound, through the browser's encoders. */
async function film({ picture, sound, width, height, seconds }: Take) {
  // Holds the output of both encoders. The bytes are kept as base64 text, because the result of
  // `evaluate` is serialized on its way to Node.
  const chunks: { track: 1 | 2; time: number; isKey: boolean; data: string }[] = []
  const keep = (track: 1 | 2) => (chunk: EncodedVideoChunk | EncodedAudioChunk) => {
    const bytes = new Uint8Array(chunk.byteLength)
    chunk.copyTo(bytes)
    // Encoders count in microseconds: 83,333 becomes 83 ms.
    const time = Math.round(chunk.timestamp / 1000)
    const data = btoa(String.fromCharCode(...bytes))
    chunks.push({ track, time, isKey: chunk.type === 'key', data })
  }
  const error = (reason: unknown) => console.error(reason)

  const image = new Image()
  image.src = `data:image/svg+xml,${encodeURIComponent(picture)}`
  // An image that isn't decoded yet would leave the canvas empty.
  await image.decode()
  const canvas = new OffscreenCanvas(width, height)
  const pen = canvas.getContext('2d')!
  const pictures = new VideoEncoder({ output: keep(1), error })
  pictures.configure({ codec: 'vp09.00.10.08', width, height, bitrate: 14_000, framerate: 12 })
  for (let at = 0; at < seconds * 12; at++) {
    const share = at / (seconds * 12)
    // The zoom grows from 1.08 to almost 1.3. Halfway, at frame 72 of 144, it is 1.19: the picture
    // for a film 480 pixels wide is then 571.2 wide and starts at (480 − 571.2) × 0.5 = −45.6. It
    // always covers the canvas, because the zoom stays above 1 and both offsets are a fraction of
    // the overhang.
    const zoom = 1.08 + share * 0.22
    const [wide, high] = [width * zoom, height * zoom]
    pen.drawImage(image, (width - wide) * share, (height - high) * 0.6, wide, high)
    const frame = new VideoFrame(canvas, { timestamp: (at * 1e6) / 12 })
    // Frames 0, 48 and 96 are key frames, that is one every four seconds, which is the length of a
    // segment in `playlist.ts`.
    pictures.encode(frame, { keyFrame: at % 48 === 0 })
    frame.close()
  }

  const sounds = new AudioEncoder({ output: keep(2), error })
  sounds.configure({ codec: 'opus', sampleRate: 48000, numberOfChannels: 1, bitrate: 12_000 })
  const data = Float32Array.from(sound)
  sounds.encode(
    new AudioData({
      format: 'f32',
      sampleRate: 48000,
      numberOfChannels: 1,
      timestamp: 0,
      numberOfFrames: data.length,
      data,
    }),
  )
  // Encoders deliver chunks later than `encode` returns, so without this the end of the film would
  // be missing from `chunks`.
  await Promise.all([pictures.flush(), sounds.flush()])
  return chunks
}

const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage()
await page.addInitScript('globalThis.__name = (made) => made') // the compiler names functions by it
// Encoders work on secure pages only; this machine's own count as such.
await page.route('http://localhost/', (route) =>
  route.fulfill({ contentType: 'text/html', body: '' }),
)
// The route above must exist by now, or the browser would look for a real server on this machine.
await page.goto('http://localhost/')
for (const [name, cover, width, height] of FILMS) {
  const [kind, subject] = cover.split('/') as [string, string]
  const taken = await page.evaluate(film, {
    picture: draw(kind, `${subject}-film`, width * 2, height * 2)!,
    sound: [...playTune(name, SECONDS, 48000)],
    width,
    height,
    seconds: SECONDS,
  })
  const chunks: Chunk[] = taken.map((one) => ({ ...one, data: Buffer.from(one.data, 'base64') }))
  const file = toWebm({ width, height, milliseconds: SECONDS * 1000, chunks })
  writeFileSync(join(import.meta.dirname, `${name}.webm`), file)
  console.log(name, file.length)
}
await browser.close()
