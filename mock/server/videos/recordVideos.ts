/** Creates the sample videos in this folder again: `npx tsx mock/server/videos/recordVideos.ts`. */
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { chromium } from 'playwright-core'
import { findBrowser } from '../../../tools/browser.ts'
import { createMelody } from '../audio/melody.ts'
import { drawImage } from '../images/drawImage.ts'
import { createWebmFile, type Chunk } from './webm.ts'

/**
 * A cover is the kind and the subject of the image, split at the slash below. Two videos can share
 * one, as `street` and `street-upright` do.
 */
const VIDEOS: [name: string, cover: string, width: number, height: number][] = [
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
/**
 * Twelve seconds make the three segments of four seconds that `playlist.ts` counts on, so change
 * both together.
 */
const SECONDS = 12

interface VideoOptions {
  /** SVG markup. */
  image: string
  /** Audio samples from -1 to 1. */
  audio: number[]
  width: number
  height: number
  seconds: number
}

/**
 * Encodes a video in which the camera slowly moves over an image. The function runs in the browser, which has
 * the encoders. It can't use functions or constants of this file there.
 */
async function encodeVideo({ image, audio, width, height, seconds }: VideoOptions) {
  const chunks: { track: 1 | 2; time: number; isKey: boolean; data: string }[] = []
  // Binds the track number, because an encoder passes its callback the chunk but no hint of the
  // track.
  const saveChunk = (track: 1 | 2) => (chunk: EncodedVideoChunk | EncodedAudioChunk) => {
    const bytes = new Uint8Array(chunk.byteLength)
    chunk.copyTo(bytes)
    const time = Math.round(chunk.timestamp / 1000)
    const data = btoa(String.fromCharCode(...bytes))
    chunks.push({ track, time, isKey: chunk.type === 'key', data })
  }
  const logError = (reason: unknown) => console.error(reason)

  const imageElement = new Image()
  // The markup must be escaped: a `#`, as in a colour, would otherwise end the data URL.
  imageElement.src = `data:image/svg+xml,${encodeURIComponent(image)}`
  await imageElement.decode()
  const canvas = new OffscreenCanvas(width, height)
  const context = canvas.getContext('2d')!
  const videoEncoder = new VideoEncoder({ output: saveChunk(1), error: logError })
  // The rate of 12 frames per second recurs in the loop below and as the video track's `timescale`
  // in `mp4.ts`, where each frame lasts one unit. All of them have to agree.
  videoEncoder.configure({ codec: 'vp09.00.10.08', width, height, bitrate: 14_000, framerate: 12 })
  for (let frameIndex = 0; frameIndex < seconds * 12; frameIndex++) {
    const progress = frameIndex / (seconds * 12)
    const zoom = 1.08 + progress * 0.22
    const imageWidth = width * zoom
    const imageHeight = height * zoom
    const x = (width - imageWidth) * progress
    const y = (height - imageHeight) * 0.6
    context.drawImage(imageElement, x, y, imageWidth, imageHeight)
    const frame = new VideoFrame(canvas, { timestamp: (frameIndex * 1e6) / 12 })
    // `createWebmFile` begins a cluster at each key frame, and `mp4.ts` turns each cluster into a
    // segment. Frame 48 has the time 48 / 12 = 4 s, so segments last four seconds.
    videoEncoder.encode(frame, { keyFrame: frameIndex % 48 === 0 })
    frame.close()
  }

  const audioEncoder = new AudioEncoder({ output: saveChunk(2), error: logError })
  // The sample rate and the single channel must match the audio track that `createWebmFile`
  // describes. `mp4.ts` also counts 960 samples, or 20 ms, for each packet.
  audioEncoder.configure({ codec: 'opus', sampleRate: 48000, numberOfChannels: 1, bitrate: 12_000 })
  const data = Float32Array.from(audio)
  audioEncoder.encode(
    new AudioData({
      format: 'f32',
      sampleRate: 48000,
      numberOfChannels: 1,
      timestamp: 0,
      numberOfFrames: data.length,
      data,
    }),
  )
  await Promise.all([videoEncoder.flush(), audioEncoder.flush()])
  // The two encoders' chunks are in order of arrival, not of time; `createWebmFile` sorts them
  // within each cluster.
  return chunks
}

const browser = await chromium.launch({ executablePath: findBrowser() })
const page = await browser.newPage()
// The compiler calls `__name` in each function, but doesn't define it in the page.
await page.addInitScript('globalThis.__name = (value) => value')
// Browsers offer encoders only to secure pages, and to those of localhost.
await page.route('http://localhost/', (route) =>
  route.fulfill({ contentType: 'text/html', body: '' }),
)
await page.goto('http://localhost/')
for (const [name, cover, width, height] of VIDEOS) {
  const [kind, subject] = cover.split('/') as [string, string]
  const encodedChunks = await page.evaluate(encodeVideo, {
    image: drawImage(kind, `${subject}-film`, width * 2, height * 2)!,
    audio: [...createMelody(name, SECONDS, 48000)],
    width,
    height,
    seconds: SECONDS,
  })
  // Turns the base64 text back into the bytes that `createWebmFile` writes.
  const chunks: Chunk[] = encodedChunks.map((chunk) => ({
    ...chunk,
    data: Buffer.from(chunk.data, 'base64'),
  }))
  const file = createWebmFile({ width, height, duration: SECONDS * 1000, chunks })
  writeFileSync(join(import.meta.dirname, `${name}.webm`), file)
  console.log(name, file.length)
}
// An open browser would keep the process from ending.
await browser.close()
