/** An item of a news list. */
export interface NewsRecord {
  id: string
  contentType: number
  /** Above 0 if the item is pinned to the top of its channel. */
  isTop?: number
  /** 1 if a media account published the item. */
  mediaContent?: number
  mediaLogo?: string
  mediaName?: string
  data: NewsContent
}

/** Fields of a news item that are available in lists. */
export interface NewsContent {
  id: string
  /** May contain HTML. */
  title: string
  /** Title for lists, which show `title` if this field is missing. May contain HTML. */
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
  /** 1 if a tap opens a link instead of a page of the app: `url` for articles, `otherUrl` for topics. */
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
