import type { Edition } from '../../../editions.ts'
import { listItemsOf, type ListItem } from '../channelLists.ts'
import { findChannelAlias } from '../channels.ts'
import { dateInDays, hashId, today } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'

/** Tabs of the event calendar. `channel` is the alias of a channel whose articles are shown as events. */
const TABS: [alias: string, name: string, channel?: string][] = [
  ['ycyfwzq_hdzx_wenhua', '文化', 'wenlv'],
  ['ycyfwzq_hdzx_large', '大图位', 'tuji'],
  ['ycyfwzq_hdzx_tiyu', '体育', 'tiyu'],
  ['ycyfwzq_hdzx_sqhd_custom', '社区活动'],
  ['ycyfwzq_hdzx_qinzi', '亲子', 'jiaoyu'],
  ['ycyfwzq_hdzx_top', '置顶位', 'toutiao'],
  ['ycyfwzq_hdzx_zhanlan', '展览'],
]

export const calendarTabsOf = oncePerEdition((edition) =>
  TABS.map(([alias, name, channel]) => ({
    id: hashId(`${edition.siteId}/${alias}`),
    alias,
    name,
    siteId: edition.siteId,
    channel,
  })),
)

const MS_PER_DAY = 86_400_000

/** Converts an article to an event, which starts within the next six days and lasts up to three days. */
function toEvent({ data, ...article }: ListItem, index: number): ListItem {
  const startDay = index % 6
  return {
    ...article,
    data: {
      ...data,
      activityStartTime: `${dateInDays(startDay)} 09:00:00`,
      activityEndTime: `${dateInDays(startDay + (index % 3))} 17:30:00`,
    },
  }
}

/** Numbers of events in the calendar today and on the next five days. After six days, the numbers repeat. */
const EVENTS_PER_DAY = [4, 1, 0, 3, 1, 2]

/**
 * Returns up to 25 events of a channel or calendar tab, or `undefined` if there is no such channel or tab.
 *
 * @param date limits the result to the number of events in `EVENTS_PER_DAY` for this day. The dates of the
 * events themselves are ignored
 */
export function eventsOf(edition: Edition, channelId: unknown, date?: string) {
  const tabs = calendarTabsOf(edition)
  const tabIndex = tabs.findIndex(({ id }) => id === channelId)
  const isTab = tabIndex >= 0
  const alias = isTab ? tabs[tabIndex]!.channel : findChannelAlias(edition, channelId)
  if (!isTab && alias === undefined) return
  const articles = alias ? (listItemsOf(edition, alias) ?? []) : []
  const events = articles.slice(0, 25).map(toEvent)
  if (date === undefined) return events
  const daysFromToday = (Date.parse(date) - Date.parse(today())) / MS_PER_DAY
  // Each tab starts at another index of `EVENTS_PER_DAY`, so that the tabs differ.
  const countIndex = (daysFromToday + Math.max(0, tabIndex)) % EVENTS_PER_DAY.length
  return events.slice(0, EVENTS_PER_DAY[countIndex] ?? 0)
}

/** Returns the events of all tabs. To keep the mock simple, these are only the events of the first tab. */
export const allEventsOf = (edition: Edition, date?: string) =>
  eventsOf(edition, calendarTabsOf(edition)[0]!.id, date)!
