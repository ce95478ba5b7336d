import type { Edition } from '../../../editions.ts'
import { findCircle, portraitsOf } from '../../data/community/circles.ts'
import { approvedPostsOf, postsBy, type Post } from '../../data/community/posts.ts'
import {
  authorOf,
  createFullListResponse,
  createListResponse,
  includesKeywords,
  splitIds,
  success,
} from '../../data/community/responses.ts'
import {
  findTopic,
  followedTopicIdsOf,
  topicFollowerIdsOf,
  topicsOf,
  type Topic,
} from '../../data/community/topics.ts'
import { countLikes } from '../../data/reactions.ts'
import { requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const topicNotFound = new Rejection('话题不存在')

const filterByTopic = (posts: Post[], topic: Topic) =>
  posts.filter(({ topicIds }) => topicIds.includes(topic.id))

/** Converts a topic for rankings and for requests by id. Includes the author and title of its newest post. */
function toRankingRecord(edition: Edition, topic: Topic) {
  const { id, name: title, description: content, cover: coverImg, isHot, visitCount } = topic
  const posts = filterByTopic(approvedPostsOf(edition), topic)
  const [newestPost] = posts
  return {
    id,
    title,
    content,
    coverImg,
    isHot,
    visitCount,
    topicContentNum: posts.length,
    ...(newestPost && {
      ...authorOf(edition, newestPost.userId),
      createUserName: authorOf(edition, newestPost.userId).userName,
      contentTitle: newestPost.title,
      contentVisitNum: visitCount,
    }),
  }
}

/**
 * Converts a topic for all other lists. Most fields have other names than in `toRankingRecord`:
 * `topicName` instead of `title`, for example.
 */
function toListRecord(edition: Edition, topic: Topic) {
  const posts = filterByTopic(approvedPostsOf(edition), topic)
  const followerIds = topicFollowerIdsOf(edition, topic.id)
  return {
    topicId: topic.id,
    topicName: topic.name,
    coverImg: topic.cover,
    isHot: topic.isHot,
    topicContent: topic.description.replace(/<[^>]*>/g, ''),
    contentNum: posts.length,
    praiseCount: posts.reduce((sum, { id }) => sum + countLikes(id), 0),
    userNum: followerIds.length,
    headImgList: portraitsOf(edition, followerIds),
  }
}

const createRanking = (edition: Edition, topics: Topic[]) =>
  createFullListResponse(topics.map((topic) => toRankingRecord(edition, topic)))

const createTopicList = ({ edition, form }: MockRequest, topics: Topic[]) =>
  createListResponse(topics, form, (topic) => toListRecord(edition!, topic))

/** Returns the topics about which there are posts in a circle, or all topics if `plateId` is empty. */
function topicsInCircle(edition: Edition, plateId: unknown) {
  if (!plateId) return topicsOf(edition)
  const posts = approvedPostsOf(edition).filter((post) => post.plateId === plateId)
  return topicsOf(edition).filter((topic) => filterByTopic(posts, topic).length)
}

/**
 * Creates a handler of requests for topics. Passes `handler` the topics of the circle `plateId`, or all
 * topics if the request has no `plateId`.
 */
const withCircleTopics = (
  fieldNames: string,
  handler: (request: MockRequest, topics: Topic[]) => unknown,
) =>
  requireSignedFields(fieldNames, (request) => {
    const { plateId } = request.form
    if (plateId && !findCircle(request.edition!, plateId)) return new Rejection('兴趣圈不存在')
    return handler(request, topicsInCircle(request.edition!, plateId))
  })

/** Returns the topics with the given ids. Skips ids that don't exist. */
function getTopicsById({ edition, form }: MockRequest) {
  const topics = splitIds(form.topicIds).flatMap((id) => findTopic(edition!, id) ?? [])
  return createRanking(edition!, topics)
}

function getTopic({ edition, form }: MockRequest) {
  const topic = findTopic(edition!, form.topicId)
  return topic ? { ...success, obj: toRankingRecord(edition!, topic) } : topicNotFound
}

function countVisit({ edition, form }: MockRequest) {
  const topic = findTopic(edition!, form.topicId)
  if (!topic) return topicNotFound
  topic.visitCount++
  return success
}

/** Lists up to 20 topics about which the user has written posts. The topics of the newest posts come first. */
const listOwnTopics = requireLogin((request) => {
  const posts = postsBy(request.edition!, userIdOf(request))
  const topicIds = [...new Set(posts.flatMap((post) => post.topicIds))].slice(0, 20)
  return createTopicList(
    request,
    topicIds.map((id) => findTopic(request.edition!, id)!),
  )
})

const listFollowedTopics = requireLogin((request) => {
  const topicIds = [...followedTopicIdsOf(request.edition!, userIdOf(request))]
  return createTopicList(
    request,
    topicIds.map((id) => findTopic(request.edition!, id)!),
  )
})

/**
 * Creates a handler that makes the user follow or unfollow a topic.
 *
 * @param idField name of the field with the topic's id
 */
const setFollowing = (idField: string, isFollowing: boolean) =>
  requireLogin((request) => {
    const topic = findTopic(request.edition!, request.form[idField])
    if (!topic) return topicNotFound
    const followedIds = followedTopicIdsOf(request.edition!, userIdOf(request))
    if (isFollowing) followedIds.add(topic.id)
    else followedIds.delete(topic.id)
    return success
  })

const PAGE_FIELDS = 'pageNum pageSize'

/** Topics of the community's posts. */
export default {
  'POST /cityapi/topic/getTopicRank': requireSignature(({ edition }) =>
    createRanking(edition!, topicsOf(edition!)),
  ),
  'POST /cityapi/topic/getPersonTopicRank': requireSignature((request) => {
    const followedIds = followedTopicIdsOf(request.edition!, userIdOf(request))
    const followedTopics = topicsOf(request.edition!).filter(({ id }) => followedIds.has(id))
    return createRanking(request.edition!, followedTopics)
  }),
  'POST /cityapi/topic/getTopicRankIndex': withCircleTopics('count', ({ edition, form }, topics) =>
    createRanking(edition!, topics.slice(0, Number(form.count))),
  ),
  'POST /cityapi/topic/batchGetTopicInfo': requireSignedFields('topicIds', getTopicsById),
  'POST /cityapi/topic/getTopicInfo': requireSignedFields('topicId', getTopic),
  'POST /cityapi/topic/syncTopicVisit': requireSignedFields('topicId', countVisit),
  'POST /cityapi/topic/getPlateTopicList': withCircleTopics(PAGE_FIELDS, createTopicList),
  'POST /cityapi/topic/myTopic': requireSignedFields(PAGE_FIELDS, listOwnTopics),

  'POST /cityapi/home/getTopicList': withCircleTopics(PAGE_FIELDS, (request, topics) =>
    createTopicList(
      request,
      topics.filter(({ name }) => includesKeywords(name, request.form.keywords)),
    ),
  ),
  'POST /cityapi/home/getIndexTopicList': withCircleTopics(PAGE_FIELDS, createTopicList),
  'POST /cityapi/home/getTopicHot': requireSignature(({ edition }) => {
    const hotTopics = topicsOf(edition!).filter(({ isHot }) => isHot)
    return createFullListResponse(hotTopics.map((topic) => toListRecord(edition!, topic)))
  }),

  'POST /cityapi/personal/getMyAttentionTopic': requireSignedFields(
    PAGE_FIELDS,
    listFollowedTopics,
  ),
  'POST /cityapi/attention/attentionTopic': requireSignedFields(
    'topicIds',
    setFollowing('topicIds', true),
  ),
  'POST /cityapi/attention/cancelAttentionTopic': requireSignedFields(
    'topicId',
    setFollowing('topicId', false),
  ),
} satisfies Routes
