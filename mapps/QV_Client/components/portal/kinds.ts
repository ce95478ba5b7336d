import { RftType } from '#api/radioAndTv'

/** What sets the pages of radio and TV apart. */
export interface PortalKind {
  type: RftType
  /** Where their pages lie. */
  folder: `/${string}`
  /** Stands above the days of a programme. */
  daysTitle?: string
}

export const RADIO: PortalKind = {
  type: RftType.RADIO,
  folder: '/pages/rownel-gb',
  daysTitle: '点播音频',
}
export const TV: PortalKind = { type: RftType.TV, folder: '/pages/rownel-tv' }
