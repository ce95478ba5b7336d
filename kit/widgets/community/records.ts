/** 1 waits for review, 2 is approved, 3 rejected. */
export type ReviewState = 1 | 2 | 3

export interface Post {
  id: string
  userId: string
  userName: string
  userImg?: string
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
  /** The circle that it belongs to. */
  plateName?: string
  commentCount?: number
  praiseCount?: number
}

interface PostFile {
  /** 1 is a picture, 2 a video. */
  fileType: number
  path: string
  path_s?: string
  coverImg?: string
}

export interface VoteOption {
  optionId: string
  optionName: string
  /** Share of all votes, in percent. */
  scale?: number
  /** Whether the reader voted for it. */
  selected?: boolean
}

export interface Topic {
  topicId: string
  topicName: string
  topicContent?: string
  coverImg?: string
  /** How many posts it has. */
  contentNum?: number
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
