import { accounts as people } from '../accounts'

/** People whose phone this can be. */
export const accounts = people.map(({ face, ...account }) => ({
  ...account,
  portrait: `${location.origin}/portraits/${face}.svg`,
}))
export type Account = (typeof accounts)[number]

/** The name, if an account has it or if it is nobody's: empty. */
export function knownName(name: string) {
  if (name && !accounts.some((one) => one.name === name)) throw new Error(`No account ${name}`)
  return name
}
