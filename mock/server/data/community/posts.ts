import type { Edition } from '../../../editions.ts'
import { createDice } from '../../images/pen.ts'
import { idOf, minutesAgo } from '../common.ts'
import { perEdition } from '../memory.ts'
import { people } from '../people.ts'
import { createWriter } from '../writing.ts'
import { activitiesOf } from './activities.ts'
import { circlesOf } from './circles.ts'
import { drawFiles } from './files.ts'
import { TALKS } from './talks.ts'
import { topicsOf } from './topics.ts'

/** States of review, by the community's numbers. */
export const PENDING = 1
export const APPROVED = 2
export const REJECTED = 3

/** The middle of the town. */
const HOME = { latitude: 25.0453, longitude: 102.7097 }

const OFFERS = 'https://life.velmor.example/json/merchant/offers'

const REASONS = ['图片不清晰，请重新拍摄后发布', '']

/** What became of the newest posts of a phone owner, apart from those with a vote. */
const FATES = [PENDING, APPROVED, REJECTED]

/** How many posts are so new that nobody has voted there. */
const NEW = 7

/** All that is told, so that the circles take turns. */
const inTurns = () =>
  Object.entries(TALKS)
    .flatMap(([code, { posts }]) =>
      posts.map((told, at) => ({
        told,
        code,
        turn: (at + createDice(told.title).between(0, 1)) / posts.length,
      })),
    )
    .sort((one, other) => one.turn - other.turn)

export function votesFrom(postId: string, names: string[]) {
  return names.map((optionName, at) => ({
    optionId: idOf(`${postId}/option/${at}`),
    optionName,
    count: 0,
  }))
}

function begin(site: Edition) {
  const [lin, chen, , ...others] = people
  const fates = { [lin!.id]: [...FATES], [chen!.id]: [...FATES] }
  const topics = topicsOf(site)

  return inTurns().map(({ told: post, code }, nth) => {
    const id = idOf(`${site.siteId}/post/${post.title}`)
    const dice = createDice(id)
    const write = createWriter(site, {}, id)
    const owner = post.isOthers ? undefined : { 1: lin, 4: chen }[nth % 6]
    const author = owner ?? dice.pick(others)
    const state = (owner && !post.vote && fates[owner.id]!.shift()) || APPROVED
    const [voteContent = '', ...options] = post.vote ?? []
    const topicIds = (post.topics ?? '')
      .split('|')
      .flatMap((name) => topics.find((topic) => topic.name === name)?.id ?? [])
    const time = minutesAgo(9 + nth * (nth + 8) * 6 + dice.between(0, 5))
    return {
      id,
      userId: author.id,
      state,
      topicIds,
      voteContent,
      title: write(post.title),
      content: write(post.content),
      reason: state === REJECTED ? REASONS[author === lin ? 0 : 1]! : '',
      createtime: time,
      publishTime: time,
      files: drawFiles(post, id),
      votes: votesFrom(id, options).map((option) => ({
        ...option,
        count: nth < NEW ? 0 : Math.floor(dice.between(1, 60)),
      })),
      plateId: circlesOf(site).find((circle) => circle.code === code)!.id,
      activityId: activitiesOf(site).find(({ topicId }) => topicIds.includes(topicId))?.id ?? '',
      address: post.address ?? '',
      locationId: post.locationId ?? '',
      merchantUrl: post.offers ? `${OFFERS}/${post.offers}.json` : '',
      latitude: HOME.latitude + dice.between(-0.04, 0.04),
      longitude: HOME.longitude + dice.between(-0.04, 0.04),
      isOpenComment: post.isOpenComment ?? 1,
      isFine: nth % 3 === 0,
      visitCount: Math.floor(dice.between(0, 1) ** 3 * 9000 + nth * 9),
      shareCount: Math.floor(dice.between(0, 1) ** 4 * 200),
    }
  })
}
export type Post = ReturnType<typeof begin>[number]

/** All posts of an edition in whatever state, newest first. */
export const postsOf = perEdition(begin)

/** Those that everybody sees. */
export const approvedOf = (site: Edition) => postsOf(site).filter(({ state }) => state === APPROVED)

export const postsBy = (site: Edition, userId: string) =>
  postsOf(site).filter((post) => post.userId === userId)

export const findPost = (site: Edition, id: unknown) => postsOf(site).find((post) => post.id === id)
