import { apiClient } from '#http'

/** What a media centre publishes about itself. */
export interface SiteInfo {
  id: string
  name: string
  logo: string
  /** What the site says about itself. */
  description?: string
  /** Address of the site's own web pages. */
  domain: string
  /** Secret that signs every request. */
  apiSign: string
  topNewsInfo?: { defaultChannel?: { defaultCode: string; defaultId: string } }
  appStyle?: { a4?: unknown }
}

export const getSiteInfo = () => apiClient.get<SiteInfo>('/json/config/site.sitejson')

/** How the host app itself is laid out. */
export const getAppTemplate = () =>
  apiClient.post<Record<string, unknown>>('/configapi/api/config/appTpl/getClienttplData')
