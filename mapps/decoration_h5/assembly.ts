import { parseJson } from 'kit/json'
import type { ServiceItem } from '#api/services'

/** A value from the composer: numbers may arrive as text. */
type Amount = number | string
/** 1 for yes, 0 for no. */
type Flag = number

/** Where a block gets its entries. */
interface Source {
  id?: string
  alias?: string
  name?: string
  siteId?: string
}

/** Something that an operator chose for a block. Each family knows which of the fields it has. */
export interface ChosenEntry extends ServiceItem {
  coverImg?: string
  contentType?: Amount
  source?: Source & { title?: string; icon?: string }
  sourceId?: string
  sourceTitle?: string
  channelName?: string
  publishTime?: string
  couponId?: string
  amount?: Amount
  fullReduction?: Amount
  detailUrl?: string
  data?: Record<string, unknown>
}

/** Pictures of a block that has a big one beside small ones. */
export interface PictureSettings {
  /** 1 takes them from the carousel of a channel. */
  sourceType?: number
  sourceInfo?: Source
  data?: ChosenEntry[]
  gap?: Amount
  borderRadius?: Amount
}

/** A carousel and a live that stand among a list's entries; places count from 1. */
export interface InsertSettings {
  showCarousel?: Flag
  carouselAddress?: string
  carouselSort?: Amount
  showLive?: Flag
  liveAddress?: string
  liveSort?: Amount
}

/** One block of a page, as the composer writes it. */
export interface ComponentRecord {
  /** The family, from 1 to 7. As text it stands for nothing. */
  type?: unknown
  /** The family times 100, and which of its blocks. */
  code?: Amount
  /** 12 is half of the page's width, 24 all of it. */
  span?: number
  /** Names the seat of code 703. */
  componentCode?: string

  title?: string
  titleImg?: string
  titleIcon?: string
  showTitle?: Flag
  showMore?: Flag
  moreTextColor?: string
  moreLink?: string

  /** 0 takes the background and the inner spacing away. */
  showBg?: Flag
  bgImg?: string
  /** Half of what they come to in design pixels. */
  paddingTop?: number
  paddingBot?: number
  paddingL?: number
  paddingR?: number

  /** Where the entries come from; each family counts its own ways. */
  contentExtractType?: Amount
  dataList?: ChosenEntry[]
  data?: ChosenEntry[]
  sourceId?: string
  sourceInfo?: Source
  alias?: string
  sourceTitle?: string
  source?: Record<string, unknown>
  groupInfo?: { id?: string }
  groupList?: { key: string }[]
  jsonUrl?: string
  dataConfig?: { source?: Source; sourceType?: number; [more: string]: unknown }
  carouselAndLive?: InsertSettings

  pageType?: Amount
  numOnRow?: Amount
  displayRowNum?: Amount
  autoSwitch?: Flag
  fontSize?: Amount
  displayType?: Amount
  totalNum?: Amount
  pageSize?: Amount
  videoType?: number
  isLoop?: Flag
  showTime?: Flag
  /** Width and height with a slash between them. */
  aspectRatio?: string
  height?: Amount
  showCarouselTitle?: Flag
  titlePosition?: string
  titleRowNum?: number
  carouselTextColor?: string
  navMenuStyle?: number
  navMenuBgColor?: string
  bigImgConfig?: PictureSettings
  smallImgConfig?: PictureSettings
  gap?: Amount
  columnGap?: Amount
  rowGap?: Amount
  rightColumnGap?: Amount
  imgGap?: Amount
  smallImgGap?: Amount
  borderRadius?: Amount
  cardRadius?: Amount
  cardBorderRadius?: Amount
  itemBorderRadius?: Amount
  /** Settings of a seat, as JSON. */
  instructions?: string | Record<string, unknown>
}

/** What the composer publishes under a page's code. */
export interface PageAssembly {
  data?: {
    /** Whose page it is. */
    lesseeCode?: string
    name?: string
    /** A record, or the same as JSON. */
    content?: string | PageContent
  }
}

interface PageContent {
  componentList?: (ComponentRecord | null)[]
}

const LISTS = ['dataList', 'data', 'groupList'] as const

/** An empty list may come as an empty text. */
function withLists(block: ComponentRecord) {
  for (const name of LISTS) if (typeof block[name] === 'string') delete block[name]
  return block
}

/** The blocks of a page in their order. Throws when what they are written in can't be read. */
export function blocksOf({ data }: PageAssembly): ComponentRecord[] {
  const given = data?.content || {}
  const content = typeof given === 'string' ? parseJson<PageContent>(given) : given
  const list = content?.componentList
  if (!Array.isArray(list)) return []
  return list.filter((one) => one instanceof Object).map(withLists)
}
