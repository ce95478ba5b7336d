/*
 * Builds the list of inquiry pages to open, with ids looked up in the mock data of `medran`.
 * Questions and advice are taken from the approved ones. The list holds short paths, and the last
 * step completes them and adds the title bar parameters.
 */
import { approvedAdviceOf } from '../../mock/server/data/inquiry/advice.ts'
import { consultationsOf } from '../../mock/server/data/inquiry/consultations.ts'
import { departments } from '../../mock/server/data/inquiry/departments.ts'
import { postsOf, topicsOf } from '../../mock/server/data/inquiry/posts.ts'
import { approvedQuestionsOf } from '../../mock/server/data/inquiry/questions.ts'
import { editionOf, BEHIND_STATUS_BAR, type Route } from './route.ts'

/** Routes of the public inquiry: questions, advice and a small community. */
export function inquiryRoutes(): Route[] {
  const edition = editionOf('medran')
  // Chosen by its title because three pages share it: the question, its appraisal and its
  // comments.
  const question = approvedQuestionsOf(edition).find(({ title }) => title.includes('第二小学'))!
  const [advice] = approvedAdviceOf(edition)
  // The fifth consultation. With fewer than five, reading its `id` below throws; the post after it
  // likewise needs at least three posts.
  const consultation = consultationsOf(edition)[4]!
  const [topic] = topicsOf(edition)
  const post = postsOf(edition)[2]!
  const allRoutes: Route[] = [
    { path: 'index/index' },
    { path: 'search/search' },
    { path: 'qaDetail/qaDetail', query: { id: question.id } },
    { path: 'appraisal/appraisal', query: { id: question.id } },
    { path: 'publishQa/publishQa' },
    { path: 'publishNotice/publishNotice' },
    { path: 'departments/departments' },
    { path: 'depHome/depHome', query: { id: departments[0]!.id } },
    { path: 'replyStatistics/replyStatistics' },
    { path: 'commentPages/commentPages', query: { id: question.id } },
    { path: 'mine/mine' },
    { path: 'mine/myInquiry' },
    { path: 'provide/provide', query: { classify: 'jiaoyu' } },
    { path: 'yangGuang/index' },
    { path: 'advice/index' },
    { path: 'adviceChart/adviceChart' },
    { path: 'expert/expert' },
    { path: 'discuss/discuss' },
    { path: 'advicePage/advicePage' },
    { path: 'adviceDetail/adviceDetail', query: { id: advice!.id } },
    { path: 'collectActivity/collectActivity', query: { queryType: 2 } },
    { path: 'collectDetail/collectDetail', query: { id: consultation.id } },
    {
      path: 'publishAdvice/publishAdvice',
      query: { activityId: consultation.id, activityName: consultation.topic },
    },
    { path: 'hotTopic/hotTopic', query: { plateCode: 'talk' } },
    { path: 'topicHome/topicHome', query: { topicId: topic!.id } },
    { path: 'postDetail/postDetail', query: { id: post.id } },
    { path: 'publishPost/publishPost', query: { plateCode: 'share', topicId: topic!.id } },
  ]
  // Turns `mine/mine` into `/pages/mine/mine`. Only `path` and `query` are carried over, so a
  // `site`, `user` or `within` added to an entry above would be lost unless it is passed on here.
  return allRoutes.map(({ path, query }) => ({
    path: `/pages/${path}`,
    query: { ...query, ...BEHIND_STATUS_BAR },
  }))
}
