import { circleHttp } from '#http'

/** What is published under an address. */
export const getJsonData = <File>(url: string, { refresh = false } = {}) =>
  circleHttp.get<File>(url, undefined, { custom: { isFile: true, refresh } })
