import type { ListResponse, PageQuery } from 'kit/api/responses'
import { orEmpty, signedClient, staticClient } from '#http'

/** A place of the life circle. */
export interface LifePlace {
  id: string
  name?: string
  coverImg?: string
  scopeName?: string
  address?: string
  latitude?: number | string
  longitude?: number | string
}

/** The nearest come first; a reader who is nowhere has 0 for both coordinates. */
export const getLocationListPage = (
  query: PageQuery & { scopeCodes: string; longitude: number; latitude: number },
) => signedClient.get<ListResponse<LifePlace>>('/markerapi/api/location/getLocationListPage', query)

export interface Weather {
  now?: { icon?: string; temp?: string }
  /** The forecast's page. */
  fxLink?: string
}

/** @param location a place's code */
export const getWeatherData = (location: string) =>
  signedClient.get<Weather>('/auxiliaryapi/api/weather/getNowWeatherByLocation', { location })

/** The places that one variant's home page offers. */
export const getHomeAddressData = <Place>() =>
  orEmpty(staticClient.get<{ locations?: Place[] }>('/json/ycy3-home.json'), {})
