/** What lists and tabs show, by the numbers that operators' settings have for it. */
export const EntryKind = {
  GOODS: 1,
  IN_STORE: 2,
  MERCHANT: 3,
  POST: 4,
  PLACE: 5,
  NEWS: 6,
} as const
