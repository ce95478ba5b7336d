import type { Edition } from '../../editions.ts'
import { createDice } from '../drawing/pen.ts'
import { idOf, minutesAgo } from './common.ts'
import { people, type Person } from './people.ts'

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
  replyUsername?: string
}

const TEXTS = `终于等到了，家门口的事办得实在。
这条路我走了二十年，变化真大。
有没有具体时间？老人家等着呢。
记者写得好，看到最后有点想哭。
建议晚上也开放，白天都在上班。
支持！希望别只热闹一阵子。
昨天刚去过，人不少，但秩序挺好。
字能不能再大一点，爸妈看着费劲。
小时候就在这附近长大，照片里还能认出那棵树。
点赞，这才是大家想看的新闻。
数据有出处吗？想再了解一下。
外地的朋友看了都说想来住几天。
停车还是难，能不能顺便解决一下。
辛苦了，注意安全。
已经转给孩子他爸了，周末就去。
我就是当事人的邻居，他平时就是这样热心。
希望我们镇上也能有。
说得都对，就看落实。
第一次在客户端留言，为家乡加油！
图三拍得真好看，求原图当壁纸。
早上坐车还听师傅说起这事，没想到上新闻了。
如果能提前公布路线就更好了，我妈每次都要问好几个人才知道在哪里坐车，她眼睛不好，站牌上的字又小，要是能在站台广播里多说两遍就太贴心了。
哈哈，评论区比正文还精彩。
👍👍👍`.split('\n')

const REPLIES = `同感！
我也想知道。
上周问过，说是下个月。
谢谢分享，已收藏。
可以打服务热线问问，挺快的。
哈哈哈是这样的
我家那边也是，一模一样。
老师傅好样的。`.split('\n')

const written = ({ id: userId, name: username, portrait: headimg }: Person) => ({
  ...{ userId, username, headimg },
})

/** What readers have written before anybody looked: on one content nothing, on another pages of it. */
function begin({ siteId }: Edition, contentId: string) {
  const dice = createDice(contentId)
  const count = dice.chance(0.12) ? 0 : Math.floor(dice.between(3, 64))
  const first = Math.floor(dice.between(0, TEXTS.length))
  const comments: Comment[] = []
  for (let at = 0; at < count; at++) {
    const id = idOf(`${contentId}/comment/${at}`)
    const minutes = 12 + at * dice.between(30, 90)
    const author = dice.pick(people)
    comments.push({
      ...{ id, siteId, contentId, ...written(author) },
      txt: TEXTS[(first + at * 5) % TEXTS.length]!,
      createTime: minutesAgo(minutes),
    })
    const replies = dice.chance(0.35) ? Math.floor(dice.between(1, at % 5 ? 4 : 26)) : 0
    for (let nth = 0; nth < replies; nth++) {
      comments.push({
        ...{ id: idOf(`${id}/${nth}`), siteId, contentId, ...written(dice.pick(people)) },
        txt: dice.pick(REPLIES),
        createTime: minutesAgo(minutes * (0.9 - nth / 30)),
        ...{ firstCommentId: id, replyUserId: author.id, replyUsername: author.name },
      })
    }
  }
  return comments
}

const byContent = new Map<string, Comment[]>()
const byId = new Map<string, Comment>()
const fresh: Comment[] = []

const keep = (comment: Comment) => byId.set(comment.id, comment)

/** All comments on a content and the replies to them. */
function commentsOn(site: Edition, contentId: string) {
  if (!byContent.has(contentId)) {
    byContent.set(contentId, begin(site, contentId))
    byContent.get(contentId)!.forEach(keep)
  }
  return byContent.get(contentId)!
}

const newestFirst = (comments: Comment[]) =>
  comments.sort((a, b) => b.createTime.localeCompare(a.createTime))

/** The comments on a content, newest first; replies are not among them. */
export const firstCommentsOn = (site: Edition, contentId: string) =>
  newestFirst(commentsOn(site, contentId).filter(({ firstCommentId }) => !firstCommentId))

/** What stands under a comment, newest first. */
export const repliesUnder = ({ id, contentId }: Comment) =>
  newestFirst(byContent.get(contentId)!.filter(({ firstCommentId }) => firstCommentId === id))

export const countComments = (site: Edition, contentId: string) =>
  commentsOn(site, contentId).length

export const findComment = (id: unknown) => byId.get(String(id))

/** Somebody comments on a content, or answers a comment on it. */
export function write(
  site: Edition,
  author: Person,
  { answered, ...comment }: { contentId: string; txt: string; answered?: Comment },
) {
  const known = commentsOn(site, comment.contentId)
  const added: Comment = {
    id: idOf(`${comment.contentId}/written/${known.length}`),
    siteId: site.siteId,
    ...written(author),
    createTime: minutesAgo(0),
    ...comment,
    ...(answered && {
      firstCommentId: answered.firstCommentId ?? answered.id,
      replyUserId: answered.userId,
      replyUsername: answered.username,
    }),
  }
  known.unshift(added)
  fresh.push(added)
  keep(added)
  return added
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
    ...fresh.filter(({ siteId }) => siteId === site.siteId),
  ]
  return newestFirst([...new Set(all)].filter(choose))
}
