import { join } from 'node:path'
import { findFile } from '../../../files.ts'
import { recordTune } from '../../audio/tune.ts'
import { filmOf, FILMS, tuneLength } from '../../data/recordings.ts'
import { Reply, type Call, type Family } from '../../server.ts'
import { toFile } from '../../streams/repack.ts'

function showFilm(name: string) {
  const film = findFile(join(import.meta.dirname, '../../videos'), name)
  return film && new Reply(film.body, 'video/webm')
}

const playTune = ({ params: { name } }: Call) =>
  new Reply(recordTune(name!, tuneLength(name!)), 'audio/wav')

/** Scenes for recordings that have no film of their own. */
const SCENES = ['landscape/terraces', 'city/river', 'city/street', 'food/noodles']

/** Videos and audios. Whatever they are called, players go by their type. */
export default {
  /** The films that lie in every phone. */
  'GET /native/films/:name.mp4': ({ params }) =>
    FILMS.includes(params.name!) ? new Reply(toFile(params.name!), 'video/mp4') : undefined,

  'GET stream/films/:name.webm': ({ params }) => showFilm(`${params.name}.webm`),
  'GET stream/tunes/:name.wav': playTune,
  'GET stream/vod/:name.mp3': playTune,
  'GET stream/vod/:name.mp4'({ params }) {
    const scene = SCENES[params.name!.charCodeAt(0) % SCENES.length]!
    return showFilm(filmOf(scene).moVideoPath.split('/').at(-1)!)
  },
} satisfies Family
