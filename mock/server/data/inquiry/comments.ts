import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createDice } from '../../images/pen.ts'
import { byTime, idOf, minutesAgo } from '../common.ts'
import { perEdition } from '../memory.ts'
import { findPerson, people } from '../people.ts'
import { countPraises, praisedBy } from '../reactions.ts'
import { adviceOf } from './advice.ts'
import { postsOf } from './posts.ts'
import { questionsOf } from './questions.ts'

/** Services keep their comments apart, by what those are about. */
export type Subject = 'question' | 'advice' | 'post'

export const PENDING = 0
export const APPROVED = 1
export const REJECTED = 2

export interface Comment {
  id: string
  subject: Subject
  /** What it is about. */
  linkId: string
  /** The comment of the first level that it answers, at once or behind others; empty for none. */
  firstId: string
  /** The comment that it answers. */
  targetId: string
  userId: string
  content: string
  createTime: string
  status: number
}

const SAID = `我们小区也是这样，支持！
希望早点有结果，大家都等着呢。
上个月刚去问过，窗口的同志说正在研究。
有图有真相，给你点个赞。
建议把时间和地点写得再具体一点，部门好查。
已经解决了，昨天路过看到有人在施工。
x<y 这种事情 <b>该</b> 管一管了
同意，老人和孩子最需要。`.split('\n')

const ANSWERED = [
  '谢谢支持！',
  '我也去看过，确实如此。',
  '一起反映，人多力量大。',
  '后来怎么样了？',
]

/** How many comments the latest things have; the others go round. */
const COUNTS = [24, 5, 6, 0, 1, 2]

const speakers = people.filter(({ id }) => id !== accounts[2]!.id)

function below(subject: Subject, linkId: string, at: number): Comment[] {
  const dice = createDice(`${linkId}/comments`)
  const make = (name: string, userId: string, content: string, minutes: number): Comment => ({
    id: idOf(`${linkId}/${name}`),
    subject,
    linkId,
    userId,
    content,
    firstId: '',
    targetId: '',
    createTime: minutesAgo(minutes),
    status: APPROVED,
  })
  return Array.from({ length: COUNTS[at % COUNTS.length]! }, (_, nth) => {
    const minutes = (nth + 1) * 47
    const author = nth % 4 === 1 ? accounts[at % 2]!.id : dice.pick(speakers).id
    const first = make(`${nth}`, author, SAID[(nth + at) % SAID.length]!, minutes)
    // What phone owners said last still waits, or was rejected.
    if (nth === 1 && at < 2) first.status = at ? REJECTED : PENDING
    if (subject === 'post') return [first]
    const answers = Array.from({ length: nth % 3 === 0 ? [4, 2][nth % 2]! : 0 }, (_, deep) =>
      make(`${nth}/${deep}`, dice.pick(speakers).id, ANSWERED[deep % 4]!, minutes - deep - 1),
    )
    answers.forEach((answer, deep) =>
      Object.assign(answer, {
        firstId: first.id,
        targetId: deep > 1 ? answers[deep - 1]!.id : first.id,
      }),
    )
    return [first, ...answers]
  }).flat()
}

/** Everything that people said, the latest first. */
export const commentsOf = perEdition((site): Comment[] =>
  byTime(
    Object.entries({
      question: questionsOf(site).filter(({ reviewStatus }) => reviewStatus === 1),
      advice: adviceOf(site).filter(({ reviewStatus }) => reviewStatus === 1),
      post: postsOf(site).filter(({ state }) => state === 2),
    }).flatMap(([subject, rows]) =>
      rows.slice(0, 60).flatMap(({ id }, at) => below(subject as Subject, id, at)),
    ),
    ({ createTime }) => createTime,
  ),
)

export const findComment = (site: Edition, id: unknown) =>
  commentsOf(site).find((comment) => comment.id === id)

/** How many comments something has. */
export const countComments = (site: Edition, linkId: string) =>
  commentsOf(site).filter((comment) => comment.linkId === linkId && comment.status === APPROVED)
    .length

const nameOf = (site: Edition, userId: string) => findPerson(site, userId)?.name ?? '热心市民'

/** How many answers stand below a comment at once. */
const SHOWN = 2

/** A comment as a reader sees it, with its first answers. */
export const seenBy =
  (site: Edition, reader: string) =>
  (comment: Comment): object => {
    const { id, subject, content, createTime, userId, targetId, firstId } = comment
    const answers = commentsOf(site)
      .filter((other) => other.firstId === id && other.status === APPROVED)
      .reverse()
    const target = findComment(site, targetId)
    return {
      id,
      content,
      userId,
      userNickname: nameOf(site, userId),
      userAvatar: findPerson(site, userId)?.portrait ?? '',
      // The posts' service writes it its own way.
      [subject === 'post' ? 'createtime' : 'createTime']: createTime,
      likeQuantity: countPraises(id, 60),
      isLiked: praisedBy(site, reader).has(id),
      replyTargetUsername: target ? nameOf(site, target.userId) : '',
      ...(!firstId && {
        commentQuantity: answers.length,
        replyComments: answers.slice(0, SHOWN).map(seenBy(site, reader)),
      }),
    }
  }
