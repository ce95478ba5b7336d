/** Drawn like those of the kit. */
export const packet =
  'M7 3.5h10a1.5 1.5 0 0 1 1.5 1.5v14a1.5 1.5 0 0 1-1.5 1.5H7A1.5 1.5 0 0 1 5.5 19V5A1.5 1.5 0 0 1 7 3.5ZM5.5 7.5c3.8 3 9.2 3 13 0M12 8.5a2.25 2.25 0 1 0 0 4.5 2.25 2.25 0 0 0 0-4.5Z'
export const report = 'M12 4.5 20.5 19h-17ZM12 10v4M12 16.5h.01'
