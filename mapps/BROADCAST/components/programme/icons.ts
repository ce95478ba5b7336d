// SVG paths for the `Icon` component.
export const play = 'M8 5.5v13L18.5 12Z'
export const clock = 'M12 4.5a7.5 7.5 0 1 0 0 15 7.5 7.5 0 0 0 0-15ZM12 8v4.2l2.8 1.8'
export const newestFirst = 'M12 19.5v-14M6.5 11 12 5.5 17.5 11'
export const oldestFirst = 'M12 4.5v14M6.5 13l5.5 5.5 5.5-5.5'
