import type { Edition } from '../../../editions.ts'
import { pageOf } from '../common.ts'
import { countPraises } from '../reactions.ts'
import { findCircle } from './circles.ts'
import { commentsBelow, isApproved } from './comments.ts'
import type { Post } from './posts.ts'
import { profileOf, typeOf } from './profiles.ts'
import { findTopic } from './topics.ts'

export const done = { status: 200, msg: 'success' }

/** What the community won't do, though the call is a right one. */
export const sorry = (msg: string) => ({ status: 500, msg })

type Asked = Parameters<typeof pageOf>[1]

/** A page of a list; `size` counts what it holds. */
export function listOf<Row, Shown = Row>(rows: Row[], asked: Asked, show?: (row: Row) => Shown) {
  const { list, total, pages } = pageOf(rows, asked)
  return { ...done, list: show ? list.map(show) : list, size: list.length, total, pages }
}

/** A list in one piece. */
export const wholeList = (list: unknown[]) => ({
  ...done,
  list,
  size: list.length,
  total: list.length,
  pages: 1,
})

/** Whether a text holds the keywords just as they were typed, be they blanks. */
export const holds = (text: string, keywords: unknown) =>
  text.toLowerCase().includes(String(keywords ?? '').toLowerCase())

/** Ids that came joined by commas. */
export const splitIds = (ids: unknown) =>
  String(ids ?? '')
    .split(',')
    .filter(Boolean)

/** Somebody's name and picture, as they stand on posts and comments. */
export function authorOf(site: Edition, userId: string) {
  const { userName, headImg: userImg } = profileOf(site, userId)
  return { userId, userName, userImg }
}

/** Which option a reader voted for, by post and reader. */
export const ballots = new Map<string, string>()

/** Shares of all votes, in percent; none before somebody votes. */
export function optionsOf({ id, votes: options }: Post, reader: string) {
  const total = options.reduce((sum, { count }) => sum + count, 0)
  return options.map(({ count, ...option }) => ({
    ...option,
    ...(total && { scale: Math.round((count / total) * 100) }),
    selected: ballots.get(`${id}/${reader}`) === option.optionId,
  }))
}

/** A post as a reader sees it. */
export const seenBy = (site: Edition, reader: string) => (post: Post) => {
  const { votes: _, topicIds, isFine, ...record } = post
  return {
    ...record,
    ...authorOf(site, post.userId),
    userType: typeOf(post.userId),
    plateName: findCircle(site, post.plateId)?.name ?? '',
    topicInfo: topicIds.map((topicId) => ({ topicId, topicName: findTopic(site, topicId)!.name })),
    position: post.address && 1,
    isVideo: post.files.some(({ fileType }) => fileType === 2) ? 1 : 0,
    optionInfo: optionsOf(post, reader),
    praiseCount: countPraises(post.id),
    commentCount: commentsBelow(site, post.id).filter(isApproved).length,
  }
}
