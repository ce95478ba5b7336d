/** People who own phones. They are members of every media centre. */
export const accounts = [
  {
    id: '3f8a1c5e7b924d06a1e2c3d4f5061728',
    name: '林晓雨',
    phone: '13800010001',
    password: 'xiaoyu88',
    /** File of their portrait. */
    face: 'lin',
    sex: 2,
    /** The media account that they run. */
    mediaId: '45599e53e313118428d4f9818fbad960',
  },
  {
    id: '7d20b9e4c6f84a1b95d3e8f7a6b5c4d3',
    name: '陈志远',
    phone: '13800010002',
    password: 'zhiyuan66',
    face: 'chen',
    sex: 1,
    mediaId: '',
  },
  {
    id: 'a94be1d07c3542f8b6a5948372615f0e',
    name: '王秀兰',
    phone: '13800010003',
    /** She always logs in by SMS. */
    password: '',
    face: 'wang',
    sex: 2,
    mediaId: '',
  },
]

/** Somebody who came by another app's login: nobody has been told their name, portrait or phone. */
export const newcomer = { id: 'e1c07f4b9a5d4386b2d80a6f35c9174e', name: '新来的读者' }

/** What every SMS with a code says. */
export const smsCode = '123456'

/** The county where they live. */
export const homeCounty = '云上县'

/** Id of the person who began with this name; empty for nobody. */
export function idOf(name: string) {
  const found = [...accounts, newcomer].find((one) => one.name === name)
  if (name && !found) throw new Error(`No account ${name}`)
  return found?.id ?? ''
}
