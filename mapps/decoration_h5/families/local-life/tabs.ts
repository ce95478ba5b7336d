import { computed, shallowRef, type Ref } from 'vue'
import { pagesOf } from 'kit/answer'
import { getChannelListPage, type NewsRecord } from '#api/channels'
import type { ChosenEntry, ComponentRecord, InsertSettings } from '#assembly'
import { useBottomList } from '#bottomList'
import { EntryKind } from '#cards/entryKind'
import { useInserts, withInserts } from '#components/wall/inserts'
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
  displayType?: number | string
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
  Number(displayType || dataConfig?.styleType || 1)

export const isNewsWall = ({ dataType, dataConfig }: LocalTab) =>
  dataType === EntryKind.NEWS && dataConfig?.styleType === NewsStyle.WALL

const LISTS: unknown[] = [EntryKind.MERCHANT, EntryKind.PLACE]

/** Whether its entries stand one below the other, not in two columns. */
export const isList = ({ dataType, dataConfig }: LocalTab) =>
  LISTS.includes(dataType) ||
  (dataType === EntryKind.NEWS && dataConfig?.styleType === NewsStyle.LIST)

const chosenOf = ({ dataConfig }: LocalTab): Named =>
  (Array.isArray(dataConfig?.data) ? undefined : dataConfig?.data) ?? {}

/** What is looked for among the offers. */
export function sourceOf({
  dataConfig = {},
}: LocalTab): [DataFetchSource, DataFetchOptions['strategy']] {
  const { searchType, searchInfo, data, jsonUrl } = dataConfig
  switch (searchType) {
    case Choice.GROUP:
      return [{ groupList: searchInfo?.id ? [{ key: searchInfo.id }] : [] }, 'choose']
    case Choice.PICKED: {
      const picked = Array.isArray(data) ? data : []
      const dataList = picked.map((one) => ({ ...one, sourceId: one.id || one.sourceId }))
      return [{ dataList }, 'custom']
    }
    case Choice.FILE:
      return [{ jsonUrl }, 'json']
    default:
      return [{}, 'all']
  }
}

function useOffers(tab: LocalTab, apiType: ApiType) {
  const [source, strategy] = sourceOf(tab)
  return useDataFetch(source, {
    ...{ apiType, strategy, pageSize: 20, useLocation: apiType !== 'dianshang' },
    inserts: apiType === 'merchant' ? undefined : tab.carouselAndLive,
  })
}

function useNews(tab: LocalTab) {
  const chosen = chosenOf(tab)
  const channelId = chosen.id || tab.channelId
  const { inserts, load: loadInserts } = useInserts(() =>
    isNewsWall(tab)
      ? (tab.dataConfig?.carouselAndLive ??
        chosen.carouselAndLive ??
        tab.carouselAndLive ??
        tab.data?.carouselAndLive)
      : undefined,
  )
  const load = pagesOf(getChannelListPage, { query: () => ({ channelId: channelId! }) })
  const { rows, state } = useBottomList<NewsRecord>(async (page, size) => {
    if (!channelId) return []
    if (page === 1) loadInserts()
    return load(page, size)
  })
  return { entries: computed(() => withInserts(rows.value, inserts.value, 10)), state }
}

/** The entries of a tab, which go on at the page's end. */
export function useTabList(tab: LocalTab): {
  entries: Readonly<Ref<object[]>>
  state: Readonly<Ref<string>>
} {
  switch (tab.dataType) {
    case EntryKind.GOODS:
      return useOffers(tab, 'dianshang')
    case EntryKind.IN_STORE:
      return useOffers(tab, 'daodian')
    case EntryKind.MERCHANT:
      return useOffers(tab, 'merchant')
    case EntryKind.POST: {
      const { searchType = PostChoice.ALL, searchInfo } = tab.dataConfig ?? {}
      const { rows, state } = usePosts(searchType, (searchInfo ?? chosenOf(tab)).id)
      return { entries: rows, state }
    }
    case EntryKind.PLACE: {
      const { rows, state } = usePlaces(chosenOf(tab).code)
      return { entries: rows, state }
    }
    case EntryKind.NEWS:
      return useNews(tab)
    default:
      return { entries: shallowRef([]), state: shallowRef('ended') }
  }
}
