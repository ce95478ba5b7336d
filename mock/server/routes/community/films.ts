import { join } from 'node:path'
import { findFile } from '../../../files.ts'
import { FILMS } from '../../data/recordings.ts'
import { Reply, type Family } from '../../server.ts'

/** Films of posts, whose names begin with what is to be seen. */
export default {
  'GET stream/vod/:name.mp4'({ params }) {
    const known = FILMS.find((film) => params.name!.startsWith(film))
    const film = known && findFile(join(import.meta.dirname, '../../videos'), `${known}.webm`)
    return film && new Reply(film.body, 'video/webm')
  },
} satisfies Family
