import { computed } from 'vue'
import { listOf } from 'kit/api/responses'
import { isInHost } from 'kit/host/env'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { fetchChannelJson } from '#api/channels'
import { noted } from '#api/noted'
import { openWindow } from '#links/opening'

/** Something that a variant's top offers. */
export interface SeatFunctionEntry {
  id?: string
  name?: string
  thumb?: string
  linkUrl?: string
}

const fetchFunctions = (alias: string) =>
  listOf(
    noted('getTopData: 获取功能列表失败', fetchChannelJson<SeatFunctionEntry>(alias), console.warn),
  )

/** What a channel lists as functions. They are the phone's: elsewhere there are none. */
export function useFunctions(alias: string) {
  const { data } = retryInBackground(
    useLoad(async () => (alias && isInHost() ? fetchFunctions(alias) : [])),
  )
  return computed(() => data.value ?? [])
}

export const openFunction = ({ linkUrl }: SeatFunctionEntry) => openWindow(linkUrl)
