import type { ListResponse } from 'kit/api/responses'
import type { PageAssembly } from '#assembly'
import { getPublishedList, segment, staticClient } from '#http'
import { lesseeCode } from '#tenant'

/** The page that an operator composed under this code. */
export const getDecorationPageJson = (code: string) =>
  staticClient.get<PageAssembly>(`/json/page-composer/${segment(code)}/assembly_content.json`)

/** Where a micro-app has its pages. */
export const getServeUrl = (appCode: string) =>
  staticClient.get<{ appUrl?: string }>(`/applet/app/${segment(appCode)}/json/app.json`)

/** Fetches the list at an address that an operator entered: a file, or a server in its place. */
export async function getJsonData<List extends ListResponse<unknown>>(
  url: string,
  params?: object,
) {
  const answer = await getPublishedList<List>(url, params, {
    headers: { lesseecode: lesseeCode.value || undefined },
  })
  if (!answer[0]) console.warn('fetchJsonData: 响应为空', url)
  return answer
}
