/*
 * Builds the list of community pages to open, using records of the `medran` edition. Ids are
 * looked up by title or position, so they stay valid when the mock data generates other ids. The
 * last step gives every route the parameters for a page behind the status bar. No route names a
 * site, so all of them open in the default edition, the one the ids come from.
 */
import { accounts } from '../../mock/accounts.ts'
import { activitiesOf } from '../../mock/server/data/community/activities.ts'
import { circlesOf } from '../../mock/server/data/community/circles.ts'
import { postsOf } from '../../mock/server/data/community/posts.ts'
import { questionsOf } from '../../mock/server/data/community/questions.ts'
import { topicsOf } from '../../mock/server/data/community/topics.ts'
import { editionOf, BEHIND_STATUS_BAR, type Route } from './route.ts'

/** Routes of the community, in its current variant. */
export function communityRoutes(): Route[] {
  const edition = editionOf('medran')
  // Finds the first post whose title contains the given words. Renaming such a post in the mock
  // data makes this throw.
  const postQuery = (title: string) => ({
    id: postsOf(edition).find((post) => post.title.includes(title))!.id,
  })
  const [activity] = activitiesOf(edition)
  // The personal centre is opened twice, without an id and with the id of this second account,
  // which is not the default user.
  const otherUser = accounts[1]!
  // The second circle and the first topic, question and activity must exist, or reading their `id`
  // throws.
  const allRoutes: Route[] = [
    { path: '/pages/index/cloud' },
    { path: '/pages/index/index' },
    { path: '/pages/index/iskard' },
    { path: '/pages/circle/circle' },
    { path: '/pages/circleHome/circleHome', query: { id: circlesOf(edition)[1]!.id } },
    { path: '/pages/circleList/circleList' },
    { path: '/pages/topicRank/topicRank' },
    { path: '/pages/topicHome/topicHome', query: { topicId: topicsOf(edition)[0]!.id } },
    { path: '/pages/discussSquare/discussSquare' },
    { path: '/pages/discussDetail/discussDetail', query: { id: questionsOf(edition)[0]!.id } },
    ...['周末去茶山', '新店开业', '孩子第一次上台'].map((title) => ({
      path: '/pages/postDetail/postDetail',
      query: postQuery(title),
    })),
    { path: '/pages/video-page/video-page', query: postQuery('湖面起雾') },
    { path: '/pages/publish/publish' },
    {
      path: '/pages/publish/activePublish',
      query: { activeId: activity!.id, activeName: activity!.title },
    },
    { path: '/pages/activeList/activeList' },
    { path: '/pages/activeList/detail', query: { id: activity!.id } },
    { path: '/pages/personalCenter/personalCenter' },
    { path: '/pages/personalCenter/personalCenter', query: { id: otherUser.id } },
    ...[0, 1, 2].map((idx) => ({ path: '/pages/personalCenter/subscribe', query: { idx } })),
    { path: '/pages/personalCenter/fans' },
    { path: '/pages/personalCenter/editIntro' },
    { path: '/pages/editPersonalInfo/editPersonalInfo' },
    { path: '/pages/search/search' },
  ]
  return allRoutes.map(({ query, ...route }) => ({
    ...route,
    query: { ...query, ...BEHIND_STATUS_BAR },
  }))
}
