/*
 * Serves profiles, follows, user search and uploads for the community. Most handlers take the user
 * from `userIdOf` and read or change two kinds of state per edition: profiles, and the set of
 * followed ids that `followedUserIdsOf` returns. Lists gather user ids first and convert them to
 * records last. The record helpers differ in field names, because the paths spell the same values
 * differently.
 */
import type { Edition } from '../../../editions.ts'
import { findComment } from '../../data/community/comments.ts'
import { storeUpload } from '../../data/community/files.ts'
import { followedUserIdsOf, followerIdsOf } from '../../data/community/follows.ts'
import { APPROVED, findPost, postsBy } from '../../data/community/posts.ts'
import { changeProfile, profileOf, userTypeOf } from '../../data/community/profiles.ts'
import {
  createFullListResponse,
  createListResponse,
  failure,
  includesKeywords,
  success,
} from '../../data/community/responses.ts'
import { followedTopicIdsOf } from '../../data/community/topics.ts'
import { findPerson, people } from '../../data/people.ts'
import { likedIds } from '../../data/reactions.ts'
import { requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

/** Returns the ids of everything that the user follows and likes. The lists are empty for guests. */
const getFollowsAndLikes = requireSignature((request) => {
  const { edition } = request
  const userId = userIdOf(request)
  // Likes for posts and comments share one collection, so the two lists below are told apart by
  // looking up each id. An id found in neither place, such as that of a deleted comment, appears
  // in neither list.
  const likedByUser = [...likedIds(edition!, userId)]
  return {
    ...success,
    attentionUserList: [...followedUserIdsOf(edition!, userId)],
    attentionTopicList: [...followedTopicIdsOf(edition!, userId)],
    praiseContentList: likedByUser.filter((id) => findPost(edition!, id)),
    praiseCommentList: likedByUser.filter((id) => findComment(edition!, id)),
  }
})

/** Returns the profile of the user `userId`. `obj` is `null` if all fields of the profile are empty. */
function getProfile(request: MockRequest) {
  const { edition } = request
  const userId = userIdOf(request)
  // Comes before the profile is read, so an unknown user gets a failure and not the `null` that
  // stands for an empty profile.
  if (!findPerson(edition!, userId)) return failure('用户不存在')
  const profile = profileOf(edition!, userId)
  // Zero counts as empty too: a profile whose only value is a `sex` of 0 still gives `null`.
  if (!Object.values(profile).some(Boolean)) return { ...success, obj: null }
  return {
    ...success,
    obj: {
      id: userId,
      userId,
      ...profile,
      userType: userTypeOf(userId),
      contentNum: postsBy(edition!, userId).filter(({ state }) => state === APPROVED).length,
      focusOnCount: followedUserIdsOf(edition!, userId).size,
      fansCount: followerIdsOf(edition!, userId).length,
    },
  }
}

const MAX_NAME_LENGTH = 20

/** Updates those fields of the user's profile that the request contains. */
const updateProfile = requireLogin((request) => {
  const { userName, headimg, personalitySignature, sex, birthtime } = request.form
  // A missing name counts as length 0 and passes. Twenty characters are accepted, 21 are not, and
  // then none of the other fields is saved either.
  if (String(userName ?? '').length > MAX_NAME_LENGTH) return failure('用户名过长')
  // Translates the request's names to those of the profile. `sex` stays undefined if missing,
  // because `Number(undefined)` would be NaN and slip through the filter below.
  const fields = {
    userName,
    headImg: headimg,
    content: personalitySignature,
    birthtime,
    sex: sex === undefined ? undefined : Number(sex),
  }
  // Drops only fields that are absent. An empty string stays, so a client can clear its signature
  // by sending it empty.
  const changes = Object.entries(fields).filter(([, value]) => value !== undefined)
  changeProfile(request.edition!, userIdOf(request), Object.fromEntries(changes))
  return success
})

/**
 * Creates a handler that makes the user follow or unfollow another user.
 *
 * @param idField name of the field with the other user's id
 */
const setFollowing = (idField: string, isFollowing: boolean) =>
  requireLogin((request) => {
    const id = String(request.form[idField])
    if (!findPerson(request.edition!, id)) return new Rejection('用户不存在')
    if (id === userIdOf(request)) return failure('不能关注自己')
    // This is the edition's own set, not a copy, so adding or deleting here is all it takes to
    // store the change. Repeating a request has no further effect.
    const followedIds = followedUserIdsOf(request.edition!, userIdOf(request))
    if (isFollowing) followedIds.add(id)
    else followedIds.delete(id)
    return success
  })

/**
 * Answers with 1 or 0 instead of a boolean. The id is made a string because the set compares
 * strictly.
 */
const isFollowing = (request: MockRequest) => ({
  ...success,
  obj: followedUserIdsOf(request.edition!, userIdOf(request)).has(String(request.form.targetUserId))
    ? 1
    : 0,
})

/** Converts a user for the lists of followed users and followers. */
function toFollowRecord(edition: Edition, userId: string) {
  // The profile's `content` is the personal signature, which responses call `comment`.
  const { userName: username, headImg: headimg, content: comment } = profileOf(edition, userId)
  return { userId, username, headimg, comment }
}

const listFollowedUsers = requireLogin((request) => {
  // A set keeps the order of insertion, so reversing a copy puts the latest follow first.
  // Following somebody again moves them to the front only after an unfollow.
  const newestFirst = [...followedUserIdsOf(request.edition!, userIdOf(request))].reverse()
  return createListResponse(newestFirst, request.form, (id) => toFollowRecord(request.edition!, id))
})

const listFollowers = requireLogin((request) => {
  const followerIds = followerIdsOf(request.edition!, userIdOf(request))
  return createListResponse(followerIds, request.form, (id) => toFollowRecord(request.edition!, id))
})

/** Converts a user for search results and recommendations. */
function toSearchRecord(edition: Edition, userId: string) {
  // Unlike `toFollowRecord`, this keeps the spelling `userName` and `headImg`.
  const { userName, headImg, content: comment } = profileOf(edition, userId)
  return { userId, userName, headImg, comment }
}

/** Recommends up to ten people whom the user doesn't follow yet. */
const recommendUsers = requireSignature((request) => {
  const userId = userIdOf(request)
  const followedIds = followedUserIdsOf(request.edition!, userId)
  // Filters before cutting to ten. The other way round, people already followed would use up
  // places, and the list could be short or empty although others remain.
  const recommendedIds = people
    .map(({ id }) => id)
    .filter((id) => id !== userId && !followedIds.has(id))
    .slice(0, 10)
  return createFullListResponse(recommendedIds.map((id) => toSearchRecord(request.edition!, id)))
})

function searchUsers({ edition, form }: MockRequest) {
  const foundIds = people
    .map(({ id }) => id)
    .filter((id) => includesKeywords(profileOf(edition!, id).userName, form.keywords))
  return createListResponse(foundIds, form, (id) => toSearchRecord(edition!, id))
}

/**
 * Value of `fileType` for a video in upload requests. In posts, by contrast, 1 means an image and 2 a video.
 */
const VIDEO_UPLOAD = '1'

/**
 * A form field can also be text or missing; both fail the `Blob` test and are rejected. An upload
 * gives a list with one entry, and any `fileType` other than '1', even none, is stored as not
 * being a video.
 */
const uploadFile = async ({ form: { file, fileType } }: MockRequest) =>
  file instanceof Blob
    ? createFullListResponse([await storeUpload(file, fileType === VIDEO_UPLOAD)])
    : new Rejection('缺少文件')

const PAGE_FIELDS = 'pageNum pageSize'

/** Users of the community, the people and topics that they follow, and their uploads. */
export default {
  'GET /cityapi/common/getCityPraisesAndAttention': getFollowsAndLikes,
  'POST /cityapi/common/getCityPraisesAndAttention': getFollowsAndLikes,

  'POST /cityapi/personal/theThirdDetails': requireSignature(getProfile),
  'POST /cityapi/personal/updateSignature': requireSignature(updateProfile),
  'POST /cityapi/personal/storage': requireSignedFields('headimg', updateProfile),

  'POST /cityapi/attention/attentionUser': requireSignedFields(
    'targetUserIds',
    setFollowing('targetUserIds', true),
  ),
  'POST /cityapi/attention/cancelAttentionUser': requireSignedFields(
    'targetUserId',
    setFollowing('targetUserId', false),
  ),
  'POST /cityapi/personal/yesNoFocusOn': requireSignedFields('targetUserId', isFollowing),
  'POST /cityapi/personal/getMyAttentionUser': requireSignedFields(PAGE_FIELDS, listFollowedUsers),
  'POST /cityapi/personal/getMyFansList': requireSignedFields(PAGE_FIELDS, listFollowers),
  'POST /cityapi/attention/getRecommendUsers': recommendUsers,
  'POST /cityapi/home/getIndexUserList': requireSignedFields(
    `${PAGE_FIELDS} keywords`,
    searchUsers,
  ),

  'POST /cityapi/common/uploadFile': requireSignedFields(
    'fileType infoType',
    requireLogin(uploadFile),
  ),
  'POST /cityapi/common/uploadImage': requireSignature(uploadFile),
  'POST /cityapi/common/isClose': requireSignature(() => ({ ...success, obj: 0 })),
  'POST /cityapi/common/getCloseDetail': requireSignature(() => ({ ...success, obj: { type: 1 } })),
} satisfies Routes
