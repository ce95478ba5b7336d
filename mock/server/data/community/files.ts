import { createRandom } from '../../random.ts'
import { hashId, imageUrl } from '../common.ts'
import { videoNameOf } from '../sampleMedia.ts'
import { saveUpload } from '../uploads.ts'
import type { SamplePost } from './createCircleSamples.ts'

interface StoredFile {
  id: string
  path: string
  /** Whether the file is a video. The API sends this field in responses to uploads. */
  isFilm: boolean
  /** URL of an image's thumbnail. Uploaded images have no thumbnail, so this is the URL of the image itself. */
  path_s?: string
  imgW?: number
  imgH?: number
}

/** Uploaded files and those of sample posts, by id. */
const files = new Map<string, StoredFile>()

function storeFile(file: StoredFile) {
  files.set(file.id, file)
  return file
}

/** Returns the size of a JPEG image, or `undefined` for other formats. */
function readJpegSize(image: Buffer) {
  if (image.toString('hex', 0, 2) !== 'ffd8') return
  let offset = 2
  while (offset < image.length - 9) {
    const isFrameHeader = [0xffc0, 0xffc1, 0xffc2].includes(image.readUInt16BE(offset))
    if (isFrameHeader) {
      return { imgW: image.readUInt16BE(offset + 7), imgH: image.readUInt16BE(offset + 5) }
    }
    offset += 2 + image.readUInt16BE(offset + 2)
  }
}

export async function storeUpload(file: Blob, isVideo: boolean) {
  const path = saveUpload(file)
  const size = isVideo ? undefined : readJpegSize(Buffer.from(await file.arrayBuffer()))
  return storeFile({
    id: hashId(path),
    path,
    isFilm: isVideo,
    ...(!isVideo && { path_s: path }),
    ...size,
  })
}

/**
 * Returns the files of a post, or `undefined` if one of the ids is unknown. An image directly before a video
 * is the cover of the video, so the two become one file.
 */
export function findPostFiles(ids: string[]) {
  const foundFiles = ids.map((id) => files.get(id))
  if (!foundFiles.every((file) => file !== undefined)) return
  return foundFiles.flatMap(({ isFilm: isVideo, ...file }, index) => {
    const cover = foundFiles[index - 1]
    if (!isVideo) return foundFiles[index + 1]?.isFilm ? [] : [{ ...file, fileType: 1 }]
    if (!cover) return [{ ...file, fileType: 2 }]
    const { id: coverId, path: coverImg, imgW, imgH } = cover
    return [{ ...file, fileType: 2, coverId, coverImg, imgW, imgH }]
  })
}

type Size = readonly [width: number, height: number]

const IMAGE_SIZES: Size[] = [
  [1080, 1440],
  [1440, 1080],
  [1080, 1080],
  [1080, 1620],
]
const LANDSCAPE_VIDEO: Size = [1280, 720]
const PORTRAIT_VIDEO: Size = [720, 1280]

/** Creates the files of a sample post. */
export function createSampleFiles({ cover = '', files: kind = 0 }: SamplePost, postId: string) {
  const random = createRandom(postId)

  /** Returns the id of a new image. */
  function createImage(index: number, [imgW, imgH] = random.pick(IMAGE_SIZES)) {
    const seed = `${postId.slice(0, 8)}${index}`
    const path = imageUrl(cover, seed, imgW, imgH)
    const path_s = imageUrl(cover, seed, Math.round(imgW / 3), Math.round(imgH / 3))
    const id = hashId(`${postId}/${index}`)
    return storeFile({ id, isFilm: false, path, path_s, imgW, imgH }).id
  }

  /** Returns the ids of a new video and its cover. */
  function createVideo(isPortrait: boolean) {
    const name = videoNameOf(cover, isPortrait)
    const path = `https://stream.velmor.example/vod/${name}-${postId.slice(0, 8)}.mp4`
    const video = storeFile({ id: hashId(`${postId}/film`), isFilm: true, path })
    return [createImage(9, isPortrait ? PORTRAIT_VIDEO : LANDSCAPE_VIDEO), video.id]
  }

  if (typeof kind === 'number') {
    const imageIds = Array.from({ length: kind }, (_, index) => createImage(index))
    return findPostFiles(imageIds)!
  }
  const imageIds = kind === 'imageAndVideo' ? [createImage(0)] : []
  return findPostFiles([...imageIds, ...createVideo(kind === 'portraitVideo')])!
}
