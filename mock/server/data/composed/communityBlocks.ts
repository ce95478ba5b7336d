import type { Edition } from '../../../editions.ts'
import { idOf } from '../common.ts'
import { circlesOf } from '../community/circles.ts'
import { topicsOf } from '../community/topics.ts'
import { bare, headed, padded, type Blocks } from './blocks.ts'

/** What the community no longer knows. */
const GONE = idOf('gone')

/** Circles, topics and posts of the community. */
export const communityBlocks = (site: Edition) => {
  const [first, second, , , fifth] = circlesOf(site)
  const topics = topicsOf(site).slice(0, 4)
  return {
    circles: {
      type: 4,
      code: 401,
      pageType: 0,
      ...headed('推荐兴趣圈', 1),
      data: [fifth!, { id: GONE, name: '解散的圈子', logo: '' }, first!, second!].map(
        ({ id, name, logo }) => ({ id, name, logo }),
      ),
    },
    circlesHot: { type: 4, code: 401, pageType: '1', ...bare, moreLink: 2 },
    topics: {
      type: 4,
      code: 402,
      pageType: 0,
      ...headed('热门话题', 2),
      data: [
        ...topics.map(({ id, name, cover }, at) => ({
          id,
          title: name,
          coverImg: cover,
          visitCount: at === 2 ? undefined : 100 - at,
        })),
        { id: GONE, title: '找不到的话题', content: '编辑选它的时候还在。', visitCount: 3 },
      ],
    },
    topicsRanked: { type: 4, code: 402, pageType: 1, ...headed('话题榜', 1) },
    posts: { type: 4, code: 403, pageType: 0, ...headed('大家在说'), ...padded },
    postsOfTopic: {
      type: 4,
      code: 403,
      pageType: 0,
      ...headed('随手拍家乡'),
      dataConfig: { sourceType: 2, source: { id: topics[0]!.id } },
    },
    postsOfCircle: {
      type: 4,
      code: 403,
      pageType: 0,
      ...headed(second!.name),
      dataConfig: { sourceType: 3, source: { id: second!.id } },
    },
    postsOfNone: { type: 4, code: 403, dataConfig: { sourceType: 2 } },
  } satisfies Blocks
}
