/*
 * Assembles type 4 blocks from an edition's own circles and topics, so that their ids can be found
 * in the community data. `DELETED_ID` is mixed into the chosen lists to give entries that were
 * valid once. The post blocks differ in `dataConfig`: `sourceType` 2 goes with a topic, 3 with a
 * circle.
 */
import type { Edition } from '../../../editions.ts'
import { hashId } from '../common.ts'
import { circlesOf } from '../community/circles.ts'
import { topicsOf } from '../community/topics.ts'
import { createHeader, NO_HEADER, PADDING, type Blocks } from './blocks.ts'

/** Id of a circle and a topic that have been deleted since an operator chose them. */
const DELETED_ID = hashId('gone')

/** Creates the sample blocks with circles, topics and posts of the community. */
export const communityBlocks = (edition: Edition) => {
  // Picked by position, skipping the third and fourth. At least five circles must exist, or
  // building the `circles` block throws.
  const [first, second, , , fifth] = circlesOf(edition)
  // The first topic is also the source of `postsOfTopic`, whose header is fixed text, so
  // reordering topics would separate the two.
  const topics = topicsOf(edition).slice(0, 4)
  return {
    circles: {
      type: 4,
      code: 401,
      pageType: 0,
      ...createHeader('推荐兴趣圈', 1),
      data: [fifth!, { id: DELETED_ID, name: '解散的圈子', logo: '' }, first!, second!].map(
        ({ id, name, logo }) => ({ id, name, logo }),
      ),
    },
    popularCircles: { type: 4, code: 401, pageType: '1', ...NO_HEADER, moreLink: 2 },
    topics: {
      type: 4,
      code: 402,
      pageType: 0,
      ...createHeader('热门话题', 2),
      data: [
        ...topics.map(({ id, name, cover }, index) => ({
          id,
          title: name,
          coverImg: cover,
          visitCount: index === 2 ? undefined : 100 - index,
        })),
        { id: DELETED_ID, title: '找不到的话题', content: '编辑选它的时候还在。', visitCount: 3 },
      ],
    },
    topicRanking: { type: 4, code: 402, pageType: 1, ...createHeader('话题榜', 1) },
    posts: { type: 4, code: 403, pageType: 0, ...createHeader('大家在说'), ...PADDING },
    postsOfTopic: {
      type: 4,
      code: 403,
      pageType: 0,
      ...createHeader('随手拍家乡'),
      dataConfig: { sourceType: 2, source: { id: topics[0]!.id } },
    },
    postsOfCircle: {
      type: 4,
      code: 403,
      pageType: 0,
      ...createHeader(second!.name),
      dataConfig: { sourceType: 3, source: { id: second!.id } },
    },
    postsWithoutSource: { type: 4, code: 403, dataConfig: { sourceType: 2 } },
  } satisfies Blocks
}
