import type { CipherSettings } from './cipher'
import { inTime, VelmorClient, type ClientOptions } from './service'
import { signParams, type ClientState } from './sign'

/**
 * Fills the client state. An app mounts when this settles, which it does soon whatever the host
 * does; a request that must not leave unsigned awaits `stateInit` of `VelmorClient` as well.
 */
export async function defineInitState({
  getClientSign,
  ...options
}: Omit<ClientOptions, 'clientSign'> & { getClientSign: CipherSettings }) {
  VelmorClient.init({ ...options, clientSign: getClientSign })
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
