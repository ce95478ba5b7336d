import {
  promisify,
  HostTimeoutError,
  retryIfSilent,
  type QvBridge,
  type SealedClientSign,
} from '../host'
import { isInHost } from '../host/env'

/** Key and vector of the client sign, 16 characters each; the host holds the same pair. */
export interface CipherSettings {
  key: string
  offset: string
  /** Told to the host with the request. */
  moduleCode?: string
}

/** Its tables would hold up the start of every page, in the host or not. */
const loadAes = () => import('../crypto/aes')

/** Obtains and deciphers the client sign, the secret that signs a site's requests. */
export const ClientSignCipher = {
  async aesDecryptParams(sealed: string, { key, offset }: CipherSettings): Promise<string> {
    if (!key || !offset) throw new Error('缺少加密相关配置')
    const { aesDecrypt } = await loadAes()
    return aesDecrypt(sealed, key, offset)
  },

  async getClientSign(qv: QvBridge, settings: CipherSettings) {
    if (!isInHost()) return { sign: '', subDomain: '' }
    const { moduleCode } = settings
    loadAes().catch(() => {}) // while the host answers
    const sealed = await retryIfSilent(() =>
      promisify<SealedClientSign | undefined>((success) =>
        qv.getClientSign({ moduleCode, success }),
      ),
    )
    if (!sealed?.cs) throw new HostTimeoutError() // it answers, but knows none
    const { cs, subDomain, siteId } = sealed
    return { sign: await ClientSignCipher.aesDecryptParams(cs, settings), subDomain, siteId }
  },
}
