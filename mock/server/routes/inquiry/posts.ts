/*
 * Answers requests to read, list, like, save and delete the posts of a forum and to look up its
 * topics. Handlers find their data through the request's edition, and `savePost` and `deletePost`
 * change the array from `postsOf` in place, so later requests depend on that array being the
 * stored one. A saved post starts as `PENDING`, while `listPostsOfTopic` and `setPostLiked` accept
 * only `APPROVED` posts. A new or edited post therefore stays out of topic lists until its state
 * changes.
 */
import { minutesAgo } from '../../data/common.ts'
import { findFiles } from '../../data/inquiry/files.ts'
import {
  APPROVED,
  findPost,
  findTopic,
  PENDING,
  PLATE_CODES,
  postsOf,
  topicsOf,
  toPostRecord,
} from '../../data/inquiry/posts.ts'
import { createListResponse, failure, splitIds, success } from '../../data/inquiry/responses.ts'
import { countLikes, createNewId, setLiked } from '../../data/reactions.ts'
import { requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

const postNotFound = new Rejection('帖子不存在')

/**
 * Returns a post in any review state. If the post is offline, the mini-app shows a message instead of the
 * text.
 */
function getPost(request: MockRequest) {
  const post = findPost(request.edition!, request.form.contentId)
  return post
    ? { ...success, obj: toPostRecord(request.edition!, post, userIdOf(request)) }
    : failure('帖子不存在')
}

/** Values of `type`: the order in which the posts of a topic are listed. */
const NEWEST_FIRST = '3'
const MOST_LIKED_FIRST = '4'

function listPostsOfTopic(request: MockRequest) {
  const { topicId, type } = request.form
  if (!findTopic(request.edition!, topicId)) return new Rejection('话题不存在')
  if (![NEWEST_FIRST, MOST_LIKED_FIRST].includes(String(type))) return new Rejection('排序方式错误')
  // `filter` returns a new array, so the sort below can't reorder the stored posts.
  const posts = postsOf(request.edition!).filter(
    (post) => post.state === APPROVED && post.topicIds.includes(String(topicId)),
  )
  // `NEWEST_FIRST` needs no sort because it keeps the stored order, in which `savePost` puts new
  // posts at the front.
  if (type === MOST_LIKED_FIRST) {
    // With 10 likes for `a` and 25 for `b`, the result is 15, so `b` comes first. Both calls must
    // pass the same second argument for the counts to be comparable.
    posts.sort((a, b) => countLikes(b.id, 3000) - countLikes(a.id, 3000))
  }
  return createListResponse(posts, request.form, (post) =>
    toPostRecord(request.edition!, post, userIdOf(request)),
  )
}

function listTopics({ edition, form }: MockRequest) {
  if (!PLATE_CODES.includes(String(form.plateCode))) return new Rejection('版块不存在')
  const topics = topicsOf(edition!).filter(({ plateCode }) => plateCode === form.plateCode)
  return createListResponse(topics, form)
}

function getTopic({ edition, form }: MockRequest) {
  const obj = findTopic(edition!, form.topicId)
  return obj ? { ...success, obj } : failure('话题不存在')
}

/** Creates a handler that adds or removes the user's like for a post. */
const setPostLiked = (isLiked: boolean) =>
  requireLogin((request) => {
    const post = findPost(request.edition!, request.form.contentId)
    // A missing post yields `undefined` here, so this one check rejects both unknown posts and
    // those that aren't approved.
    if (post?.state !== APPROVED) return postNotFound
    setLiked(request.edition!, userIdOf(request), post.id, isLiked)
    return success
  })

const deletePost = requireLogin((request) => {
  const post = findPost(request.edition!, request.form.contentId)
  // Another user's post gets the same answer as a missing one. The check also ensures that
  // `indexOf` finds the post, since `splice` with -1 would remove the last post in the array.
  if (post?.userId !== userIdOf(request)) return postNotFound
  const posts = postsOf(request.edition!)
  posts.splice(posts.indexOf(post), 1)
  return success
})

/**
 * Adds a post, or changes the user's own post if the form contains an `id`. The post then waits for a review.
 */
const savePost = requireLogin((request) => {
  const { form, edition } = request
  const [title, content, plateCode] = [form.title, form.content, form.plateCode].map(String)
  const files = findFiles(splitIds(form.fileIds), 'id')
  const topicIds = splitIds(form.topicIds)
  if (!PLATE_CODES.includes(plateCode!)) return new Rejection('版块不存在')
  // The length includes surrounding spaces: 50 characters pass and 51 fail, but a title of spaces
  // alone counts as empty.
  if (!title!.trim() || title!.length > 50) return failure('标题不符合要求')
  if (!content!.trim() || content!.length > 1000) return failure('描述不符合要求')
  if (!files) return failure('文件不存在')
  // `every` is `true` for an empty list, so the length check is what makes at least one topic
  // mandatory.
  if (!topicIds.length || !topicIds.every((id) => findTopic(edition!, id))) {
    return failure('话题不存在')
  }

  // Shared by new and edited posts. Editing an approved post thus resets it to `PENDING` and
  // clears its `reason`.
  const fields = {
    title: title!,
    content: content!,
    plateCode: plateCode!,
    files,
    topicIds,
    address: String(form.address),
    state: PENDING,
    reason: '',
  }
  if (form.id) {
    const post = findPost(edition!, form.id)
    if (post?.userId !== userIdOf(request)) return postNotFound
    // Keeps the post's `id`, author, `createtime` and position in the list, as `fields` contains
    // none of these.
    Object.assign(post, fields)
    return success
  }
  // Goes to the front to keep the newest post first. `isOpenComment` lets users comment once the
  // post is approved, as `addPostComment` requires both.
  postsOf(edition!).unshift({
    id: createNewId(`${edition!.siteId}/inquiryPost`),
    userId: userIdOf(request),
    createtime: minutesAgo(0),
    isSift: 0,
    isOpenComment: 1,
    ...fields,
  })
  return success
})

/** The forum of the inquiry app, which is independent of the community. */
export default {
  'POST /bbsapi/api/content/getContentDetail': requireSignedFields('contentId', getPost),
  'POST /bbsapi/api/content/saveOrUpdateMyContent': requireSignedFields(
    'plateCode fileIds topicIds title topicName content address',
    savePost,
  ),
  'POST /bbsapi/api/content/delContent': requireSignedFields('contentId', deletePost),
  'POST /bbsapi/api/content/addPraise': requireSignedFields('contentId', setPostLiked(true)),
  'POST /bbsapi/api/content/delPraise': requireSignedFields('contentId', setPostLiked(false)),
  'POST /bbsapi/api/topic/getTopicList': requireSignedFields(
    'pageNum pageSize plateCode',
    listTopics,
  ),
  'POST /bbsapi/api/topic/getTopicInfo': requireSignedFields('topicId', getTopic),
  'POST /bbsapi/api/topic/getContentByTopic': requireSignedFields(
    'topicId pageNum pageSize type',
    listPostsOfTopic,
  ),
} satisfies Routes
