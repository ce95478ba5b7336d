/*
 * Answers requests about interest circles: lists, single circles, visits and membership. Reading
 * handlers choose circles and convert them with `toCircleRecord`, which derives the counts from
 * the current members and posts. `countVisit` and `setMembership` change the circle object itself,
 * so what they do shows in later answers as long as `findCircle` hands out the stored object.
 */
import type { Edition } from '../../../editions.ts'
import {
  circlesOf,
  countMembers,
  findCircle,
  joinedCirclesOf,
  portraitsOf,
  type Circle,
} from '../../data/community/circles.ts'
import { approvedPostsOf } from '../../data/community/posts.ts'
import {
  authorOf,
  createFullListResponse,
  createListResponse,
  splitIds,
  success,
} from '../../data/community/responses.ts'
import { requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const circleNotFound = new Rejection('兴趣圈不存在')

/**
 * A post belongs to a circle through its `plateId`. Filtering keeps the order of
 * `approvedPostsOf`, on which the five newest posts in `toCircleRecordWithPosts` depend.
 */
const postsIn = (edition: Edition, { id }: Circle) =>
  approvedPostsOf(edition).filter(({ plateId }) => plateId === id)

/**
 * Converts a circle for responses: adds the numbers of its members and posts, and the portraits of some
 * members.
 */
function toCircleRecord(edition: Edition, circle: Circle) {
  // Takes out the fields that clients don't get. `memberIds` is a set, which JSON would turn into
  // an empty object. Any field added to `Circle` later ends up in responses unless it is listed
  // here too.
  const { memberIds, otherMemberCount, isRecommended, ...record } = circle
  return {
    ...record,
    userNum: countMembers(circle),
    contentNum: postsIn(edition, circle).length,
    headImgList: portraitsOf(edition, memberIds),
  }
}

/** Like `toCircleRecord`, with the five newest posts of the circle. */
const toCircleRecordWithPosts = (edition: Edition, circle: Circle) => ({
  ...toCircleRecord(edition, circle),
  contentList: postsIn(edition, circle)
    .slice(0, 5)
    .map(({ id, title, userId, publishTime }) => ({
      id,
      title,
      publishTime,
      ...authorOf(edition, userId),
    })),
})

const listCircles = ({ edition, form }: MockRequest) =>
  createListResponse(circlesOf(edition!), form, (circle) => toCircleRecord(edition!, circle))

const listCirclesWithPosts = ({ edition, form }: MockRequest) =>
  createListResponse(circlesOf(edition!), form, (circle) =>
    toCircleRecordWithPosts(edition!, circle),
  )

/**
 * The whole selection goes out at once, so the route signs no page fields.
 */
function listRecommendedCircles({ edition }: MockRequest) {
  const circles = circlesOf(edition!).filter(({ isRecommended }) => isRecommended)
  return createFullListResponse(circles.map((circle) => toCircleRecord(edition!, circle)))
}

/** Returns the circles with the given ids. Skips ids that don't exist. */
function getCirclesById({ edition, form }: MockRequest) {
  // An unknown id yields an empty array, which `flatMap` drops: of three ids with one unknown, two
  // circles remain, in the order of the ids.
  const circles = splitIds(form.ids).flatMap((id) => findCircle(edition!, id) ?? [])
  return createFullListResponse(circles.map((circle) => toCircleRecord(edition!, circle)))
}

/**
 * `requireLogin` runs first, so `userIdOf` stands for a signed-in user here.
 */
const listJoinedCircles = requireLogin((request) => {
  const circles = joinedCirclesOf(request.edition!, userIdOf(request))
  return createFullListResponse(circles.map((circle) => toCircleRecord(request.edition!, circle)))
})

function getCircle({ edition, form }: MockRequest) {
  const circle = findCircle(edition!, form.id)
  return circle ? { ...success, obj: toCircleRecord(edition!, circle) } : circleNotFound
}

function countVisit({ edition, form }: MockRequest) {
  const circle = findCircle(edition!, form.id)
  if (!circle) return circleNotFound
  // `visitCount` is among the fields that `toCircleRecord` copies, so the next answer about this
  // circle has the higher number.
  circle.visitCount++
  return success
}

/** Creates a handler that makes the user join or leave a circle. */
const setMembership = (isMember: boolean) =>
  requireLogin((request) => {
    // The value is looked up as one id. Unlike `ids` in `getCirclesById`, it isn't split.
    const circle = findCircle(request.edition!, request.form.plateIds)
    if (!circle) return circleNotFound
    // Joining twice or leaving without being a member changes nothing and still succeeds, because
    // `memberIds` is a set.
    if (isMember) circle.memberIds.add(userIdOf(request))
    else circle.memberIds.delete(userIdOf(request))
    return success
  })

const PAGE_FIELDS = 'pageNum pageSize'

/** Interest circles of the community, which the API calls plates. */
export default {
  'POST /cityapi/plate/getPlateList': requireSignedFields(PAGE_FIELDS, listCircles),
  'POST /cityapi/plate/getPlateContentList': requireSignedFields(PAGE_FIELDS, listCirclesWithPosts),
  'POST /cityapi/plate/getHotPlateList': requireSignature(listRecommendedCircles),
  'POST /cityapi/plate/batchGetPlateInfo': requireSignedFields('ids', getCirclesById),
  'POST /cityapi/plate/getPlateListByUser': requireSignature(listJoinedCircles),
  'POST /cityapi/plate/getPlateDetail': requireSignedFields('id', getCircle),
  'POST /cityapi/plate/updateVisit': requireSignedFields('id', countVisit),
  'POST /cityapi/plate/relatePlate': requireSignedFields('plateIds', setMembership(true)),
  'POST /cityapi/plate/cancelRelatePlate': requireSignedFields('plateIds', setMembership(false)),
} satisfies Routes
