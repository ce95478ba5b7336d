/** Channels of the news service, by their alias. */
export const OBSERVATION = 'sbgc'
export const FILMS = 'sushuo'
