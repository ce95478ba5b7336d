/** What the page shows of an article. */
export interface NewsRecord {
  /**
   * Differs for each sample, from "1" to "5".
   */
  id: string
  title: string
  /**
   * Goes together with `blockName` in the samples: three have both, two have neither.
   */
  blockId?: string
  blockName?: string
  /**
   * Each sample has exactly one path, though the type also allows an empty list.
   */
  compressedImgList: string[]
  /** Stands over the picture. */
  idx?: number
  /**
   * The samples fill either this or `roundup`, never both, so neither can be relied on alone.
   */
  guide?: string
  roundup?: string
  contentType: number
  /** "14h" */
  releaseTime: string
  /**
   * Where this is false, the samples leave out `commentCount`.
   */
  allowComment: boolean
  /**
   * Text, not a number: "0" is truthy, so a bare truth test can't tell an article without comments
   * from one that has some.
   */
  commentCount?: string
  /**
   * Only the first sample has one; the object and its title can each be absent.
   */
  relativeColumn?: { title?: string }
}

/**
 * Gives a list because `compressedImgList` takes one: `river` becomes
 * `['/static/news-by-date/river.svg']`.
 */
const illustration = (name: string) => [`/static/news-by-date/${name}.svg`]

/** The same for every day: the page has no server of its own. */
export const sampleNewsItems: NewsRecord[] = [
  {
    id: '1',
    title: 'New river path opens to walkers and cyclists',
    contentType: 1001,
    blockId: '11',
    blockName: 'City',
    compressedImgList: illustration('river'),
    guide: 'The eight-kilometre path links four districts and runs past two restored mills.',
    releaseTime: '47m',
    allowComment: true,
    commentCount: '0',
    relativeColumn: { title: 'Living by the water' },
  },
  {
    id: '2',
    title: 'Tea growers bring in the first harvest of the year',
    contentType: 1001,
    compressedImgList: illustration('hills'),
    releaseTime: '3h',
    allowComment: true,
    roundup: 'A mild winter let pickers start twelve days earlier than usual.',
    idx: 2,
    commentCount: '0',
  },
  {
    id: '3',
    title: 'Night trains return between the coast and the hills',
    contentType: 1001,
    blockId: '12',
    blockName: 'Travel',
    compressedImgList: illustration('train'),
    roundup: 'Two trains a week leave at nine in the evening and arrive for breakfast.',
    releaseTime: '9h',
    allowComment: false,
  },
  {
    id: '4',
    title: 'Students turn an old kiln into a workshop for all',
    contentType: 1001,
    compressedImgList: illustration('kiln'),
    releaseTime: '14h',
    allowComment: true,
    guide: 'Neighbours can fire their own pots there on Saturdays.',
    commentCount: '0',
  },
  {
    id: '5',
    title: 'Museum shows a thousand years of paper and ink',
    contentType: 1001,
    blockId: '13',
    blockName: 'Culture',
    compressedImgList: illustration('museum'),
    roundup: 'Visitors can print a page of their own on a wooden press.',
    releaseTime: '21h',
    allowComment: false,
  },
]
