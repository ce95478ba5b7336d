import type { ApiResponse, ListResponse } from 'kit/api/responses'
import { orEmpty, segment, signedClient, staticClient } from '#http'

/** A service or another app, as grids show it. How it opens depends on which fields it has. */
export interface ServiceItem {
  id?: string
  title?: string
  text?: string
  name?: string
  icon?: string
  /** A picture of some, where they stand in a larger box. */
  bgImg?: string
  url?: string
  linkUrl?: string
  alias?: string
  appCode?: string
  nativeCode?: string
  /** 2 is another mini program, 3 a web page; others have an app's file. */
  accessMode?: number | string
  wxAppid?: string
  originalUrl?: string
  /** 1 is a link, 4 a mini program. */
  type?: number | string
  miniProgramId?: string
  miniProgramHomePage?: string
  loginState?: number | string
  description?: string
}

export const appListByClassId = (classId: string) =>
  signedClient.post<ListResponse<ServiceItem>>('/miniprogramapi/app/appListByClassId', { classId })

/** @param appIds joined by commas; the answer knows them by their ids */
export const detailByIds = (appIds: string) =>
  signedClient.get<ApiResponse<Record<string, ServiceItem>>>('/miniprogramapi/app/detailByIds', {
    appIds,
  })

/** The services that a site's people use most. */
export const getNavJson = (siteId: string) =>
  orEmpty(
    signedClient.get<ServiceItem[]>(
      `/miniapp/homecommonservicespath/${segment(siteId)}.json?_t=${Date.now()}`,
    ),
    [],
  )

/** A licence that people can show on their phone. */
export interface Licence {
  code: string
  name?: string
  coverImageUrl?: string
}

export const requestIcList = () =>
  orEmpty(staticClient.get<Licence[]>('/json/service/icList.json'), [])

/** Where the reader proves who they are before a licence shows. */
export const requestIcDetail = (appCode: string) =>
  signedClient.get<ApiResponse<{ authUrl?: string }>>('/serviceapi/api/service/zeb/face-auth', {
    appCode,
  })
