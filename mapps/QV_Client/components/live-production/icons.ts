/** Drawn like the kit's own icons. */
export const newLive =
  'M5.5 5h13a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2h-13a2 2 0 0 1-2-2V7a2 2 0 0 1 2-2ZM12 9v6M9 12h6'
export const records =
  'M7 4h10a2 2 0 0 1 2 2v12a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2V6a2 2 0 0 1 2-2ZM8.5 8.5h7M8.5 12h7M8.5 15.5h4'
/**
 * The arcs stay open at the foot, where the stem stands.
 */
export const mast = 'M12 10.5v9M9 19.5h6M8.5 14a5 5 0 1 1 7 0M5.8 16.5a8.5 8.5 0 1 1 12.4 0'
/**
 * The square behind is an open line, broken off where the front one covers it.
 */
export const copies =
  'M9.5 8.5h9a1 1 0 0 1 1 1v9a1 1 0 0 1-1 1h-9a1 1 0 0 1-1-1v-9a1 1 0 0 1 1-1ZM5.5 15.5a1 1 0 0 1-1-1v-9a1 1 0 0 1 1-1h9a1 1 0 0 1 1 1'
