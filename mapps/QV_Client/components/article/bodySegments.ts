/** A piece of an article's body: markup, or a film that stands between. */
export type BodySegment =
  { type: 'text'; content: string } | { type: 'video'; content: { src: string; poster: string } }

const FIT = 'max-width:100%;height:auto;display:block;'

/** Keeps pictures or films within the column; what their own style says goes before. */
const fit = (body: string, tag: 'img' | 'video') =>
  body
    .replace(new RegExp(`(<${tag}[^>]*?style=")`, 'g'), `$1${FIT}`)
    .replace(new RegExp(`<${tag}(?=[^>]*>)(?![^>]*style=)`, 'g'), `<${tag} style="${FIT}"`)

/** A film with an address. What it holds is for browsers that have no player. */
const FILM = /(<video[^>]*src="([^"]*)"[^>]*>).*?<\/video>/gi

/** An address as it is meant: markup writes its "&" as an entity. */
const address = (written = '') => written.replace(/&amp;/g, '&')

/**
 * Takes the films out of an article's body, for our own player. The texts are still as the server
 * sent them: whoever shows one makes it safe.
 */
export function splitBody(txt: string): BodySegment[] {
  const body = fit(fit(txt, 'img'), 'video')
  const segments: BodySegment[] = []
  let end = 0
  for (const film of body.matchAll(FILM)) {
    const before = body.slice(end, film.index)
    if (before.trim()) segments.push({ type: 'text', content: before })
    const poster = /poster="([^"]*)"/i.exec(film[1]!)?.[1]
    segments.push({ type: 'video', content: { src: address(film[2]), poster: address(poster) } })
    end = film.index + film[0].length
  }
  if (end < body.length) segments.push({ type: 'text', content: body.slice(end) })
  return segments
}
