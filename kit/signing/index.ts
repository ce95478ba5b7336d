export { ClientSignCipher, type CipherSettings } from './cipher'
export { ClientSign, defineInitState, useInitialState } from './initState'
export { VelmorClient, type ClientOptions } from './client'
export type { ClientState, SignedParams } from './signParams'
