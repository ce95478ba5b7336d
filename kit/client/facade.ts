import type { QvBridge } from '../host'
import type { CipherSettings } from './cipher'
import { inTime, VelmorClient } from './service'
import { signParams, type ClientState } from './sign'

/**
 * Fills the client state. An app mounts when this settles, which it does soon whatever the host
 * does; a request that must not leave unsigned awaits `stateInit` of `VelmorClient` as well.
 */
export async function defineInitState(options: { qv: QvBridge; getClientSign: CipherSettings }) {
  VelmorClient.init({ qv: options.qv, clientSign: options.getClientSign })
  await inTime(VelmorClient.useState()).catch((error) => console.error(error))
}

/** A value of the client state by its name, or the whole state. */
export function useInitialState(): ClientState
export function useInitialState<Name extends keyof ClientState>(name: Name): ClientState[Name]
export function useInitialState(name?: keyof ClientState) {
  return name ? VelmorClient.state[name] : VelmorClient.state
}

/** Signs at once, with what is known of the client state. */
export const ClientSign = {
  getSignRequestParams: (params: object = {}) => signParams(params, VelmorClient.state),
}
