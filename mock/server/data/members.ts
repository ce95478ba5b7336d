import { createHash } from 'node:crypto'
import { accounts, newcomer } from '../../accounts.ts'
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
  /** 1 once somebody has shown who they are. */
  verifyState: number
  occupation: string
  hobby: string
  /** 1 while the editors haven't seen the new portrait or name, which only the owner is shown. */
  headimgStatus: number
  headimgUnaudit: string
  usernameStatus: number
  usernameUnaudit: string
}

const BLANK = {
  username: '',
  phone: '',
  headimg: '',
  sex: 0,
  comment: '',
  background: '',
  digest: '',
  mediaId: '',
  verifyState: 0,
  occupation: '',
  hobby: '',
  headimgStatus: 0,
  headimgUnaudit: '',
  usernameStatus: 0,
  usernameUnaudit: '',
}

const digestOf = (password: string) => createHash('md5').update(password).digest('hex')

/** Address of a phone owner's own portrait. */
export const portraitOf = (face: string) => `https://static.velmor.example/portraits/${face}.svg`

const [lin, chen] = accounts

/** What phone owners told more. */
const TOLD: Record<string, Partial<Member>> = {
  [lin!.id]: { verifyState: 1, occupation: '教师', hobby: '旅行户外、美食佳饮' },
}

/** Editions where somebody waits for the editors from the start. */
const SLOW = ['torvan', 'harvek', 'galder']
const WAITING: Record<string, Partial<Member>> = {
  [chen!.id]: {
    headimgStatus: 1,
    headimgUnaudit: picture('portrait/man', 'new', 120, 120),
    usernameStatus: 1,
    usernameUnaudit: '志远在路上',
  },
}

const known = ({ host }: Edition): Member[] => [
  ...accounts.map(({ id, name, phone, password, face, sex, mediaId }) => ({
    ...BLANK,
    id,
    phone,
    sex,
    mediaId,
    ...TOLD[id],
    ...(SLOW.includes(host) && WAITING[id]),
    username: name,
    headimg: portraitOf(face),
    digest: password && digestOf(password),
  })),
  { ...BLANK, id: newcomer.id },
]

/** Everybody who has an account at an edition. */
export const membersOf = perEdition(known)

/** What a phone owner begins with: much, little or nothing, in the order of the accounts. */
export const beginningOf = (userId: string, amounts: number[]) =>
  amounts[accounts.findIndex(({ id }) => id === userId)] ?? 0

export const findMember = (site: Edition, id: unknown) =>
  membersOf(site).find((member) => member.id === id)

export const findByPhone = (site: Edition, phone: unknown) =>
  membersOf(site).find((member) => member.phone && member.phone === phone)

/** Somebody new, whom only a phone number is known of. */
export function register(site: Edition, phone: string) {
  const id = idOf(`${site.siteId}/${phone}`)
  const member: Member = {
    ...BLANK,
    id,
    phone,
    username: `用户${phone.slice(-4)}`,
    headimg: picture('portrait/woman', phone, 120, 120),
  }
  membersOf(site).push(member)
  return member
}

/** Shows a new portrait or name to its owner alone, until the editors let it pass. */
export function propose(member: Member, { headimg, username }: Partial<Member>) {
  if (headimg && headimg !== member.headimg) {
    Object.assign(member, { headimgStatus: 1, headimgUnaudit: headimg })
  }
  if (username && username !== member.username) {
    Object.assign(member, { usernameStatus: 1, usernameUnaudit: username })
  }
}

/** The editors let everything pass that waits for them. */
export function approveAll(site: Edition) {
  for (const member of membersOf(site)) {
    const { headimgUnaudit, usernameUnaudit } = member
    member.headimg = headimgUnaudit || member.headimg
    member.username = usernameUnaudit || member.username
    Object.assign(member, { headimgStatus: 0, headimgUnaudit: '' })
    Object.assign(member, { usernameStatus: 0, usernameUnaudit: '' })
  }
}
