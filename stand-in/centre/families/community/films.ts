import { join } from 'node:path'
import { Reply, type Family } from '../../../centre.ts'
import { findFile } from '../../../files.ts'
import { FILMS } from '../../records/recordings.ts'

/** Films of posts, whose names begin with what is to be seen. */
export default {
  'GET stream/vod/:name.mp4'({ params }) {
    const known = FILMS.find((film) => params.name!.startsWith(film))
    const film = known && findFile(join(import.meta.dirname, '../../films'), `${known}.webm`)
    return film && new Reply(film.body, 'video/webm')
  },
} satisfies Family
