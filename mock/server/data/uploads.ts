import { createHash } from 'node:crypto'

const files = new Map<string, Blob>()

/** Keeps a file that came with a form. Gives its address. */
export function keepFile(file: unknown) {
  const name = createHash('md5').update(`${files.size}`).digest('hex')
  files.set(name, file as Blob)
  return `https://static.velmor.example/uploads/${name}`
}

export const keptFile = (name: string) => files.get(name)
