import { drawPhoto } from './drawing'
import { edition } from './state'

const MEGABYTE = 2 ** 20

/** The same file under another name, and with so many megabytes behind it that mean nothing. */
function disguise(file: File, name: string, megabytes = 0) {
  const nothing = new Blob([new Uint8Array(MEGABYTE)])
  return new File([file, ...Array<Blob>(megabytes).fill(nothing)], name, { type: file.type })
}

/** Photographs in the phone; pages refuse the last two for their kind or their size. */
export async function photos() {
  const fit = await Promise.all([1, 2, 3, 4, 5].map(drawPhoto))
  return [...fit, disguise(fit[0]!, 'IMG_1006.gif'), disguise(fit[1]!, 'IMG_1007.jpg', 60)]
}

async function readFilm(film: string, name: string) {
  const answer = await fetch(`${edition().subDomain}/native/films/${film}.mp4`)
  return new File([await answer.blob()], name, { type: 'video/mp4' })
}

/** Films in the phone, upright and wide; the last two likewise. */
export async function films() {
  const upright = await readFilm('lake-upright', 'VID_1000.mp4')
  const wide = await readFilm('river', 'VID_1001.mp4')
  return [upright, wide, disguise(wide, 'VID_1002.avi'), disguise(wide, 'VID_1003.mp4', 301)]
}
