import { createRandom } from '../random.ts'

const SERVER = 'https://stream.velmor.example'

/** Names of the sample videos, which are in the folder `videos`. */
const HORIZONTAL_VIDEOS = ['terraces', 'river', 'street', 'noodles', 'elder']
const VERTICAL_VIDEOS = ['lake', 'street', 'skewers', 'village']
/** Duration of each sample video, in ms. */
const VIDEO_DURATION = 12_000

/**
 * Names of all sample videos. `street-upright` must come before `street`, because `findVideoName` returns the
 * first match.
 */
export const VIDEO_NAMES = [
  ...VERTICAL_VIDEOS.map((name) => `${name}-upright`),
  ...HORIZONTAL_VIDEOS,
]

/** Name of the sample video that streams show by default. */
export const DEFAULT_VIDEO = 'river'

/**
 * Returns the name of the sample video that a stream shows. This is the video whose name occurs in the name
 * of the stream, or `DEFAULT_VIDEO`.
 */
export const findVideoName = (streamName: string) =>
  VIDEO_NAMES.find((name) => streamName.includes(name)) ?? DEFAULT_VIDEO

/**
 * Videos for images without a video of their own, by the kind of the image and the orientation of the video.
 */
const VIDEOS_BY_KIND: Record<string, { horizontal: string; vertical: string }> = {
  landscape: { horizontal: 'terraces', vertical: 'lake' },
  food: { horizontal: 'noodles', vertical: 'skewers' },
  portrait: { horizontal: 'elder', vertical: 'village' },
}

/**
 * Returns the name of the sample video that fits an image best.
 *
 * @param cover what the image shows, such as `food/noodles`
 */
export function videoNameOf(cover: string, isVertical = false) {
  const [kind, subject] = cover.split('/') as [string, string]
  const videos = isVertical ? VERTICAL_VIDEOS : HORIZONTAL_VIDEOS
  const kindVideo = VIDEOS_BY_KIND[kind]?.[isVertical ? 'vertical' : 'horizontal'] ?? 'street'
  const name = videos.includes(subject) ? subject : kindVideo
  return isVertical ? `${name}-upright` : name
}

/** Returns the URL and duration of the sample video for an image, as fields of a content. */
export const videoFieldsOf = (cover: string, isVertical = false) => ({
  moVideoPath: `${SERVER}/films/${videoNameOf(cover, isVertical)}.webm`,
  duration: VIDEO_DURATION,
})

/** Returns the duration of a sample audio in seconds. */
export const audioDuration = (name: string) => Math.floor(createRandom(name).between(14, 29))

/** Returns the URL and duration of a sample audio, as fields of a content. */
export const audioFieldsOf = (name: string) => ({
  moVideoPath: `${SERVER}/tunes/${name}.wav`,
  duration: audioDuration(name) * 1000,
})
