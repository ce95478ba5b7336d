/** The users of the mock phone. Each of them has an account in every edition. */
export const accounts = [
  {
    id: '3f8a1c5e7b924d06a1e2c3d4f5061728',
    name: '林晓雨',
    phone: '13800010001',
    password: 'xiaoyu88',
    /** File name of the portrait, without `.svg`. */
    portrait: 'lin',
    sex: 2,
    /** Id of the user's own media account, or ''. */
    mediaId: '45599e53e313118428d4f9818fbad960',
  },
  {
    id: '7d20b9e4c6f84a1b95d3e8f7a6b5c4d3',
    name: '陈志远',
    phone: '13800010002',
    password: 'zhiyuan66',
    portrait: 'chen',
    sex: 1,
    mediaId: '',
  },
  {
    id: 'a94be1d07c3542f8b6a5948372615f0e',
    name: '王秀兰',
    phone: '13800010003',
    /** This user has no password and logs in with a code by SMS. */
    password: '',
    portrait: 'wang',
    sex: 2,
    mediaId: '',
  },
]

/**
 * A user with an empty profile: no name, portrait or phone number. The server doesn't know `name`, which only
 * identifies the user on the mock phone.
 */
export const newcomer = { id: 'e1c07f4b9a5d4386b2d80a6f35c9174e', name: '新来的读者' }

/** The code that the mock server accepts in place of one sent by SMS. */
export const smsCode = '123456'

/** Name of the county where the mock phone is. */
export const homeCounty = '云上县'

/**
 * Returns the id of an account by its original name, which the user may have changed since. Returns ''
 * for an empty name, and throws if there is no such account.
 */
export function accountIdOf(name: string) {
  const account = [...accounts, newcomer].find((candidate) => candidate.name === name)
  if (name && !account) throw new Error(`No account ${name}`)
  return account?.id ?? ''
}
