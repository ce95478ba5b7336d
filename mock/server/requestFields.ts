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

/** Returns who likes something: the user's id, or the phone's id for a guest. */
export const likerIdOf = (request: MockRequest) =>
  userIdOf(request) || String(fieldsOf(request).appId)

/**
 * Rejects requests without one of the fields. They may be empty.
 *
 * @param names names of the fields, separated by spaces
 */
export const requireFields =
  (names: string, handler: Handler): Handler =>
  (request) => {
    const missing = names.split(' ').find((name) => !(name in fieldsOf(request)))
    return missing ? new Rejection(`缺少参数 ${missing}`) : handler(request)
  }

/** `requireFields` for requests that must be signed, too. */
export const requireSignedFields = (names: string, handler: Handler) =>
  requireSignature(requireFields(names, handler))

/** Rejects requests of guests. */
export const requireLogin =
  (handler: Handler): Handler =>
  (request) =>
    userIdOf(request) ? handler(request) : new Rejection('请先登录')
