import type { CircleUser } from '#api/circle'
import type { MediaAccount } from '#api/subscribe'

/** What a homepage tells of its owner: a media account, or somebody in the community. */
export interface Owner {
  name?: string
  portrait?: string
  cover?: string
  isVerified?: boolean
  motto?: string
  /** Rich text. */
  description?: string
  /** What people say of themselves. */
  words?: string
  /** A route of the community lists who is counted, for the owner alone. */
  counts: { label: string; count?: number; route?: string }[]
}

export const ownerOfAccount = (account: Partial<MediaAccount> = {}): Owner => ({
  name: account.name,
  portrait: account.logo,
  cover: account.backgroundPic,
  isVerified: !!account.isVipAuthentication,
  motto: account.personnalSign,
  description: account.description,
  counts: [
    { label: '粉丝数', count: account.subscribeCount },
    { label: '总阅读量', count: account.visitCount },
    { label: '动态', count: account.contentCount },
  ],
})

export const ownerOfProfile = (profile: Partial<CircleUser> = {}): Owner => ({
  name: profile.userName,
  portrait: profile.headImg,
  words: profile.content || '这个人很懒，还没有填写个性说明！',
  counts: [
    {
      label: '关注数',
      count: profile.focusOnCount,
      route: '/pages/personalCenter/subscribe',
    },
    { label: '粉丝数', count: profile.fansCount, route: '/pages/personalCenter/fans' },
    { label: '动态', count: profile.contentNum },
  ],
})
