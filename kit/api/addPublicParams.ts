import { promisify, callNative, withHostTimeout, retryIfSilent } from '../host/callNative'
import type { Fields } from '../http'

/**
 * Lets the host app add to `params` what its servers expect in every request, and sign the result. Resolves
 * to `undefined` if the host can't do it. Rejects if the host doesn't answer in time.
 */
export function addPublicParams(params: Fields = {}): Promise<Fields | undefined> {
  const callHost = () =>
    promisify<Fields | undefined>((success) =>
      callNative({ actionName: 'getApiPublicUnParams', parameters: { data: params }, success }),
    )
  return withHostTimeout(retryIfSilent(callHost))
}
