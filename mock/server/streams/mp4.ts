import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { ELEMENT_IDS } from '../videos/webm.ts'

/** A video frame or a packet of audio. */
interface Sample {
  /** 1 for video, 2 for audio. */
  track: number
  /** Time in the video, in ms. */
  time: number
  data: Buffer
}

/**
 * Returns the samples of a video, grouped by cluster. A cluster begins with a key frame and lasts four
 * seconds. Reads only WebM files that `createWebmFile` has written.
 */
function readClusters(file: Buffer) {
  const clusters: Sample[][] = []
  let clusterTime = 0
  function readElements(start: number, end: number) {
    let offset = start
    while (offset < end) {
      const idLength = Math.clz32(file[offset]!) - 23
      const id = file.toString('hex', offset, offset + idLength)
      const content = offset + idLength + 8
      const contentEnd = content + Number(file.readBigUInt64BE(content - 8) & 0xffffffffffffffn)
      if (id === ELEMENT_IDS.Cluster) clusters.push([])
      if (id === ELEMENT_IDS.Segment || id === ELEMENT_IDS.Cluster) {
        readElements(content, contentEnd)
      }
      if (id === ELEMENT_IDS.Timestamp) clusterTime = file.readUInt32BE(content)
      if (id === ELEMENT_IDS.SimpleBlock) {
        clusters.at(-1)!.push({
          track: file[content]! & 0x7f,
          time: clusterTime + file.readInt16BE(content + 1),
          data: file.subarray(content + 4, contentEnd),
        })
      }
      offset = contentEnd
    }
  }
  readElements(0, file.length)
  return clusters
}

function uint32(...values: number[]) {
  const buffer = Buffer.alloc(values.length * 4)
  values.forEach((value, index) => buffer.writeUInt32BE(value, index * 4))
  return buffer
}

/** Creates a box, the unit of MP4 files. */
function createBox(type: string, ...content: Buffer[]) {
  const body = Buffer.concat(content)
  return Buffer.concat([uint32(body.length + 8), Buffer.from(type), body])
}

/** The video and the audio track, with time units per second and the defaults for their samples. */
const TRACKS = [
  { id: 1, timescale: 12, sampleDuration: 1, sampleFlags: 0x01010000 },
  { id: 2, timescale: 48_000, sampleDuration: 960, sampleFlags: 0x02000000 },
]
const KEY_FRAME = 0x02000000

/**
 * Creates the box that describes the samples of one track in a segment.
 *
 * @param dataOffset distance from the start of the segment to the data of the samples, in bytes
 */
function createTrackBox(
  { id, timescale, sampleDuration, sampleFlags }: (typeof TRACKS)[0],
  samples: Sample[],
  dataOffset: number,
) {
  const startTime = Math.round((samples[0]!.time * timescale) / 1000)
  const isVideo = id === 1
  const firstSampleFlags = isVideo ? [KEY_FRAME] : []
  const sizes = samples.map(({ data }) => data.length)
  return createBox(
    'traf',
    createBox('tfhd', uint32(0x020038, id, sampleDuration, 0, sampleFlags)),
    createBox('tfdt', uint32(0x01000000, 0, startTime)),
    createBox(
      'trun',
      uint32(isVideo ? 0x0205 : 0x0201, samples.length, dataOffset, ...firstSampleFlags, ...sizes),
    ),
  )
}

function createSegment(samples: Sample[], sequenceNumber: number) {
  const samplesByTrack = TRACKS.map(({ id }) => samples.filter(({ track }) => track === id))
  const data = samplesByTrack.map((trackSamples) =>
    Buffer.concat(trackSamples.map((sample) => sample.data)),
  )
  const createHeader = (headerLength: number) =>
    createBox(
      'moof',
      createBox('mfhd', uint32(0, sequenceNumber)),
      ...TRACKS.map((track, index) =>
        createTrackBox(
          track,
          samplesByTrack[index]!,
          headerLength + 8 + (index ? data[0]!.length : 0),
        ),
      ),
    )
  // The header contains its own length, so create it once to measure it.
  const headerLength = createHeader(0).length
  return Buffer.concat([createHeader(headerLength), createBox('mdat', ...data)])
}

/**
 * Returns the width and height of a video as hexadecimal digits, as they occur in `head.mp4`. `digits` is the
 * length of each number: 4 for integers, and 8 for fixed-point numbers, which end with a fraction of four
 * zeros.
 */
const encodeVideoSize = (width: number, height: number, digits: number) =>
  [width, height].map((side) => side.toString(16).padStart(4, '0').padEnd(digits, '0')).join('')

/** Returns the initialization segment, which contains the width and height of the video. */
function readInitSegment(name: string) {
  const landscapeHeader = readFileSync(join(import.meta.dirname, 'head.mp4'), 'hex')
  if (!name.endsWith('-upright')) return Buffer.from(landscapeHeader, 'hex')
  // The file contains the size twice: as integers and as fixed-point numbers.
  const portraitHeader = landscapeHeader
    .replaceAll(encodeVideoSize(480, 270, 4), encodeVideoSize(270, 480, 4))
    .replaceAll(encodeVideoSize(480, 270, 8), encodeVideoSize(270, 480, 8))
  return Buffer.from(portraitHeader, 'hex')
}

const segmentCache = new Map<string, Buffer[]>()

function readSegments(name: string) {
  if (!segmentCache.has(name)) {
    const file = readFileSync(join(import.meta.dirname, `../videos/${name}.webm`))
    segmentCache.set(name, readClusters(file).map(createSegment))
  }
  return segmentCache.get(name)!
}

/**
 * Returns a segment of a sample video for streaming.
 *
 * @param segment `head` for the initialization segment, otherwise the index of a segment, such as `0`
 */
export const readSegment = (name: string, segment: string) =>
  segment === 'head' ? readInitSegment(name) : readSegments(name)[Number(segment)]

/** Returns a sample video as one MP4 file, as phones record them. */
export const createMp4File = (name: string) =>
  Buffer.concat([readInitSegment(name), ...readSegments(name)])
