import { createRandom } from '../random.ts'

const SERVER = 'https://stream.velmor.example'

/** Names of the sample videos in the folder `videos`. All have the same duration, in ms. */
const LANDSCAPE_VIDEOS = ['terraces', 'river', 'street', 'noodles', 'elder']
const PORTRAIT_VIDEOS = ['lake', 'street', 'skewers', 'village']
const VIDEO_DURATION = 12_000

/** Names of all sample videos. `street-upright` must come before `street`, for `findVideoName`. */
export const VIDEO_NAMES = [
  ...PORTRAIT_VIDEOS.map((name) => `${name}-upright`),
  ...LANDSCAPE_VIDEOS,
]

/** Name of the video to use if none is chosen. */
export const DEFAULT_VIDEO = 'river'

/** Returns the name of the sample video that the name of a stream or recording contains. */
export const findVideoName = (streamName: string) =>
  VIDEO_NAMES.find((name) => streamName.includes(name)) ?? DEFAULT_VIDEO

/** Videos for images without a video of their own, by the kind of image. */
const VIDEOS_BY_KIND: Record<string, { landscape: string; portrait: string }> = {
  landscape: { landscape: 'terraces', portrait: 'lake' },
  food: { landscape: 'noodles', portrait: 'skewers' },
  portrait: { landscape: 'elder', portrait: 'village' },
}

/**
 * Returns the name of the sample video that fits an image best.
 *
 * @param cover subject of the image, as for `imageUrl`
 */
export function videoNameOf(cover: string, isPortrait = false) {
  const [kind, subject] = cover.split('/') as [string, string]
  const videos = isPortrait ? PORTRAIT_VIDEOS : LANDSCAPE_VIDEOS
  const kindVideo = VIDEOS_BY_KIND[kind]?.[isPortrait ? 'portrait' : 'landscape'] ?? 'street'
  const name = videos.includes(subject) ? subject : kindVideo
  return isPortrait ? `${name}-upright` : name
}

/** Returns the URL and duration of the video that `videoNameOf` chooses, as fields of a content. */
export const videoFieldsOf = (cover: string, isPortrait = false) => ({
  moVideoPath: `${SERVER}/films/${videoNameOf(cover, isPortrait)}.webm`,
  duration: VIDEO_DURATION,
})

/** Returns the duration of a sample audio in seconds. */
export const audioDuration = (name: string) => Math.floor(createRandom(name).between(14, 29))

/** Returns the URL and duration of a sample audio, as fields of a content. */
export const audioFieldsOf = (name: string) => ({
  moVideoPath: `${SERVER}/tunes/${name}.wav`,
  duration: audioDuration(name) * 1000,
})
