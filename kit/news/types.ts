/** An entry of a news list. */
export interface NewsRecord {
  id: string
  contentType: number
  /** Above 0 when it is pinned to the head of its channel. */
  isTop?: number
  /** 1 when a media account published it. */
  mediaContent?: number
  mediaLogo?: string
  mediaName?: string
  data: NewsContent
}

/** What a news list tells of an item's content. */
export interface NewsContent {
  id: string
  /** May carry markup, as `shorttitle`, which goes before it. */
  title: string
  shorttitle?: string
  contentType?: number
  mListpattern?: number
  isTop?: number
  mCoverImg_s?: string
  mCoverImg1_s?: string
  mCoverImg2_s?: string
  mCoverImg3_s?: string
  /** The picture of a carousel; the title lies over it when `showTitle` says so. */
  mCarouselImg_s?: string
  showTitle?: number
  /** How many pictures a set has. */
  pics?: number
  /** How many people it moved, in lists of what is hot. */
  heatVal?: number | string
  /** 1 for an article with a video. */
  containVideo?: number
  moVideoPath?: string
  /** In milliseconds. */
  duration?: number
  publishTime?: string
  createtime?: string
  /** Tags, separated by commas. */
  tally?: string
  sourceName?: string
  mediaId?: string
  mediaName?: string
  mediaHeadImg?: string
  isSubScribe?: number
  /** 1 for an entry that only leads to `url`, or to `otherUrl` if it is a topic. */
  linkType?: number
  url?: string
  otherUrl?: string
  /** 1 for a topic with channels. */
  ischild?: number
  channelId?: string
  cardType?: number
  showType?: string
  logo?: string
  /** The entries of a style card. */
  list?: NewsRecord[]
}
