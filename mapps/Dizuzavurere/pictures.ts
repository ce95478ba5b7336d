/** A picture that came with a record. Which of its addresses there are depends on the record. */
export interface RecordPicture {
  id?: string
  /** The small one. */
  path_s?: string
  cover?: string
  filePath?: string
  path?: string
  width?: number
  height?: number
}

export const addressOf = ({ path_s, cover, filePath, path }: RecordPicture) =>
  path_s || cover || filePath || path || ''

/** Those that can be shown. */
export const shownOf = (pictures: RecordPicture[] = []) => pictures.filter(addressOf)
