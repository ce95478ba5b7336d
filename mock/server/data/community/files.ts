import { createDice } from '../../images/pen.ts'
import { idOf, picture } from '../common.ts'
import { filmNameOf } from '../recordings.ts'
import { keepFile } from '../uploads.ts'
import type { Told } from './told.ts'

interface StoredFile {
  id: string
  path: string
  isFilm: boolean
  /** A smaller copy of a picture. */
  path_s?: string
  imgW?: number
  imgH?: number
}

/** All files that posts may name by their ids. */
const files = new Map<string, StoredFile>()

function store(file: StoredFile) {
  files.set(file.id, file)
  return file
}

/** Width and height of a JPEG, which stand in its frame header; of other pictures nobody knows them. */
function sizeOf(picture: Buffer) {
  if (picture.toString('hex', 0, 2) !== 'ffd8') return
  for (let at = 2; at < picture.length - 9; at += 2 + picture.readUInt16BE(at + 2)) {
    const isFrame = [0xffc0, 0xffc1, 0xffc2].includes(picture.readUInt16BE(at))
    if (isFrame) return { imgW: picture.readUInt16BE(at + 7), imgH: picture.readUInt16BE(at + 5) }
  }
}

export async function storeUpload(file: Blob, isFilm: boolean) {
  const path = keepFile(file)
  const size = isFilm ? undefined : sizeOf(Buffer.from(await file.arrayBuffer()))
  return store({ id: idOf(path), path, isFilm, ...(!isFilm && { path_s: path }), ...size })
}

/** The files of a post by their ids; nothing when one is unknown. A film comes behind its cover. */
export function filesFrom(ids: string[]) {
  const found = ids.map((id) => files.get(id))
  if (!found.every((file) => file !== undefined)) return
  return found.flatMap(({ isFilm, ...file }, at) => {
    const cover = found[at - 1]
    if (!isFilm) return found[at + 1]?.isFilm ? [] : [{ ...file, fileType: 1 }]
    if (!cover) return [{ ...file, fileType: 2 }]
    const { id: coverId, path: coverImg, imgW, imgH } = cover
    return [{ ...file, fileType: 2, coverId, coverImg, imgW, imgH }]
  })
}

const SHAPES = [
  [1080, 1440],
  [1440, 1080],
  [1080, 1080],
  [1080, 1620],
] as const

const WIDE = [1280, 720] as const
const UPRIGHT = [720, 1280] as const

/** The files of a post that somebody tells; `id` is the post's. */
export function drawFiles({ cover = '', files: kind = 0 }: Told, id: string) {
  const dice = createDice(id)

  function drawPicture(nth: number, [imgW, imgH] = dice.pick<readonly [number, number]>(SHAPES)) {
    const seed = `${id.slice(0, 8)}${nth}`
    const [path, path_s] = [1, 3].map((part) =>
      picture(cover, seed, Math.round(imgW / part), Math.round(imgH / part)),
    ) as [string, string]
    return store({ id: idOf(`${id}/${nth}`), isFilm: false, path, path_s, imgW, imgH }).id
  }

  function drawFilm(isUpright: boolean) {
    const name = filmNameOf(cover, isUpright)
    const path = `https://stream.velmor.example/vod/${name}-${id.slice(0, 8)}.mp4`
    const film = store({ id: idOf(`${id}/film`), isFilm: true, path })
    return [drawPicture(9, isUpright ? UPRIGHT : WIDE), film.id]
  }

  if (typeof kind === 'number') {
    return filesFrom(Array.from({ length: kind }, (_, nth) => drawPicture(nth)))!
  }
  const first = kind === 'second' ? [drawPicture(0)] : []
  return filesFrom([...first, ...drawFilm(kind === 'upright')])!
}
