import { readFileSync } from 'node:fs'
import { join } from 'node:path'

/** A picture or a moment of sound, with its time in milliseconds. */
interface Sample {
  track: number
  time: number
  data: Buffer
}

/** Elements that hold others: the whole film, and the four seconds from one key frame to the next. */
const [FILM, CLUSTER, TIME, SAMPLE] = ['18538067', '1f43b675', 'e7', 'a3']

/** The samples of a film as `toWebm` writes it, by its clusters. */
function readClusters(film: Buffer) {
  const clusters: Sample[][] = []
  let start = 0
  function read(from: number, end: number) {
    for (let at = from; at < end;) {
      const idLength = Math.clz32(film[at]!) - 23
      const id = film.toString('hex', at, at + idLength)
      const body = at + idLength + 8
      at = body + Number(film.readBigUInt64BE(body - 8) & 0xffffffffffffffn)
      if (id === CLUSTER) clusters.push([])
      if (id === FILM || id === CLUSTER) read(body, at)
      else if (id === TIME) start = film.readUInt32BE(body)
      else if (id === SAMPLE) {
        const [track, time] = [film[body]! & 0x7f, start + film.readInt16BE(body + 1)]
        clusters.at(-1)!.push({ track, time, data: film.subarray(body + 4, at) })
      }
    }
  }
  read(0, film.length)
  return clusters
}

function numbers(...values: number[]) {
  const written = Buffer.alloc(values.length * 4)
  values.forEach((value, at) => written.writeUInt32BE(value, at * 4))
  return written
}

const box = (name: string, ...content: Buffer[]) => {
  const body = Buffer.concat(content)
  return Buffer.concat([numbers(body.length + 8), Buffer.from(name), body])
}

/** How each track counts time, and what its samples are like unless they say otherwise. */
const TRACKS = [
  { id: 1, rate: 12, duration: 1, flags: 0x01010000 },
  { id: 2, rate: 48_000, duration: 960, flags: 0x02000000 },
]
const KEY_FRAME = 0x02000000

/** The samples of one track in a piece; `offset` leads from the piece's start to their data. */
function describe(
  { id, rate, duration, flags }: (typeof TRACKS)[0],
  own: Sample[],
  offset: number,
) {
  const begins = Math.round((own[0]!.time * rate) / 1000)
  const first = id === 1 ? [KEY_FRAME] : []
  const sizes = own.map(({ data }) => data.length)
  return box(
    'traf',
    box('tfhd', numbers(0x020038, id, duration, 0, flags)),
    box('tfdt', numbers(0x01000000, 0, begins)),
    box('trun', numbers(first.length ? 0x0205 : 0x0201, own.length, offset, ...first, ...sizes)),
  )
}

function toPiece(samples: Sample[], number: number) {
  const tracks = TRACKS.map(({ id }) => samples.filter(({ track }) => track === id))
  const data = tracks.map((own) => Buffer.concat(own.map((sample) => sample.data)))
  const head = (length: number) =>
    box(
      'moof',
      box('mfhd', numbers(0, number)),
      ...TRACKS.map((track, at) =>
        describe(track, tracks[at]!, length + 8 + (at ? data[0]!.length : 0)),
      ),
    )
  return Buffer.concat([head(head(0).length), box('mdat', ...data)])
}

const hex = (width: number, height: number, digits: number) =>
  [width, height].map((side) => side.toString(16).padStart(4, '0').padEnd(digits, '0')).join('')

/** What comes before the pieces of every film: it says how wide and high the picture is. */
function toHead(isUpright: boolean) {
  const wide = readFileSync(join(import.meta.dirname, 'head.mp4'), 'hex')
  if (!isUpright) return Buffer.from(wide, 'hex')
  const turned = [4, 8].reduce(
    (text, digits) => text.replaceAll(hex(480, 270, digits), hex(270, 480, digits)),
    wide,
  )
  return Buffer.from(turned, 'hex')
}

const repacked = new Map<string, Buffer[]>()

function piecesOf(film: string) {
  if (!repacked.has(film)) {
    const file = readFileSync(join(import.meta.dirname, `../videos/${film}.webm`))
    repacked.set(film, readClusters(file).map(toPiece))
  }
  return repacked.get(film)!
}

const headOf = (film: string) => toHead(film.endsWith('-upright'))

/** A film's head or one of its pieces, as streams carry them. */
export const pieceOf = (film: string, piece: string) =>
  piece === 'head' ? headOf(film) : piecesOf(film)[Number(piece)]

/** The same film in one file, as phones record it. */
export const toFile = (film: string) => Buffer.concat([headOf(film), ...piecesOf(film)])
