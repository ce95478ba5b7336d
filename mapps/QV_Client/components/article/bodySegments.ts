/** A piece of an article's body: markup, or a film that stands between. */
export type BodySegment =
  { type: 'text'; content: string } | { type: 'video'; content: { src: string; poster: string } }

const FIT = 'max-width:100%;height:auto;display:block;'

/** Keeps pictures and films within the column; what their own style says goes before. */
const fit = (body: string) =>
  body.replace(/<(img|video)[^>]*/g, (tag, name: string) =>
    tag.includes('style=')
      ? tag.replace('style="', `style="${FIT}`)
      : tag.replace(name, `${name} style="${FIT}"`),
  )

/**
 * Where a film may begin or end. It ends on the line on which its first tag does. One pass over
 * these, as a pattern for whole films takes minutes over a long body with tags left open.
 */
const MARKS = /<video[^>]*>?|<\/video>|[\r\n]/gi

/** An address as it is meant: markup writes its "&" as an entity. */
const address = (written = '') => written.replace(/&amp;/g, '&')

/**
 * Takes the films out of an article's body, for our own player. The texts are still as the server
 * sent them: whoever shows one makes it safe.
 */
export function splitBody(txt: string): BodySegment[] {
  const body = fit(txt)
  const segments: BodySegment[] = []
  let end = 0
  let film: { start: number; src: string; poster?: string } | undefined
  for (const { 0: mark, index } of body.matchAll(MARKS)) {
    if (/^[\r\n]/.test(mark)) {
      film = undefined
    } else if (mark[1] !== '/') {
      const src = /^[^]*src="([^"]*)"/i.exec(mark)?.[1]
      const poster = /poster="([^"]*)"/i.exec(mark)?.[1]
      if (src !== undefined) film ??= { start: index, src, poster }
    } else if (film) {
      const before = body.slice(end, film.start)
      if (before.trim()) segments.push({ type: 'text', content: before })
      const content = { src: address(film.src), poster: address(film.poster) }
      segments.push({ type: 'video', content })
      end = index + mark.length
      film = undefined
    }
  }
  if (end < body.length) segments.push({ type: 'text', content: body.slice(end) })
  return segments
}
