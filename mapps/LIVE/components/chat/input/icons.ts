/** Drawn like those of the kit. */
export const microphone =
  'M12 4a2.75 2.75 0 0 0-2.75 2.75v4.5a2.75 2.75 0 0 0 5.5 0v-4.5A2.75 2.75 0 0 0 12 4ZM6.5 11a5.5 5.5 0 0 0 11 0M12 16.5V20M9 20h6'
export const pen =
  'M5 19l.9-4L16.2 4.7a1.6 1.6 0 0 1 2.2 0l.9.9a1.6 1.6 0 0 1 0 2.2L9 18.1ZM14 7l3 3'
/**
 * Four closed squares, 5.5 wide, starting at 5 and 13.5 on both axes, which leaves a gap of 3.
 */
export const menu = 'M5 5h5.5v5.5H5ZM13.5 5H19v5.5h-5.5ZM5 13.5h5.5V19H5ZM13.5 13.5H19V19h-5.5Z'
/**
 * The two strokes of length .01 show as dots, the wheels, where line ends are drawn round.
 */
export const cart = 'M3.5 5h2.3l2.3 10.5h9.4L19.5 8H6.5M9 19.5h.01M16.5 19.5h.01'
export const jobs =
  'M5 8h14a1.5 1.5 0 0 1 1.5 1.5V18a1.5 1.5 0 0 1-1.5 1.5H5A1.5 1.5 0 0 1 3.5 18V9.5A1.5 1.5 0 0 1 5 8ZM9 8V6a1.5 1.5 0 0 1 1.5-1.5h3A1.5 1.5 0 0 1 15 6v2M3.5 13h17M12 12v2'
