import type { Edition } from '../../../editions.ts'
import { imageUrl } from '../common.ts'

/** A block of a composed page, as in the page's published file. */
export interface Block {
  type: unknown
  code: unknown
  /** Width in columns. 24 columns are as wide as the page. */
  span?: 12 | 24
  [field: string]: unknown
}

/** Sample blocks by name. The names are used only in the mock server. */
export type Blocks = Record<string, Block>

/** Returns the path of an image on the image server. The page composer doesn't store whole URLs. */
export const imagePath = (subject: string, seed: string | number, width: number, height: number) =>
  imageUrl(subject, seed, width, height).replace('https://static.velmor.example', '')

export const editionUrl = ({ subdomain }: Edition) => `https://${subdomain}.velmor.example`

/** URL of a simple web page to which sample blocks link. */
export const SAMPLE_PAGE_URL = 'https://static.velmor.example/special/journey.html'

/**
 * Returns the URL of a sample web page that displays `title`.
 *
 * @param parameter any query parameter, such as `from=bus`, that makes the URL unique
 */
export const samplePageUrl = (title: string, parameter: string) =>
  `${SAMPLE_PAGE_URL}?${parameter}&title=${encodeURIComponent(title)}`

/** Returns the URL of one of the JSON files from which blocks can load their list. */
export const listFileUrl = (edition: Edition, name: string) =>
  `${editionUrl(edition)}/json/composer/${name}.json`

/** Creates the settings for a block with a header, which contains a title and a "more" link. */
export const createHeader = (title: string, moreLink: unknown = SAMPLE_PAGE_URL) => ({
  title,
  titleIcon: imagePath('icon/flower', title.length, 80, 80),
  showTitle: 1,
  showMore: 1,
  moreLink,
})

/** Settings for a block without a header. Its "more" link is below the block. */
export const NO_HEADER = { title: '', showTitle: 0, showMore: 1, moreLink: SAMPLE_PAGE_URL }

/** Settings for a block with padding. A value of 12 stands for 24 design pixels. */
export const PADDING = { showBg: 1, paddingTop: 12, paddingBot: 12, paddingL: 12, paddingR: 12 }
