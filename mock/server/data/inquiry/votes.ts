import type { Edition } from '../../../editions.ts'
import { idOf, picture } from '../common.ts'
import { rowsOf } from '../lists.ts'
import { perEdition } from '../memory.ts'

type Side = [title: string, scene: string, button: string, count: number]

const TOLD: [title: string, content: string, left: Side, right: Side][] = [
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

function begin({ siteId }: Edition) {
  return Array.from({ length: 24 }, (_, at) => {
    const id = idOf(`${siteId}/vote/${at}`)
    const [title, content, ...sides] = TOLD[at % TOLD.length]!
    const round = Math.floor(at / TOLD.length)
    return {
      id,
      content,
      title: round ? `${title}（第${round + 1}期）` : title,
      counts: sides.map(([, , , count]) => count),
      ...Object.fromEntries(
        sides.flatMap(([name, scene, button], nth) => [
          [`image${nth + 1}Title`, name],
          [`image${nth + 1}FullPath`, picture(scene, `${id.slice(0, 6)}${nth}`, 600, 450)],
          [`button${nth + 1}Name`, button],
        ]),
      ),
    }
  })
}

export const votesOf = perEdition(begin)
type Vote = ReturnType<typeof begin>[number]

export const findVote = (site: Edition, id: unknown) => votesOf(site).find((vote) => vote.id === id)

/** Shares of both sides; empty before anybody votes. */
export function ratesOf({ counts }: Vote) {
  const total = counts.reduce((sum, count) => sum + count, 0)
  const [button1Rate, button2Rate] = counts.map((count) =>
    total ? `${Math.round((count / total) * 100)}%` : '',
  )
  return { button1Rate, button2Rate }
}

/** Sides that readers voted for, by vote and reader. */
const ballots = new Map<string, number>()

/** Votes for a side; the same side again takes the vote back, and the other one is refused. */
export function castVote(vote: Vote, reader: string, side: number) {
  const key = `${vote.id}/${reader}`
  const before = ballots.get(key)
  if (before !== undefined && before !== side) return false
  if (before === undefined) ballots.set(key, side)
  else ballots.delete(key)
  vote.counts[side]! += before === undefined ? 1 : -1
  return true
}

/** The article that goes with a vote, as its file carries it: a record as text. */
export function articleOf(site: Edition, vote: Vote) {
  const rows = rowsOf(site, 'minsheng')!
  const row = rows[votesOf(site).indexOf(vote) % rows.length]!
  const { id, contentType, data } = row
  const record = { id, contentIds: id, siteId: site.siteId, contentType, istop: 0 }
  return JSON.stringify({ ...data, ...record, carouselColor: '' })
}
