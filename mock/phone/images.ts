import { createElement } from './dom'

/** Hues of sky and hills. */
const PALETTES = [
  [205, 140],
  [24, 215],
  [190, 95],
  [335, 255],
  [45, 165],
] as const

/** Draws hills and a sun. Each `seed` gives another image. */
function drawLandscape(context: CanvasRenderingContext2D, seed: number) {
  const { width, height } = context.canvas
  const [skyHue, hillHue] = PALETTES[Math.floor(seed) % PALETTES.length]!
  const sky = context.createLinearGradient(0, 0, 0, height)
  sky.addColorStop(0, `hsl(${skyHue} 55% 72%)`)
  sky.addColorStop(1, `hsl(${skyHue + 20} 70% 92%)`)
  context.fillStyle = sky
  context.fillRect(0, 0, width, height)
  context.fillStyle = 'rgb(255 250 230 / 90%)'
  context.beginPath()
  context.arc(width * (0.2 + (seed % 4) * 0.2), height * 0.3, height * 0.09, 0, 7)
  context.fill()
  for (const layer of [0, 1, 2]) {
    context.fillStyle = `hsl(${hillHue} ${22 + layer * 6}% ${62 - layer * 14}%)`
    context.beginPath()
    context.moveTo(0, height)
    for (let x = 0; x <= width; x += width / 40) {
      const wave = Math.sin(x / width / 0.11 + seed * 2 + layer * 1.7)
      context.lineTo(x, height * (0.55 + layer * 0.14 + wave * 0.06))
    }
    context.lineTo(width, height)
    context.fill()
  }
}

function createCanvas(width: number, height: number) {
  const canvas = createElement('canvas', { width, height })
  return { canvas, context: canvas.getContext('2d')! }
}

const toJpeg = (canvas: HTMLCanvasElement) =>
  new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.85))

/** Draws a landscape. Returns it as a JPEG file with a name as from a camera, such as `IMG_1001.jpg`. */
export async function drawPhoto(number: number) {
  const { canvas, context } = createCanvas(1280, 960)
  drawLandscape(context, number)
  const photo = await toJpeg(canvas)
  return new File([photo!], `IMG_${1000 + number}.jpg`, { type: 'image/jpeg' })
}

const waitForEvent = (video: HTMLVideoElement, event: string) =>
  new Promise((resolve, reject) => {
    video.addEventListener(event, resolve, { once: true })
    video.onerror = reject
  })

/** Creates a JPEG file from a frame of a video. `position` is between 0 for the start and 1 for the end. */
export async function captureFrame(videoFile: File, position = 0) {
  const video = createElement('video', {
    src: URL.createObjectURL(videoFile),
    muted: true,
    preload: 'auto',
  })
  await waitForEvent(video, 'loadeddata')
  if (position) {
    video.currentTime = position * video.duration
    await waitForEvent(video, 'seeked')
  }
  const { canvas, context } = createCanvas(video.videoWidth, video.videoHeight)
  context.drawImage(video, 0, 0)
  const frame = await toJpeg(canvas)
  return new File([frame!], videoFile.name.replace(/\w+$/, 'jpg'), { type: 'image/jpeg' })
}

/** Returns a data URL with a copy of the image that has at most 240 px on each side. */
export async function createThumbnail(imageFile: File) {
  const image = await createImageBitmap(imageFile)
  const scale = Math.min(1, 240 / Math.max(image.width, image.height))
  const { canvas, context } = createCanvas(image.width * scale, image.height * scale)
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/jpeg', 0.8)
}
