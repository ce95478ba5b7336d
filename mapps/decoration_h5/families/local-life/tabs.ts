/*
 * Turns the tabs that an operator set up into lists of entries with a common shape: rows, a state
 * and a way to retry. The kind of a tab's data picks the loader, and its settings narrow down what
 * is asked for: offers by group, picked ids or file, posts by topic or circle, places by scope and
 * news by channel. Small predicates on the same settings tell how the entries are laid out. A tab
 * without a known kind, or news without a channel, gets a shared empty list.
 */
import { shallowRef, type Ref } from 'vue'
import { createPageLoader } from 'kit/api/responses'
import { getChannelListPage, type NewsRecord } from '#api/channels'
import type { ChosenEntry, ComponentRecord, InsertSettings } from '#assembly'
import { EntryKind } from '#cards/entryKind'
import { useInsertList } from '#components/wall/inserts'
import { PostChoice, usePosts } from '#families/community/usePosts'
import {
  useDataFetch,
  type DataFetchOptions,
  type DataFetchSource,
} from '#families/offers/dataFetch'
import type { ApiType } from '#families/offers/offers'
import { usePlaces } from './usePlaces'

/** How a tab's entries are chosen. */
const Choice = { HOME: 0, GROUP: 2, PICKED: 3, FILE: 4 } as const

/** How news stand. */
const NewsStyle = { LIST: 1, WALL: 2 } as const

interface Named {
  id?: string
  code?: string
  carouselAndLive?: InsertSettings
}

/** A tab as its operator made it. */
export interface LocalTab {
  navTitle?: string
  title?: string
  /** An `EntryKind`. */
  dataType?: number
  displayType?: number
  channelId?: string
  carouselAndLive?: InsertSettings
  data?: Named
  dataConfig?: {
    searchType?: number
    searchInfo?: Named
    /** Something that was chosen, or picked entries. */
    data?: Named | ChosenEntry[]
    jsonUrl?: string
    styleType?: number
    showEntrance?: number
    carouselAndLive?: InsertSettings
  }
}

export const tabsOf = ({ data, dataList }: ComponentRecord) =>
  ((data ?? dataList ?? []) as LocalTab[]).map((tab) => ({
    ...tab,
    name: tab.navTitle || tab.title || '',
  }))

/** Whether it shows the community's home in place of a list. */
export const isHome = ({ dataConfig }: LocalTab) => dataConfig?.searchType === Choice.HOME

/** How news cells stand in it. */
export const displayTypeOf = ({ displayType, dataConfig }: LocalTab) =>
  displayType || dataConfig?.styleType || 1

/**
 * Only such a wall gets inserts among its news, see `useNews`.
 */
export const isNewsWall = ({ dataType, dataConfig }: LocalTab) =>
  dataType === EntryKind.NEWS && dataConfig?.styleType === NewsStyle.WALL

const LISTS: unknown[] = [EntryKind.MERCHANT, EntryKind.PLACE]

/** Whether its entries stand one below the other, not in two columns. */
export const isList = ({ dataType, dataConfig }: LocalTab) =>
  LISTS.includes(dataType) ||
  (dataType === EntryKind.NEWS && dataConfig?.styleType === NewsStyle.LIST)

/**
 * Picked entries come as an array in the same field. They are no single choice, so they give an
 * empty object and callers can read `id` or `code` without a check.
 */
const chosenOf = ({ dataConfig }: LocalTab): Named =>
  (Array.isArray(dataConfig?.data) ? undefined : dataConfig?.data) ?? {}

/** What is looked for among the offers. */
export function sourceOf({
  dataConfig = {},
}: LocalTab): [DataFetchSource, DataFetchOptions['strategy']] {
  const { searchType, searchInfo, data, jsonUrl } = dataConfig
  switch (searchType) {
    case Choice.GROUP:
      // The strategy stays `choose` even without an id, so a group that was never set doesn't turn
      // into all offers.
      return [{ groupList: searchInfo?.id ? [{ key: searchInfo.id }] : [] }, 'choose']
    case Choice.PICKED: {
      const picked = Array.isArray(data) ? data : []
      // The entry's `id` wins over a `sourceId` that it already has; an empty `id` leaves the
      // latter in place.
      const dataList = picked.map((one) => ({ ...one, sourceId: one.id || one.sourceId }))
      return [{ dataList }, 'custom']
    }
    case Choice.FILE:
      return [{ jsonUrl }, 'json']
    default:
      return [{}, 'all']
  }
}

interface TabList {
  rows: Readonly<Ref<object[]>>
  state: Readonly<Ref<string>>
  retryPage: Readonly<Ref<(() => unknown) | undefined>>
}

/**
 * One object for all tabs that have nothing to load. Its state is finished from the start, and it
 * must not be written to, as tabs share its refs.
 */
const NOTHING: TabList = {
  rows: shallowRef([]),
  state: shallowRef('finished'),
  retryPage: shallowRef(),
}

function useOffers(tab: LocalTab, apiType: ApiType) {
  const [source, strategy] = sourceOf(tab)
  // Goods are asked for without the location, the other kinds with it. Merchants get no inserts.
  return useDataFetch(source, {
    apiType,
    strategy,
    pageSize: 20,
    useLocation: apiType !== 'dianshang',
    inserts: apiType === 'merchant' ? undefined : tab.carouselAndLive,
  })
}

function useNews(tab: LocalTab) {
  const chosen = chosenOf(tab)
  // An empty id counts as missing here, so the tab's own channel is used.
  const channelId = chosen.id || tab.channelId
  if (!channelId) return NOTHING
  // The first place that has insert settings wins, from the tab's configuration down to its data.
  // They are not merged.
  const inserts = isNewsWall(tab)
    ? (tab.dataConfig?.carouselAndLive ??
      chosen.carouselAndLive ??
      tab.carouselAndLive ??
      tab.data?.carouselAndLive)
    : undefined
  const load = createPageLoader(getChannelListPage, { query: () => ({ channelId }) })
  return useInsertList<NewsRecord>(load, inserts)
}

/** The entries of a tab, which go on at the page's end. */
export function useTabList(tab: LocalTab): TabList {
  switch (tab.dataType) {
    case EntryKind.GOODS:
      return useOffers(tab, 'dianshang')
    case EntryKind.IN_STORE:
      return useOffers(tab, 'daodian')
    case EntryKind.MERCHANT:
      return useOffers(tab, 'merchant')
    case EntryKind.POST: {
      // For posts the search type is read as a `PostChoice`, not a `Choice`: 2 means a topic here,
      // but a group among offers. A value that `PostChoice` lacks gives an empty list.
      const { searchType = PostChoice.ALL, searchInfo } = tab.dataConfig ?? {}
      return usePosts(searchType, (searchInfo ?? chosenOf(tab)).id)
    }
    case EntryKind.PLACE:
      return usePlaces(chosenOf(tab).code)
    case EntryKind.NEWS:
      return useNews(tab)
    default:
      return NOTHING
  }
}
