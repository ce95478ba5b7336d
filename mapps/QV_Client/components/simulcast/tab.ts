import { stringifyQuery } from 'kit/pages/route'
import type { Playable } from 'kit/player/usePlayer'
import type { SimulcastTab } from '#api/programme'
import type { Id } from '#api/radioAndTv'
import { publishedRoute, shareMenu } from '#utils/sharing'
import { useVariant } from './variant'

/** Tabs that show episodes instead of a day's broadcast, by their codes. */
export const SPECIAL_NEWS: Partial<Record<string, string>> = {
  mw_live: '岚江新闻',
  obn_news: '雁汀新闻',
}

/** What a link asks of the tab that it opens. */
export interface TabLink {
  /** The page shows this tab alone. */
  isAlone?: boolean
  day?: string
  /** An episode of a special-news tab. */
  currentId?: string
  /** How what it names starts. */
  start?: Pick<Playable, 'autoplay' | 'startAt'>
}

export interface TabProps {
  tab: SimulcastTab
  /** Whether the viewer sees it. */
  isCurrent: boolean
  link?: TabLink
}

interface Shown {
  id?: Id
  title?: string
  coverImg_s?: string
}

/** Passes on what a tab shows, with an address that opens it there. */
export function useTabSharing({ tab: { alias }, link }: TabProps) {
  const { folder, hasTabs } = useVariant()
  return async ({ id = '', title = '', coverImg_s }: Shown, day = '') => {
    const route = `${folder}/index?${stringifyQuery({
      hideTopView: 1,
      id,
      tab: alias,
      isGuideBar: 1,
      ...(link?.isAlone && { alias }),
      ...(alias in SPECIAL_NEWS && { currentId: id }),
      ...(hasTabs ? { time: day } : link?.day && { time: link.day }),
    })}`
    shareMenu({ title, link: await publishedRoute(route), imgUrl: coverImg_s })
  }
}
