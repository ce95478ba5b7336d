const WIDTH = 720
const PATIENCE = 5000

const happens = (film: HTMLVideoElement, event: string) =>
  new Promise((done, failed) => {
    film.addEventListener(event, done, { once: true })
    film.addEventListener('error', failed, { once: true })
    setTimeout(failed, PATIENCE)
  })

/** Opens a film at a moment at which most show something. */
async function openFilm(address: string) {
  const film = document.createElement('video')
  film.muted = true
  film.playsInline = true
  film.preload = 'auto'
  film.src = address
  film.load()
  await happens(film, 'loadedmetadata') // iOS loads no more before it is asked for a moment
  film.currentTime = Math.min(1, film.duration / 2)
  await happens(film, 'seeked')
  return film
}

/** Draws the cover of a film. One that this browser can't play gets a plain dark one. */
export async function drawCover(file: File): Promise<File> {
  const address = URL.createObjectURL(file)
  const film = await openFilm(address).catch(() => undefined)
  const canvas = document.createElement('canvas')
  canvas.width = WIDTH
  canvas.height = film?.videoWidth ? (WIDTH * film.videoHeight) / film.videoWidth : (WIDTH * 9) / 16
  const pen = canvas.getContext('2d')!
  pen.fillStyle = '#1f2329'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  if (film) pen.drawImage(film, 0, 0, canvas.width, canvas.height)
  URL.revokeObjectURL(address)
  const cover = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.8))
  return new File([cover!], 'cover.jpg', { type: 'image/jpeg' })
}
