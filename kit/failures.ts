import { isLost, type HttpFailure } from './http'
import { toast } from './toast'

// What people read when something fails and nobody has better words for it. A page says it in these,
// unless it has a sentence of its own for what was tried.

export const NOT_DONE = '操作失败，请稍后重试'
export const NO_ANSWER = '网络不给力，请稍后重试'
export const NOT_LOADED = '加载失败，请检查网络'
const NOT_SERVED = '加载失败，请稍后重试'
export const NOT_UPLOADED = '上传失败，请稍后重试'
export const CANNOT_OPEN = '暂时无法打开，请稍后重试'
/** Of something sent whose answer was lost, where nothing can tell whether it has arrived. */
export const MAYBE_DONE = '没有收到答复，可能已经提交成功'
export const HOST_SILENT = '客户端没有响应，请稍后重试'

/** What stands in place of data: the server's own reason, if it gives one. */
export function whyNotLoaded({ msg, response, status }: HttpFailure = {}) {
  return msg || (response || status !== undefined ? NOT_SERVED : NOT_LOADED)
}

/** For what has no better words: whether it was refused, or nobody answered. */
export const usualFailure = (error: HttpFailure) => (isLost(error) ? NO_ANSWER : NOT_DONE)

/** The same of something sent that nobody can look up: without any answer it may have arrived. */
export const unsureFailure = (error: HttpFailure) =>
  isLost(error) && !error.response ? MAYBE_DONE : NOT_DONE

/** Says why something that the reader wanted was not done. What loads by itself fails in silence. */
export const tellFailure = ({ msg }: HttpFailure, otherwise = NOT_DONE) => toast(msg || otherwise)
