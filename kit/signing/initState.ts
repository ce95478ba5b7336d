import { waitBriefly } from '../host'
import type { CipherSettings } from './cipher'
import { VelmorClient, type ClientOptions } from './client'
import { signParams, type ClientState } from './signParams'

/**
 * Loads the client state at the start of an app. Resolves after 3 s at the latest, even if the host doesn't
 * answer or the state can't be loaded, so that the app can be mounted. Requests that need the state await
 * `VelmorClient.useState()`.
 */
export async function defineInitState({
  getClientSign,
  ...options
}: Omit<ClientOptions, 'clientSign'> & { getClientSign: CipherSettings }) {
  VelmorClient.init({ siteIdSource: 'clientSign', ...options, clientSign: getClientSign })
  await waitBriefly(VelmorClient.useState()).catch((error) => console.error(error))
}

/** Returns the current client state, or one of its fields. */
export function useInitialState(): ClientState
export function useInitialState<Name extends keyof ClientState>(name: Name): ClientState[Name]
export function useInitialState(name?: keyof ClientState) {
  return name ? VelmorClient.state[name] : VelmorClient.state
}

/** Signs parameters with the current client state, without waiting for the host. */
export const ClientSign = {
  getSignRequestParams: (params: object = {}) => signParams(params, VelmorClient.state),
}
