/*
 * Makes JPEG pictures on canvases: invented landscapes, frames of films and small copies. Each
 * exported function draws on a new canvas and then encodes it, either as a file or as a data URL.
 */
import { make } from './dom'

/** Hues of sky and hills that go together. */
const HUES = [
  [205, 140],
  [24, 215],
  [190, 95],
  [335, 255],
  [45, 165],
] as const

/** Paints a landscape of hills under a sun; every number gives another one. */
function paint(pen: CanvasRenderingContext2D, number: number) {
  const { width, height } = pen.canvas
  // Number 7 leaves 2, so it takes the hues 190 and 95. Rounding down keeps the index whole for a
  // fraction.
  const [sky, hills] = HUES[Math.floor(number) % HUES.length]!
  const light = pen.createLinearGradient(0, 0, 0, height)
  light.addColorStop(0, `hsl(${sky} 55% 72%)`)
  light.addColorStop(1, `hsl(${sky + 20} 70% 92%)`)
  pen.fillStyle = light
  pen.fillRect(0, 0, width, height)
  pen.fillStyle = 'rgb(255 250 230 / 90%)'
  pen.beginPath()
  // The sun stands at 20, 40, 60 or 80% of the width. An angle of 7 is more than 2π, so the circle
  // closes.
  pen.arc(width * (0.2 + (number % 4) * 0.2), height * 0.3, height * 0.09, 0, 7)
  pen.fill()
  // Later layers start lower and are darker, with a lightness of 62, 48, then 34%, and cover the
  // feet of the hills behind.
  for (const layer of [0, 1, 2]) {
    pen.fillStyle = `hsl(${hills} ${22 + layer * 6}% ${62 - layer * 14}%)`
    pen.beginPath()
    pen.moveTo(0, height)
    for (let x = 0; x <= width; x += width / 40) {
      const wave = Math.sin(x / width / 0.11 + number * 2 + layer * 1.7)
      pen.lineTo(x, height * (0.55 + layer * 0.14 + wave * 0.06))
    }
    pen.lineTo(width, height)
    pen.fill()
  }
}

function canvas(width: number, height: number) {
  const element = make('canvas', { width, height })
  return { element, pen: element.getContext('2d')! }
}

/** A photograph that nobody took. */
export async function drawPhoto(number: number) {
  const { element, pen } = canvas(1280, 960)
  paint(pen, number)
  const photo = await new Promise<Blob | null>((done) => element.toBlob(done, 'image/jpeg', 0.85))
  return new File([photo!], `IMG_${1000 + number}.jpg`, { type: 'image/jpeg' })
}

const happens = (video: HTMLVideoElement, event: string) =>
  new Promise((done, failed) => {
    video.addEventListener(event, done, { once: true })
    video.onerror = failed
  })

/** A picture of a film: the first, or one that comes after this share of it. */
export async function coverOf(film: File, share = 0) {
  const video = make('video', { src: URL.createObjectURL(film), muted: true, preload: 'auto' })
  // The listener is added in the same turn that sets `src`, so the event can't come before it.
  await happens(video, 'loadeddata')
  if (share) {
    video.currentTime = share * video.duration
    // Seeking goes on in the background; drawing before it ends could take the old frame.
    await happens(video, 'seeked')
  }
  const { element, pen } = canvas(video.videoWidth, video.videoHeight)
  pen.drawImage(video, 0, 0)
  const cover = await new Promise<Blob | null>((done) => element.toBlob(done, 'image/jpeg', 0.85))
  return new File([cover!], film.name.replace(/\w+$/, 'jpg'), { type: 'image/jpeg' })
}

/** A small copy of a picture, as text. */
export async function thumbnail(picture: File) {
  const image = await createImageBitmap(picture)
  // A picture of 1280 × 960 is scaled by 0.1875 to 240 × 180; the limit of 1 keeps small ones from
  // growing.
  const scale = Math.min(1, 240 / Math.max(image.width, image.height))
  const { element, pen } = canvas(image.width * scale, image.height * scale)
  pen.drawImage(image, 0, 0, element.width, element.height)
  return element.toDataURL('image/jpeg', 0.8)
}
