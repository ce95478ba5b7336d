/** A programme of the radio and television service. */
interface Programme {
  id: string
  code: string
  programName: string
}

/** What each media centre's inquiry has of its own. */
export const edition = {
  hotlineProgramInfo: JSON.parse(import.meta.env.VITE_INQUIRY_PROGRAMME) as Programme,
  /** The programme that helps people, and the code of its channel. */
  assistance: JSON.parse(import.meta.env.VITE_INQUIRY_ASSISTANCE) as { name: string; code: string },
  /** Numbers to call. */
  phoneList: import.meta.env.VITE_INQUIRY_HOTLINES.split(',') as string[],
  /** The plate whose posts need a picture. */
  shareCode: import.meta.env.VITE_INQUIRY_SHARE_PLATE as string,
  /** Where the map of the districts lies. */
  map: import.meta.env.VITE_INQUIRY_MAP as string,
}
