/** Drawn like the kit's own icons. */
export const star = 'm12 4.2 2.4 4.9 5.4.8-3.9 3.8.9 5.4-4.8-2.6-4.8 2.6.9-5.4-3.9-3.8 5.4-.8Z'
export { comment, person, share, thumb } from 'kit/icons'
