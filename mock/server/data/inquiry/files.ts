import { idOf, picture } from '../common.ts'
import { filmNameOf } from '../recordings.ts'
import { keepFile } from '../uploads.ts'

/** A file that questions name by `annexId` and posts by `id`. */
export interface StoredFile {
  id: string
  annexId: string
  path: string
  isFilm: boolean
}

const files: StoredFile[] = []

function store(path: string, isFilm = false): StoredFile {
  const file = { id: idOf(path), annexId: String(70_001 + files.length), path, isFilm }
  files.push(file)
  return file
}

/** Keeps an upload; of a film also the cover that is cut out of it when somebody asks for that. */
export function storeUpload(upload: Blob, isFilm: boolean, cutsCover: boolean) {
  const told = ({ isFilm: _, ...file }: StoredFile) => file
  const file = store(keepFile(upload), isFilm)
  const cover = () => store(picture('city/street', file.annexId, 1280, 720))
  return { ...told(file), ...(cutsCover && { videoCover: told(cover()) }) }
}

/** The files with these ids, under one name or the other; nothing when one is unknown. */
export function findFiles(ids: string[], by: 'id' | 'annexId') {
  const found = ids.map((id) => files.find((file) => file[by] === id))
  return found.every((file) => file !== undefined) ? found : undefined
}

/** Pictures of a scene. */
export const drawPictures = (scene: string, count: number, seed: string) =>
  Array.from({ length: count }, (_, at) =>
    store(picture(scene, `${seed.slice(0, 8)}${at}`, 900, 675)),
  )

/** A film of a scene behind its cover, which some lack. */
export function drawFilm(scene: string, seed: string, hasCover = true) {
  const name = `${filmNameOf(scene)}-${seed.slice(0, 8)}`
  const film = store(`https://stream.velmor.example/vod/${name}.mp4`, true)
  return hasCover ? [...drawPictures(scene, 1, seed), film] : [film]
}
