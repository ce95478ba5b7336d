import { join } from 'node:path'
import { findFile } from '../../../files.ts'
import { createWavFile } from '../../audio/melody.ts'
import { videoNameOf, VIDEO_NAMES, audioDuration } from '../../data/sampleMedia.ts'
import { RawResponse, type MockRequest, type Routes } from '../../server.ts'
import { createMp4File } from '../../streams/mp4.ts'

function getVideo(name: string) {
  const file = findFile(join(import.meta.dirname, '../../videos'), `${name}.webm`)
  return file && new RawResponse(file.body, 'video/webm')
}

const getMelody = ({ params: { name } }: MockRequest) =>
  new RawResponse(createWavFile(name!, audioDuration(name!)), 'audio/wav')

/** Subjects of the sample videos that are used as recordings. */
const RECORDING_COVERS = ['landscape/terraces', 'city/river', 'city/street', 'food/noodles']

/**
 * Video and audio files. Some URLs end with `.mp4` or `.mp3`, but return a WebM or WAV file. Players support
 * this, because they only look at the content type.
 */
export default {
  /** Sample videos that a user of the mock host can choose for an upload. */
  'GET /native/films/:name.mp4': ({ params }) =>
    VIDEO_NAMES.includes(params.name!)
      ? new RawResponse(createMp4File(params.name!), 'video/mp4')
      : undefined,

  'GET stream/films/:name.webm': ({ params }) => getVideo(params.name!),
  'GET stream/tunes/:name.wav': getMelody,
  'GET stream/vod/:name.mp3': getMelody,
  'GET stream/vod/:name.mp4'({ params }) {
    const cover = RECORDING_COVERS[params.name!.charCodeAt(0) % RECORDING_COVERS.length]!
    return getVideo(videoNameOf(cover))
  },
} satisfies Routes
