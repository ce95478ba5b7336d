import { toast } from '../ui/toast'
import { isOutcomeUnknown, type HttpError } from './index'

// Default messages, for errors without a message from the server or the page.

export const ACTION_FAILED = '操作失败，请稍后重试'
export const NETWORK_ERROR = '网络不给力，请稍后重试'
export const LOAD_FAILED = '加载失败，请检查网络'
const SERVER_ERROR = '加载失败，请稍后重试'
export const UPLOAD_FAILED = '上传失败，请稍后重试'
export const CANNOT_OPEN = '暂时无法打开，请稍后重试'
/**
 * Shown after a submission without a response, if the app can't check whether the server received the data.
 */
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
 * For submissions about which the app can't ask the server again. Returns a message that the submission may
 * have succeeded if there was no response, and otherwise that it has failed.
 */
export const unknownOutcomeMessage = (error: HttpError) =>
  isOutcomeUnknown(error) && !error.response ? OUTCOME_UNKNOWN : ACTION_FAILED

/**
 * Shows a toast after an action of the user has failed: the server's message, or else `defaultMessage`. For
 * data that loads by itself, show `loadErrorMessage` in place of the data instead.
 */
export const toastError = ({ msg }: HttpError, defaultMessage = ACTION_FAILED) =>
  toast(msg || defaultMessage)
