import type { Edition } from '../../../editions.ts'
import { createRandom } from '../../random.ts'
import { hashId, minutesAgo } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'
import { people } from '../people.ts'
import { createRenderer } from '../storyTemplates.ts'
import { activitiesOf } from './activities.ts'
import { circlesOf } from './circles.ts'
import { CIRCLE_SAMPLES } from './circleSamples.ts'
import { createSampleFiles } from './files.ts'
import { topicsOf } from './topics.ts'

/** Review states of a post: values of `state`. */
export const PENDING = 1
export const APPROVED = 2
export const REJECTED = 3

const CITY_CENTRE = { latitude: 25.0453, longitude: 102.7097 }

const OFFERS_URL = 'https://life.velmor.example/json/merchant/offers'

/**
 * Review states of the three newest posts without a vote by each of the mock phone's first two users. All
 * other posts are approved.
 */
const OWN_STATES = [PENDING, APPROVED, REJECTED]

/**
 * Reasons why the first user's post and the second user's post were rejected. For the second post, no reason
 * was given.
 */
const REASONS = ['图片不清晰，请重新拍摄后发布', '']

/** Number of the newest posts, in which nobody has voted yet. */
const POSTS_WITHOUT_VOTES = 7

/**
 * Returns the sample posts of all circles in one list. The posts of each circle are spread over the whole
 * list.
 */
const mixSamplePosts = () =>
  Object.entries(CIRCLE_SAMPLES)
    .flatMap(([circleCode, { posts }]) =>
      posts.map((sample, index) => ({
        sample,
        circleCode,
        position: (index + createRandom(sample.title).between(0, 1)) / posts.length,
      })),
    )
    .sort((a, b) => a.position - b.position)

/** Creates the options of the vote in a post, without any votes. */
export function createVoteOptions(postId: string, names: string[]) {
  return names.map((optionName, index) => ({
    optionId: hashId(`${postId}/option/${index}`),
    optionName,
    count: 0,
  }))
}

function createPosts(edition: Edition) {
  const [lin, chen, , ...otherPeople] = people
  const ownStates = { [lin!.id]: [...OWN_STATES], [chen!.id]: [...OWN_STATES] }
  const topics = topicsOf(edition)

  return mixSamplePosts().map(({ sample, circleCode }, index) => {
    const id = hashId(`${edition.siteId}/post/${sample.title}`)
    const random = createRandom(id)
    const render = createRenderer(edition, {}, id)
    const owner = sample.hasOtherAuthor ? undefined : { 1: lin, 4: chen }[index % 6]
    const author = owner ?? random.pick(otherPeople)
    const state = (owner && !sample.vote && ownStates[owner.id]!.shift()) || APPROVED
    const [voteContent = '', ...optionNames] = sample.vote ?? []
    const topicIds = (sample.topics ?? '')
      .split('|')
      .flatMap((name) => topics.find((topic) => topic.name === name)?.id ?? [])
    const time = minutesAgo(9 + index * (index + 8) * 6 + random.between(0, 5))
    return {
      id,
      userId: author.id,
      state,
      topicIds,
      voteContent,
      title: render(sample.title),
      content: render(sample.content),
      reason: state === REJECTED ? REASONS[author === lin ? 0 : 1]! : '',
      createtime: time,
      publishTime: time,
      files: createSampleFiles(sample, id),
      voteOptions: createVoteOptions(id, optionNames).map((option) => ({
        ...option,
        count: index < POSTS_WITHOUT_VOTES ? 0 : Math.floor(random.between(1, 60)),
      })),
      plateId: circlesOf(edition).find((circle) => circle.code === circleCode)!.id,
      activityId: activitiesOf(edition).find(({ topicId }) => topicIds.includes(topicId))?.id ?? '',
      address: sample.address ?? '',
      locationId: sample.locationId ?? '',
      merchantUrl: sample.offersFileNumber ? `${OFFERS_URL}/${sample.offersFileNumber}.json` : '',
      latitude: CITY_CENTRE.latitude + random.between(-0.04, 0.04),
      longitude: CITY_CENTRE.longitude + random.between(-0.04, 0.04),
      isOpenComment: sample.isOpenComment ?? 1,
      isFeatured: index % 3 === 0,
      visitCount: Math.floor(random.between(0, 1) ** 3 * 9000 + index * 9),
      shareCount: Math.floor(random.between(0, 1) ** 4 * 200),
    }
  })
}
export type Post = ReturnType<typeof createPosts>[number]

/** Returns all posts of an edition, newest first, including those that aren't approved. */
export const postsOf = oncePerEdition(createPosts)

/** Returns the posts that everybody can see, newest first. */
export const approvedPostsOf = (edition: Edition) =>
  postsOf(edition).filter(({ state }) => state === APPROVED)

/** Returns all posts of an author, newest first, including those that aren't approved. */
export const postsBy = (edition: Edition, userId: string) =>
  postsOf(edition).filter((post) => post.userId === userId)

export const findPost = (edition: Edition, id: unknown) =>
  postsOf(edition).find((post) => post.id === id)
