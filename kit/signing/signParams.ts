import { hashValues } from '../crypto/md5'

/** Data from the host app about the edition, the user and the phone. */
export interface ClientState {
  siteId: string
  /** '' for a guest. */
  userId: string
  /** Height of the phone's status bar in px. */
  statusBarHeight: number
  /** `sign` is the secret with which requests are signed, `subDomain` the base URL of the edition's servers. */
  clientSign: { sign: string; subDomain: string; siteId?: string }
}

export type SignedParams = Record<string, unknown> & {
  currentTimeMillis: number
  signature?: string
}

/** Adds the parameters that the servers expect in every request. Without a client sign, adds no signature. */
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
