import { defaultErrorMessage } from 'kit/http/errorMessages'

/** Messages for requests to the member service, in case the server sends none. */
export const MEMBER_SERVICE_MESSAGES = {
  successMessage: (serverMessage?: string) => serverMessage || '操作成功',
  errorMessage: defaultErrorMessage,
}
