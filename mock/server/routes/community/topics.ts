import type { Edition } from '../../../editions.ts'
import { authorOf, done, holds, listOf, splitIds, wholeList } from '../../data/community/answers.ts'
import { facesOf, findCircle } from '../../data/community/circles.ts'
import { approvedOf, postsBy, type Post } from '../../data/community/posts.ts'
import {
  findTopic,
  followedTopics,
  followersOf,
  topicsOf,
  type Topic,
} from '../../data/community/topics.ts'
import { countPraises } from '../../data/reactions.ts'
import { personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

const missing = new Refusal('话题不存在')

const postsAbout = (posts: Post[], { id }: Topic) =>
  posts.filter(({ topicIds }) => topicIds.includes(id))

/** A topic in the words of the rankings and of its own page, with its latest post. */
const ranked = (site: Edition) => (topic: Topic) => {
  const posts = postsAbout(approvedOf(site), topic)
  const { id, name: title, about: content, cover: coverImg, isHot, visits: visitCount } = topic
  return {
    id,
    title,
    content,
    coverImg,
    isHot,
    visitCount,
    topicContentNum: posts.length,
    ...(posts[0] && {
      ...authorOf(site, posts[0].userId),
      createUserName: authorOf(site, posts[0].userId).userName,
      contentTitle: posts[0].title,
      contentVisitNum: visitCount,
    }),
  }
}

/** The same topic in the words of all other lists. */
const listed = (site: Edition) => (topic: Topic) => {
  const posts = postsAbout(approvedOf(site), topic)
  const followers = followersOf(site, topic.id)
  return {
    topicId: topic.id,
    topicName: topic.name,
    coverImg: topic.cover,
    isHot: topic.isHot,
    topicContent: topic.about.replace(/<[^>]*>/g, ''),
    contentNum: posts.length,
    praiseCount: posts.reduce((sum, { id }) => sum + countPraises(id), 0),
    userNum: followers.length,
    headImgList: facesOf(site, followers),
  }
}

/** Topics of one circle, or all where none is named. */
function topicsIn(site: Edition, plateId: unknown) {
  if (!plateId) return topicsOf(site)
  const posts = approvedOf(site).filter((post) => post.plateId === plateId)
  return topicsOf(site).filter((topic) => postsAbout(posts, topic).length)
}

/** Answers about a circle that exists, or about none. */
const ofAnyCircle = (names: string, handler: (call: Call, topics: Topic[]) => unknown) =>
  signedWith(names, (call) => {
    const { plateId } = call.form
    if (plateId && !findCircle(call.site!, plateId)) return new Refusal('兴趣圈不存在')
    return handler(call, topicsIn(call.site!, plateId))
  })

const follow = (name: string, does: boolean) =>
  personal((call) => {
    const topic = findTopic(call.site!, call.form[name])
    if (!topic) return missing
    const followed = followedTopics(call.site!, readerOf(call))
    if (does) followed.add(topic.id)
    else followed.delete(topic.id)
    return done
  })

function tellTopic({ site, form }: Call) {
  const topic = findTopic(site!, form.topicId)
  return topic ? { ...done, obj: ranked(site!)(topic) } : missing
}

function countVisit({ site, form }: Call) {
  const topic = findTopic(site!, form.topicId)
  if (!topic) return missing
  topic.visits++
  return done
}

/** How many topics somebody took part in lately are told. */
const LATELY = 20

/** Topics that somebody wrote about, the latest first. */
function topicsBy(site: Edition, userId: string) {
  const ids = new Set(postsBy(site, userId).flatMap(({ topicIds }) => topicIds))
  return [...ids].slice(0, LATELY).map((id) => findTopic(site, id)!)
}

const PAGE = 'pageNum pageSize'

/** What the community talks about. */
export default {
  'POST /cityapi/topic/getTopicRank': signed(({ site }) =>
    wholeList(topicsOf(site!).map(ranked(site!))),
  ),
  'POST /cityapi/topic/getPersonTopicRank': signed((call) => {
    const followed = followedTopics(call.site!, readerOf(call))
    const own = topicsOf(call.site!).filter(({ id }) => followed.has(id))
    return wholeList(own.map(ranked(call.site!)))
  }),
  'POST /cityapi/topic/getTopicRankIndex': ofAnyCircle('count', ({ site, form }, topics) =>
    wholeList(topics.slice(0, Number(form.count)).map(ranked(site!))),
  ),
  'POST /cityapi/topic/batchGetTopicInfo': signedWith('topicIds', ({ site, form }) =>
    wholeList(
      splitIds(form.topicIds)
        .flatMap((id) => findTopic(site!, id) ?? [])
        .map(ranked(site!)),
    ),
  ),
  'POST /cityapi/topic/getTopicInfo': signedWith('topicId', tellTopic),
  'POST /cityapi/topic/syncTopicVisit': signedWith('topicId', countVisit),
  'POST /cityapi/topic/getPlateTopicList': ofAnyCircle(PAGE, ({ site, form }, topics) =>
    listOf(topics, form, listed(site!)),
  ),
  'POST /cityapi/topic/myTopic': signedWith(
    PAGE,
    personal((call) => listOf(topicsBy(call.site!, readerOf(call)), call.form, listed(call.site!))),
  ),

  'POST /cityapi/home/getTopicList': ofAnyCircle(PAGE, ({ site, form }, topics) =>
    listOf(
      topics.filter(({ name }) => holds(name, form.keywords)),
      form,
      listed(site!),
    ),
  ),
  'POST /cityapi/home/getIndexTopicList': ofAnyCircle(PAGE, ({ site, form }, topics) =>
    listOf(topics, form, listed(site!)),
  ),
  'POST /cityapi/home/getTopicHot': signed(({ site }) =>
    wholeList(
      topicsOf(site!)
        .filter(({ isHot }) => isHot)
        .map(listed(site!)),
    ),
  ),

  'POST /cityapi/personal/getMyAttentionTopic': signedWith(
    PAGE,
    personal((call) => {
      const ids = [...followedTopics(call.site!, readerOf(call))]
      const topics = ids.map((id) => findTopic(call.site!, id)!)
      return listOf(topics, call.form, listed(call.site!))
    }),
  ),
  'POST /cityapi/attention/attentionTopic': signedWith('topicIds', follow('topicIds', true)),
  'POST /cityapi/attention/cancelAttentionTopic': signedWith('topicId', follow('topicId', false)),
} satisfies Family
