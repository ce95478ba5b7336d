import { parsePublishedFile, throwIfRejected } from 'kit/api/responses'
import { setSiteBaseUrl } from 'kit/api/signedRequest'
import { hashValues } from 'kit/crypto/md5'
import {
  createHttp,
  cacheTimestamp,
  waitUntilVisible,
  type HttpCall,
  type Interceptor,
} from 'kit/http'
import type { SiteInfo } from '#api/global'
import type { SiteConfig } from '#editions'
import type { h5TokenManager } from '#h5Token'

const FORM = 'application/x-www-form-urlencoded'
const JSON_TEXT = 'application/json; charset=UTF-8'

/** What the rules below need to know of the app. Those who know it send requests themselves. */
interface App {
  /** Nothing when it can't be loaded. */
  getSiteInfo: () => Promise<SiteInfo | undefined>
  /** Settings of the edition, known with the site information. */
  getSiteConfig: () => SiteConfig | undefined
  getDeviceId: () => string
  getUserId: () => string | undefined
  getTokenManager: () => Promise<typeof h5TokenManager>
}

let app: App

/** To be called once, before the first request. */
export const connectRequests = (known: App) => {
  app = known
}

async function getEdition() {
  await app.getSiteInfo()
  return app.getSiteConfig()
}

const holds = ({ url }: HttpCall, ...names: string[]) => names.some((name) => url.includes(name))

/** Remembers who sends something: another user may log in while the request waits in the background. */
const rememberSender: Interceptor = (call) => {
  if (call.method === 'POST') call.custom = { senderId: app.getUserId(), ...call.custom }
}

/** The marketing platform is a server of its own. */
const marketing: Interceptor = (call) => {
  if (!holds(call, '/baseapi/uvapi', '/venueclientapi/uvapi')) return
  call.baseUrl = import.meta.env.VITE_MARKET_API
  call.headers.lesseecode = 'vandemir'
  call.headers['content-type'] = JSON_TEXT
  return 'send'
}

const jsonBody: Interceptor = (call) => {
  if (!holds(call, '/liveapi/live', '/translationapi', '/recommendapi', '/feedback/list')) return
  call.headers['content-type'] = JSON_TEXT
}

/** Editions on servers of their own have their lives on our media platform. */
const live: Interceptor = async (call) => {
  if (!holds(call, '/liveapi/live')) return
  const edition = await getEdition()
  if (!edition?.ALONE) return
  call.baseUrl = import.meta.env.VITE_MEDIA_PLATFORM
  call.query = { ...call.query, siteId: edition.MEDIA_ID }
  return 'send'
}

/** Brings a token of its own. */
const cloudLogin: Interceptor = (call) => (holds(call, '/getCloudLoginUrl') ? 'send' : undefined)

/** Gets a token for whoever asks; who comes after them must not act in their place. */
async function takeToken({ getH5Token }: typeof h5TokenManager) {
  const reader = app.getUserId()
  const token = await getH5Token()
  if (reader && reader !== app.getUserId()) throw new Error('Somebody else has logged in')
  return token
}

/** Only a path that begins so gets the token, whatever ids or addresses hold. */
const liveProduction: Interceptor = async (call) => {
  if (!call.url.startsWith('/mediaApi')) return
  try {
    const tokens = await app.getTokenManager()
    call.headers.zstoken = await takeToken(tokens)
    call.baseUrl = tokens.getZhiboBaseUrl()
  } catch (error) {
    console.error('获取 token 失败:', error)
    throw error
  }
  call.headers['content-type'] = 'application/json'
  return 'send'
}

const newspaper: Interceptor = async (call) => {
  if (!holds(call, 'epaper/json')) return
  const edition = await getEdition()
  if (edition) call.baseUrl = edition.BASE_URL
}

/** Published files, which caches keep for ten seconds. */
const staticJson: Interceptor = (call) => {
  if (!holds(call, '/json')) return
  call.query = { ...call.query, _tamp: cacheTimestamp(10) }
  return 'send'
}

/** Adds what the site's servers ask of every request. `noUserId` leaves out who is logged in. */
export async function signParams(params: object, custom: HttpCall['custom'] = {}) {
  const site = await app.getSiteInfo()
  if (!site) throw new Error('A request can only be signed with the site information')
  const signed: Record<string, unknown> = { appId: app.getDeviceId(), ...params }
  signed.siteId ||= site.id
  signed.userId ||= (!custom.noUserId && (custom.senderId || app.getUserId())) || ''
  signed.currentTimeMillis = Date.now()
  signed.signature = hashValues([...Object.values(signed), site.apiSign])
  return signed
}

const signed: Interceptor = async (call) => {
  if (call.query) call.query = await signParams(call.query, call.custom)
  if (call.body) call.body = await signParams(call.body, call.custom)
}

/**
 * Throws what a server refused. Some services tell it in a way of their own, which their calls name:
 * `hasCode` by a `code`, and `saysNumber` by a status that stands for a success as a number alone.
 * Where `isBare` says that an answer is the record alone, nothing stands for one that there isn't, and a
 * status beside an `id` is that of the record.
 * Published files tell nothing of the kind: a status that they hold is that of their subject.
 */
function judge(body: unknown, call: HttpCall) {
  const { hasCode, saysNumber, isBare } = call.custom ?? {}
  if (holds(call, '/json')) return parsePublishedFile(body)
  const { id, status, code } = Object(body)
  if (isBare && (!body || id)) return body || {}
  if (saysNumber && status === '200') throw body
  return throwIfRejected(hasCode && code ? { ...Object(body), status: code } : body)
}

/** What a new token can't be had without; waiting for one there would never end. */
const TOKEN_CALLS = ['/site.sitejson', '/api/mbkt/login', '/getCloudLoginUrl']

/** A server that answers 406 wants a new token. */
async function renewTokenOnce(body: unknown, call: HttpCall, resend: () => Promise<unknown>) {
  const isExpired = String(Object(body).status) === '406'
  if (!isExpired || holds(call, ...TOKEN_CALLS)) return body
  try {
    const tokens = await app.getTokenManager()
    tokens.clearToken(call.headers.zstoken)
    await takeToken(tokens)
    return await resend()
  } catch (error) {
    console.error('重新获取token或重试请求失败:', error)
    throw error
  }
}

/** Sends every request of the app. Its calls never throw; what a server refused is a failure. */
export const apiClient = createHttp({
  timeout: 30_000,
  headers: { 'x-requested-with': 'XMLHttpRequest', 'content-type': FORM },
  withCredentials: true,
  interceptors: [
    rememberSender,
    waitUntilVisible,
    marketing,
    setSiteBaseUrl,
    jsonBody,
    live,
    cloudLogin,
    liveProduction,
    newspaper,
    staticJson,
    signed,
  ],
  parseResponse: async (body, call, resend) =>
    judge(await renewTokenOnce(body, call, resend), call),
})

/** Files go straight to the edition's own server, where it has one. */
const ownServer: Interceptor = async (call) => {
  const edition = await getEdition()
  if (edition) call.baseUrl = edition.SUB_DOMAIN
  else await setSiteBaseUrl(call)
}

export const uploadClient = createHttp({
  timeout: 60_000,
  interceptors: [ownServer, signed],
  parseResponse: throwIfRejected,
})

/** Fetches published files by their full address. Other origins may refuse them to calls with cookies. */
export const fileClient = createHttp({
  timeout: 30_000,
  interceptors: [waitUntilVisible, setSiteBaseUrl, staticJson],
  parseResponse: parsePublishedFile,
})
