/** Drawn like the kit's own icons. */
export const down = 'M7 10l5 5 5-5'
export const stop = 'M8 8h8v8H8Z'
