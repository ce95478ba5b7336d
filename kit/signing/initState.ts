import { waitBriefly } from '../host'
import type { CipherSettings } from './cipher'
import { VelmorClient, type ClientOptions } from './client'
import { signParams, type ClientState } from './signParams'

/**
 * Fills the client state. An app mounts when this settles, which it does soon whatever the host
 * does. So what needs the state later reads it then, and requests await `VelmorClient.useState()`.
 */
export async function defineInitState({
  getClientSign,
  ...options
}: Omit<ClientOptions, 'clientSign'> & { getClientSign: CipherSettings }) {
  VelmorClient.init({ siteFrom: 'clientSign', ...options, clientSign: getClientSign })
  await waitBriefly(VelmorClient.useState()).catch((error) => console.error(error))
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
