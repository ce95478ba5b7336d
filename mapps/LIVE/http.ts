import { throwIfRejected } from 'kit/api/responses'
import { setSiteBaseUrl } from 'kit/api/signedRequest'
import { isInHost } from 'kit/host/env'
import {
  createHttp,
  cacheTimestamp,
  type HttpCall,
  type HttpError,
  type Interceptor,
} from 'kit/http'
import { VelmorClient } from 'kit/signing'
import { toast } from 'kit/ui/toast'
import { globalData, isInApp } from '#globalData'

/** Files may lie anywhere; nobody there learns who asks. */
const isElsewhere = ({ url }: HttpCall) => /^([a-z][a-z\d+.-]*:)?\/\//i.test(url)

/** Where the host has asked for the page, its servers know who speaks. */
const browserMark: Interceptor = (call) => {
  if (!isInHost() || globalData.outLink) call.headers['x-requested-with'] = 'XMLHttpRequest'
}

/** Viewers from outside ask the servers that published the page. */
const ownServers: Interceptor = async (call) => {
  if (!globalData.outLink) await setSiteBaseUrl(call)
}

/** What all lives share lies at the platform. */
const platform: Interceptor = (call) => {
  if (call.url.startsWith('/json/live/virtualUser')) call.baseUrl = import.meta.env.VITE_LIVE_SERVER
}

/** Within ten seconds all viewers ask for the same address, so that caches answer. */
const files: Interceptor = (call) => {
  if (!call.custom?.isFile) return isElsewhere(call) ? 'send' : undefined
  const name = isInApp() ? 'liveTempClient' : 'liveTemp'
  call.query = { [name]: call.custom.refresh ? Date.now() : cacheTimestamp(10) }
  return 'send'
}

/** Moderators are known by their key. */
const moderator: Interceptor = (call) => {
  if (!call.url.startsWith('/mediaApi/')) return
  call.headers.zstoken = globalData.mbktToken || undefined
  return 'send'
}

const partner: Interceptor = (call) => {
  call.headers.thirdtoken = globalData.thirdToken || undefined
}

const signed: Interceptor = async (call) => {
  if (globalData.outLink) return
  const part = call.method === 'GET' ? 'query' : 'body'
  call[part] = await VelmorClient.getSignRequestParams(call[part])
}

/** Says what a server refused, unless the caller asks for silence. */
function settle(body: unknown, { custom }: HttpCall) {
  try {
    return throwIfRejected(body)
  } catch (refusal) {
    const { msg } = refusal as HttpError
    if (msg && !custom?.customToast) toast(msg)
    throw refusal
  }
}

/** Sends every request of the room. */
export const liveRequest = createHttp({
  timeout: 60_000,
  interceptors: [browserMark, ownServers, platform, files, moderator, partner, signed],
  parseResponse: settle,
})

/** Loads a published JSON file. Its URL comes from the live stream's data or from another file. */
export const getJsonData = <File>(url = '', { refresh = false } = {}) =>
  liveRequest.get<File>(url, undefined, { custom: { isFile: true, refresh } })

/** Returns the `data` field of a published JSON file, or `undefined` if the file can't be loaded. */
export async function getFileData<Data>(url?: string, refresh = false): Promise<Data | undefined> {
  if (!url) return
  const [file] = await getJsonData<{ data?: Data }>(url, { refresh })
  return file?.data
}

/**
 * Returns the list in the `data` field of a published JSON file, or `undefined` if the file can't be loaded. An
 * empty list may have no URL, or a file without `data`.
 */
export async function getFileList<Row>(url?: string, refresh = false): Promise<Row[] | undefined> {
  if (!url) return []
  const [file] = await getJsonData<{ data?: Row[] }>(url, { refresh })
  return file && (file.data ?? [])
}
