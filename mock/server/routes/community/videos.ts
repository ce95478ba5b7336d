import { join } from 'node:path'
import { findFile } from '../../../files.ts'
import { VIDEO_NAMES } from '../../data/sampleMedia.ts'
import { RawResponse, type Routes } from '../../server.ts'

/**
 * Videos in posts of the community, and in questions and posts of the inquiry app. The name of each file
 * starts with the name of a sample video, as in `river-1f0a.mp4`.
 */
export default {
  'GET stream/vod/:name.mp4'({ params }) {
    const sampleName = VIDEO_NAMES.find((name) => params.name!.startsWith(name))
    if (!sampleName) return
    const file = findFile(join(import.meta.dirname, '../../videos'), `${sampleName}.webm`)
    return file && new RawResponse(file.body, 'video/webm')
  },
} satisfies Routes
