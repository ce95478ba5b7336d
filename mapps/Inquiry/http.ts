import { VelmorClient } from 'kit/client'
import { digest } from 'kit/crypto'
import { isInHost } from 'kit/env'
import {
  createHttp,
  timeMark,
  whenVisible,
  type Fields,
  type HttpCall,
  type HttpFailure,
  type Step,
} from 'kit/http'
import { centre } from 'kit/signedRequest'
import { toast } from 'kit/toast'

/** Adds what the inquiry's servers ask of every call, whatever the caller says. */
export async function getAppSignParams(params: Fields = {}) {
  const { siteId, clientSign } = await VelmorClient.useState({ awaitUser: false })
  const signed: Record<string, unknown> = {
    ...params,
    siteId: isInHost() ? siteId : import.meta.env.VITE_INQUIRY_SITE,
    currentTimeMillis: Date.now(),
  }
  if (isInHost()) signed.signature = digest([...Object.values(signed), clientSign.sign])
  return signed
}

/** Within ten seconds everybody asks for the same address, so that caches answer. */
const files: Step = (call) => {
  if (!call.custom?.isJson) return
  call.query = { t: timeMark(10) }
  return 'send'
}

/** Only some calls name the reader, whom the host may still have to tell. Nobody is an empty text. */
const named: Step = async (call) => {
  if (!call.custom?.asReader) return
  const { userId } = await VelmorClient.useState()
  const part = call.method === 'GET' ? 'query' : 'body'
  call[part] = { ...call[part], userId }
}

const signed: Step = async (call) => {
  const part = call.method === 'GET' ? 'query' : 'body'
  call[part] = await getAppSignParams(call[part])
}

/** Throws what a server refused; published files have no status. */
function settle(body: unknown) {
  if (typeof body === 'string') throw new Error('No data but a text')
  const { status } = Object(body)
  if (status && Number(status) !== 200) throw body
  return body
}

/** Sends every request of the inquiry. Its calls never throw. */
export const inquiryHttp = createHttp({
  timeout: 60_000,
  headers: {
    'content-type': 'application/x-www-form-urlencoded',
    'x-requested-with': isInHost() ? undefined : 'XMLHttpRequest',
  },
  steps: [whenVisible, centre, files, named, signed],
  settle,
})

export const AS_JSON: Partial<HttpCall> = { headers: { 'content-type': 'application/json' } }

/** For calls that say who asks. */
export const AS_READER: Partial<HttpCall> = { custom: { asReader: true } }

/** Says why something that the reader wanted was not done. What loads by itself fails in silence. */
export const tellFailure = ({ msg }: HttpFailure) => toast(msg || '操作失败，请稍后再试')
