/** An encoded video frame or packet of audio. */
export interface Chunk {
  /** 1 for video, 2 for audio. */
  track: 1 | 2
  /** Time from the start, in ms. */
  time: number
  isKey: boolean
  data: Buffer
}

interface WebmOptions {
  width: number
  height: number
  /** Length in milliseconds. */
  duration: number
  chunks: Chunk[]
}

/** Ids of the elements of WebM files, as Matroska defines them. */
export const ELEMENT_IDS = {
  EBML: '1a45dfa3',
  DocType: '4282',
  DocTypeVersion: '4287',
  DocTypeReadVersion: '4285',
  Segment: '18538067',
  Info: '1549a966',
  TimestampScale: '2ad7b1',
  Duration: '4489',
  MuxingApp: '4d80',
  WritingApp: '5741',
  Tracks: '1654ae6b',
  TrackEntry: 'ae',
  TrackNumber: 'd7',
  TrackUID: '73c5',
  TrackType: '83',
  CodecID: '86',
  CodecPrivate: '63a2',
  Video: 'e0',
  PixelWidth: 'b0',
  PixelHeight: 'ba',
  Audio: 'e1',
  SamplingFrequency: 'b5',
  Channels: '9f',
  Cues: '1c53bb6b',
  CuePoint: 'bb',
  CueTime: 'b3',
  CueTrackPositions: 'b7',
  CueTrack: 'f7',
  CueClusterPosition: 'f1',
  Cluster: '1f43b675',
  Timestamp: 'e7',
  SimpleBlock: 'a3',
}

/**
 * Creates an element, the unit of WebM files: its id, the length of its content in eight bytes, and the
 * content.
 *
 * @param content numbers are written as four bytes
 */
function createElement(
  name: keyof typeof ELEMENT_IDS,
  ...content: (Buffer | number | string)[]
): Buffer {
  const body = Buffer.concat(
    content.map((part) => {
      if (typeof part === 'string') return Buffer.from(part)
      if (typeof part !== 'number') return part
      const buffer = Buffer.alloc(4)
      buffer.writeUInt32BE(part)
      return buffer
    }),
  )
  const length = Buffer.alloc(8)
  length.writeBigUInt64BE(BigInt(body.length) | (1n << 56n))
  return Buffer.concat([Buffer.from(ELEMENT_IDS[name], 'hex'), length, body])
}

function float(value: number) {
  const buffer = Buffer.alloc(8)
  buffer.writeDoubleBE(value)
  return buffer
}

function createBlock({ track, time, isKey, data }: Chunk, clusterTime: number) {
  const header = Buffer.alloc(4)
  header.writeUInt8(0x80 | track)
  header.writeInt16BE(time - clusterTime, 1)
  header.writeUInt8(isKey ? 0x80 : 0, 3)
  return createElement('SimpleBlock', header, data)
}

const OPUS_HEAD = Buffer.from('4f707573486561640101000080bb0000000000', 'hex')

/** Creates a WebM file with a video and an audio track. Players can seek to every key frame. */
export function createWebmFile({ width, height, duration, chunks }: WebmOptions) {
  const keyFrameTimes = chunks
    .filter(({ track, isKey }) => track === 1 && isKey)
    .map(({ time }) => time)
  const clusters = keyFrameTimes.map((start, index) => {
    const end = keyFrameTimes[index + 1] ?? Infinity
    const blocks = chunks
      .filter(({ time }) => time >= start && time < end)
      .sort((a, b) => a.time - b.time || a.track - b.track)
      .map((chunk) => createBlock(chunk, start))
    return createElement('Cluster', createElement('Timestamp', start), ...blocks)
  })
  const info = createElement(
    'Info',
    createElement('TimestampScale', 1_000_000),
    createElement('Duration', float(duration)),
    createElement('MuxingApp', 'mock-server'),
    createElement('WritingApp', 'mock-server'),
  )
  const videoSettings = createElement(
    'Video',
    createElement('PixelWidth', width),
    createElement('PixelHeight', height),
  )
  const audioSettings = createElement(
    'Audio',
    createElement('SamplingFrequency', float(48000)),
    createElement('Channels', 1),
  )
  const tracks = createElement(
    'Tracks',
    createElement(
      'TrackEntry',
      createElement('TrackNumber', 1),
      createElement('TrackUID', 1),
      createElement('TrackType', 1),
      createElement('CodecID', 'V_VP9'),
      videoSettings,
    ),
    createElement(
      'TrackEntry',
      createElement('TrackNumber', 2),
      createElement('TrackUID', 2),
      createElement('TrackType', 2),
      createElement('CodecID', 'A_OPUS'),
      createElement('CodecPrivate', OPUS_HEAD),
      audioSettings,
    ),
  )
  /** Creates the index of key frames, with the position of each cluster in the file. */
  const createCues = (cuesLength: number) => {
    let position = info.length + tracks.length + cuesLength
    return createElement(
      'Cues',
      ...keyFrameTimes.map((time, index) => {
        const cuePosition = createElement(
          'CueTrackPositions',
          createElement('CueTrack', 1),
          createElement('CueClusterPosition', position),
        )
        position += clusters[index]!.length
        return createElement('CuePoint', createElement('CueTime', time), cuePosition)
      }),
    )
  }
  // The positions depend on the length of the index, so create it once to measure it.
  const cues = createCues(createCues(0).length)
  const header = createElement(
    'EBML',
    createElement('DocType', 'webm'),
    createElement('DocTypeVersion', 2),
    createElement('DocTypeReadVersion', 2),
  )
  return Buffer.concat([header, createElement('Segment', info, tracks, cues, ...clusters)])
}
