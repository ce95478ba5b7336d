import { createDice } from '../drawing/pen.ts'

const SERVER = 'https://stream.velmor.example'

/** The films that lie in `films/`, by what is to be seen; each takes as long. */
const FILMS = ['terraces', 'river', 'street', 'noodles', 'elder']
const UPRIGHT_FILMS = ['lake', 'street', 'skewers', 'village']
const FILM_LENGTH = 12_000

/** Kinds of pictures, with the film that suits those without one of their own. */
const NEAREST: Record<string, [wide: string, upright: string]> = {
  landscape: ['terraces', 'lake'],
  food: ['noodles', 'skewers'],
  portrait: ['elder', 'village'],
}

/** The film that goes with a cover, as the fields of a content. */
export function filmOf(cover: string, isUpright = false) {
  const [kind, subject] = cover.split('/') as [string, string]
  const films = isUpright ? UPRIGHT_FILMS : FILMS
  const nearest = NEAREST[kind]?.[isUpright ? 1 : 0] ?? 'street'
  const name = films.includes(subject) ? subject : nearest
  return {
    moVideoPath: `${SERVER}/films/${name}${isUpright ? '-upright' : ''}.webm`,
    duration: FILM_LENGTH,
  }
}

/** How many seconds the melody of this name takes. */
export const tuneLength = (name: string) => Math.floor(createDice(name).between(14, 29))

/** The melody that stands for an audio, as the fields of a content. */
export const tuneOf = (id: string) => ({
  moVideoPath: `${SERVER}/tunes/${id}.wav`,
  duration: tuneLength(id) * 1000,
})
