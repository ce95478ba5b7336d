import type { Edition } from '../../../editions.ts'
import { paginate } from '../common.ts'
import { countLikes } from '../reactions.ts'
import { findCircle } from './circles.ts'
import { commentsOn, isApproved } from './comments.ts'
import type { Post } from './posts.ts'
import { profileOf, userTypeOf } from './profiles.ts'
import { findTopic } from './topics.ts'

export const success = { status: 200, msg: 'success' }

/** Creates the response to a valid request that can't be fulfilled. `msg` is shown to users. */
export const failure = (msg: string) => ({ status: 500, msg })

type PageQuery = Parameters<typeof paginate>[1]

/**
 * Creates a response with one page of a list. `size` is the number of items on that page.
 *
 * @param toRecord converts an item for the response
 */
export function createListResponse<Item, ItemRecord = Item>(
  items: Item[],
  query: PageQuery,
  toRecord?: (item: Item) => ItemRecord,
) {
  const { list, total, pages } = paginate(items, query)
  return { ...success, list: toRecord ? list.map(toRecord) : list, size: list.length, total, pages }
}

/** Creates a response with a whole list on one page. */
export const createFullListResponse = (list: unknown[]) => ({
  ...success,
  list,
  size: list.length,
  total: list.length,
  pages: 1,
})

/** Whether a text contains the keywords exactly as they were typed, including spaces. Ignores case. */
export const includesKeywords = (text: string, keywords: unknown) =>
  text.toLowerCase().includes(String(keywords ?? '').toLowerCase())

/** Splits ids that are separated by commas. */
export const splitIds = (ids: unknown) =>
  String(ids ?? '')
    .split(',')
    .filter(Boolean)

/** Returns the id, name and portrait of the author of a post or comment. */
export function authorOf(edition: Edition, userId: string) {
  const { userName, headImg: userImg } = profileOf(edition, userId)
  return { userId, userName, userImg }
}

/** Ids of the options for which users have voted. The keys are `<post id>/<user id>`. */
export const chosenOptionIds = new Map<string, string>()

/**
 * Returns the options of a post's vote for a response to a user. `scale` is the percentage of votes for an
 * option. It is missing until somebody has voted.
 */
export function toVoteOptions({ id, voteOptions }: Post, userId: string) {
  const total = voteOptions.reduce((sum, { count }) => sum + count, 0)
  return voteOptions.map(({ count, ...option }) => ({
    ...option,
    ...(total && { scale: Math.round((count / total) * 100) }),
    selected: chosenOptionIds.get(`${id}/${userId}`) === option.optionId,
  }))
}

/** Converts a post for a response to the user `userId`, or to a guest if `userId` is empty. */
export function toPostRecord(edition: Edition, post: Post, userId: string) {
  const { voteOptions: _, topicIds, isFeatured, ...record } = post
  return {
    ...record,
    ...authorOf(edition, post.userId),
    userType: userTypeOf(post.userId),
    plateName: findCircle(edition, post.plateId)?.name ?? '',
    topicInfo: topicIds.map((topicId) => ({
      topicId,
      topicName: findTopic(edition, topicId)!.name,
    })),
    position: post.address && 1,
    isVideo: post.files.some(({ fileType }) => fileType === 2) ? 1 : 0,
    optionInfo: toVoteOptions(post, userId),
    praiseCount: countLikes(post.id),
    commentCount: commentsOn(edition, post.id).filter(isApproved).length,
  }
}
