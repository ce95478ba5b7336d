import {
  promisify,
  HostTimeoutError,
  retryIfSilent,
  type QvBridge,
  type EncryptedClientSign,
} from '../host'
import { isInHost } from '../host/env'

/** How to decrypt the client sign. The host app encrypts it with the same key. */
export interface CipherSettings {
  /** AES key with 16 characters. */
  key: string
  /** Initialization vector with 16 characters. */
  offset: string
  /** Identifies a module, e.g. `live`. The host may return another client sign and site id for it. */
  moduleCode?: string
}

/** Loaded only when needed, because the tables of AES take long to set up. */
const loadAes = () => import('../crypto/aes')

/**
 * Gets the client sign from the host app and decrypts it. The client sign is the secret with which requests
 * to the servers of the edition are signed.
 */
export const ClientSignCipher = {
  async aesDecryptParams(encrypted: string, { key, offset }: CipherSettings): Promise<string> {
    if (!key || !offset) throw new Error('缺少加密相关配置')
    const { aesDecrypt } = await loadAes()
    return aesDecrypt(encrypted, key, offset)
  },

  /** Returns empty strings outside the host app. Rejects if the host has no client sign. */
  async getClientSign(qv: QvBridge, settings: CipherSettings) {
    if (!isInHost()) return { sign: '', subDomain: '' }
    const { moduleCode } = settings
    loadAes().catch(() => {}) // starts early, to be ready when the host answers
    const clientSign = await retryIfSilent(() =>
      promisify<EncryptedClientSign | undefined>((success) =>
        qv.getClientSign({ moduleCode, success }),
      ),
    )
    if (!clientSign?.cs) throw new HostTimeoutError()
    const { cs, subDomain, siteId } = clientSign
    return { sign: await ClientSignCipher.aesDecryptParams(cs, settings), subDomain, siteId }
  },
}
