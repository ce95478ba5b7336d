/**
 * Path data for icons, as strings of SVG commands whose coordinates suit a box of 24 by 24.
 */
export const minus = 'M6 12h12'
export const link =
  'M10 14a4 4 0 0 0 5.7 0l3-3A4 4 0 0 0 13 5.3l-1 1M14 10a4 4 0 0 0-5.7 0l-3 3A4 4 0 0 0 11 18.7l1-1'
/** A bubble that something arrives in. */
export const received =
  'M6 4.5h12a2 2 0 0 1 2 2v8.5a2 2 0 0 1-2 2h-5.5L8 20.5V17H6a2 2 0 0 1-2-2V6.5a2 2 0 0 1 2-2ZM12 7.5v6M9.3 11l2.7 2.7 2.7-2.7'
