import { approvedAdvice } from '../../mock/server/data/inquiry/advice.ts'
import { collectsOf } from '../../mock/server/data/inquiry/collect.ts'
import { departments } from '../../mock/server/data/inquiry/departments.ts'
import { postsOf, topicsOf } from '../../mock/server/data/inquiry/posts.ts'
import { approvedOf } from '../../mock/server/data/inquiry/questions.ts'
import { siteOf, UNDER_CLOCK, type Route } from './route.ts'

/** The public inquiry: questions, advice and the small community. */
export function inquiry(): Route[] {
  const site = siteOf('medran')
  const question = approvedOf(site).find(({ title }) => title.includes('第二小学'))!
  const [advice] = approvedAdvice(site)
  const collect = collectsOf(site)[4]!
  const [topic] = topicsOf(site)
  const post = postsOf(site)[2]!
  const all: Route[] = [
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
    { path: 'collectDetail/collectDetail', query: { id: collect.id } },
    {
      path: 'publishAdvice/publishAdvice',
      query: { activityId: collect.id, activityName: collect.topic },
    },
    { path: 'hotTopic/hotTopic', query: { plateCode: 'talk' } },
    { path: 'topicHome/topicHome', query: { topicId: topic!.id } },
    { path: 'postDetail/postDetail', query: { id: post.id } },
    { path: 'publishPost/publishPost', query: { plateCode: 'share', topicId: topic!.id } },
  ]
  return all.map(({ path, query }) => ({
    path: `/pages/${path}`,
    query: { ...query, ...UNDER_CLOCK },
  }))
}
