import type { PageAssembly } from '#assembly'
import { listClient, segment, staticClient } from '#http'

/** The page that an operator composed under this code. */
export const getDecorationPageJson = (code: string) =>
  staticClient.get<PageAssembly>(`/json/page-composer/${segment(code)}/assembly_content.json`)

/** Where a micro-app has its pages. */
export const getServeUrl = (appCode: string) =>
  staticClient.get<{ appUrl?: string }>(`/applet/app/${segment(appCode)}/json/app.json`)

/** What is published under an address that an operator gave. */
export async function getJsonData<File>(url: string, params?: object) {
  const answer = await listClient.get<File>(url, params)
  if (!answer[0]) console.warn('fetchJsonData: 响应为空', url)
  return answer
}
