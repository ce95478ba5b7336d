/** 1 waits for review, 2 is approved, 3 rejected. */
export type ReviewState = 1 | 2 | 3

export interface Post {
  id: string
  userId: string
  userName: string
  userImg?: string
  /** 1 speaks for an office, 2 is an expert. */
  userType?: number
  createtime?: string
  publishTime: string
  state: ReviewState
  /** Why it was rejected. */
  reason?: string
  title: string
  content?: string
  topicInfo?: { topicId: string; topicName: string }[]
  files?: PostFile[]
  /** What a vote asks. */
  voteContent?: string
  optionInfo?: VoteOption[]
  address?: string
  /** Whether the place is to be marked by an icon. */
  position?: unknown
  /** A point on the life service's map. */
  locationId?: string
  /** Address of a merchant's offers. */
  merchantUrl?: string
  /** The circle that it belongs to. */
  plateId?: string
  plateName?: string
  /** 1 lets people comment. */
  isOpenComment?: number
  commentCount?: number
  praiseCount?: number
  shareCount?: number
  visitCount?: number
}

export interface PostFile {
  id?: string
  /** 1 is a picture, 2 a video. */
  fileType: number
  path: string
  /** A smaller picture. */
  path_s?: string
  /** A video's cover. */
  coverImg?: string
  coverId?: string
  /** Size of the picture in pixels. */
  imgW?: number
  imgH?: number
}

/** The others are pictures. */
export const isFilm = ({ fileType }: Pick<PostFile, 'fileType'>) => fileType === 2

export interface VoteOption {
  optionId: string
  optionName: string
  /** Share of all votes, in percent. */
  scale?: number
  /** Whether the reader voted for it. */
  selected?: boolean
}

/** How two answers to a question share its votes, such as "40%". */
export interface Shares {
  theProportionOne?: string
  theProportionTwo?: string
  voteCount?: number
}

/** A question with two answers, of which everybody may choose one. */
export interface Question extends Shares {
  id: string
  title?: string
  optionsOne?: string
  optionsTwo?: string
  /** Whether the reader has voted, and the words of what was chosen. */
  voteFlag?: boolean
  choose?: string
}

export interface Topic {
  topicId: string
  topicName: string
  topicContent?: string
  coverImg?: string
  /** How many posts it has. */
  contentNum?: number
  praiseCount?: number
  /** How many people follow it, and portraits of some. */
  userNum?: number
  headImgList?: string[]
}

export interface Comment {
  id: string
  userId: string
  userName: string
  userImg?: string
  createtime: string
  state?: ReviewState
  content: string
  /** 1 comments on a post, anything else on a comment. */
  type: number
  /** The post. */
  contentId: string
  title?: string
  /** The comment that this one answers. */
  superContent?: string
  /** Whose post or comment it is about. */
  replyUserName?: string
}
