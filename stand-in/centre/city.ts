/*
 * Answers the community's calls by reading the records of posts, people and praises, and changes
 * those records in place when a reader follows, likes, votes or deletes. The exported table ties
 * each path to a handler wrapped in a signature check, and handlers that act for the reader go
 * through `personal` as well. Lists pass through `pageOf`, and successful answers carry the fields
 * of `done`. Changes are made directly to the sets and arrays that the record functions return, so
 * these must be the stored ones for later calls to see the change.
 */
import { accounts } from '../accounts.ts'
import { asked, personal, readerOf, signedWith } from '../asked.ts'
import { Refusal, type Call, type Family } from '../centre.ts'
import type { Edition } from '../editions.ts'
import { signed } from '../signature.ts'
import { pageOf } from './records/common.ts'
import {
  findPost,
  friendsOf,
  postsBy,
  talkOf,
  topicsOf,
  voters,
  type Post,
} from './records/community.ts'
import { findPerson } from './records/people.ts'
import { countPraises, praise, praisedBy } from './records/reactions.ts'

/**
 * Shared by the handlers and sometimes returned as it is, so spread it into a new record instead
 * of adding fields to it.
 */
const done = { status: 200, msg: 'success' }
const missing = new Refusal('帖子不存在')

/** Shares of all votes, in percent; none before somebody votes. */
function optionsOf({ votes }: Post) {
  // Without votes the total is 0, and spreading 0 adds nothing, so `scale` is absent. Counts of 1
  // and 2 give 33 and 67. Each share is rounded on its own: three equal counts give 33 each, 99 in
  // all. The counts themselves are left out of the answer.
  const total = votes.reduce((sum, { count }) => sum + count, 0)
  return votes.map(({ count, ...option }) => ({
    ...option,
    ...(total && { scale: Math.round((count / total) * 100) }),
  }))
}

/** Posts of the person whose page is open; all of them, or those in one state of review. */
const listPosts = (isSnapshots: boolean) => (call: Call) => {
  // `userId` and `state` select the posts; the remaining fields go on to `pageOf`. An empty
  // `state` keeps posts in every state, while "2" is compared as the number 2.
  const { userId, state, ...page } = call.form
  const author = findPerson(call.site!, userId)
  const rows = postsBy(call.site!, String(userId)).filter(
    (post) => (!state || post.state === Number(state)) && (!isSnapshots || post.files.length > 0),
  )
  // Only the posts on the requested page are completed with author, shares and praises. The other
  // results of `pageOf` go into the answer unchanged.
  const { list, ...counts } = pageOf(rows, page)
  return {
    ...done,
    ...counts,
    list: list.map(({ votes, ...post }) => ({
      ...post,
      userName: author?.name,
      userImg: author?.portrait,
      optionInfo: optionsOf({ ...post, votes }),
      praiseCount: countPraises(post.id),
    })),
  }
}

/** Those who follow somebody, the phone owners among them one by one. */
const countFans = (site: Edition, id: string) =>
  countPraises(id) + accounts.filter((owner) => friendsOf(site, owner.id).has(id)).length

function tellPerson({ site, form }: Call) {
  const person = findPerson(site!, form.userId)
  if (!person) return { status: 500, msg: '用户不存在' }
  const { id: userId, name: userName, portrait: headImg } = person
  // Also decides the self-description below: an odd number of posts gives an empty one, an even
  // number, including 0, gives the sentence.
  const contentNum = postsBy(site!, userId).length
  return {
    ...done,
    obj: {
      ...{ userId, userName, headImg, contentNum },
      content: contentNum % 2 ? '' : '喜欢拍照，爱管闲事。',
      focusOnCount: friendsOf(site!, userId).size,
      fansCount: countFans(site!, userId),
    },
  }
}

/**
 * Makes the handler for following or, with `does` false, unfollowing. `name` is the form field
 * with the person's id, which differs between the two calls. Since friends are a set, repeating a
 * call changes nothing.
 */
const follow = (name: string, does: boolean) =>
  personal((call) => {
    const id = String(call.form[name])
    if (!findPerson(call.site!, id)) return new Refusal('用户不存在')
    const friends = friendsOf(call.site!, readerOf(call))
    if (does) friends.add(id)
    else friends.delete(id)
    return done
  })

const like = (does: boolean) =>
  personal((call) => {
    const post = findPost(call.site!, call.form.contentId)
    if (!post) return missing
    praise(call.site!, readerOf(call), post.id, does)
    return done
  })

const vote = personal((call) => {
  const post = findPost(call.site!, call.form.contentId)
  const option = post?.votes.find(({ optionId }) => optionId === call.form.optionId)
  if (!post || !option) return missing
  // The key leaves out the option, so a reader has one vote per post, whichever option it went to.
  // It is recorded only after post and option are found, so a failed attempt doesn't use up the
  // vote.
  const key = `${post.id}/${readerOf(call)}`
  if (voters.has(key)) return { status: 500, msg: '您已经投过票了' }
  voters.add(key)
  // Counted before the shares are worked out, so the answer includes this vote: counts of 1 and 2
  // become 2 and 2, or 50 percent each.
  option.count++
  return { ...done, obj: { optionInfo: optionsOf(post) } }
})

const remove = personal((call) => {
  // Searching only the reader's own posts means that somebody else's post is answered as missing.
  const own = postsBy(call.site!, readerOf(call))
  const at = own.findIndex(({ id }) => id === call.form.contentId)
  // Must come before `splice`, which would take -1 as the last post and delete that.
  if (at < 0) return missing
  own.splice(at, 1)
  return done
})

const listTalk = (isWriter: boolean) => (call: Call) => ({
  ...done,
  ...pageOf(talkOf(call.site!, String(asked(call).userId), isWriter), call.form),
})

const PAGE = 'userId pageNum pageSize'

/** The community, as other mini-apps ask about it. */
export default {
  'POST /cityapi/common/getCityPraisesAndAttention': signed((call) => ({
    ...done,
    attentionUserList: [...friendsOf(call.site!, readerOf(call))],
    praiseContentList: [...praisedBy(call.site!, readerOf(call))],
  })),
  'POST /cityapi/attention/attentionUser': signedWith(
    'targetUserIds',
    follow('targetUserIds', true),
  ),
  'POST /cityapi/attention/cancelAttentionUser': signedWith(
    'targetUserId',
    follow('targetUserId', false),
  ),
  'POST /cityapi/home/addPraise': signedWith('contentId', like(true)),
  'POST /cityapi/home/delPraise': signedWith('contentId', like(false)),
  'POST /cityapi/home/addVote': signedWith('contentId optionId', vote),
  'POST /cityapi/personal/deleteContent': signedWith('contentId', remove),
  'POST /cityapi/personal/theThirdDetails': signedWith('userId', tellPerson),
  'POST /cityapi/personal/getUserCityContentList': signedWith(
    `state plateId ${PAGE}`,
    listPosts(false),
  ),
  'POST /cityapi/personal/getUserCityContentPaiList': signedWith(`state ${PAGE}`, listPosts(true)),
  'POST /cityapi/topic/myTopic': signedWith(PAGE, ({ site, form }) => ({
    ...done,
    ...pageOf(topicsOf(site!), form),
  })),
  'POST /cityapi/comment/getMyCommentList': signedWith(PAGE, listTalk(true)),
  'POST /cityapi/comment/getReplyCommentList': signedWith(PAGE, listTalk(false)),
} satisfies Family
