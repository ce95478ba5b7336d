import type { PracticeStation } from '#api/stations'
import { saysAnything } from '#components/intro/introductions'

/** A kind of station, or a number of stars, by which a list is narrowed. */
interface StationTab {
  name: string
  key: string
  level: number
}

const KINDS: StationTab[] = [
  { name: '实践中心', key: 'center', level: 1 },
  { name: '实践所', key: 'place', level: 2 },
  { name: '实践站', key: 'station', level: 3 },
  { name: '实践点', key: 'point', level: 4 },
]
const STARS: StationTab[] = ['五', '四', '三', '二', '一'].map((count, index) => ({
  name: `${count}星站点`,
  key: `star_${5 - index}`,
  level: 5 - index,
}))

/** The city's own centres stand in no part of it. */
export function tabsOf(isStarred: boolean, isCity: boolean) {
  if (isStarred) return STARS
  return isCity ? KINDS : KINDS.slice(1)
}

/** Whether an address asks for stations by their stars. */
export const asksForStars = (query: (name: string) => string) =>
  query('mode') === 'star' || query('star') === '1' || query('title') === '星级阵地'

type Pictures = { path?: string; picPath?: string }[]
const pathsOf = (pictures: Pictures = []) =>
  pictures.flatMap(({ path, picPath }) => path || picPath || [])

export function picturesOf({ coverList, coverImg }: PracticeStation) {
  const paths = pathsOf(coverList)
  return paths.length ? paths : [coverImg ?? ''].filter(Boolean)
}

/** How many pictures a station counts in its groups, of which its page shows none. */
export const countOf = ({ groupPicList = [] }: PracticeStation) =>
  groupPicList.reduce((sum, { classiftCount }) => sum + (Number(classiftCount) || 0), 0)

export const placeTextOf = (station: PracticeStation) => {
  const { regionFirst = '', regionSecond = '', regionThird = '', address = '' } = station
  return regionFirst + regionSecond + regionThird + address
}

interface Section {
  name: string
  /** Heads its page where the address names no title. */
  title?: string
  /** What it says, plain or as markup. */
  text?: (station: PracticeStation) => string | undefined
  pictures?: (station: PracticeStation) => string[]
}

/** What a station says of itself, by the words that addresses have for it. */
export const SECTIONS: Record<string, Section> = {
  intro: { name: '阵地简介', title: '简介信息', text: ({ briefIntr }) => briefIntr },
  layout: { name: '阵地布局', text: ({ layoutJson }) => layoutJson?.text },
  function: {
    name: '阵地功能',
    pictures: ({ groupPicList = [] }) => groupPicList.flatMap(({ picList }) => pathsOf(picList)),
  },
  organization: { name: '组织架构', text: ({ frameworkJson }) => frameworkJson?.text },
  route: { name: '工作路径', text: ({ jobPathJson }) => jobPathJson?.text },
  system: { name: '工作制度', text: ({ jobOrgJson }) => jobOrgJson?.text },
  brand: { name: '特色品牌', text: ({ featureBrandJson }) => featureBrandJson?.text },
  rules: { name: '场馆公约', text: ({ rules }) => rules },
  map: { name: '地图定位', text: ({ locationName, address }) => locationName || address },
}

/** Whether a station has something to say there. */
export function hasSection(station: PracticeStation, key: string) {
  const { text, pictures } = SECTIONS[key]!
  return !!pictures?.(station).length || saysAnything(text?.(station))
}
