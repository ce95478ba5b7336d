import { accounts } from '../../accounts.ts'
import type { Edition } from '../../editions.ts'
import { createRandom } from '../random.ts'
import { sortNewestFirst, hashId, minutesAgo } from './common.ts'
import { people, type Person } from './people.ts'
import { createNewId } from './reactions.ts'

export interface Comment {
  id: string
  siteId: string
  contentId: string
  userId: string
  username: string
  headimg: string
  txt: string
  createTime: string
  /** Id of the comment under which a reply is shown. Also set for replies to replies. */
  firstCommentId?: string
  /** Id of the user to whom a reply is addressed. */
  replyUserId?: string
  /** Name of the user to whom a reply is addressed. Only set for replies to replies. */
  replyUsername?: string
  /** Whether the comment is under review or was rejected. */
  isHidden?: boolean
}

/**
 * Texts of comments, which suit any content. From one comment to the next, the index of the text grows by 5.
 * To use all texts, their number must not be a multiple of 5.
 */
const TEXTS = `这样的消息多来点，看着心里暖。
记者写得好，一口气看完了。
支持！希望别只热闹一阵子。
字能不能再大一点，爸妈看着费劲。
点赞，这才是大家想看的。
想再多了解一点，会有后续吗？
在外地上班，每天就靠这个客户端看看家里的事。
小编辛苦了，早点休息。
已经转到家人群里了。
家乡越来越有看头了。
说到心坎里了。
第一次在客户端留言，为家乡加油！
早上坐车还听师傅说起，没想到上新闻了。
离家二十多年了，每天早上坐地铁都会打开客户端看一眼，哪条路修好了，哪家老店还开着，谁家的孩子又拿了奖，看着看着就到站了，好像自己也没有走远。
哈哈，评论区比正文还精彩。
👍👍👍
咱们这儿的人就是实在。
顶一个，让更多人看到。
我妈看完，非要我给她也下载一个客户端。
昨天还和邻居聊起这个，今天就看到了。
沙发！
有一说一，这个真不错。
看完想回家了。
每天睡前刷一刷，比看剧有意思。
希望能一直做下去。
标题起得好，点进来就没舍得退出去。
老读者了，从报纸看到手机。
没看够，能不能再来一篇？
坐标外省，羡慕了。
隔壁市的路过，来学习一下。
说不上来为什么，看得有点想哭。
我爸特意打电话来，让我一定要看这篇。
照片拍得真好，想设成壁纸。
数据很实在，不喊口号，这样的报道才耐看。
周末带孩子去看看。
二十年前我就住在那附近，变化太大了。
建议附个地图，外地朋友不好找。
办事的人辛苦，写的人也辛苦。
看到熟悉的街名，一下子就想起小时候。
这才叫接地气。
有没有联系电话？想去问问详情。
已经截图发给居委会的王主任了。
终于等到这一天！
饭桌上聊了一晚上这件事。
希望乡镇也能早点跟上。
小时候放学天天经过，没想到今天上了头条。
不错不错，继续加油。
能不能出个视频版，老人看字费眼睛。
看完给远方的姐姐转过去了，她说想家。
说干就干，明天就去。
给基层的同志们点个赞，大冷天的不容易。
细节写得真细，记者一定跑了不少路。
有几个地方我还有点不明白，等下一篇。
早点知道就好了，上个月白跑一趟。
我们楼里的人都在转。
文章不长，信息量不小。
客观，有温度。
作为当事人的邻居，写的都是真的。
年底了，看到这样的消息心里踏实。
从第一期追到现在，越来越好看。
好事要多宣传，也盼着问题多曝光。`.split('\n')

/**
 * Texts of replies. The index of the text grows by 3 from one reply to the next, and by 7 from one comment to
 * the next. To use all texts, their number must not be a multiple of 3 or 7.
 */
const REPLIES = `同感！
我也这么觉得。
谢谢分享，已收藏。
哈哈哈是这样的
我家那边也是，一模一样。
说得好。
握个手。
刚想说这句，被你抢先了。
+1
你也是老读者呀！
这条评论我能看十遍。
笑出声了。
真的假的？
赞一个。
在外地的看得眼睛都湿了。
是啊是啊。
替你顶上去。
有道理。
我妈也是这么说的。
咱俩想到一块儿了。
这个我知道，东门那边就有。
你说的那家还开着呢，上周刚去过。
原来如此，长知识了。
可以打热线问问，态度挺好的。
不一定，得看具体情况。
支持你的看法！
楼上说得对，细节决定成败。
下次一起去啊。
我也是从外地回来的，握手。
等更新，到时候提醒我一声。
这话说得暖心。
别急，慢慢会好的。
已经反映过了，说下个月就办。
你拍的照片也发上来看看？
哈哈，暴露年龄了。
太真实了。
谢谢提醒，差点忘了。
同问，有知道的说一声。
我家老人也这么念叨。
祝你顺利！
说得我都想去了。`.split('\n')

const authorFieldsOf = ({ id: userId, name: username, portrait: headimg }: Person) => ({
  userId,
  username,
  headimg,
})

const [frequentAuthor, occasionalAuthor] = people
const otherPeople = people.slice(accounts.length)

/**
 * Authors of the initial comments. The first user of the mock phone writes often, the second rarely, and the
 * third never.
 */
const authors = [
  ...Array.from({ length: 10 }, () => [...otherPeople, frequentAuthor!]).flat(),
  occasionalAuthor!,
]

/**
 * Creates the initial comments on a content, with replies. Some contents have no comments, and others have
 * several pages of them.
 */
function createComments({ siteId }: Edition, contentId: string) {
  const random = createRandom(contentId)
  const count = random.chance(0.12) ? 0 : Math.floor(random.between(3, 64))
  const firstText = Math.floor(random.between(0, TEXTS.length))
  const comments: Comment[] = []
  for (let index = 0; index < count; index++) {
    const id = hashId(`${contentId}/comment/${index}`)
    const age = 12 + index * random.between(30, 90)
    const author = random.pick(authors)
    comments.push({
      id,
      siteId,
      contentId,
      ...authorFieldsOf(author),
      txt: TEXTS[(firstText + index * 5) % TEXTS.length]!,
      createTime: minutesAgo(age),
    })
    const maxReplyCount = index % 5 ? 4 : 26
    const replyCount = random.chance(0.35) ? Math.floor(random.between(1, maxReplyCount)) : 0
    let recipient = author
    for (let replyIndex = 0; replyIndex < replyCount; replyIndex++) {
      const replyAuthor = random.pick(authors)
      if (recipient === replyAuthor) recipient = author
      comments.push({
        id: hashId(`${id}/${replyIndex}`),
        siteId,
        contentId,
        ...authorFieldsOf(replyAuthor),
        txt: REPLIES[(firstText + index * 7 + replyIndex * 3) % REPLIES.length]!,
        createTime: minutesAgo(age * (0.9 - replyIndex / 30)),
        firstCommentId: id,
        replyUserId: recipient.id,
        ...(recipient !== author && { replyUsername: recipient.name }),
      })
      recipient = replyIndex % 3 ? author : replyAuthor
    }
  }
  return comments
}

const commentsByContent = new Map<string, Comment[]>()
const commentsById = new Map<string, Comment>()

/** Comments that users wrote since the mock server started, oldest first, without rejected ones. */
const newComments: Comment[] = []

/** Returns all comments and replies on a content, including unpublished ones. */
function allCommentsOn(edition: Edition, contentId: string) {
  if (!commentsByContent.has(contentId)) {
    const comments = createComments(edition, contentId)
    commentsByContent.set(contentId, comments)
    for (const comment of comments) commentsById.set(comment.id, comment)
  }
  return commentsByContent.get(contentId)!
}

const isPublished = ({ isHidden }: Comment) => !isHidden

const publishedCommentsOn = (edition: Edition, contentId: string) =>
  allCommentsOn(edition, contentId).filter(isPublished)

const sortComments = (comments: Comment[]) =>
  sortNewestFirst(comments, ({ createTime }) => createTime)

/** Returns the comments on a content without replies, newest first. */
export const topLevelCommentsOn = (edition: Edition, contentId: string) =>
  sortComments(
    publishedCommentsOn(edition, contentId).filter(({ firstCommentId }) => !firstCommentId),
  )

/** Returns the replies to a comment, including replies to replies, newest first. */
export const repliesTo = ({ id, contentId }: Comment) =>
  sortComments(
    commentsByContent
      .get(contentId)!
      .filter((comment) => isPublished(comment) && comment.firstCommentId === id),
  )

/** Returns the number of comments and replies on a content. */
export const countComments = (edition: Edition, contentId: string) =>
  publishedCommentsOn(edition, contentId).length

/** Returns a comment or reply, or `undefined` if the comments on its content haven't been requested yet. */
export const findComment = (id: unknown) => commentsById.get(String(id))

/** Adds a comment on a content, or a reply to the comment `recipient`. */
export function addComment(
  edition: Edition,
  author: Person,
  {
    recipient,
    ...fields
  }: { contentId: string; txt: string; recipient?: Comment; isHidden?: boolean },
) {
  const comments = allCommentsOn(edition, fields.contentId)
  const comment: Comment = {
    id: createNewId(`${fields.contentId}/written`),
    siteId: edition.siteId,
    ...authorFieldsOf(author),
    createTime: minutesAgo(0),
    ...fields,
    ...(recipient && {
      firstCommentId: recipient.firstCommentId ?? recipient.id,
      replyUserId: recipient.userId,
      ...(recipient.firstCommentId && { replyUsername: recipient.username }),
    }),
  }
  comments.unshift(comment)
  newComments.push(comment)
  commentsById.set(comment.id, comment)
  return comment
}

export const unreviewedComments = ({ siteId }: Edition) =>
  newComments.filter((comment) => comment.siteId === siteId && comment.isHidden)

/** Publishes a comment that is under review, or rejects it. Rejected comments stay hidden. */
export function reviewComment(comment: Comment, isApproved: boolean) {
  if (isApproved) delete comment.isHidden
  else newComments.splice(newComments.indexOf(comment), 1)
}

export function approveAllComments(edition: Edition) {
  for (const comment of unreviewedComments(edition)) reviewComment(comment, true)
}

/**
 * Returns the published comments and replies for which `isIncluded` returns `true`, newest first. Searches the
 * comments on the given contents, and all comments that users wrote since the mock server started.
 */
export function filterComments(
  edition: Edition,
  contentIds: string[],
  isIncluded: (comment: Comment) => boolean,
) {
  const comments = [
    ...contentIds.flatMap((id) => publishedCommentsOn(edition, id)),
    ...newComments.filter((comment) => comment.siteId === edition.siteId && isPublished(comment)),
  ]
  return sortComments([...new Set(comments)].filter(isIncluded))
}
