import type { Edition } from '../../../editions.ts'
import {
  activitiesOf,
  findActivity,
  isRunning,
  type Activity,
} from '../../data/community/activities.ts'
import { done, listOf } from '../../data/community/answers.ts'
import { facesOf } from '../../data/community/circles.ts'
import { approvedOf } from '../../data/community/posts.ts'
import { findTopic } from '../../data/community/topics.ts'
import { signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

const shown = (site: Edition) => (activity: Activity) => {
  const works = approvedOf(site).filter(({ activityId }) => activityId === activity.id)
  const authors = new Set(works.map(({ userId }) => userId))
  return {
    ...activity,
    workCount: works.length,
    userNum: authors.size,
    headImgList: facesOf(site, authors),
  }
}

function tellActivity({ site, form }: Call) {
  const activity = findActivity(site!, form.activityId)
  return activity ? { ...done, obj: shown(site!)(activity) } : new Refusal('活动不存在')
}

const PAGE = 'pageNum pageSize'

/** Campaigns for which people post. */
export default {
  'POST /cityapi/home/getActivityList': signedWith(PAGE, ({ site, form }) =>
    listOf(
      activitiesOf(site!).filter(
        (activity) =>
          activity.title.includes(String(form.keywords ?? '')) &&
          (form.isOngoing !== '1' || isRunning(activity)),
      ),
      form,
      shown(site!),
    ),
  ),
  'POST /cityapi/home/getActivityListByTopic': signedWith(`${PAGE} topicId`, ({ site, form }) =>
    findTopic(site!, form.topicId)
      ? listOf(
          activitiesOf(site!).filter(({ topicId }) => topicId === form.topicId),
          form,
          shown(site!),
        )
      : new Refusal('话题不存在'),
  ),
  'POST /cityapi/home/getActivityDetail': signedWith('activityId', tellActivity),
} satisfies Family
