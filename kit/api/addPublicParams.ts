import { promisify, callNative, withHostTimeout, retryIfSilent } from '../host/callNative'
import type { Fields } from '../http'

/**
 * Lets the host app add its own parameters and a signature to the parameters of a request. Resolves to
 * `undefined` if the host returns nothing. Rejects if the host doesn't respond in time.
 */
export function addPublicParams(params: Fields = {}): Promise<Fields | undefined> {
  const callHost = () =>
    promisify<Fields | undefined>((success) =>
      callNative({ actionName: 'getApiPublicUnParams', parameters: { data: params }, success }),
    )
  return withHostTimeout(retryIfSilent(callHost))
}
