import { minutesAgo } from '../../data/common.ts'
import { findActivity } from '../../data/community/activities.ts'
import { findCircle } from '../../data/community/circles.ts'
import { findPostFiles } from '../../data/community/files.ts'
import {
  APPROVED,
  createVoteOptions,
  findPost,
  PENDING,
  postsOf,
  type Post,
} from '../../data/community/posts.ts'
import {
  chosenOptionIds,
  failure,
  splitIds,
  success,
  toPostRecord,
  toVoteOptions,
} from '../../data/community/responses.ts'
import { findTopic } from '../../data/community/topics.ts'
import { countLikes, createNewId, setLiked } from '../../data/reactions.ts'
import { fieldsOf, requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

const postNotFound = new Rejection('帖子不存在')

/** Returns a post. Only its author can see it before it is approved. */
function getPost(request: MockRequest) {
  const post = findPost(request.edition!, request.form.contentId)
  if (!post) return postNotFound
  const userId = userIdOf(request)
  const isVisible = post.state === APPROVED || post.userId === userId
  return isVisible
    ? { ...success, obj: toPostRecord(request.edition!, post, userId) }
    : failure('帖子正在审核中')
}

/** Creates a handler that adds or removes the user's like for a post. */
const setPostLiked = (isLiked: boolean) =>
  requireLogin((request) => {
    const post = findPost(request.edition!, request.form.contentId)
    if (!post) return postNotFound
    setLiked(request.edition!, userIdOf(request), post.id, isLiked)
    return { ...success, obj: { praiseCount: countLikes(post.id) } }
  })

const saveVote = requireLogin((request) => {
  const post = findPost(request.edition!, request.form.contentId)
  const option = post?.voteOptions.find(({ optionId }) => optionId === request.form.optionId)
  if (!post || !option) return postNotFound
  const userId = userIdOf(request)
  const voteKey = `${post.id}/${userId}`
  if (chosenOptionIds.has(voteKey)) return failure('您已经投过票了')
  chosenOptionIds.set(voteKey, option.optionId)
  option.count++
  return { ...success, obj: { optionInfo: toVoteOptions(post, userId) } }
})

const deletePost = requireLogin((request) => {
  const post = findPost(request.edition!, request.form.contentId)
  if (post?.userId !== userIdOf(request)) return postNotFound
  const posts = postsOf(request.edition!)
  posts.splice(posts.indexOf(post), 1)
  return success
})

/**
 * Returns the fields of a post from the form in which a user has written or edited it, or an error message if
 * the form is invalid.
 *
 * @param oldPost the post before it was edited. Its votes are kept if the options are the same.
 */
function parseForm(request: MockRequest, postId: string, oldPost?: Post) {
  const form = fieldsOf(request)
  const [title, content] = [String(form.title).trim(), String(form.content).trim()]
  const files = findPostFiles(splitIds(form.fileIds))
  const topicIds = splitIds(form.topicList)
  const { plateId, activityId } = form
  if (!title || !content) return '请填写标题和内容'
  if (!files) return '文件不存在'
  if (topicIds.some((topicId) => !findTopic(request.edition!, topicId))) return '话题不存在'
  if (plateId && !findCircle(request.edition!, plateId)) return '兴趣圈不存在'
  if (activityId && !findActivity(request.edition!, activityId)) return '活动不存在'

  const optionNames = String(form.isVote) === 'true' ? splitIds(form.optionList) : []
  const oldOptionNames = oldPost?.voteOptions.map(({ optionName }) => optionName)
  const hasSameOptions = optionNames.join() === oldOptionNames?.join()
  return {
    title,
    content,
    files,
    topicIds,
    plateId: String(plateId ?? ''),
    activityId: String(activityId ?? oldPost?.activityId ?? ''),
    address: String(form.address),
    latitude: form.latitude as number,
    longitude: form.longitude as number,
    voteContent: optionNames.length ? String(form.voteContent) : '',
    voteOptions: hasSameOptions ? oldPost!.voteOptions : createVoteOptions(postId, optionNames),
    isOpenComment: Number(form.isOpenComment) as 0 | 1,
    state: PENDING,
    reason: '',
  }
}

/** Adds a post, which then waits for a review. */
const createPost = requireLogin((request) => {
  const posts = postsOf(request.edition!)
  const id = createNewId(`${request.edition!.siteId}/post`)
  const formOrError = parseForm(request, id)
  if (typeof formOrError === 'string') return failure(formOrError)
  const time = minutesAgo(0)
  posts.unshift({
    id,
    userId: userIdOf(request),
    createtime: time,
    publishTime: time,
    locationId: '',
    merchantUrl: '',
    isFeatured: false,
    visitCount: 0,
    shareCount: 0,
    ...formOrError,
  })
  return success
})

const updatePost = requireLogin((request) => {
  const post = findPost(request.edition!, fieldsOf(request).id)
  if (post?.userId !== userIdOf(request)) return postNotFound
  const formOrError = parseForm(request, post.id, post)
  if (typeof formOrError === 'string') return failure(formOrError)
  Object.assign(post, formOrError)
  return success
})

/** Fields that every form for a post must contain. Only forms with a vote also contain `optionList`. */
const FORM_FIELDS = [
  'title content fileIds address topicList plateId type isOpenComment',
  'isVote voteContent latitude longitude',
].join(' ')

const countShare = (request: MockRequest) => {
  const post = findPost(request.edition!, request.form.id)
  if (!post) return postNotFound
  post.shareCount++
  return success
}

/**
 * Value of `type` in requests that count a visit of a post or activity. Other values belong to other kinds of
 * content.
 */
const COMMUNITY_TYPE = '51'

/** Counts a visit of a post. Visits of activities (`isActive` 1) are accepted, but not counted. */
const countVisit = requireSignedFields('id appId isActive', ({ edition, query }) => {
  if (query.isActive === '1') {
    return findActivity(edition!, query.id)
      ? { ...success, status: '200' }
      : new Rejection('活动不存在')
  }
  const post = findPost(edition!, query.id)
  if (!post) return postNotFound
  post.visitCount++
  return { ...success, status: '200' }
})

/** Requests about a single post of the community: to read, write, delete, like or share it, or to vote. */
export default {
  'POST /cityapi/home/getContentDetail': requireSignedFields('contentId', getPost),
  'POST /cityapi/home/addPraise': requireSignedFields('contentId', setPostLiked(true)),
  'POST /cityapi/home/delPraise': requireSignedFields('contentId', setPostLiked(false)),
  'POST /cityapi/home/addVote': requireSignedFields('contentId optionId', saveVote),
  'POST /cityapi/common/addShareCount': requireSignedFields('id', countShare),
  'GET /contentapi/api/content/addReadCountByLog': (request) =>
    request.query.type === COMMUNITY_TYPE ? countVisit(request) : undefined,

  'POST /cityapi/home/saveOrdinaryContent': requireSignedFields(FORM_FIELDS, createPost),
  'POST /cityapi/home/saveOrdinaryContentJSON': requireSignedFields(
    `${FORM_FIELDS} optionList`,
    createPost,
  ),
  'POST /cityapi/home/updateOrdinaryContent': requireSignedFields(`id ${FORM_FIELDS}`, updatePost),
  'POST /cityapi/home/updateOrdinaryContentJSON': requireSignedFields(
    `id ${FORM_FIELDS} optionList`,
    updatePost,
  ),
  'POST /cityapi/personal/deleteContent': requireSignedFields('contentId', deletePost),
} satisfies Routes
