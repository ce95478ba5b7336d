import { digest } from '../crypto/md5'

/** What only the host knows. */
export interface ClientState {
  siteId: string
  /** Empty when nobody is logged in. */
  userId: string
  /** In pixels. */
  statusBarHeight: number
  /** The secret that signs requests, and the base address of the site's servers. */
  clientSign: { sign: string; subDomain: string; siteId?: string }
}

export type SignedParams = Record<string, unknown> & {
  currentTimeMillis: number
  signature?: string
}

/** The parameters with what the servers ask of every request. Where there is no secret, unsigned. */
export function signParams(params: object, { userId, siteId, clientSign }: ClientState) {
  const signed: SignedParams = {
    ...params,
    ...(userId && { userId }),
    ...(siteId && { siteId }),
    currentTimeMillis: Date.now(),
  }
  if (clientSign.sign) signed.signature = digest([...Object.values(signed), clientSign.sign])
  return signed
}
