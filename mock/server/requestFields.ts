import type { Fields } from './requestBody.ts'
import { Rejection, type MockRequest, type Handler } from './server.ts'
import { requireSignature } from './signature.ts'

/** Returns all parameters of a request: query string, form and JSON body. */
export const fieldsOf = ({ query, form, json }: MockRequest): Fields => ({
  ...query,
  ...form,
  ...json,
})

/** Returns the id of the logged-in user, or `''` for a guest. */
export const userIdOf = (request: MockRequest) => String(fieldsOf(request).userId ?? '')

/** Returns the id under which likes are saved: the user's id, or the phone's id for a guest. */
export const likerIdOf = (request: MockRequest) =>
  userIdOf(request) || String(fieldsOf(request).appId)

/**
 * Rejects requests in which one of the fields is missing. Fields may be empty.
 *
 * @param names names of the fields, separated by spaces
 */
export const requireFields =
  (names: string, handler: Handler): Handler =>
  (request) => {
    const missingName = names.split(' ').find((name) => !(name in fieldsOf(request)))
    return missingName ? new Rejection(`缺少参数 ${missingName}`) : handler(request)
  }

/** Like `requireFields`, but also rejects requests without a valid signature. */
export const requireSignedFields = (names: string, handler: Handler) =>
  requireSignature(requireFields(names, handler))

/** Rejects requests of guests. */
export const requireLogin =
  (handler: Handler): Handler =>
  (request) =>
    userIdOf(request) ? handler(request) : new Rejection('请先登录')
