import { accounts } from '../../mock/accounts.ts'
import { activitiesOf } from '../../mock/server/data/community/activities.ts'
import { circlesOf } from '../../mock/server/data/community/circles.ts'
import { postsOf } from '../../mock/server/data/community/posts.ts'
import { questionsOf } from '../../mock/server/data/community/questions.ts'
import { topicsOf } from '../../mock/server/data/community/topics.ts'
import { siteOf, UNDER_CLOCK, type Route } from './route.ts'

/** The community, in its current variant. */
export function community(): Route[] {
  const site = siteOf('medran')
  const postOf = (title: string) => ({
    id: postsOf(site).find((post) => post.title.includes(title))!.id,
  })
  const [activity] = activitiesOf(site)
  const person = accounts[1]!
  const all: Route[] = [
    { path: '/pages/index/cloud' },
    { path: '/pages/index/index' },
    { path: '/pages/index/iskard' },
    { path: '/pages/circle/circle' },
    { path: '/pages/circleHome/circleHome', query: { id: circlesOf(site)[1]!.id } },
    { path: '/pages/circleList/circleList' },
    { path: '/pages/topicRank/topicRank' },
    { path: '/pages/topicHome/topicHome', query: { topicId: topicsOf(site)[0]!.id } },
    { path: '/pages/discussSquare/discussSquare' },
    { path: '/pages/discussDetail/discussDetail', query: { id: questionsOf(site)[0]!.id } },
    ...['周末去茶山', '新店开业', '孩子第一次上台'].map((title) => ({
      path: '/pages/postDetail/postDetail',
      query: postOf(title),
    })),
    { path: '/pages/video-page/video-page', query: postOf('湖面起雾') },
    { path: '/pages/publish/publish' },
    {
      path: '/pages/publish/activePublish',
      query: { activeId: activity!.id, activeName: activity!.title },
    },
    { path: '/pages/activeList/activeList' },
    { path: '/pages/activeList/detail', query: { id: activity!.id } },
    { path: '/pages/personalCenter/personalCenter' },
    { path: '/pages/personalCenter/personalCenter', query: { id: person.id } },
    ...[0, 1, 2].map((idx) => ({ path: '/pages/personalCenter/subscribe', query: { idx } })),
    { path: '/pages/personalCenter/fans' },
    { path: '/pages/personalCenter/editIntro' },
    { path: '/pages/editPersonalInfo/editPersonalInfo' },
    { path: '/pages/search/search' },
  ]
  return all.map(({ query, ...route }) => ({ ...route, query: { ...query, ...UNDER_CLOCK } }))
}
