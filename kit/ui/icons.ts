// SVG paths for `Icon`. Each is drawn as a line in a 24 x 24 viewBox.

export const arrowRight = 'M9 5.5 15.5 12 9 18.5'
/**
 * The points of `arrowRight` with x and y swapped, so a change to one arrow's shape has to be
 * repeated in the other.
 */
export const arrowDown = 'M5.5 9 12 15.5 18.5 9'
/**
 * `arrowRight` mirrored at x = 12.
 */
export const back = 'M15 5.5 8.5 12l6.5 6.5'
/**
 * Each `h.01` is a line of almost no length: it shows as a dot only if the stroke has round or
 * square caps.
 */
export const more = 'M5 12h.01M12 12h.01M19 12h.01'
/**
 * The circle takes two half arcs, as an arc that ends where it starts draws nothing. The handle
 * begins just outside the radius of 6.75 around (10.75, 10.75).
 */
export const search = 'M10.75 4a6.75 6.75 0 1 0 0 13.5 6.75 6.75 0 0 0 0-13.5ZM15.6 15.6 20 20'
export const close = 'M6 6l12 12M18 6 6 18'
export const check = 'M5.5 12.5 10 17l8.5-9.5'
export const refresh = 'M19.5 12a7.5 7.5 0 1 1-2.2-5.3L19.5 9M19.5 4.5V9H15'
export const image =
  'M5.5 4.5h13a2 2 0 0 1 2 2v11a2 2 0 0 1-2 2h-13a2 2 0 0 1-2-2v-11a2 2 0 0 1 2-2ZM4 17l5-5 4 4 2.5-2.5 4.5 4M15.5 9.5h.01'
export const play = 'M8.5 6v12l9-6Z'
export const plus = 'M12 5v14M5 12h14'
export const pause = 'M9 6.5v11M15 6.5v11'
export const fullScreen = 'M14 4.5h5.5V10M10 19.5H4.5V14M19 5l-5.5 5.5M5 19l5.5-5.5'
/**
 * The speaker is the same subpath as in `mute`. Change both together, or it jumps when one icon
 * replaces the other.
 */
export const volume =
  'M4.5 9.5v5H8l4.5 4v-13L8 9.5ZM16 9a4.2 4.2 0 0 1 0 6M18.3 6.5a7.8 7.8 0 0 1 0 11'
export const mute = 'M4.5 9.5v5H8l4.5 4v-13L8 9.5ZM16 9.5l5 5M21 9.5l-5 5'
export const share = 'M13.5 5.5 20 11.4l-6.5 5.9v-3.5c-4.5 0-7.4 1.2-9.5 4 .7-4.8 3.7-8.2 9.5-8.8Z'
export const comment =
  'M12 4.75c4.7 0 8.5 3.1 8.5 7s-3.8 7-8.5 7c-1 0-2-.1-2.9-.4L5 20.25l.9-3.4c-1.5-1.3-2.4-3.1-2.4-5.1 0-3.9 3.8-7 8.5-7Z'
/**
 * The thumb and the cuff share the edge at x = 8, from y = 11 to 19.3 (11 + 8.3).
 */
export const thumbsUp =
  'M8 11l3.3-6.5c1.5 0 2.4 1.1 2.2 2.5l-.5 3h4.8a2 2 0 0 1 2 2.4l-1.1 5.2a2.2 2.2 0 0 1-2.1 1.7H8ZM8 11H4.5v8.3H8'
export const star = 'M12 3.75l2.55 5.2 5.7.8-4.1 4 .95 5.7-5.1-2.7-5.1 2.7.95-5.7-4.1-4 5.7-.8Z'
export const person =
  'M12 4.5a3.75 3.75 0 1 0 0 7.5 3.75 3.75 0 0 0 0-7.5ZM5 19.5c.5-3.5 3.2-5.3 7-5.3s6.5 1.8 7 5.3'
export const mapPin =
  'M12 3.75a6.75 6.75 0 0 0-6.75 6.75c0 4.3 4.1 7.6 6.75 9.75 2.65-2.15 6.75-5.45 6.75-9.75A6.75 6.75 0 0 0 12 3.75ZM12 8a2.5 2.5 0 1 0 0 5 2.5 2.5 0 0 0 0-5Z'
/**
 * A circle crossed by two curves and a horizontal line, like a globe.
 */
export const circle =
  'M12 4a8 8 0 1 0 0 16 8 8 0 0 0 0-16ZM9.5 4.4c-2 5-2 10.2 0 15.2M14.5 4.4c2 5 2 10.2 0 15.2M4 12h16'
export const textFile = 'M6.5 4.5h11v15h-11ZM9.5 9h5M9.5 12.5h5'
export const people =
  'M9 5a3.25 3.25 0 1 0 0 6.5A3.25 3.25 0 0 0 9 5ZM3.25 18.5c.4-3.1 2.7-4.7 5.75-4.7s5.35 1.6 5.75 4.7M15.5 5.3a3.25 3.25 0 0 1 0 5.9M17.5 14.2c1.9.6 3 2 3.25 4.3'
export const camera =
  'M8.5 7 10 4.75h4L15.5 7H18a2 2 0 0 1 2 2v8a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2V9a2 2 0 0 1 2-2ZM12 9.75a3.25 3.25 0 1 0 0 6.5 3.25 3.25 0 0 0 0-6.5Z'
export const pencil = 'M5 19l1-4L16.5 4.5l3 3L9 18ZM14 7l3 3'
export const eye =
  'M3 12c2.2-4 5.3-6 9-6s6.8 2 9 6c-2.2 4-5.3 6-9 6s-6.8-2-9-6ZM12 9.25a2.75 2.75 0 1 0 0 5.5 2.75 2.75 0 0 0 0-5.5Z'
