import { createHash } from 'node:crypto'
import { accounts, newcomer } from '../../accounts.ts'
import type { Edition } from '../../editions.ts'
import { hashId, imageUrl } from './common.ts'
import { oncePerEdition } from './oncePerEdition.ts'

/** A user of an edition. */
export interface User {
  id: string
  username: string
  phone: string
  headimg: string
  sex: number
  comment: string
  background: string
  /** MD5 digest of the password, or `''` if there is none. */
  digest: string
  /** Id of the user's media account, or `''`. */
  mediaId: string
  /** 1 if the user's identity has been verified. */
  verifyState: number
  occupation: string
  hobby: string
  /** 1 while the new portrait `headimgUnaudit` is under review. Meanwhile, others see the old one. */
  headimgStatus: number
  headimgUnaudit: string
  /** 1 while the new name `usernameUnaudit` is under review. Meanwhile, others see the old one. */
  usernameStatus: number
  usernameUnaudit: string
}

const EMPTY_USER = {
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

/**
 * Returns the URL of a portrait.
 *
 * @param name file name without its extension, as in `accounts`
 */
export const portraitUrl = (name: string) => `https://static.velmor.example/portraits/${name}.svg`

const [lin, chen] = accounts

/** Additional profile fields of some users, by user id. */
const PROFILES: Record<string, Partial<User>> = {
  [lin!.id]: { verifyState: 1, occupation: '教师', hobby: '旅行户外、美食佳饮' },
}

/** Subdomains of the editions in which a user starts with a new name and a new portrait under review. */
const EDITIONS_WITH_REVIEWS = ['torvan', 'harvek', 'galder']
const CHANGES_UNDER_REVIEW: Record<string, Partial<User>> = {
  [chen!.id]: {
    headimgStatus: 1,
    headimgUnaudit: imageUrl('portrait/man', 'new', 120, 120),
    usernameStatus: 1,
    usernameUnaudit: '志远在路上',
  },
}

const createUsers = ({ subdomain }: Edition): User[] => [
  ...accounts.map(({ id, name, phone, password, portrait, sex, mediaId }) => ({
    ...EMPTY_USER,
    id,
    phone,
    sex,
    mediaId,
    ...PROFILES[id],
    ...(EDITIONS_WITH_REVIEWS.includes(subdomain) && CHANGES_UNDER_REVIEW[id]),
    username: name,
    headimg: portraitUrl(portrait),
    digest: password && digestOf(password),
  })),
  { ...EMPTY_USER, id: newcomer.id },
]

/** Returns all users of an edition. */
export const usersOf = oncePerEdition(createUsers)

/**
 * Returns the amount for a user. The users of the mock phone start with different amounts of data, to test
 * full, short and empty lists.
 *
 * @param amounts one amount for each user in `accounts`, in the same order. All other users get 0
 */
export const pickByAccount = (userId: string, amounts: number[]) =>
  amounts[accounts.findIndex(({ id }) => id === userId)] ?? 0

export const findUser = (edition: Edition, id: unknown) =>
  usersOf(edition).find((user) => user.id === id)

export const findUserByPhone = (edition: Edition, phone: unknown) =>
  usersOf(edition).find((user) => user.phone && user.phone === phone)

export function registerUser(edition: Edition, phone: string) {
  const user: User = {
    ...EMPTY_USER,
    id: hashId(`${edition.siteId}/${phone}`),
    phone,
    username: `用户${phone.slice(-4)}`,
    headimg: imageUrl('portrait/woman', phone, 120, 120),
  }
  usersOf(edition).push(user)
  return user
}

/** Submits a new portrait, a new name or both for review. */
export function submitProfileChanges(user: User, { headimg, username }: Partial<User>) {
  if (headimg && headimg !== user.headimg) {
    user.headimgStatus = 1
    user.headimgUnaudit = headimg
  }
  if (username && username !== user.username) {
    user.usernameStatus = 1
    user.usernameUnaudit = username
  }
}

/** Approves the new portraits and names of all users. */
export function approveProfileChanges(edition: Edition) {
  for (const user of usersOf(edition)) {
    user.headimg = user.headimgUnaudit || user.headimg
    user.username = user.usernameUnaudit || user.username
    user.headimgStatus = 0
    user.headimgUnaudit = ''
    user.usernameStatus = 0
    user.usernameUnaudit = ''
  }
}
