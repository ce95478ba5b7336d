import { createHash } from 'node:crypto'

const uploads = new Map<string, Blob>()

/** Stores an uploaded file and returns its URL. */
export function saveUpload(file: unknown) {
  const name = createHash('md5').update(`${uploads.size}`).digest('hex')
  uploads.set(name, file as Blob)
  return `https://static.velmor.example/uploads/${name}`
}

export const findUpload = (name: string) => uploads.get(name)
