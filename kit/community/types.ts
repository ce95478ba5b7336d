/** 1: waiting for its review, 2: approved, 3: rejected. */
export type ReviewState = 1 | 2 | 3

export interface Post {
  id: string
  userId: string
  userName: string
  userImg?: string
  /** Type of the author. 0: citizen, 1: government office, 2: expert. */
  userType?: number
  createtime?: string
  publishTime: string
  state: ReviewState
  /** Reason for a rejection. */
  reason?: string
  title: string
  content?: string
  topicInfo?: { topicId: string; topicName: string }[]
  files?: PostFile[]
  /** Title of the poll. */
  voteContent?: string
  optionInfo?: VoteOption[]
  address?: string
  /** If set, the address is shown with an icon. */
  position?: unknown
  /** Id of the place or shop that the post refers to. */
  locationId?: string
  /** URL of a JSON file with the offers of the shop that the post refers to. */
  merchantUrl?: string
  /** Id and name of the circle that the post belongs to. */
  plateId?: string
  plateName?: string
  /** 1 if users can comment on the post. */
  isOpenComment?: number
  commentCount?: number
  praiseCount?: number
  shareCount?: number
  visitCount?: number
}

export interface PostFile {
  id?: string
  /** 1: image, 2: video. */
  fileType: number
  path: string
  /** URL of a smaller version of the image. */
  path_s?: string
  /** URL of a video's cover. */
  coverImg?: string
  coverId?: string
  /** Size of the image in pixels. */
  imgW?: number
  imgH?: number
}

export const isVideoFile = ({ fileType }: Pick<PostFile, 'fileType'>) => fileType === 2

export interface VoteOption {
  optionId: string
  optionName: string
  /** Percentage of all votes. */
  scale?: number
  /** Whether the user voted for this option. */
  selected?: boolean
}

/** Shares of the votes on a question, such as "40%" for its first option. */
export interface VoteShares {
  theProportionOne?: string
  theProportionTwo?: string
  voteCount?: number
}

/** A question with two options to vote for. */
export interface Question extends VoteShares {
  id: string
  title?: string
  optionsOne?: string
  optionsTwo?: string
  /** Whether the user has voted. */
  voteFlag?: boolean
  /** Text of the option that the user voted for. */
  choose?: string
}

export interface Topic {
  topicId: string
  topicName: string
  topicContent?: string
  coverImg?: string
  /** Number of posts. */
  contentNum?: number
  praiseCount?: number
  /** Number of followers. */
  userNum?: number
  /** Avatars of some followers. */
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
  /** 1: comment on a post; otherwise, reply to a comment. */
  type: number
  /** Id of the post. */
  contentId: string
  /** Title of the post. */
  title?: string
  /** Text of the comment to which this comment replies. */
  superContent?: string
  /** Author of the post or comment that this comment refers to. */
  replyUserName?: string
}
