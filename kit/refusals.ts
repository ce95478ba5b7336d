import type { HttpCall, HttpFailure } from './http'
import { toast } from './toast'

/** For `createHttp`: throws what a server refused. Published files have no status. */
export function throwRefusals(body: unknown) {
  if (!(body instanceof Object)) throw new Error('No data')
  const { status } = body as HttpFailure
  if (status && Number(status) !== 200) throw body
  return body
}

/** Says why something that the reader wanted was not done. What loads by itself fails in silence. */
export const tellFailure = ({ msg }: HttpFailure) => toast(msg || '操作失败，请稍后再试')

export const AS_FORM: HttpCall['headers'] = { 'content-type': 'application/x-www-form-urlencoded' }

export const AS_JSON: Partial<HttpCall> = { headers: { 'content-type': 'application/json' } }
