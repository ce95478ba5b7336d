import { drawPhoto } from './images'
import { getEdition } from './state'

const MEGABYTE = 2 ** 20

/** Copies a file under another name, and makes it larger by appending zeros. */
function copyFile(file: File, name: string, extraMegabytes = 0) {
  const megabyte = new Blob([new Uint8Array(MEGABYTE)])
  const content = [file, ...Array<Blob>(extraMegabytes).fill(megabyte)]
  return new File(content, name, { type: file.type })
}

/** Creates the photos on the phone. Mini-apps reject the last two: a GIF file, and one of 60 MB. */
export async function createSamplePhotos() {
  const photos = await Promise.all([1, 2, 3, 4, 5].map(drawPhoto))
  return [...photos, copyFile(photos[0]!, 'IMG_1006.gif'), copyFile(photos[1]!, 'IMG_1007.jpg', 60)]
}

async function loadVideo(videoName: string, fileName: string) {
  const response = await fetch(`${getEdition().serverUrl}/native/films/${videoName}.mp4`)
  return new File([await response.blob()], fileName, { type: 'video/mp4' })
}

/**
 * Loads the videos on the phone: one in portrait format, one in landscape format, and two that mini-apps
 * reject. These are an AVI file and a file of more than 300 MB.
 */
export async function loadSampleVideos() {
  const portraitVideo = await loadVideo('lake-upright', 'VID_1000.mp4')
  const landscapeVideo = await loadVideo('river', 'VID_1001.mp4')
  return [
    portraitVideo,
    landscapeVideo,
    copyFile(landscapeVideo, 'VID_1002.avi'),
    copyFile(landscapeVideo, 'VID_1003.mp4', 301),
  ]
}
