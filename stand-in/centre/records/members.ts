import { createHash } from 'node:crypto'
import { accounts } from '../../accounts.ts'
import type { Edition } from '../../editions.ts'
import { idOf, picture } from './common.ts'
import { perEdition } from './memory.ts'

export interface Member {
  id: string
  username: string
  phone: string
  headimg: string
  sex: number
  comment: string
  background: string
  /** Digest of the password; empty when there is none. */
  digest: string
  mediaId: string
}

const digestOf = (password: string) => createHash('md5').update(password).digest('hex')

/** Address of a phone owner's own portrait. */
export const portraitOf = (face: string) => `https://static.velmor.example/portraits/${face}.svg`

const known = (): Member[] =>
  accounts.map(({ id, name, phone, password, face, sex, mediaId }) => ({
    ...{ id, phone, sex, mediaId },
    username: name,
    headimg: portraitOf(face),
    comment: '',
    background: '',
    digest: password && digestOf(password),
  }))

/** Everybody who has an account at an edition. */
export const membersOf = perEdition(known)

/** What a phone owner begins with: much, little or nothing, in the order of the accounts. */
export const beginningOf = (userId: string, amounts: number[]) =>
  amounts[accounts.findIndex(({ id }) => id === userId)] ?? 0

export const findMember = (site: Edition, id: unknown) =>
  membersOf(site).find((member) => member.id === id)

export const findByPhone = (site: Edition, phone: unknown) =>
  membersOf(site).find((member) => member.phone === phone)

/** Somebody new, whom only a phone number is known of. */
export function register(site: Edition, phone: string) {
  const id = idOf(`${site.siteId}/${phone}`)
  const member: Member = {
    ...{ id, phone, sex: 0, comment: '', background: '', digest: '', mediaId: '' },
    username: `用户${phone.slice(-4)}`,
    headimg: picture('portrait/woman', phone, 120, 120),
  }
  membersOf(site).push(member)
  return member
}
