import { toast } from '../ui/toast'
import { isOutcomeUnknown, type HttpError } from './index'

// Default error messages, for errors without a message from the server or from the page.

export const ACTION_FAILED = '操作失败，请稍后重试'
export const NETWORK_ERROR = '网络不给力，请稍后重试'
export const LOAD_FAILED = '加载失败，请检查网络'
const SERVER_ERROR = '加载失败，请稍后重试'
export const UPLOAD_FAILED = '上传失败，请稍后重试'
export const CANNOT_OPEN = '暂时无法打开，请稍后重试'
/** The response was lost, and the server can't be asked whether the request arrived. */
export const OUTCOME_UNKNOWN = '没有收到答复，可能已经提交成功'
export const HOST_NOT_RESPONDING = '客户端没有响应，请稍后重试'

/** Returns the text to show in place of data that failed to load. */
export function loadErrorMessage({ msg, response, status }: HttpError = {}) {
  return msg || (response || status !== undefined ? SERVER_ERROR : LOAD_FAILED)
}

/** `errorMessage` that distinguishes a lost response from a rejection. */
export const defaultErrorMessage = (error: HttpError) =>
  isOutcomeUnknown(error) ? NETWORK_ERROR : ACTION_FAILED

/** `errorMessage` for a submission without `wasReceived`: after a network error it may have arrived. */
export const unknownOutcomeMessage = (error: HttpError) =>
  isOutcomeUnknown(error) && !error.response ? OUTCOME_UNKNOWN : ACTION_FAILED

/** Shows why an action of the user failed. Don't use it for data that loads by itself. */
export const toastError = ({ msg }: HttpError, defaultMessage = ACTION_FAILED) =>
  toast(msg || defaultMessage)
