import { accounts } from '../../accounts.ts'
import type { Edition } from '../../editions.ts'
import { createDice } from '../images/pen.ts'
import { byTime, idOf, minutesAgo } from './common.ts'
import { people, type Person } from './people.ts'
import { newId } from './reactions.ts'

export interface Comment {
  id: string
  siteId: string
  contentId: string
  userId: string
  username: string
  headimg: string
  txt: string
  createTime: string
  /** Of a reply: the comment that it stands under, and whom it answers. */
  firstCommentId?: string
  replyUserId?: string
  /** Of a reply to a reply. */
  replyUsername?: string
  /** Nobody reads it before an editor has. */
  waits?: boolean
}

/** They suit any content. Their number has no factor in common with the 5 by which they are taken. */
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

/** Taken by 3 and 7, as above. */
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

const written = ({ id: userId, name: username, portrait: headimg }: Person) => ({
  userId,
  username,
  headimg,
})

const [talker, listener] = people
const strangers = people.slice(accounts.length)

/** Who comments: of those who own phones one does so often, one now and then, one never. */
const writers = [...Array.from({ length: 10 }, () => [...strangers, talker!]).flat(), listener!]

/** What readers have written before anybody looked: on one content nothing, on another pages of it. */
function begin({ siteId }: Edition, contentId: string) {
  const dice = createDice(contentId)
  const count = dice.chance(0.12) ? 0 : Math.floor(dice.between(3, 64))
  const first = Math.floor(dice.between(0, TEXTS.length))
  const comments: Comment[] = []
  for (let at = 0; at < count; at++) {
    const id = idOf(`${contentId}/comment/${at}`)
    const minutes = 12 + at * dice.between(30, 90)
    const author = dice.pick(writers)
    comments.push({
      id,
      siteId,
      contentId,
      ...written(author),
      txt: TEXTS[(first + at * 5) % TEXTS.length]!,
      createTime: minutesAgo(minutes),
    })
    const replies = dice.chance(0.35) ? Math.floor(dice.between(1, at % 5 ? 4 : 26)) : 0
    let answered = author
    for (let nth = 0; nth < replies; nth++) {
      const replier = dice.pick(writers)
      if (answered === replier) answered = author
      comments.push({
        id: idOf(`${id}/${nth}`),
        siteId,
        contentId,
        ...written(replier),
        txt: REPLIES[(first + at * 7 + nth * 3) % REPLIES.length]!,
        createTime: minutesAgo(minutes * (0.9 - nth / 30)),
        firstCommentId: id,
        replyUserId: answered.id,
        ...(answered !== author && { replyUsername: answered.name }),
      })
      answered = nth % 3 ? author : replier
    }
  }
  return comments
}

const byContent = new Map<string, Comment[]>()
const byId = new Map<string, Comment>()
const fresh: Comment[] = []

const keep = (comment: Comment) => byId.set(comment.id, comment)

/** All comments on a content and the replies to them, those included that nobody may read yet. */
function writtenOn(site: Edition, contentId: string) {
  if (!byContent.has(contentId)) {
    byContent.set(contentId, begin(site, contentId))
    byContent.get(contentId)!.forEach(keep)
  }
  return byContent.get(contentId)!
}

const isPublished = ({ waits }: Comment) => !waits

const commentsOn = (site: Edition, contentId: string) =>
  writtenOn(site, contentId).filter(isPublished)

const newestFirst = (comments: Comment[]) => byTime(comments, ({ createTime }) => createTime)

/** The comments on a content, newest first; replies are not among them. */
export const firstCommentsOn = (site: Edition, contentId: string) =>
  newestFirst(commentsOn(site, contentId).filter(({ firstCommentId }) => !firstCommentId))

/** What stands under a comment, newest first. */
export const repliesUnder = ({ id, contentId }: Comment) =>
  newestFirst(
    byContent
      .get(contentId)!
      .filter((comment) => isPublished(comment) && comment.firstCommentId === id),
  )

export const countComments = (site: Edition, contentId: string) =>
  commentsOn(site, contentId).length

export const findComment = (id: unknown) => byId.get(String(id))

/** Somebody comments on a content, or answers a comment on it. */
export function write(
  site: Edition,
  author: Person,
  { answered, ...comment }: { contentId: string; txt: string; answered?: Comment; waits?: boolean },
) {
  const known = writtenOn(site, comment.contentId)
  const added: Comment = {
    id: newId(`${comment.contentId}/written`),
    siteId: site.siteId,
    ...written(author),
    createTime: minutesAgo(0),
    ...comment,
    ...(answered && {
      firstCommentId: answered.firstCommentId ?? answered.id,
      replyUserId: answered.userId,
      ...(answered.firstCommentId && { replyUsername: answered.username }),
    }),
  }
  known.unshift(added)
  fresh.push(added)
  keep(added)
  return added
}

/** What an editor has yet to read. */
export const waitingComments = ({ siteId }: Edition) =>
  fresh.filter((comment) => comment.siteId === siteId && comment.waits)

/** A comment that doesn't pass is never shown to anybody. */
export function judge(comment: Comment, passes: boolean) {
  if (passes) delete comment.waits
  else fresh.splice(fresh.indexOf(comment), 1)
}

/** The editors read what waits for them, and find nothing wrong. */
export function publishComments(site: Edition) {
  for (const comment of waitingComments(site)) judge(comment, true)
}

/**
 * The comments that `choose` wants, newest first: of those on the named contents, and of all that
 * people wrote while the centre runs.
 */
export function chooseComments(
  site: Edition,
  contentIds: string[],
  choose: (comment: Comment) => boolean,
) {
  const all = [
    ...contentIds.flatMap((id) => commentsOn(site, id)),
    ...fresh.filter((comment) => comment.siteId === site.siteId && isPublished(comment)),
  ]
  return newestFirst([...new Set(all)].filter(choose))
}
