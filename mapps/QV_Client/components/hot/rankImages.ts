import { staticUrl } from '#picture'

const image = (name: string) => staticUrl(`/static/mediaNew/${name}.svg`)

/** What the pages of what is hot mark their rankings and tabs with. */
export const rankImages = {
  listRank1: image('listRank1'),
  listRank2: image('listRank2'),
  listRank3: image('listRank3'),
  /** The heat tab, and the same when it is active. */
  redu: image('redu'),
  refuC: image('refuC'),
  /** The posts tab, and the same when it is active. */
  wengao: image('wengao'),
  wengaoC: image('wengaoC'),
  /** Stand at both sides of the active tab. */
  tabLeft: image('tabLeft'),
  tabRight: image('tabRight'),
  /** Lead to all themes and to the ranking of media accounts. */
  themesArrow: image('themesArrow'),
  mediaArrow: image('mediaArrow'),
}

/** Stands before how hot something is. */
export const flame = image('flame')

/** Badge on the picture of whoever is first, second or third. */
export const rankBadges = [1, 2, 3].map((rank) => image(`rank${rank}`))

/** Lies under the picture of the first. */
export const ribbon = image('ribbon')
