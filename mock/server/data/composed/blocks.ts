import type { Edition } from '../../../editions.ts'
import { picture } from '../common.ts'

/** One block of a composed page, as its operator left it. */
export interface Block {
  type: unknown
  code: unknown
  span?: 12 | 24
  [field: string]: unknown
}

/** The blocks of one family in an edition, each under a name of its own. */
export type Blocks = Record<string, Block>

/** Address of a picture as the composer writes it: below the edition's host of pictures. */
export const composed = (what: string, seed: string | number, width: number, height: number) =>
  picture(what, seed, width, height).replace('https://static.velmor.example', '')

export const homeOf = ({ host }: Edition) => `https://${host}.velmor.example`

/** A page of the web that says where one has come. */
export const special = 'https://static.velmor.example/special/journey.html'

/** The same page, about what led there; `mark` tells its address from others. */
export const specialOn = (title: string, mark: string) =>
  `${special}?${mark}&title=${encodeURIComponent(title)}`

/** A list that the composer publishes for its blocks. */
export const listAt = (site: Edition, name: string) => `${homeOf(site)}/json/composer/${name}.json`

/** The row above a block, with a way to more. */
export const headed = (title: string, moreLink: unknown = special) => ({
  title,
  titleIcon: composed('icon/flower', title.length, 80, 80),
  showTitle: 1,
  showMore: 1,
  moreLink,
})

/** No row above a block: the way to more stands below it. */
export const bare = { title: '', showTitle: 0, showMore: 1, moreLink: special }

/** Spaces within a block, in half design pixels. */
export const padded = { showBg: 1, paddingTop: 12, paddingBot: 12, paddingL: 12, paddingR: 12 }
