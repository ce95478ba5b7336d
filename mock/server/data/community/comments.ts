import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createDice, times } from '../../images/pen.ts'
import { byTime, idOf, minutesAgo } from '../common.ts'
import { perEdition } from '../memory.ts'
import { people } from '../people.ts'
import { findCircle } from './circles.ts'
import { APPROVED, approvedOf, findPost, PENDING, REJECTED } from './posts.ts'
import { findQuestion, questionsOf } from './questions.ts'
import { TALKS } from './talks.ts'
import { ANSWERS, VOICES } from './told.ts'

export interface Comment {
  id: string
  /** The post or the question below which it stands. */
  contentId: string
  /** The comment of the first level that it answers, at once or behind others; empty for none. */
  firstId: string
  /** The comment that it answers. */
  pid: string
  userId: string
  content: string
  createtime: string
  state: number
  reason: string
  /** Whoever it is meant for hasn't opened it. */
  isNew: boolean
}

const DAY = 24 * 60

/** Most comments below one thing. */
const MOST = 24

/** Who comments: everybody but the phone owner who begins with nothing. */
const speakers = people.filter(({ id }) => id !== accounts[2]!.id)

const ageOf = (time: string) => (Date.now() - Date.parse(time.replace(' ', 'T'))) / 60_000

/** What people said below something; the younger a comment, the further behind its elders. */
function talkBelow(contentId: string, begun: string, voices: string[], count: number) {
  const dice = createDice(`${contentId}/talk`)
  const left = [...voices]

  function say(said: string, age: number, answered?: Comment): Comment {
    return {
      id: idOf(`${contentId}/${answered?.id}/${said}/${age}`),
      contentId,
      content: said,
      pid: answered?.id ?? '',
      firstId: answered ? answered.firstId || answered.id : '',
      userId: dice.pick(speakers.filter(({ id }) => id !== answered?.userId)).id,
      createtime: minutesAgo(age),
      state: APPROVED,
      reason: '',
      isNew: age < 2 * DAY,
    }
  }

  return times(Math.min(count, left.length), () => {
    const [said] = left.splice(Math.floor(dice.between(0, left.length)), 1)
    const age = ageOf(begun) * dice.between(0.05, 0.95)
    const comment = say(said!, age)
    const talk = [comment]
    times(dice.chance(0.3) ? dice.between(1, 4) : 0, (nth) =>
      talk.push(
        say(dice.pick(ANSWERS), age * (0.8 - nth / 5), talk[nth ? dice.pick([0, nth]) : 0]),
      ),
    )
    return talk
  }).flat()
}

function begin(site: Edition) {
  const posts = approvedOf(site).flatMap(({ id, plateId, createtime }, nth) => {
    const circle = findCircle(site, plateId)
    const voices = [...(circle ? TALKS[circle.code]!.voices : []), ...VOICES]
    const count = nth === 2 ? MOST : createDice(id).between(0, 1) ** 2 * 14
    return talkBelow(id, createtime, voices, count)
  })
  const questions = questionsOf(site).flatMap(({ id, createtime }, at) =>
    talkBelow(id, createtime, VOICES, at === 2 ? 0 : 12 - at),
  )
  const all = byTime([...posts, ...questions], ({ createtime }) => createtime)
  const [waiting, rejected] = all.filter(({ userId }) => userId === accounts[0]!.id)
  Object.assign(waiting!, { state: PENDING })
  Object.assign(rejected!, { state: REJECTED, reason: '请勿留下电话号码' })
  return all
}

/** All comments below posts and questions, newest first. */
export const commentsOf = perEdition(begin)

export const findComment = (site: Edition, id: unknown) =>
  commentsOf(site).find((comment) => comment.id === id)

/** What stands below a post or a question, in any state. */
export const commentsBelow = (site: Edition, contentId: string) =>
  commentsOf(site).filter((comment) => comment.contentId === contentId)

export const isApproved = ({ state }: Comment) => state === APPROVED

/** Whom a comment is meant for: the one whom it answers, or the post's author. */
export function addresseeOf(site: Edition, { pid, contentId }: Comment) {
  return (pid ? findComment(site, pid) : findPost(site, contentId))?.userId ?? ''
}

/** What is commented on. */
export const findSubject = (site: Edition, id: unknown) =>
  findPost(site, id) ?? findQuestion(site, id)

/** Comments that others meant for somebody. */
export const receivedBy = (site: Edition, userId: string) =>
  commentsOf(site).filter(
    (comment) =>
      isApproved(comment) && comment.userId !== userId && addresseeOf(site, comment) === userId,
  )
