import { promisify, callNative, withHostTimeout, retryIfSilent } from '../host/callNative'
import type { Fields } from '../http'

/**
 * Lets the host app complete the parameters of a request to its servers and sign them. Resolves to
 * `undefined` if the host returns no parameters. Rejects if the host doesn't respond in time.
 */
export function addPublicParams(params: Fields = {}): Promise<Fields | undefined> {
  const callHost = () =>
    promisify<Fields | undefined>((success) =>
      callNative({ actionName: 'getApiPublicUnParams', parameters: { data: params }, success }),
    )
  return withHostTimeout(retryIfSilent(callHost))
}
