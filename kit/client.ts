export { ClientSignCipher, type CipherSettings } from './client/cipher'
export { ClientSign, defineInitState, useInitialState } from './client/facade'
export { VelmorClient, type ClientOptions } from './client/service'
export type { ClientState, SignedParams } from './client/sign'
