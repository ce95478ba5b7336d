import { hashValues } from '../crypto/md5'

/** Data about the site and the user that requests need. It comes from the host app. */
export interface ClientState {
  siteId: string
  /** '' for a guest. */
  userId: string
  /** In px. */
  statusBarHeight: number
  /** `sign` is the secret that signs requests, `subDomain` the base URL of the site's servers. */
  clientSign: { sign: string; subDomain: string; siteId?: string }
}

export type SignedParams = Record<string, unknown> & {
  currentTimeMillis: number
  signature?: string
}

/** Adds the parameters that the servers expect in every request. Without a secret there is no signature. */
export function signParams(params: object, { userId, siteId, clientSign }: ClientState) {
  const signed: SignedParams = {
    ...params,
    ...(userId && { userId }),
    ...(siteId && { siteId }),
    currentTimeMillis: Date.now(),
  }
  if (clientSign.sign) signed.signature = hashValues([...Object.values(signed), clientSign.sign])
  return signed
}
