/** Drawn like those of the kit. */
export const notice =
  'M4 10v4.5h3.5l8 4V6l-8 4ZM7.5 14.5l1.2 4.7h2.3l-.9-3.4M18.5 9.3a4 4 0 0 1 0 6'
export const arrowDown = 'M5.5 9 12 15.5 18.5 9'
