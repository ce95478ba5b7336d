/** Drawn like the kit's own icons. */
export const comment =
  'M12 4.75c4.7 0 8.5 3.1 8.5 7s-3.8 7-8.5 7c-1 0-2-.1-2.9-.4L5 20.25l.9-3.4c-1.5-1.3-2.4-3.1-2.4-5.1 0-3.9 3.8-7 8.5-7Z'
export const star = 'm12 4.2 2.4 4.9 5.4.8-3.9 3.8.9 5.4-4.8-2.6-4.8 2.6.9-5.4-3.9-3.8 5.4-.8Z'
export const thumb =
  'M8 11l3.3-6.5c1.5 0 2.4 1.1 2.2 2.5l-.5 3h4.8a2 2 0 0 1 2 2.4l-1.1 5.2a2.2 2.2 0 0 1-2.1 1.7H8ZM8 11H4.5v8.3H8'
export { share } from 'kit/icons'
export const person =
  'M12 4.5a3.75 3.75 0 1 0 0 7.5 3.75 3.75 0 0 0 0-7.5ZM5 19.5c.5-3.5 3.2-5.3 7-5.3s6.5 1.8 7 5.3'
