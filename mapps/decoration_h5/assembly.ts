import { parseJson } from 'kit/utils/json'
import type { ServiceItem } from '#api/services'

/** A number that may be written as a text. */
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
  gap?: number
  borderRadius?: number
}

/** A carousel and a live that stand among a list's entries; places count from 1. */
export interface InsertSettings {
  showCarousel?: Flag
  carouselAddress?: string
  carouselSort?: number
  showLive?: Flag
  liveAddress?: string
  liveSort?: number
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

  pageType?: number
  numOnRow?: number
  displayRowNum?: number
  autoSwitch?: Flag
  fontSize?: number
  displayType?: number
  totalNum?: number
  pageSize?: number
  videoType?: number
  isLoop?: Flag
  showTime?: Flag
  /** Width and height with a slash between them. */
  aspectRatio?: string
  height?: number
  showCarouselTitle?: Flag
  titlePosition?: string
  titleRowNum?: number
  carouselTextColor?: string
  navMenuStyle?: number
  navMenuBgColor?: string
  bigImgConfig?: PictureSettings
  smallImgConfig?: PictureSettings
  gap?: number
  columnGap?: number
  rowGap?: number
  rightColumnGap?: number
  imgGap?: number
  smallImgGap?: number
  borderRadius?: number
  cardRadius?: number
  cardBorderRadius?: number
  itemBorderRadius?: number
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

/**
 * Settings of blocks and their tabs that are numbers. `type`, `code` and `contentExtractType` aren't here:
 * there some blocks mean another thing by the text.
 */
const NUMBERS = new Set(
  `span height pageType pageSize numOnRow displayRowNum totalNum fontSize displayType dataType
  sourceType searchType styleType videoType titleRowNum navMenuStyle carouselSort liveSort
  showBg showTitle showMore showTime showEntrance showCarousel showCarouselTitle showLive autoSwitch isLoop
  paddingTop paddingBot paddingL paddingR gap columnGap rowGap rightColumnGap imgGap smallImgGap
  borderRadius cardRadius cardBorderRadius itemBorderRadius`.split(/\s+/),
)

/** Reads those that were written as texts. One that is no number was never set. */
function readNumbers(settings: object) {
  for (const [name, value] of Object.entries(settings)) {
    if (value instanceof Object) {
      readNumbers(value)
    } else if (typeof value === 'string' && NUMBERS.has(name)) {
      const number = value.trim() ? Number(value) : NaN
      if (Number.isFinite(number)) Object.assign(settings, { [name]: number })
      else Reflect.deleteProperty(settings, name)
    }
  }
}

function readBlock({ instructions, ...block }: ComponentRecord): ComponentRecord {
  readNumbers(block)
  // An empty list may come as an empty text.
  for (const name of LISTS) if (typeof block[name] === 'string') delete block[name]
  return { ...block, instructions } // each seat reads its own
}

/** The blocks of a page in their order. Throws when what they are written in can't be read. */
export function blocksOf({ data }: PageAssembly): ComponentRecord[] {
  const given = data?.content || {}
  const content = typeof given === 'string' ? parseJson<PageContent>(given) : given
  const list = content?.componentList
  if (!Array.isArray(list)) return []
  return list.filter((one) => one instanceof Object).map(readBlock)
}
