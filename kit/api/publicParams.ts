import { promisify, callNative, withHostTimeout, retryIfSilent } from '../host/call'
import type { Fields } from '../http'

/**
 * Has the host complete a record with what its servers ask of every call, and sign it. Gives nothing
 * when it can't, and rejects when it keeps silent.
 */
export function completeByHost(data: Fields = {}): Promise<Fields | undefined> {
  const complete = () =>
    promisify<Fields | undefined>((success) =>
      callNative({ actionName: 'getApiPublicUnParams', parameters: { data }, success }),
    )
  return withHostTimeout(retryIfSilent(complete))
}
