import { toast } from '../ui/toast'
import { isOutcomeUnknown, type HttpError } from './index'

// Messages for errors for which neither the server nor the page has a message.

export const ACTION_FAILED = '操作失败，请稍后重试'
export const NETWORK_ERROR = '网络不给力，请稍后重试'
export const LOAD_FAILED = '加载失败，请检查网络'
const SERVER_ERROR = '加载失败，请稍后重试'
export const UPLOAD_FAILED = '上传失败，请稍后重试'
export const CANNOT_OPEN = '暂时无法打开，请稍后重试'
/** There was no response, and no way to find out whether the server received the request. */
export const OUTCOME_UNKNOWN = '没有收到答复，可能已经提交成功'
export const HOST_NOT_RESPONDING = '客户端没有响应，请稍后重试'

/** Returns the message to show in place of data that failed to load. */
export function loadErrorMessage({ msg, response, status }: HttpError = {}) {
  return msg || (response || status !== undefined ? SERVER_ERROR : LOAD_FAILED)
}

/** Returns the message for a failed action: `ACTION_FAILED` if the server rejected it, else `NETWORK_ERROR`. */
export const defaultErrorMessage = (error: HttpError) =>
  isOutcomeUnknown(error) ? NETWORK_ERROR : ACTION_FAILED

/**
 * Returns the message for a failed submission if the app can't check whether the server received the data.
 * After a network error, the message says that the submission may have succeeded.
 */
export const unknownOutcomeMessage = (error: HttpError) =>
  isOutcomeUnknown(error) && !error.response ? OUTCOME_UNKNOWN : ACTION_FAILED

/**
 * Shows why an action of the user failed: the server's message, or else `defaultMessage`. Don't use it for
 * data that loads by itself.
 */
export const toastError = ({ msg }: HttpError, defaultMessage = ACTION_FAILED) =>
  toast(msg || defaultMessage)
