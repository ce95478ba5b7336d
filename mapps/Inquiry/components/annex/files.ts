import { staticUrl } from 'kit/images/staticUrl'
import type { AnnexFile } from '#api/questions'

const FILM = 1

/** Stands for the cover of a film that has none. */
export const DEFAULT_COVER = '/static/video_cover_def.svg'

const isFilm = ({ fileType }: AnnexFile) => Number(fileType) === FILM

export const filmOf = (files: AnnexFile[]) => files.find(isFilm)

/** Addresses of the pictures, a film's cover among them. */
export const picturesOf = (files: AnnexFile[] = []) =>
  files.filter((file) => !isFilm(file)).map(({ filePath }) => filePath)

export const coverOf = (files: AnnexFile[]) => picturesOf(files)[0] ?? staticUrl(DEFAULT_COVER)
