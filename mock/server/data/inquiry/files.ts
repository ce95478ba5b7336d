import { hashId, imageUrl } from '../common.ts'
import { videoNameOf } from '../sampleMedia.ts'
import { saveUpload } from '../uploads.ts'

/** An uploaded or sample file. Questions refer to it by `annexId`, posts by `id`. */
export interface StoredFile {
  id: string
  annexId: string
  path: string
  isVideo: boolean
}

const files: StoredFile[] = []

function storeFile(path: string, isVideo = false): StoredFile {
  const file = { id: hashId(path), annexId: String(70_001 + files.length), path, isVideo }
  files.push(file)
  return file
}

const toFileRecord = ({ id, annexId, path }: StoredFile) => ({ id, annexId, path })

/**
 * Saves an uploaded file and returns its record.
 *
 * @param createCover whether to create a cover for an uploaded video. The record contains it as `videoCover`
 */
export function storeUpload(upload: Blob, isVideo: boolean, createCover: boolean) {
  const file = storeFile(saveUpload(upload), isVideo)
  if (!createCover) return toFileRecord(file)
  const cover = storeFile(imageUrl('city/street', file.annexId, 1280, 720))
  return { ...toFileRecord(file), videoCover: toFileRecord(cover) }
}

/** Returns the files with these ids, or `undefined` if one of them doesn't exist. */
export function findFiles(ids: string[], idField: 'id' | 'annexId') {
  const foundFiles = ids.map((id) => files.find((file) => file[idField] === id))
  return foundFiles.every((file) => file !== undefined) ? foundFiles : undefined
}

/** @param scene subject of the images, such as `city/street` */
export const createSampleImages = (scene: string, count: number, seed: string) =>
  Array.from({ length: count }, (_, index) =>
    storeFile(imageUrl(scene, `${seed.slice(0, 8)}${index}`, 900, 675)),
  )

/** Creates a sample video. Returns its cover and the video, or only the video if `hasCover` is `false`. */
export function createSampleVideo(scene: string, seed: string, hasCover = true) {
  const name = `${videoNameOf(scene)}-${seed.slice(0, 8)}`
  const video = storeFile(`https://stream.velmor.example/vod/${name}.mp4`, true)
  return hasCover ? [...createSampleImages(scene, 1, seed), video] : [video]
}
