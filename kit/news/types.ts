/** An item of a news list. */
export interface NewsRecord {
  id: string
  contentType: number
  /** Above 0 if it is pinned to the top of its channel. */
  isTop?: number
  /** 1 if a media account published it. */
  mediaContent?: number
  mediaLogo?: string
  mediaName?: string
  data: NewsContent
}

/** Content of a news item, as far as lists contain it. */
export interface NewsContent {
  id: string
  /** Lists show `shorttitle` instead if there is one. Both may contain HTML. */
  title: string
  shorttitle?: string
  contentType?: number
  mListpattern?: number
  isTop?: number
  mCoverImg_s?: string
  mCoverImg1_s?: string
  mCoverImg2_s?: string
  mCoverImg3_s?: string
  /** Image for carousels. */
  mCarouselImg_s?: string
  /** Whether carousels show the title over the image. */
  showTitle?: number
  /** Number of images in an image set. */
  pics?: number
  /** Popularity, in hot lists. */
  heatVal?: number | string
  /** 1 if an article contains a video. */
  containVideo?: number
  moVideoPath?: string
  /** Duration in milliseconds. */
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
  /** 1 if a tap opens `url` instead of a page of the app. Topics open `otherUrl`. */
  linkType?: number
  url?: string
  otherUrl?: string
  /** 1 if a topic has channels. */
  ischild?: number
  channelId?: string
  cardType?: number
  showType?: string
  logo?: string
  /** Items of a style card. */
  list?: NewsRecord[]
}
