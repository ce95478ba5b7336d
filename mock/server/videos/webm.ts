/** What an encoder made of a moment, in milliseconds from the start. */
export interface Chunk {
  track: 1 | 2
  time: number
  isKey: boolean
  data: Buffer
}

interface Film {
  width: number
  height: number
  milliseconds: number
  chunks: Chunk[]
}

/** An element of the file format: its id, the length of its content in eight bytes, its content. */
function element(id: string, ...content: (Buffer | number | string)[]): Buffer {
  const body = Buffer.concat(
    content.map((part) => {
      if (typeof part === 'string') return Buffer.from(part)
      if (typeof part !== 'number') return part
      const written = Buffer.alloc(4)
      written.writeUInt32BE(part)
      return written
    }),
  )
  const length = Buffer.alloc(8)
  length.writeBigUInt64BE(BigInt(body.length) | (1n << 56n))
  return Buffer.concat([Buffer.from(id, 'hex'), length, body])
}

function float(value: number) {
  const written = Buffer.alloc(8)
  written.writeDoubleBE(value)
  return written
}

function block({ track, time, isKey, data }: Chunk, start: number) {
  const head = Buffer.alloc(4)
  head.writeUInt8(0x80 | track)
  head.writeInt16BE(time - start, 1)
  head.writeUInt8(isKey ? 0x80 : 0, 3)
  return element('a3', head, data)
}

const OPUS_HEAD = Buffer.from('4f707573486561640101000080bb0000000000', 'hex')

/** A WebM file with a picture and a sound track. Players can jump to every key frame. */
export function toWebm({ width, height, milliseconds, chunks }: Film) {
  const keys = chunks.filter(({ track, isKey }) => track === 1 && isKey).map(({ time }) => time)
  const clusters = keys.map((start, at) => {
    const inside = chunks.filter(({ time }) => time >= start && time < (keys[at + 1] ?? Infinity))
    const ordered = inside.sort((a, b) => a.time - b.time || a.track - b.track)
    return element('1f43b675', element('e7', start), ...ordered.map((one) => block(one, start)))
  })
  const info = element(
    '1549a966',
    element('2ad7b1', 1_000_000),
    element('4489', float(milliseconds)),
    element('4d80', 'stand-in'),
    element('5741', 'stand-in'),
  )
  const picture = element('e0', element('b0', width), element('ba', height))
  const sound = element('e1', element('b5', float(48000)), element('9f', 1))
  const tracks = element(
    '1654ae6b',
    element(
      'ae',
      element('d7', 1),
      element('73c5', 1),
      element('83', 1),
      element('86', 'V_VP9'),
      picture,
    ),
    element(
      'ae',
      element('d7', 2),
      element('73c5', 2),
      element('83', 2),
      element('86', 'A_OPUS'),
      element('63a2', OPUS_HEAD),
      sound,
    ),
  )
  const cuesAt = (offset: number) => {
    let place = info.length + tracks.length + offset
    return element(
      '1c53bb6b',
      ...keys.map((time, at) => {
        const position = element('b7', element('f7', 1), element('f1', place))
        place += clusters[at]!.length
        return element('bb', element('b3', time), position)
      }),
    )
  }
  const cues = cuesAt(cuesAt(0).length)
  const head = element('1a45dfa3', element('4282', 'webm'), element('4287', 2), element('4285', 2))
  return Buffer.concat([head, element('18538067', info, tracks, cues, ...clusters)])
}
