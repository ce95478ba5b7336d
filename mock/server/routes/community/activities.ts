/*
 * Answers the activity requests of the community: a search, the activities of one topic, and one
 * activity by id. The handlers read the request's edition and form, pick activities and pass them
 * through `toActivityRecord`, which computes the post figures anew for each answer. The default
 * export ties the paths to the handlers and names the fields that each request signs.
 */
import type { Edition } from '../../../editions.ts'
import {
  activitiesOf,
  findActivity,
  isRunning,
  type Activity,
} from '../../data/community/activities.ts'
import { portraitsOf } from '../../data/community/circles.ts'
import { approvedPostsOf } from '../../data/community/posts.ts'
import { createListResponse, success } from '../../data/community/responses.ts'
import { findTopic } from '../../data/community/topics.ts'
import { requireSignedFields } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/**
 * Converts an activity for responses: adds the numbers of its posts and their authors, and the portraits of
 * some authors.
 */
function toActivityRecord(edition: Edition, activity: Activity) {
  // Only approved posts count, so a post in another review state changes neither number.
  const posts = approvedPostsOf(edition).filter(({ activityId }) => activityId === activity.id)
  // The set counts an author once: three posts by two users give a `workCount` of 3 and a
  // `userNum` of 2.
  const authorIds = new Set(posts.map(({ userId }) => userId))
  return {
    ...activity,
    workCount: posts.length,
    userNum: authorIds.size,
    headImgList: portraitsOf(edition, authorIds),
  }
}

function searchActivities({ edition, form }: MockRequest) {
  // Without keywords the empty string matches each title. Ended activities drop out only if
  // `isOngoing` is exactly the string '1'.
  const activities = activitiesOf(edition!).filter(
    (activity) =>
      activity.title.includes(String(form.keywords ?? '')) &&
      (form.isOngoing !== '1' || isRunning(activity)),
  )
  return createListResponse(activities, form, (activity) => toActivityRecord(edition!, activity))
}

function listActivitiesOfTopic({ edition, form }: MockRequest) {
  // An unknown topic is rejected, while a known topic without activities gives an empty list.
  if (!findTopic(edition!, form.topicId)) return new Rejection('话题不存在')
  const activities = activitiesOf(edition!).filter(({ topicId }) => topicId === form.topicId)
  return createListResponse(activities, form, (activity) => toActivityRecord(edition!, activity))
}

function getActivity({ edition, form }: MockRequest) {
  const activity = findActivity(edition!, form.activityId)
  return activity
    ? { ...success, obj: toActivityRecord(edition!, activity) }
    : new Rejection('活动不存在')
}

const PAGE_FIELDS = 'pageNum pageSize'

/** Activities of the community: campaigns that invite users to post. */
export default {
  'POST /cityapi/home/getActivityList': requireSignedFields(PAGE_FIELDS, searchActivities),
  'POST /cityapi/home/getActivityListByTopic': requireSignedFields(
    `${PAGE_FIELDS} topicId`,
    listActivitiesOfTopic,
  ),
  'POST /cityapi/home/getActivityDetail': requireSignedFields('activityId', getActivity),
} satisfies Routes
