import { defaultErrorMessage } from 'kit/http/errorMessages'

/** Messages for submissions to the member service, which sends its own text with a success. */
export const MEMBER_SERVICE_MESSAGES = {
  successMessage: (serverMessage?: string) => serverMessage || '操作成功',
  errorMessage: defaultErrorMessage,
}
