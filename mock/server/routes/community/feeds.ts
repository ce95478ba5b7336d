import type { Edition } from '../../../editions.ts'
import { findActivity } from '../../data/community/activities.ts'
import { findCircle } from '../../data/community/circles.ts'
import { followedUserIdsOf } from '../../data/community/follows.ts'
import { approvedPostsOf, postsBy, type Post } from '../../data/community/posts.ts'
import { userTypeOf } from '../../data/community/profiles.ts'
import {
  createListResponse,
  includesKeywords,
  splitIds,
  success,
  toPostRecord,
} from '../../data/community/responses.ts'
import { findTopic } from '../../data/community/topics.ts'
import { countLikes, likedIds } from '../../data/reactions.ts'
import { fieldsOf, requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type Handler, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const PAGE_FIELDS = 'pageNum pageSize'

/** Selects the posts for a list, before the list is split into pages. */
type PostSelector = (edition: Edition, request: MockRequest) => Post[]

/** Creates a handler that returns one page of the selected posts. */
const listPosts =
  (selectPosts: PostSelector): Handler =>
  (request) =>
    createListResponse(selectPosts(request.edition!, request), fieldsOf(request), (post) =>
      toPostRecord(request.edition!, post, userIdOf(request)),
    )

/** Indexes at which `listPostsWithGaps` adds deleted posts. */
const GAPS = [2, 5, 6, 20, 22, 23, 25, 27, 28]

/**
 * Like `listPosts`, but some pages have fewer posts than `pageSize`. The real server causes such gaps because
 * it removes deleted posts only after it has split the list into pages. Lists of up to ten posts have no
 * gaps.
 */
const listPostsWithGaps =
  (selectPosts: PostSelector): Handler =>
  (request) => {
    const posts: (Post | undefined)[] = selectPosts(request.edition!, request)
    if (posts.length > 10) {
      for (const index of GAPS) {
        if (index < posts.length) posts.splice(index, 0, undefined)
      }
    }
    const response = createListResponse(posts, fieldsOf(request))
    const list = response.list
      .filter((post) => post !== undefined)
      .map((post) => toPostRecord(request.edition!, post, userIdOf(request)))
    return { ...response, size: list.length, list }
  }

const selectByCircle: PostSelector = (edition, request) =>
  approvedPostsOf(edition).filter(({ plateId }) => plateId === fieldsOf(request).plateId)

const selectByActivity: PostSelector = (edition, request) =>
  approvedPostsOf(edition).filter(({ activityId }) => activityId === fieldsOf(request).activityId)

const selectByKeywords: PostSelector = (edition, request) =>
  approvedPostsOf(edition).filter(({ title, content }) =>
    includesKeywords(title + content, fieldsOf(request).keywords),
  )

const selectByFollowedUsers: PostSelector = (edition, request) => {
  const followedIds = followedUserIdsOf(edition, userIdOf(request))
  return approvedPostsOf(edition).filter(({ userId }) => followedIds.has(userId))
}

/** Selects posts near the location in the request, the nearest first. Without a location, selects none. */
const selectNearby: PostSelector = (edition, { query }) => {
  const [latitude, longitude] = [Number(query.latitude), Number(query.longitude)]
  if (!latitude || !longitude) return []
  const distanceTo = (post: Post) =>
    Math.hypot(Number(post.latitude) - latitude, Number(post.longitude) - longitude)
  return approvedPostsOf(edition)
    .filter((post) => post.latitude && distanceTo(post) < 0.5)
    .sort((a, b) => distanceTo(a) - distanceTo(b))
}

const sortByLikes =
  (selectPosts: PostSelector): PostSelector =>
  (edition, request) =>
    selectPosts(edition, request).sort((a, b) => countLikes(b.id) - countLikes(a.id))

const onlyFeatured =
  (selectPosts: PostSelector): PostSelector =>
  (edition, request) =>
    selectPosts(edition, request).filter(({ isFeatured }) => isFeatured)

/**
 * Creates a handler that rejects requests for the posts of a circle, activity or topic that doesn't exist.
 *
 * @param idField name of the field with the id of the circle, activity or topic
 */
const requireExisting = (
  idField: string,
  find: (edition: Edition, id: unknown) => unknown,
  handler: Handler,
) =>
  requireSignedFields(`${PAGE_FIELDS} ${idField}`, (request) =>
    find(request.edition!, fieldsOf(request)[idField])
      ? handler(request)
      : new Rejection(`没有这个 ${idField}`),
  )

const requireCircle = (handler: Handler) => requireExisting('plateId', findCircle, handler)
const requireActivity = (handler: Handler) => requireExisting('activityId', findActivity, handler)

/**
 * Lists posts with videos, optionally only those of a circle or with one of several topics. Includes posts
 * without any files: real lists also contain posts whose files were deleted.
 */
function listVideoPosts(request: MockRequest) {
  const { plateId, topicIds } = fieldsOf(request)
  const wantedTopicIds = splitIds(topicIds)
  const posts = approvedPostsOf(request.edition!).filter(
    (post) =>
      (!post.files.length || post.files.some(({ fileType }) => fileType === 2)) &&
      (!plateId || post.plateId === plateId) &&
      (!wantedTopicIds.length || wantedTopicIds.some((id) => post.topicIds.includes(id))),
  )
  const userId = userIdOf(request)
  const likedByUser = likedIds(request.edition!, userId)
  const { pages, ...response } = createListResponse(posts, fieldsOf(request), (post) => ({
    ...toPostRecord(request.edition!, post, userId),
    isPraise: likedByUser.has(post.id) ? 1 : 0,
  }))
  return response
}

/**
 * Creates the handler that lists the posts of the user `userId`: those in the review state `state`, or all if
 * `state` is empty.
 *
 * @param onlyWithFiles leaves out posts without images or videos
 */
const listPostsOfUser = (onlyWithFiles: boolean) =>
  requireSignedFields(
    `state userId ${PAGE_FIELDS}`,
    requireLogin(
      listPosts((edition, { form: { userId, state } }) =>
        postsBy(edition, String(userId)).filter(
          (post) =>
            (!state || post.state === Number(state)) && (!onlyWithFiles || post.files.length > 0),
        ),
      ),
    ),
  )

/** Lists of the community's posts. */
export default {
  'POST /cityapi/home/getAllContentList': requireSignedFields(
    PAGE_FIELDS,
    listPostsWithGaps(approvedPostsOf),
  ),
  'POST /cityapi/home/getContentList': requireSignedFields(PAGE_FIELDS, listPosts(approvedPostsOf)),
  'POST /cityapi/home/getIndexList': requireSignedFields(PAGE_FIELDS, listPosts(approvedPostsOf)),
  'POST /cityapi/home/getIndexContentList': requireSignedFields(
    `${PAGE_FIELDS} keywords`,
    listPosts(selectByKeywords),
  ),
  'GET /cityapi/home/getRangeList': requireSignedFields(
    `${PAGE_FIELDS} latitude longitude`,
    listPosts(selectNearby),
  ),
  'POST /cityapi/attention/getAttentionUserContentList': requireSignedFields(
    PAGE_FIELDS,
    requireLogin(listPosts(selectByFollowedUsers)),
  ),

  'POST /cityapi/home/getPlateContentList': requireCircle(listPostsWithGaps(selectByCircle)),
  'POST /cityapi/home/getPlateContentListByLabel': requireCircle(listPosts(selectByCircle)),
  'POST /cityapi/home/getPlateContentListHot': requireCircle(
    listPosts(sortByLikes(selectByCircle)),
  ),
  'POST /cityapi/home/getBoutiqueList': requireCircle(listPosts(onlyFeatured(selectByCircle))),
  'POST /cityapi/home/getContentListV1': requireCircle(
    listPosts((edition, request) => {
      const userType = Number(request.json.userType)
      return selectByCircle(edition, request).filter(
        ({ userId }) => !userType || userTypeOf(userId) === userType,
      )
    }),
  ),

  'POST /cityapi/home/getActivityContentList': requireActivity(listPosts(selectByActivity)),
  'POST /cityapi/home/getActivityContentListHot': requireActivity(
    listPosts(sortByLikes(selectByActivity)),
  ),
  'POST /cityapi/home/getActivityBoutiqueList': requireActivity(
    listPosts(onlyFeatured(selectByActivity)),
  ),

  'POST /cityapi/topic/getContentByTopic': requireExisting(
    'topicId',
    findTopic,
    listPosts((edition, { form }) =>
      approvedPostsOf(edition).filter(({ topicIds }) => topicIds.includes(String(form.topicId))),
    ),
  ),
  'POST /cityapi/home/selectContentWithTopic': requireSignedFields(
    PAGE_FIELDS,
    listPosts((edition) => approvedPostsOf(edition).filter(({ topicIds }) => topicIds.length)),
  ),
  'POST /cityapi/home/getVideoContentList': requireSignedFields(PAGE_FIELDS, listVideoPosts),

  'POST /cityapi/personal/getUserCityContentList': listPostsOfUser(false),
  'POST /cityapi/personal/getUserCityContentPaiList': listPostsOfUser(true),
  'POST /cityapi/attention/getContentNum': requireSignature((request) => ({
    ...success,
    obj: selectByFollowedUsers(request.edition!, request).length,
  })),
} satisfies Routes
