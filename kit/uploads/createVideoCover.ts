const COVER_WIDTH = 720
/** Milliseconds to wait for an event of the video. */
const EVENT_TIMEOUT = 5000

/** Waits for an event of the video. Rejects after an error or the time limit. */
const waitForEvent = (video: HTMLVideoElement, event: string) =>
  new Promise((resolve, reject) => {
    video.addEventListener(event, resolve, { once: true })
    video.addEventListener('error', reject, { once: true })
    setTimeout(reject, EVENT_TIMEOUT)
  })

/** Loads a video and seeks to the frame for the cover: not the first one, which is often black. */
async function loadCoverFrame(url: string) {
  const video = document.createElement('video')
  video.muted = true
  video.playsInline = true
  video.preload = 'auto'
  video.src = url
  video.load()
  await waitForEvent(video, 'loadedmetadata') // iOS loads no frames before a seek
  video.currentTime = Math.min(1, video.duration / 2)
  await waitForEvent(video, 'seeked')
  return video
}

/**
 * Creates a cover image from a frame of a video. The image is plain dark if the browser can't play the video.
 */
export async function createVideoCover(file: File): Promise<File> {
  const url = URL.createObjectURL(file)
  const video = await loadCoverFrame(url).catch(() => undefined)
  const canvas = document.createElement('canvas')
  canvas.width = COVER_WIDTH
  canvas.height = video?.videoWidth
    ? (COVER_WIDTH * video.videoHeight) / video.videoWidth
    : (COVER_WIDTH * 9) / 16
  const context = canvas.getContext('2d')!
  context.fillStyle = '#1f2329'
  context.fillRect(0, 0, canvas.width, canvas.height)
  if (video) context.drawImage(video, 0, 0, canvas.width, canvas.height)
  URL.revokeObjectURL(url)
  const blob = await new Promise<Blob | null>((resolve) =>
    canvas.toBlob(resolve, 'image/jpeg', 0.8),
  )
  return new File([blob!], 'cover.jpg', { type: 'image/jpeg' })
}
