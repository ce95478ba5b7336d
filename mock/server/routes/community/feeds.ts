import type { Edition } from '../../../editions.ts'
import { findActivity } from '../../data/community/activities.ts'
import { done, holds, listOf, seenBy, splitIds } from '../../data/community/answers.ts'
import { findCircle } from '../../data/community/circles.ts'
import { friendsOf } from '../../data/community/follows.ts'
import { approvedOf, postsBy, type Post } from '../../data/community/posts.ts'
import { typeOf } from '../../data/community/profiles.ts'
import { findTopic } from '../../data/community/topics.ts'
import { countPraises, praisedBy } from '../../data/reactions.ts'
import { asked, personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'
import { signed } from '../../signature.ts'

const PAGE = 'pageNum pageSize'

type Choice = (site: Edition, call: Call) => Post[]

/** Answers with a page of the posts that everybody sees. */
const posts =
  (choose: Choice): Handler =>
  (call) =>
    listOf(choose(call.site!, call), asked(call), seenBy(call.site!, readerOf(call)))

/** Where posts were taken off again after the pages had been cut: those hold fewer then. */
const GAPS = [2, 5, 6, 20, 22, 23, 25, 27, 28]

/** The same for the long feeds, whose pages may hold less than was asked for. */
const gappy =
  (choose: Choice): Handler =>
  (call) => {
    const rows: (Post | undefined)[] = choose(call.site!, call)
    if (rows.length > 10) for (const at of GAPS) if (at < rows.length) rows.splice(at, 0, undefined)
    const answer = listOf(rows, asked(call))
    const list = answer.list.filter((post) => post !== undefined)
    return { ...answer, size: list.length, list: list.map(seenBy(call.site!, readerOf(call))) }
  }

const inCircle: Choice = (site, call) =>
  approvedOf(site).filter(({ plateId }) => plateId === asked(call).plateId)

const forActivity: Choice = (site, call) =>
  approvedOf(site).filter(({ activityId }) => activityId === asked(call).activityId)

const praisedFirst =
  (choose: Choice): Choice =>
  (site, call) =>
    choose(site, call).sort((one, other) => countPraises(other.id) - countPraises(one.id))

const chosen =
  (choose: Choice): Choice =>
  (site, call) =>
    choose(site, call).filter(({ isFine }) => isFine)

/** A call about one circle or activity, which must exist. */
const within = (name: string, find: (site: Edition, id: unknown) => unknown, handler: Handler) =>
  signedWith(`${PAGE} ${name}`, (call) =>
    find(call.site!, asked(call)[name]) ? handler(call) : new Refusal(`没有这个 ${name}`),
  )

const ofCircle = (handler: Handler) => within('plateId', findCircle, handler)
const ofActivity = (handler: Handler) => within('activityId', findActivity, handler)

const found: Choice = (site, call) =>
  approvedOf(site).filter(({ title, content }) => holds(title + content, asked(call).keywords))

const byFriends: Choice = (site, call) => {
  const friends = friendsOf(site, readerOf(call))
  return approvedOf(site).filter(({ userId }) => friends.has(userId))
}

/** The nearest first; without a place there are none. */
const around: Choice = (site, { query }) => {
  const [latitude, longitude] = [Number(query.latitude), Number(query.longitude)]
  if (!latitude || !longitude) return []
  const distance = (post: Post) =>
    Math.hypot(Number(post.latitude) - latitude, Number(post.longitude) - longitude)
  return approvedOf(site)
    .filter((post) => post.latitude && distance(post) < 0.5)
    .sort((one, other) => distance(one) - distance(other))
}

/**
 * Posts with films, of a circle or about topics where those are named. Those whose files are gone stay in
 * the list.
 */
function listFilms(call: Call) {
  const { plateId, topicIds } = asked(call)
  const topics = splitIds(topicIds)
  const rows = approvedOf(call.site!).filter(
    (post) =>
      (!post.files.length || post.files.some(({ fileType }) => fileType === 2)) &&
      (!plateId || post.plateId === plateId) &&
      (!topics.length || topics.some((id) => post.topicIds.includes(id))),
  )
  const reader = readerOf(call)
  const praised = praisedBy(call.site!, reader)
  const { pages, ...answer } = listOf(rows, asked(call), (post) => ({
    ...seenBy(call.site!, reader)(post),
    isPraise: praised.has(post.id) ? 1 : 0,
  }))
  return answer
}

/** Posts of the person who is named; all of them, or those in one state of review. */
const ofPerson = (isSnapshots: boolean) =>
  signedWith(
    `state userId ${PAGE}`,
    personal(
      posts((site, { form: { userId, state } }) =>
        postsBy(site, String(userId)).filter(
          (post) =>
            (!state || post.state === Number(state)) && (!isSnapshots || post.files.length > 0),
        ),
      ),
    ),
  )

/** Lists of the community's posts. */
export default {
  'POST /cityapi/home/getAllContentList': signedWith(PAGE, gappy(approvedOf)),
  'POST /cityapi/home/getContentList': signedWith(PAGE, posts(approvedOf)),
  'POST /cityapi/home/getIndexList': signedWith(PAGE, posts(approvedOf)),
  'POST /cityapi/home/getIndexContentList': signedWith(`${PAGE} keywords`, posts(found)),
  'GET /cityapi/home/getRangeList': signedWith(`${PAGE} latitude longitude`, posts(around)),
  'POST /cityapi/attention/getAttentionUserContentList': signedWith(
    PAGE,
    personal(posts(byFriends)),
  ),

  'POST /cityapi/home/getPlateContentList': ofCircle(gappy(inCircle)),
  'POST /cityapi/home/getPlateContentListByLabel': ofCircle(posts(inCircle)),
  'POST /cityapi/home/getPlateContentListHot': ofCircle(posts(praisedFirst(inCircle))),
  'POST /cityapi/home/getBoutiqueList': ofCircle(posts(chosen(inCircle))),
  'POST /cityapi/home/getContentListV1': ofCircle(
    posts((site, call) => {
      const type = Number(call.json.userType)
      return inCircle(site, call).filter(({ userId }) => !type || typeOf(userId) === type)
    }),
  ),

  'POST /cityapi/home/getActivityContentList': ofActivity(posts(forActivity)),
  'POST /cityapi/home/getActivityContentListHot': ofActivity(posts(praisedFirst(forActivity))),
  'POST /cityapi/home/getActivityBoutiqueList': ofActivity(posts(chosen(forActivity))),

  'POST /cityapi/topic/getContentByTopic': within(
    'topicId',
    findTopic,
    posts((site, { form }) =>
      approvedOf(site).filter(({ topicIds }) => topicIds.includes(String(form.topicId))),
    ),
  ),
  'POST /cityapi/home/selectContentWithTopic': signedWith(
    PAGE,
    posts((site) => approvedOf(site).filter(({ topicIds }) => topicIds.length)),
  ),
  'POST /cityapi/home/getVideoContentList': signedWith(PAGE, listFilms),

  'POST /cityapi/personal/getUserCityContentList': ofPerson(false),
  'POST /cityapi/personal/getUserCityContentPaiList': ofPerson(true),
  'POST /cityapi/attention/getContentNum': signed((call) => ({
    ...done,
    obj: byFriends(call.site!, call).length,
  })),
} satisfies Family
