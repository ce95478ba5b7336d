import { computed } from 'vue'
import { isInHost } from 'kit/env'
import { useLoad } from 'kit/load'
import { fetchChannelJson } from '#channels'
import { openWindow } from '#links'

/** Something that an edition's top offers. */
export interface SeatFunctionEntry {
  id?: string
  name?: string
  thumb?: string
  linkUrl?: string
}

async function fetchFunctions(alias: string) {
  if (!alias) return []
  try {
    const { list } = (await fetchChannelJson(alias)) as { list?: SeatFunctionEntry[] }
    return list ?? []
  } catch (error) {
    console.warn('getTopData: 获取功能列表失败', error)
  }
}

/** What a channel lists as functions. They are the phone's: elsewhere there are none. */
export function useFunctions(alias: string) {
  const { data } = useLoad(async () => (isInHost() ? fetchFunctions(alias) : []))
  return computed(() => data.value ?? [])
}

export const openFunction = ({ linkUrl }: SeatFunctionEntry) => openWindow(linkUrl)
