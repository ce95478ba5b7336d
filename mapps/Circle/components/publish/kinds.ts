import { variant } from '#variant'

/** What a form for posts offers, and how the post is sent. */
export interface PostKind {
  hasImages: boolean
  /** Said below the files. */
  information?: string
  /** Said where there are none. */
  missingFiles: string
  hasTopics?: boolean
  /** The author chooses the circle. */
  hasCircle?: boolean
  hasVote?: boolean
  /** It is made for an activity, and goes to the circle of the snapshots. */
  hasActivity?: boolean
  /** Tells where it was written. */
  hasPosition: boolean
  asJson: boolean
}

const missingFiles = '至少发布一张照片或视频哦～'

export const KINDS = {
  post: {
    hasImages: true,
    information: '最多可上传9张图片或1个视频',
    missingFiles,
    hasTopics: true,
    hasCircle: true,
    hasVote: true,
    hasPosition: !variant.hasPlainPosts,
    asJson: !variant.hasPlainPosts,
  },
  activity: {
    hasImages: false,
    missingFiles: '未上传视频哦～',
    hasTopics: true,
    hasActivity: true,
    hasPosition: true,
    asJson: false,
  },
  snapshot: {
    hasImages: true,
    information:
      '最多可上传9张图片，图片格式JPG、JPEG、PNG，单张限3M内；或1个视频，格式MP4，300M内',
    missingFiles,
    hasPosition: true,
    asJson: false,
  },
} satisfies Record<string, PostKind>
