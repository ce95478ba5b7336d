/** Drawn like those of the kit. */
export const eye =
  'M2.5 12S6 5.5 12 5.5 21.5 12 21.5 12 18 18.5 12 18.5 2.5 12 2.5 12ZM12 9a3 3 0 1 0 0 6 3 3 0 0 0 0-6Z'
export const eyeClosed =
  'M3 9.5c1.8 2.6 4.8 5 9 5s7.2-2.4 9-5M12 14.5V18M6.8 13.2 5 16M17.2 13.2 19 16'
