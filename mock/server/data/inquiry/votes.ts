import type { Edition } from '../../../editions.ts'
import { listItemsOf } from '../channelLists.ts'
import { hashId, imageUrl } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'

/** One of the two options of a vote. `button` is the label of its button, `count` its number of votes. */
type Option = [title: string, image: string, button: string, count: number]

const SAMPLES: [title: string, content: string, left: Option, right: Option][] = [
  [
    '老街要不要恢复石板路？',
    '<p>老街明年翻修，<b>石板路</b>好看，沥青路好走。您站哪边？</p>',
    ['石板路', 'landscape/village', '要石板', 318],
    ['沥青路', 'city/street', '要沥青', 204],
  ],
  [
    '广场舞几点结束合适',
    '夏天天黑得晚，八点半和九点半，差的是一小时的安静。',
    ['八点半', 'city/hall', '八点半', 97],
    ['九点半', 'city/river', '九点半', 131],
  ],
  [
    '早餐你选哪一碗？',
    '<style>body{background:#000}</style>一碗米粉，还是一碗馄饨？',
    ['米粉', 'food/noodles', '米粉', 0],
    ['馄饨', 'food/skewers', '馄饨', 0],
  ],
]

function createVotes({ siteId }: Edition) {
  return Array.from({ length: 24 }, (_, index) => {
    const id = hashId(`${siteId}/vote/${index}`)
    const [title, content, ...options] = SAMPLES[index % SAMPLES.length]!
    const round = Math.floor(index / SAMPLES.length)
    const optionFields = options.flatMap(
      ([optionTitle, image, button], optionIndex): [name: string, value: string][] => {
        const number = optionIndex + 1
        return [
          [`image${number}Title`, optionTitle],
          [`image${number}FullPath`, imageUrl(image, `${id.slice(0, 6)}${optionIndex}`, 600, 450)],
          [`button${number}Name`, button],
        ]
      },
    )
    return {
      id,
      content,
      title: round ? `${title}（第${round + 1}期）` : title,
      voteCounts: options.map(([, , , count]) => count),
      ...Object.fromEntries(optionFields),
    }
  })
}

/** Returns the votes of an edition. Users choose one of two images. */
export const votesOf = oncePerEdition(createVotes)
type Vote = ReturnType<typeof createVotes>[number]

export const findVote = (edition: Edition, id: unknown) =>
  votesOf(edition).find((vote) => vote.id === id)

/** Returns the share of each option as a text such as `40%`. Both texts are empty until somebody has voted. */
export function voteRatesOf({ voteCounts }: Vote) {
  const total = voteCounts.reduce((sum, count) => sum + count, 0)
  const [button1Rate, button2Rate] = voteCounts.map((count) =>
    total ? `${Math.round((count / total) * 100)}%` : '',
  )
  return { button1Rate, button2Rate }
}

/** Indexes of the options that users chose. The keys are `<vote id>/<user id>`. */
const chosenOptions = new Map<string, number>()

/**
 * Votes for an option, or takes the vote back if the user has already voted for it. Returns `false` if they
 * have voted for the other option.
 */
export function castVote(vote: Vote, userId: string, option: number) {
  const key = `${vote.id}/${userId}`
  const chosenOption = chosenOptions.get(key)
  if (chosenOption === undefined) {
    chosenOptions.set(key, option)
    vote.voteCounts[option]!++
    return true
  }
  if (chosenOption !== option) return false
  chosenOptions.delete(key)
  vote.voteCounts[option]!--
  return true
}

/** Returns the record of the article that belongs to a vote, as JSON text. */
export function voteArticleOf(edition: Edition, vote: Vote) {
  const articles = listItemsOf(edition, 'minsheng')!
  const { id, contentType, data } = articles[votesOf(edition).indexOf(vote) % articles.length]!
  const record = { id, contentIds: id, siteId: edition.siteId, contentType, istop: 0 }
  return JSON.stringify({ ...data, ...record, carouselColor: '' })
}
