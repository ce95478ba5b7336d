import type { Component } from 'vue'

/** What the cards show of a post. */
interface PostContent {
  /** Only a number counts. */
  mListpattern?: unknown
  /** May carry markup. */
  title?: string
  mCoverImg?: string
  mCoverImg1?: string
  mCoverImg2?: string
  mCoverImg3?: string
  orgName?: string
  mediaLogo?: string
  mediaHeadImg?: string
  mediaName?: string
  publishTime?: string | number
}

/** An entry of a list of posts. Some lists tell its content beside `data`, others in it. */
export interface Post extends PostContent {
  data?: PostContent
}

/** What every layout of a post takes. */
export interface PostCard {
  item?: Post
  /** Of the title, as `lineHeight`. */
  fontSize?: string
  lineHeight?: string
  /** Tells which media account published it. */
  isInfo?: boolean
  /** Stands first below the title. */
  source?: string
  /** Tells which organisation published it. */
  isOrg?: boolean
}

export type PostLayout = Component<PostCard>

/** A field of a post, wherever it stands. */
export const fieldOf = <Name extends keyof PostContent>(post: Post, name: Name) =>
  post[name] || post.data?.[name]
