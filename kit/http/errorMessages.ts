import { toast } from '../ui/toast'
import { isLost, type HttpFailure } from './index'

// Default error messages, for errors without a message from the server or from the page.

export const NOT_DONE = '操作失败，请稍后重试'
export const NO_ANSWER = '网络不给力，请稍后重试'
export const NOT_LOADED = '加载失败，请检查网络'
const NOT_SERVED = '加载失败，请稍后重试'
export const NOT_UPLOADED = '上传失败，请稍后重试'
export const CANNOT_OPEN = '暂时无法打开，请稍后重试'
/** The response was lost, and the server can't be asked whether the request arrived. */
export const MAYBE_DONE = '没有收到答复，可能已经提交成功'
export const HOST_SILENT = '客户端没有响应，请稍后重试'

/** Returns the text to show in place of data that failed to load. */
export function loadErrorMessage({ msg, response, status }: HttpFailure = {}) {
  return msg || (response || status !== undefined ? NOT_SERVED : NOT_LOADED)
}

/** `errorMessage` that distinguishes a lost response from a rejection. */
export const defaultErrorMessage = (error: HttpFailure) => (isLost(error) ? NO_ANSWER : NOT_DONE)

/** `errorMessage` for a submission without `wasReceived`: after a network error it may have arrived. */
export const unknownOutcomeMessage = (error: HttpFailure) =>
  isLost(error) && !error.response ? MAYBE_DONE : NOT_DONE

/** Shows why an action of the user failed. Don't use it for data that loads by itself. */
export const toastError = ({ msg }: HttpFailure, defaultMessage = NOT_DONE) =>
  toast(msg || defaultMessage)
