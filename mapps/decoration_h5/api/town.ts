/*
 * Asks for a column's lives, the weather at a place and the places of a home page, each over a
 * different client and with that client's result handed on unchanged.
 */
import type { ListAnswer, PageQuery } from '#api/answer'
import { liveClient, signedClient, staticClient } from '#http'

/**
 * An answer may lack any of these, even the id and the addresses, so whoever shows a live needs a
 * fallback.
 */
export interface LiveRecord {
  id?: string
  title?: string
  coverImg?: string
  cover_s?: string
  liveState?: number
  shareUrl?: string
  h5Url?: string
  url?: string
}

export const getColumnLiveList = (query: PageQuery & { columnId: string; siteId: string }) =>
  liveClient.get<ListAnswer<LiveRecord>>('/liveapi/live/getColumnLiveList', query)

export interface Weather {
  now?: { icon?: string; temp?: string }
  /** The forecast's page. */
  fxLink?: string
}

/** @param location a place's code */
export const getWeatherData = (location: string) =>
  signedClient.get<Weather>('/auxiliaryapi/api/weather/getNowWeatherByLocation', { location })

/** The places that one edition's home page offers. */
export const getHomeAddressData = <Place>() =>
  staticClient.get<{ locations?: Place[] }>('/json/ycy3-home.json')
