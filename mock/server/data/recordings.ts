import { createDice } from '../images/pen.ts'

const SERVER = 'https://stream.velmor.example'

/** The films that lie in `films/`, by what is to be seen; each takes as long. */
const WIDE_FILMS = ['terraces', 'river', 'street', 'noodles', 'elder']
const UPRIGHT_FILMS = ['lake', 'street', 'skewers', 'village']
const FILM_LENGTH = 12_000

/** All of them; a name that holds another one comes before it. */
export const FILMS = [...UPRIGHT_FILMS.map((name) => `${name}-upright`), ...WIDE_FILMS]

/** What is to be seen where nobody says. */
export const USUAL = 'river'

/** The film that the name of a stream or a recording holds, as in `replay-street-7`. */
export const filmIn = (name: string) => FILMS.find((film) => name.includes(film)) ?? USUAL

/** Kinds of pictures, with the film that suits those without one of their own. */
const NEAREST: Record<string, [wide: string, upright: string]> = {
  landscape: ['terraces', 'lake'],
  food: ['noodles', 'skewers'],
  portrait: ['elder', 'village'],
}

/** The name of the film that goes with a cover. */
export function filmNameOf(cover: string, isUpright = false) {
  const [kind, subject] = cover.split('/') as [string, string]
  const films = isUpright ? UPRIGHT_FILMS : WIDE_FILMS
  const nearest = NEAREST[kind]?.[isUpright ? 1 : 0] ?? 'street'
  const name = films.includes(subject) ? subject : nearest
  return isUpright ? `${name}-upright` : name
}

/** That film, as the fields of a content. */
export const filmOf = (cover: string, isUpright = false) => ({
  moVideoPath: `${SERVER}/films/${filmNameOf(cover, isUpright)}.webm`,
  duration: FILM_LENGTH,
})

/** How many seconds the melody of this name takes. */
export const tuneLength = (name: string) => Math.floor(createDice(name).between(14, 29))

/** The melody that stands for an audio, as the fields of a content. */
export const tuneOf = (id: string) => ({
  moVideoPath: `${SERVER}/tunes/${id}.wav`,
  duration: tuneLength(id) * 1000,
})
