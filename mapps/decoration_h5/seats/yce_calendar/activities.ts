import { listOf } from 'kit/api/responses'
import { keepErrorListener } from 'kit/http'
import { findNewPage, hotPoint, searchByLabel, type VenueActivity } from '#api/activities'
import { fetchChannelJson, type NewsRecord } from '#api/channels'
import { noted } from '#api/noted'
import type { CalendarDay } from './days'

/** Something that goes on: in a community's rooms, or told of by news. */
export type CalendarEntry =
  { isSheQu: true; record: VenueActivity } | { isSheQu: false; record: NewsRecord }

export interface CalendarTab {
  id: string
  name: string
  alias?: string
  siteId: string
  /** Stands for all others together. */
  isAll?: boolean
}

const ALL: CalendarTab = {
  id: import.meta.env.VITE_DECORATION_EVENTS_CHANNEL,
  name: '全部',
  siteId: import.meta.env.VITE_SITE_CORVEL,
  isAll: true,
}
/** Its entries come from the communities themselves. */
const COMMUNITY = 'ycyfwzq_hdzx_sqhd_custom'
/** Channels that only have a place elsewhere. */
const PLACES = /_(large|small|tile|top)/

/** Entries of a day that are shown; "查看全部" leads to the others. */
export const MOST = 2
const page = { pageNum: 1, pageSize: MOST }

/** Rejects with the error of the request if it failed. */
export async function fetchTabs() {
  const [channel, error] = await fetchChannelJson<CalendarTab>('ycyfwzq_hdzx')
  if (error) throw error
  const { list = [] } = channel
  return [ALL, ...list.filter(({ alias = '' }) => !PLACES.test(alias))]
}

const channelOf = ({ id, isAll }: CalendarTab) => ({
  channelId: id,
  ...(isAll && { type: 1 as const }),
})

/** The days on which there is something, each with 1. */
export async function fetchHotPoints(tab: CalendarTab, days: CalendarDay[]) {
  const [startDate, endDate] = [days[0]!.format, days[days.length - 1]!.format]
  const [marks] = await hotPoint({ ...channelOf(tab), startDate, endDate })
  return marks
}

async function findActivities(activityDate: string) {
  const call = findNewPage({ ...page, typeIds: [91, 95], activityDate })
  const list = await listOf(noted('调用 findNewPage 接口失败', call))
  return list?.map((record): CalendarEntry => ({ isSheQu: true, record }))
}

/** What a tab has on a day. All tabs together fill up with what communities do. */
export async function findEntries(tab: CalendarTab, date: string) {
  if (tab.alias === COMMUNITY) return (await findActivities(date))?.slice(0, MOST)

  const { siteId } = tab
  const continueLoad = keepErrorListener()
  const news = await listOf(searchByLabel({ ...channelOf(tab), ...page, siteId, date }))
  const entries = news?.map((record): CalendarEntry => ({ isSheQu: false, record }))
  if (!entries || !tab.isAll || entries.length >= MOST) return entries?.slice(0, MOST)
  const activities = await continueLoad(() => findActivities(date))
  if (!activities && !entries.length) return
  return [...entries, ...(activities ?? [])].slice(0, MOST)
}
