import { readNativeAnswer } from '#api/nativeAnswer'

interface PhonePicture {
  /** Where it lies in the phone. */
  path: string
  thumbnail: string
}

type Fields = Record<string, unknown>

const LISTS = ['list', 'files', 'tempFiles', 'tempFilePaths']
const PATHS = ['path', 'url', 'filePath', 'localPath', 'src']

function readPicture(picture: unknown): PhonePicture {
  if (!(picture instanceof Object)) return { path: String(picture ?? '').trim(), thumbnail: '' }
  const fields = picture as Fields
  const path = PATHS.map((name) => fields[name]).find(Boolean)
  return { path: String(path ?? '').trim(), thumbnail: String(fields.thumbBase64Data ?? '') }
}

/** The pictures that people chose, which phones tell in different ways. Some may have no path. */
export function readChosenPictures(answer: unknown): PhonePicture[] {
  const chosen = readNativeAnswer(answer)
  if (!(chosen instanceof Object)) return []
  const lists = [chosen, ...LISTS.map((name) => (chosen as Fields)[name])]
  const list = lists.find(Array.isArray) ?? [chosen].filter((one) => readPicture(one).path)
  return list.map(readPicture)
}
