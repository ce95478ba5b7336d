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

/** Options for the tab that a link opens. */
export interface TabLink {
  /** Whether the page shows only this tab. */
  isAlone?: boolean
  day?: string
  /** An episode of a special-news tab. */
  currentId?: string
  /** How the linked programme starts. Without this, it waits for a tap. */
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

/** Parameters of a shared link that name what is shown: the day of a broadcast, or an episode. */
interface SharedTarget {
  time?: string
  currentId?: Id
}

/** Returns a function that shares a tab, with a link that opens it and what it shows. */
export function useTabSharing({ tab: { alias }, link }: TabProps) {
  const { folder } = useVariant()
  return async ({ id = '', title = '', coverImg_s }: Shown, target: SharedTarget) => {
    const route = `${folder}/index?${stringifyQuery({
      hideTopView: 1,
      id,
      tab: alias,
      isGuideBar: 1,
      ...(link?.isAlone && { alias }),
      time: '',
      ...target,
    })}`
    shareMenu({ title, link: await publishedRoute(route), imgUrl: coverImg_s })
  }
}
