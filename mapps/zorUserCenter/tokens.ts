import { watch } from 'vue'
import { isUserKnown } from 'kit/user'
import { getStorage, removeStorage, setStorage } from 'kit/utils/storage'
import { reader } from '#reader'

const KEYS = {
  /** For the coins. */
  token: 'zorUserCenter_token',
  /** For the daily sign-in. */
  signToken: 'zorUserCenter_signToken',
  /** For the mall, with the code of its tenant. */
  utoken: 'zorUserCenter_utoken',
  lesseeCode: 'zorUserCenter_lesseeCode',
}
const OWNER = 'zorUserCenter_tokenOwner'

export type TokenName = keyof typeof KEYS

const isOwner = () => !!reader.value && getStorage(OWNER) === reader.value.id

/** A token of whoever reads; empty when there is none. */
export const getToken = (name: TokenName): string => (isOwner() ? getStorage(KEYS[name]) : '')

export const clearTokens = () => [OWNER, ...Object.values(KEYS)].forEach(removeStorage)

/** Keeps tokens for later windows. Those that come when somebody else reads already are dropped. */
export function keepTokens(ownerId: string, tokens: Partial<Record<TokenName, string>>) {
  if (ownerId !== reader.value?.id) return
  if (!isOwner()) clearTokens()
  setStorage(OWNER, ownerId)
  for (const name of Object.keys(tokens) as TokenName[]) {
    setStorage(KEYS[name], tokens[name] ?? '')
  }
}

// What is left of somebody else, or of nobody knows whom, goes.
watch([isUserKnown, reader], () => isUserKnown.value && !isOwner() && clearTokens(), {
  immediate: true,
})
