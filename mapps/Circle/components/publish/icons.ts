/** Icons for the things that can be added to a post, in the format of `kit/ui/icons`. */
export const hash = 'M9.5 4.5l-2 15M16.5 4.5l-2 15M4.5 9.5h15.5M4 14.5h15.5'
export const bars = 'M5.5 19.5v-7M12 19.5v-15M18.5 19.5v-10'
export const flag = 'M6 20V4.5h12l-3 4 3 4H6'
