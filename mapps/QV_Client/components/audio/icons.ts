/** Drawn like the kit's own icons. */
export const list = 'M4.5 6.5h15M4.5 12h9M4.5 17.5h9M17 12v6l4-3Z'
export const sound = 'M5 10v4M9.7 6.5v11M14.3 8.5v7M19 10.5v3'
