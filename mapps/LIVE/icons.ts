/** Drawn like those of the kit. */
export const cameras =
  'M4.5 7.5h9a1.5 1.5 0 0 1 1.5 1.5v6a1.5 1.5 0 0 1-1.5 1.5h-9A1.5 1.5 0 0 1 3 15V9a1.5 1.5 0 0 1 1.5-1.5ZM15 11l6-3v8l-6-3'
/**
 * A frame, a line above it and a triangle inside.
 */
export const recordings =
  'M5 7.5h14a1.5 1.5 0 0 1 1.5 1.5v9a1.5 1.5 0 0 1-1.5 1.5H5A1.5 1.5 0 0 1 3.5 18V9A1.5 1.5 0 0 1 5 7.5ZM6.5 4.5h11M10.5 11v5l4-2.5Z'
export const pin = 'M9 4.5h6M10 4.5l-.5 6L7 13.5h10l-2.5-3-.5-6M12 13.5v6'
/**
 * Two half arcs make the circle, as one arc can't end where it began.
 */
export const clock = 'M12 4a8 8 0 1 0 0 16 8 8 0 0 0 0-16ZM12 8v4.2l3 1.8'
export const notice =
  'M4 10v4.5h3.5l8 4V6l-8 4ZM7.5 14.5l1.2 4.7h2.3l-.9-3.4M18.5 9.3a4 4 0 0 1 0 6'
/**
 * The stroke ends just inside the circle's radius of 8.
 */
export const silenced = 'M12 4a8 8 0 1 0 0 16 8 8 0 0 0 0-16ZM6.4 6.4l11.2 11.2'
